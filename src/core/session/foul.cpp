/*
 * Reads from the common skin which foul applies and the one number it needs, and limits the points
 * it can take.
 */
#include "core/session/foul.h"

#include <algorithm>
#include <string>
#include <string_view>

#include "lib/log.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {
namespace {

// The index found here is cast to the enum, so both must keep the same order: "score" is at 2,
// which is FoulsType::score.
constexpr std::string_view types[] = {"empty", "ghosts", "score", "cursor_hide"};  // as in FoulsType

FoulsType parse_fouls_type(const std::string& text) {
  const auto found = std::ranges::find(types, text);
  if (found != std::end(types)) return static_cast<FoulsType>(found - types);
  log_error("Wrong fouls_type: " + text);
  return FoulsType::empty;
}

}  // namespace

Foul Foul::read() {
  const vantel::Skin& skin = vantel::common_skin();
  const std::string path = "menu/game/fouls";
  Foul foul;
  foul.fouls_type = parse_fouls_type(skin.string(path, "type"));
  if (foul.fouls_type == FoulsType::score) foul.score = skin.int_value(path, "value");
  if (foul.fouls_type == FoulsType::cursor_hide) foul.cursor_hide_time = skin.float_value(path, "value");
  return foul;
}

// Never more than the level has and never below 0: with `score` at 50, a level score of 30 gives
// 30 and one of -5 gives 0.
int Foul::score_penalty(int level_score) const {
  return std::max(std::min(score, level_score), 0);
}

}  // namespace zarno::game::core
