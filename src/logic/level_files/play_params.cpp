/*
 * Reads one way to play a level from XML, and saves and restores it in binary form. The play mode
 * comes first, because it decides which kind of NecessaryObjects is created to read the rest of
 * its element. The fields in save and load must stay in the same order.
 */
#include "logic/level_files/play_params.h"

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/xml/xml_reader.h"
#include "logic/necessary/necessary_objects.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {
namespace {

std::string default_title_key(PlayMode mode) {
  if (mode == PlayMode::search_pairs) return "menu/tasks_lists/pairs";
  if (mode == PlayMode::search_differences) return "menu/tasks_lists/differences";
  return {};
}

}  // namespace

bool PlayParams::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  // Returns before any field is changed; the caller takes false as the end of its list.
  if (!reader.exists(path + "/@play_mode")) return false;
  play_mode = play_mode_from_str(reader.text(path + "/@play_mode"));

  random_filling_percentage = reader.get(path + "/@random_filling_percentage", 0.0f);
  const std::string not_everpresent = path + "/@not_everpresent_objects_percentage";
  // The attribute is expected to be present: the fallback below is 0, not the 100 that the field
  // starts with.
  ZARNO_EXPECT(reader.exists(not_everpresent));
  not_everpresent_objects_percentage = reader.get(not_everpresent, 0.0f);

  tasks_list_title_key = reader.text(path + "/@tasks_list_title_key");
  // Modes other than pairs and differences have no default, so their title key stays empty.
  if (tasks_list_title_key.empty()) tasks_list_title_key = default_title_key(play_mode);

  necessary_objects = create_necessary_objects(play_mode, reader, path);
  necessary_objects->load_xml(reader.document(), "root/" + path + "/necessary_objects");

  necessary_action.load_xml(reader, path + "/necessary_action");
  bonus_group.load_xml(reader, path + "/BonusGroupParams");
  bonus_good_clicks.load_xml(reader, path + "/BonusGoodClicksParams");
  bonus_without_tips.load_xml(reader, path + "/BonusWithoutTipsParams");
  return true;
}

void PlayParams::save(io::OStream& out) const {
  out.write_u8(0) << static_cast<std::int32_t>(play_mode) << random_filling_percentage
                  << not_everpresent_objects_percentage << necessary_objects << necessary_action
                  << tasks_list_title_key << bonus_group << bonus_good_clicks << bonus_without_tips;
}

void PlayParams::load(io::IStream& in) {
  in.read_u8();
  // Read as a plain number and checked below, since a damaged file could hold a value outside the
  // enum.
  std::int32_t mode{};
  in >> mode;
  read_numbers(in, random_filling_percentage, not_everpresent_objects_percentage);
  in >> necessary_objects >> necessary_action >> tasks_list_title_key >> bonus_group >> bonus_good_clicks >>
      bonus_without_tips;
  play_mode = static_cast<PlayMode>(mode);
  // The range runs from the first mode to the last, so a mode added after by_keys must move this
  // bound.
  if (play_mode < PlayMode::by_title || play_mode > PlayMode::by_keys || !necessary_objects) {
    refuse(in, "The way to play the level is damaged.");
  }
}

}  // namespace zarno::game::logic
