#pragma once

#include <array>
#include <string>
#include <vector>

#include "gui/mini_games/approach_motion.h"
#include "vantel/mini_game/mini_game_values.h"

namespace zarno::rotamo {

using math::Point2;

// What an element does.
enum class RotamoState { normal0, normal1, active, disappear };

struct RotamoKind {
  struct Animation {
    int rows = 0;
    float time = 0;
  };

  std::string id;
  std::array<Animation, 4> states;
  Animation hint;
};

struct RotamoSettings {
  explicit RotamoSettings(const vantel::MiniGameValues& values);

  Point2<int> board_position;
  int rows;
  int columns;
  std::string cells_images_dir;
  std::vector<RotamoKind> kinds;
  int consume_num;  // the shortest run that is removed
  int goal;         // so many elements have to be removed
  int dist_start;   // how near a line must be to the cells before it shows what it completes
  int dist_finish;  // and how far it may then go without hiding it
  game::gui::ApproachMotion::Pace line_pace;
  math::Vector2<float> twinkle_interval;  // the shortest and the longest, in seconds
};

}  // namespace zarno::rotamo
