/*
 * Scrolls the planes of the game by a small step in every update. A glide under way comes first
 * and shuts out keys and pointer until it is used up. Otherwise a held key or a pointer near the
 * edge of the play area asks for a step to its side.
 */
#include "gui/play_field/camera.h"

#include <algorithm>
#include <cmath>

#include "gui/play_field/game_desktop.h"
#include "lib/config/config_value.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> camera_speed("game/@camera_speed", 100);  // pixels a second
const vantel::ConfigValueReadOnly<unsigned> zone_width("game/@scrolling_zone_width", 200);

}  // namespace

void Camera::stop() {
  release_keys();
  glide_left_ = 0;
}

void Camera::update(float dt) {
  const float step = camera_speed.value() * dt;
  logic::Game& game = desktop_.game();
  if (glide_left_ != 0) {
    // With a step of 2, a glide of 5 moves by 2, 2 and 1. The last part is the remainder itself,
    // so exactly 0 is left, as the test above needs.
    const float moved = std::clamp(glide_left_, -step, step);
    game.scroll_planes(moved);
    glide_left_ -= moved;
    return;
  }
  const math::Rect2<int> area = play_area();
  const math::Point2<int> mouse = desktop_.mouse_position();
  const bool inside = area.contains(mouse);
  const int zone = static_cast<int>(zone_width.value());
  if (left_held_ || (inside && mouse.x < area.left + zone)) game.scroll_planes(-step);
  if (right_held_ || (inside && mouse.x >= area.right - zone)) game.scroll_planes(step);
}

math::Rect2<int> Camera::play_area() const {
  const auto [width, height] = desktop_.dimensions();
  math::Rect2<int> area{0, 0, width, height};
  const auto [panel_width, panel_height] = desktop_.interface().background_rect().dimensions();
  // A panel as wide as the screen takes its height from the top, one as high takes its width from
  // the left; a smaller one takes nothing.
  if (panel_width >= area.right) area.top = std::min(panel_height, area.bottom);
  if (panel_height >= area.bottom) area.left = std::min(panel_width, area.right);
  return area;
}

}  // namespace zarno::game::gui
