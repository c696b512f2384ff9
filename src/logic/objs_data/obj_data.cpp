/*
 * Describes the four kinds of catalogue entries and reads them from XML. Each load_xml first lets
 * ObjData read the common values, then reads its own and replaces its former lists, so an entry
 * can be read again in place. Numbered states are read from 0 up to the first gap. States and
 * parts also have a binary form, whose save and load must keep the same order of fields.
 */
#include "logic/objs_data/obj_data.h"

#include <algorithm>

#include "lib/exception.h"
#include "lib/io/ostream.h"
#include "lib/xml/xml_document.h"
#include "lib/xml/xml_reader.h"
#include "logic/objs_data/objs_data_manager.h"
#include "logic/places/checked_reading.h"
#include "logic/xml_values.h"

namespace zarno::game::logic {
namespace {

using Limitation = AnimatedObjData::State::Limitation;

Limitation limitation_from_str(std::string_view word) {
  if (word == "none") return Limitation::none;
  if (word == "disable_parent") return Limitation::disable_parent;
  // An unknown word ends the reading with an exception instead of passing for none.
  throw_runtime_error("Wrong limitation: " + std::string(word));
}

}  // namespace

bool ObjData::contain_keys(const ObjsDataManager& manager, const KeysHolder& keys) const {
  // One picture must have all the keys by itself: pictures with "fruit" and with "match" don't
  // together satisfy a request for both. Names without an entry in the catalogue are passed over,
  // so an object with no known picture fails even when no keys are asked.
  return std::ranges::any_of(presentation_names(), [&](const std::string& name) {
    const auto presentation = manager.presentation_data(name);
    return presentation && presentation->keys.contains(keys);
  });
}

void ObjData::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  name = reader.text(path + "/name/@value");
  // The default also resets the group when an entry is read again and the attribute is gone; the
  // two flags below fall back to false likewise.
  group = reader.text(path + "/group/@value", "Others");
  item = reader.get(path + "/item/@value", false);
  randomable = reader.get(path + "/randomable/@value", false);
}

void StaticObjData::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  ObjData::load_xml(reader, path);
  presentation = reader.text(path + "/presentation/@file_name");
}

void StaticObjData::save_xml(vantel::xml::Document& document, const std::string& path) const {
  const auto write = [&](const char* element, const char* attribute, std::string_view value) {
    // Paths and attributes have to match those that load_xml reads, or a saved object would come
    // back with defaults.
    document.write_attribute(*document.find_or_create_node(path + element), attribute, value);
  };
  write("/name", "value", name);
  write("/group", "value", group);
  write("/item", "value", item ? "true" : "false");
  write("/randomable", "value", randomable ? "true" : "false");
  write("/presentation", "file_name", presentation);
}

std::string DynamicObjData::presentation_name() const {
  // The pictures are added in the order of the states, so the last one added is that of the last
  // state.
  return presentations.empty() ? std::string() : presentations.back();
}

bool DynamicObjData::contain_keys(const ObjsDataManager&, const KeysHolder&) const {
  // False even for an empty set of keys, which other kinds fulfil with any known picture.
  return false;
}

void DynamicObjData::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  ObjData::load_xml(reader, path);
  // The pictures come afterwards, one by one, from ObjsDataReader::add_presentation. Without
  // clearing, a second reading of the level would append them again.
  presentations.clear();
  change_state_sound = reader.text(path + "/@change_state_sound");
  states_cyclic = reader.get(path + "/@states_cyclic", true);
}

void AnimatedObjData::State::save(io::OStream& out) const {
  // The limitation is written as a 32-bit number, and load reads it back in that width.
  out.write_u8(0) << presentation << animation << animation_time << obj_new_name << obj_new_position_delta
                  << static_cast<std::int32_t>(obj_new_limitation);
}

void AnimatedObjData::State::load(io::IStream& in) {
  in.read_u8();
  in >> presentation >> animation;
  read_number(in, animation_time);
  in >> obj_new_name;
  read_number(in, obj_new_position_delta);
  std::int32_t limitation{};
  in >> limitation;
  obj_new_limitation = static_cast<Limitation>(limitation);
}

void AnimatedObjData::States::next() {
  // Of 3 states, 2 is followed by 0. With an empty list the index stays 0.
  if (++current >= static_cast<std::int32_t>(list.size())) current = 0;
}

void AnimatedObjData::States::save(io::OStream& out) const {
  out.write_u8(0) << list << current;
}

void AnimatedObjData::States::load(io::IStream& in) {
  in.read_u8();
  in >> list >> current;
  // presentation_name uses the index unchecked, so a wrong one must not get in. An empty list is
  // refused as well, since it lacks even state 0.
  if (current < 0 || current >= static_cast<std::int32_t>(list.size())) {
    refuse(in, "An animated object is in a state that it doesn't have.");
  }
}

std::string AnimatedObjData::presentation_name() const {
  // The current state's picture, which is the first one right after load_xml.
  return states.list.empty() ? std::string() : states.list[states.current].presentation;
}

std::vector<std::string> AnimatedObjData::presentation_names() const {
  std::vector<std::string> names;
  // One name for each state in order, repeated where states share a picture.
  for (const State& state : states.list) names.push_back(state.presentation);
  return names;
}

bool AnimatedObjData::holds_objs() const {
  // One state that leaves an object behind is enough, whatever the current state is.
  return std::ranges::any_of(states.list, [](const State& state) { return !state.obj_new_name.empty(); });
}

void AnimatedObjData::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  ObjData::load_xml(reader, path);
  // Resets the current state too, as the old index might lie beyond the new list.
  states = {};
  for (int i = 0;; ++i) {
    const std::string element = path + "/AnimatedObj/state" + std::to_string(i);
    // The picture's name decides whether a state exists. With state0, state1 and state3 in the
    // file, two states are read.
    if (!reader.exists(element + "/presentation/@file_name")) break;
    State& state = states.list.emplace_back();
    state.presentation = reader.text(element + "/presentation/@file_name");
    state.animation = reader.text(element + "/animation/@file_name");
    state.animation_time = reader.get(element + "/@animation_time", 0.0f);
    state.obj_new_name = reader.text(element + "/@obj_new_name");
    // Subtracting a default point turns the point that was read into the vector that the field
    // needs.
    state.obj_new_position_delta =
        point_from_text(reader.text(element + "/@obj_new_position_delta")) - math::Point2<float>();
    state.obj_new_limitation = limitation_from_str(reader.text(element + "/@obj_new_limitation", "none"));
  }
}

void CompoundObjData::Part::save(io::OStream& out) const {
  // Unlike the states of animated objects, a part has no leading byte, so load must not skip one.
  out << item_obj_name << presentation;
}

void CompoundObjData::Part::load(io::IStream& in) {
  in >> item_obj_name >> presentation;
}

std::string CompoundObjData::presentation_name() const {
  return states.empty() ? std::string() : states.back().presentation;
}

std::vector<std::string> CompoundObjData::presentation_names() const {
  // The picture without parts comes first, so n parts give n + 1 names, and the picture of part i
  // is at i + 1.
  std::vector<std::string> names = {presentation};
  for (const Part& part : states) names.push_back(part.presentation);
  return names;
}

void CompoundObjData::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  ObjData::load_xml(reader, path);
  presentation = reader.text(path + "/CompoundObj/presentation/@file_name");
  states.clear();
  for (int i = 0;; ++i) {
    const std::string element = path + "/CompoundObj/state" + std::to_string(i);
    // A part needs both its item and its picture; the first number that lacks either ends the
    // list.
    if (!reader.exists(element + "/@item_obj_name") || !reader.exists(element + "/presentation/@file_name"))
      break;
    states.push_back({std::string(reader.text(element + "/@item_obj_name")),
                      std::string(reader.text(element + "/presentation/@file_name"))});
  }
}

}  // namespace zarno::game::logic
