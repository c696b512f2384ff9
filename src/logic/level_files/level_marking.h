#pragma once

#include <cstdint>
#include <list>
#include <string>
#include <vector>

#include "logic/level_files/dyn_obj_info.h"
#include "logic/level_files/level_description.h"
#include "logic/necessary/necessary_objects.h"
#include "logic/places/place.h"

namespace zarno::game::logic {

// A level as it was designed: its description and, from "<level>.dat", the places for objects. The marking
// editor writes the places together with its own copy of the dynamic objects, which holds until the
// description of these changes.
class LevelMarking {
 public:
  LevelMarking() = default;
  // `level` is the path of the level's files without their extensions. Throws when the level can't be played.
  LevelMarking(ObjsDataReader& objs_data, const std::string& level);
  // Without any places yet.
  LevelMarking(const std::string& level, LevelDescription description);

  const std::string& fname() const { return fname_; }
  const LevelDescription& description() const { return description_; }
  const std::list<Place>& places() const { return places_; }
  const std::vector<DynObjInfo>& dyn_objs() const { return dyn_objs_; }
  // Null when there is none.
  const DynObjInfo* find_dyn_obj(const std::string& id) const;

  // One of the ways to play the level, by chance unless the program's settings prefer a mode.
  const PlayParams& play_params_rand() const;
  // Everything that stands in the level in this play, and the list of what to find.
  GeneratedObjs generate_objs(const ObjsDataManager& objs_data, const PlayParams& play_params) const;
  // Whether every way to play the level always finds places for what it needs.
  bool check_marking(const ObjsDataManager& objs_data) const;

  void set_places(std::list<Place> places) { places_ = std::move(places); }
  void set_dyn_objs(std::vector<DynObjInfo> dyn_objs) { dyn_objs_ = std::move(dyn_objs); }
  // The number for a new place.
  std::int32_t take_next_id() { return next_id_++; }
  void save_marking() const;

  // The content of "<level>.dat".
  void read_marking(io::IStream& in);
  void write_marking(io::OStream& out) const;

 private:
  LevelMarking(ObjsDataReader& objs_data, const std::string& level, const vantel::XmlReader& xml);
  void forget_unknown_objs(const ObjsDataManager& objs_data);
  void repair_ids();
  void repair_levels();

  std::string fname_;
  LevelDescription description_;
  std::list<Place> places_;
  std::vector<DynObjInfo> dyn_objs_;
  std::int32_t next_id_ = 0;
};

}  // namespace zarno::game::logic
