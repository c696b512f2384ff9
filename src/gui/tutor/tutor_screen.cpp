/*
 * Lays a dark picture over the screen, with a hole for the highlight, and puts the tooltip on it
 * as a child. The picture is computed once, at construction. The screen checks in each calculation
 * whether the tooltip has been closed and then closes itself.
 */
#include "gui/tutor/tutor_screen.h"

#include <cstddef>
#include <cstdint>
#include <vector>

namespace zarno::game::gui {
namespace {

// Black, half transparent. Where the picture is opaque, nothing of it stays.
Plim::MemoryImage make_shade(math::Dimensions2<int> size, const Highlight& highlight) {
  constexpr std::uint32_t shade_alpha = 128;
  std::vector<std::uint32_t> shade(static_cast<std::size_t>(size.width) * size.height, shade_alpha << 24);
  if (const auto& [corner, picture] = highlight; picture) {
    const int width = picture->PixelWidth();
    // Clipped to the screen, so a picture that hangs over an edge writes nothing outside the
    // shade. The lookup below still counts from the unclipped corner.
    const Plim::Rect hole = Plim::IntersectRect({0, 0, size.width, size.height},
                                                {corner.x, corner.y, width, picture->PixelHeight()});
    for (int y = hole.y; y < hole.y + hole.height; ++y) {
      for (int x = hole.x; x < hole.x + hole.width; ++x) {
        const std::uint32_t alpha = picture->PixelBits()[(y - corner.y) * width + x - corner.x] >> 24;
        // Adding 127 rounds to the nearest value: alpha 0 leaves 128, alpha 255 leaves 0, and
        // alpha 128 gives 16383 / 255 = 64.
        shade[static_cast<std::size_t>(y) * size.width + x] = (shade_alpha * (255 - alpha) + 127) / 255 << 24;
      }
    }
  }
  return {std::move(shade), size.width, size.height};
}

}  // namespace

// shade_ is declared before tooltip_ and so is built first, while the parameter still holds the
// tooltip. Swapping the two members would read it after the move.
TutorScreen::TutorScreen(ScreenSystem& screens, std::shared_ptr<TutorTooltip> tooltip)
    : BasicScreen(screens, "menu/empty_screen"),
      shade_(make_shade(dimensions(), tooltip->highlight())),
      tooltip_(std::move(tooltip)) {
  set_shade_alpha(0);
  control().add_child(*tooltip_);
}

void TutorScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  if (tooltip_->is_closed()) close();
}

}  // namespace zarno::game::gui
