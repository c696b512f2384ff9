#pragma once

#include "gui/played_game.h"
#include "gui/tutor/tutor_screen.h"

namespace zarno::game::gui {

// Says "Got it" to the lesson on the screen.
inline void listen_to_tutor(PlayedGame& game) {
  const TutorTooltip& tooltip = game.wait_for<TutorScreen>().tooltip();
  const auto [x, y] = tooltip.position();
  const auto [width, height] = tooltip.dimensions();
  game.click(math::Point2<int>{x + width / 2, y + height - 45});
}

}  // namespace zarno::game::gui
