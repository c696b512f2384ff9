/*
 * Joins a level's description with the places and the edited dynamic objects stored in its ".dat"
 * file, and hands out what one play needs. On loading, the stored data is read, cleared of unknown
 * objects, repaired and, if the settings ask for it, checked; places named in the XML are loaded
 * after that. The stored dynamic objects replace the described ones only while the description
 * they were saved with still matches. Reading and writing share one field order, so a change to
 * either needs a new version number.
 */
#include "logic/level_files/level_marking.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "lib/exception.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "lib/random.h"
#include "logic/config.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/places/checked_reading.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {
namespace {

constexpr int newest_version = 4;
// Keeps a stored number far below the limit of 32 bits, so that next_id_ can still be counted up
// without overflow.
constexpr std::int32_t largest_id = 1'000'000'000;

void adopt_near_corners(PlaceQuad& quad, const PlaceQuad& other) {
  const auto is_near = [](math::Point2<float> a, math::Point2<float> b) {
    return std::abs(a.x - b.x) < 0.1f && std::abs(a.y - b.y) < 0.1f;
  };
  // It is all or nothing: the corners are taken over only if every one is within 0.1 on both axes.
  // So 10.04 against 10.0 counts as the same, while 10.2 leaves the quad as it was and the
  // comparison that follows fails.
  if (std::ranges::equal(quad.corners, other.corners, is_near)) quad.corners = other.corners;
}

// Corners are calculated, and their last digits differ between one build of the program and the next.
bool is_same(DynObjInfo saved, const DynObjInfo& described) {
  // Comparing the sizes first keeps the index below valid for both lists. The saved object is a
  // copy, so adopting corners doesn't alter what was read.
  if (saved.states.size() != described.states.size()) return false;
  for (std::size_t i = 0; i < saved.states.size(); ++i) {
    adopt_near_corners(saved.states[i].position.image, described.states[i].position.image);
  }
  return saved == described;
}

}  // namespace

LevelMarking::LevelMarking(const std::string& level, LevelDescription description)
    : fname_(level), description_(std::move(description)), dyn_objs_(description_.dyn_objs) {}

LevelMarking::LevelMarking(ObjsDataReader& objs_data, const std::string& level)
    : LevelMarking(objs_data, level, read_level_xml(level)) {}

LevelMarking::LevelMarking(ObjsDataReader& objs_data, const std::string& level, const vantel::XmlReader& xml)
    : LevelMarking(level, read_level_description(objs_data, level, xml)) {
  // The file is optional; without it the level starts with the described objects and no places.
  if (Plim::PakFileExists(level + ".dat")) {
    io::IArcStream in(level + ".dat");
    read_marking(in);
    // The check comes after both repairs, so it judges the marking as a play will use it.
    forget_unknown_objs(objs_data.data());
    repair_levels();
    if (config::check_level_marking.value() && !check_marking(objs_data.data())) {
      throw_runtime_error("The level " + level + " doesn't always have places for all that it asks for.");
    }
  }
  // This has to follow the reading of the marking, because it is given the final places_. The
  // paths are relative to the top element, so "root/" is put before them for access through the
  // document.
  for (std::size_t i = 0; i < description_.play_params.size(); ++i) {
    description_.play_params[i].necessary_objects->load_places_xml(
        objs_data.data(), xml.document(), "root/" + description_.play_params_paths[i] + "/necessary_objects",
        places_);
  }
}

const DynObjInfo* LevelMarking::find_dyn_obj(const std::string& id) const {
  // Described objects are repeated for each window, so an id can occur several times; the first
  // one is returned. The pointer is good until dyn_objs_ is replaced.
  const auto found = std::ranges::find(dyn_objs_, id, &DynObjInfo::id);
  return found == dyn_objs_.end() ? nullptr : &*found;
}

const PlayParams& LevelMarking::play_params_rand() const {
  const std::vector<PlayParams>& all = description_.play_params;
  if (const std::string& preferred = config::play_mode_prefer.value(); !preferred.empty()) {
    // A setting that names no mode at all throws here. A valid mode that this level doesn't offer
    // falls through to the random choice.
    const auto found = std::ranges::find(all, play_mode_from_str(preferred), &PlayParams::play_mode);
    if (found != all.end()) return *found;
  }
  // Must come before the modulo below, which would otherwise divide by zero.
  if (all.empty()) throw_runtime_error("There is no way to play the level " + fname_);
  return all[static_cast<std::size_t>(random_number()) % all.size()];
}

GeneratedObjs LevelMarking::generate_objs(const ObjsDataManager& objs_data,
                                          const PlayParams& play_params) const {
  log_info("Filling the level " + fname_);
  // The places go in as a copy, so filling the level for one play leaves the marking unchanged.
  GeneratedObjs generated = play_params.necessary_objects->generate_objs(
      objs_data, {places_.begin(), places_.end()}, play_params.random_filling_percentage,
      play_params.not_everpresent_objects_percentage);
  generated.tasks_list->set_necessary_action(play_params.necessary_action);
  return generated;
}

bool LevelMarking::check_marking(const ObjsDataManager& objs_data) const {
  const std::vector<Place> places(places_.begin(), places_.end());
  // Stops at the first way to play that fails.
  return std::ranges::all_of(description_.play_params, [&](const PlayParams& play_params) {
    return play_params.necessary_objects->check_marking(objs_data, places,
                                                        play_params.random_filling_percentage);
  });
}

void LevelMarking::save_marking() const {
  io::OFStream out(fname_ + ".dat");
  write_marking(out);
  out.close();
}

void LevelMarking::write_marking(io::OStream& out) const {
  // The described objects are stored beside the edited ones so that the next reading can tell
  // whether the XML has changed since.
  out.write_u8(newest_version) << places_ << dyn_objs_ << description_.dyn_objs << next_id_;
}

void LevelMarking::read_marking(io::IStream& in) {
  const int version = read_version(in, newest_version);
  // Version 0 stored windows and planes here. They are read only to get past them, as the
  // description supplies both.
  if (version == 0) {
    std::vector<math::Rect2<std::int32_t>> windows;
    std::vector<math::Dimensions2<std::int32_t>> planes;
    in >> windows >> planes;
  }
  in >> places_;
  if (version == 2) {
    std::vector<std::int32_t> unused;
    in >> unused >> unused;
  }
  // The description's objects are the fallback, for older versions and for a description that has
  // changed. Any difference beyond the corners' tolerance drops all the edited objects, not just
  // the one that differs.
  dyn_objs_ = description_.dyn_objs;
  if (version >= 3) {
    std::vector<DynObjInfo> dyn_objs, described;
    in >> dyn_objs >> described;
    if (std::ranges::equal(described, description_.dyn_objs, is_same)) dyn_objs_ = std::move(dyn_objs);
  }
  if (version >= 4) in >> next_id_;
  if (next_id_ < 0 || next_id_ > largest_id) refuse(in, "The number for new places is damaged.");
  repair_ids();
}

void LevelMarking::forget_unknown_objs(const ObjsDataManager& objs_data) {
  for (Place& place : places_) {
    // The place itself stays; without a name it counts as free and can be filled with another
    // object.
    if (!objs_data.exist(place.obj_name)) place.obj_name.clear();
  }
}

void LevelMarking::repair_ids() {
  std::set<std::int32_t> seen;
  const auto find_free_id = [&] {
    while (seen.contains(next_id_)) ++next_id_;
  };
  bool repaired = false;
  for (Place& place : places_) {
    // The first place with a number keeps it and later ones get new numbers. With 3, 5, 3 and
    // next_id_ at 5, the last place becomes 6 and next_id_ ends at 7.
    if (seen.contains(place.index)) {
      find_free_id();
      place.index = next_id_++;
      repaired = true;
    }
    seen.insert(place.index);
  }
  // Needed even when nothing was repaired, since the number that was read may already belong to a
  // place.
  find_free_id();
  if (repaired) {
    expectation_failed(
        ("The level " + fname_ + " had places with the same number. They have new ones.").c_str());
  }
}

// Where two things of a plane have the same level, nobody could say which is nearer to the eye.
void LevelMarking::repair_levels() {
  for (std::size_t plane = 0; plane < description_.planes.size(); ++plane) {
    std::vector<std::int32_t*> levels;
    const auto collect = [&](PlacePosition& position) {
      // Levels are compared only within one plane; the same level on two planes is no conflict.
      if (position.plane_index == static_cast<std::int32_t>(plane)) levels.push_back(&position.level);
    };
    for (DynObjInfo& info : dyn_objs_) {
      for (DynObjState& state : info.states) collect(state.position);
    }
    for (Place& place : places_) std::ranges::for_each(place.positions, collect);

    const auto level_of = [](const std::int32_t* level) { return *level; };
    std::ranges::stable_sort(levels, {}, level_of);
    // After sorting, equal levels are neighbours. A plane with 4, 7, 9 is left alone, gaps
    // included, while 4, 7, 7 becomes 0, 1, 2.
    if (std::ranges::adjacent_find(levels, {}, level_of) == levels.end()) continue;
    expectation_failed(("The level " + fname_ + " had things at the same level of its plane " +
                        std::to_string(plane) + ". They are numbered anew.")
                           .c_str());
    for (std::size_t i = 0; i < levels.size(); ++i) *levels[i] = static_cast<std::int32_t>(i);
  }
}

}  // namespace zarno::game::logic
