/*
 * Builds a presentation from the attributes of one XML element. Most optional values fall back to
 * the defaults that the struct itself declares, so a default is changed there and not here. The
 * lamp part is read from a child element and stays empty unless that element says something.
 */
#include "logic/objs_data/presentation_data.h"

#include <algorithm>
#include <array>

#include "lib/log.h"
#include "lib/xml/xml_reader.h"
#include "logic/xml_values.h"

namespace zarno::game::logic {
namespace {

std::optional<PresentationData::LightSource> read_light_source(const vantel::XmlReader& reader,
                                                               const std::string& path) {
  static constexpr std::array attributes = {"/@fire_presentation", "/@fire_point", "/@lighting_image",
                                            "/@turn_on_obj_key", "/@turn_off_available"};
  // One attribute is enough to make a lamp; a light_source element with none of them counts as
  // absent. An attribute that is read below but missing from this list couldn't make a lamp on its
  // own.
  if (std::ranges::none_of(attributes, [&](const char* name) { return reader.exists(path + name); })) {
    return std::nullopt;
  }
  PresentationData::LightSource light;
  light.fire_presentation = reader.text(path + "/@fire_presentation");
  light.fire_point = point_from_text(reader.text(path + "/@fire_point"));
  light.lighting_image = reader.text(path + "/@lighting_image");
  light.turn_on_obj_key = reader.text(path + "/@turn_on_obj_key");
  light.turn_off_available = reader.get(path + "/@turn_off_available", false);
  return light;
}

}  // namespace

PresentationData read_presentation(const vantel::XmlReader& reader, const std::string& path) {
  // The picture's name is the one attribute that must be there.
  if (!reader.exists(path + "/@file_name")) {
    expectation_failed((path + " names a picture in file_name").c_str());
  }
  PresentationData data;
  data.file_name = reader.text(path + "/@file_name");
  data.title_key = reader.text(path + "/@title_key");
  data.takeable = reader.get(path + "/@takeable", data.takeable);
  data.take_by_box = reader.get(path + "/@take_by_box", data.take_by_box);
  data.junction_point = point_from_text(reader.text(path + "/@junction_point"));
  data.num_rows = reader.get(path + "/@num_rows", data.num_rows);
  data.play_time = reader.get(path + "/@play_time", data.play_time);
  data.additive = reader.get(path + "/@additive", data.additive);
  // The XML holds only a yes or no, while the field is an amount: yes gives 1, no or nothing gives
  // 0.
  data.tip_progress = reader.get(path + "/@tip_progress", false) ? 1.0f : 0.0f;
  // Keys are numbered from 0 without gaps: with key0, key1 and key3, the last is never read.
  for (int i = 0; reader.exists(path + "/@key" + std::to_string(i)); ++i) {
    data.keys.add(std::string(reader.text(path + "/@key" + std::to_string(i))));
  }
  data.light_source = read_light_source(reader, path + "/light_source");
  data.lighting_center = point_from_text(reader.text(path + "/@lighting_center"));
  return data;
}

}  // namespace zarno::game::logic
