#pragma once

namespace zarno::game::core {

enum class FoulsType { empty, ghosts, score, cursor_hide };

// What happens to a player who clicks wildly.
struct Foul {
  // What the common skin says.
  static Foul read();

  // What a `score` foul takes from the score of the level. With nothing left the level fails.
  int score_penalty(int level_score) const;

  FoulsType fouls_type = FoulsType::empty;
  int score = 0;               // for `score`
  float cursor_hide_time = 0;  // seconds, for `cursor_hide`
};

}  // namespace zarno::game::core
