#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "gui/mini_games/pipe/side.h"
#include "vantel/mini_game/mini_game_values.h"

namespace zarno::pipe {

using math::Dimensions2;

// A sort of piece, as it lies unturned.
struct PipeElementKind {
  std::string id;
  int rows_in_animations = 0;  // the frames of a quarter turn
  float animation_time = 0;
  std::vector<std::pair<Side, Side>> pipes = {};  // each joins two sides
  std::vector<Side> ends = {};
};

struct PipeCell {
  int kind = 0;
  std::optional<int> situation;  // so many quarter turns clockwise, for good; others the player turns
};

// Two ends that have to be joined.
struct RequiredConnection {
  Point2<int> cell0;
  Point2<int> cell1;
};

struct PipeSettings {
  explicit PipeSettings(const vantel::MiniGameValues& values);

  Point2<int> board_position;
  int rows;
  int columns;
  std::string cells_images_dir;
  Dimensions2<int> cell_size;
  float time_up;
  float time_down;
  float time_activation;
  std::vector<RequiredConnection> required_connections;
  std::vector<PipeElementKind> element_kinds;
  std::vector<PipeCell> cells;  // row by row

 private:
  void read_required_connections(const vantel::MiniGameValues& board);
  void read_element_kinds(const vantel::MiniGameValues& elements);
  void read_cells(const vantel::MiniGameValues& board);
};

}  // namespace zarno::pipe
