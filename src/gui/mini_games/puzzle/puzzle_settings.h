#pragma once

#include <string>

#include "vantel/mini_game/mini_game_values.h"

namespace zarno::puzzle {

struct PuzzleSettings {
  explicit PuzzleSettings(const vantel::MiniGameValues& values)
      : image_fname(values.text("/@image_fname")),
        mask_fname(values.text("/@mask_fname")),
        back_fname(values.text("/@back_fname")),
        screen_size(values.pair<math::Dimensions2<int>>("/@screen_size")),
        image_pos(values.pair<math::Point2<int>>("/@image_pos")),
        shadow_shift(values.pair<math::Vector2<int>>("/piece/shadow/@shift")),
        shadow_alpha(values.get<unsigned>("/piece/shadow/@alpha")),
        attach_distance(values.get<unsigned>("/piece/attach/@distance")),
        attach_initial_speed(values.get<float>("/piece/attach/@initial_speed")),
        attach_acceleration(values.get<float>("/piece/attach/@acceleration")) {
    vantel::demand(attach_initial_speed >= 0 && attach_acceleration >= 0 &&
                       attach_initial_speed + attach_acceleration > 0,
                   "pieces never come to their places");
  }

  std::string image_fname;
  // Each area of one colour is a piece; what is black lies in its place from the start.
  std::string mask_fname;
  std::string back_fname;
  math::Dimensions2<int> screen_size;  // on which the pieces lie around
  math::Point2<int> image_pos;
  math::Vector2<int> shadow_shift;
  unsigned shadow_alpha;     // of 256
  unsigned attach_distance;  // how near to its place a piece must be let go
  float attach_initial_speed;
  float attach_acceleration;
};

}  // namespace zarno::puzzle
