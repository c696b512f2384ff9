#pragma once

#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "lib/xml/xml_reader.h"
#include "logic/level_files/dyn_obj_info.h"
#include "logic/level_files/play_params.h"
#include "logic/objs/level_window.h"

namespace zarno::game::logic {

class ObjsDataReader;

// What the designer writes about a level by hand, in "<level>.xml".
struct LevelDescription {
  std::vector<PlayParams> play_params;
  std::vector<std::string> play_params_paths;  // of their elements
  std::vector<LevelWindow> windows;
  std::vector<math::Dimensions2<float>> planes;
  std::vector<DynObjInfo> dyn_objs;  // all of them for each window
  std::string music_playlist;
  std::string ambience;
  int prize = 0;
  // The scores in the table of a level that nobody has played: the last one, and the step to the next.
  int result_default = 0;
  int result_default_delta = 0;
};

// `level` is the path of the level's files without their extensions. Throws when there is no such level.
vantel::XmlReader read_level_xml(const std::string& level);
// The level's own objects and their pictures join the catalogue. Throws when the level can't be played.
LevelDescription read_level_description(ObjsDataReader& objs_data, const std::string& level,
                                        const vantel::XmlReader& xml);
LevelDescription read_level_description(ObjsDataReader& objs_data, const std::string& level);

// The size of the first window alone; {0, 0} when it can't be read.
math::Dimensions2<int> load_level_window_size(const std::string& file_name);

}  // namespace zarno::game::logic
