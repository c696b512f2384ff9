/*
 * Joins a text with an OK button and a highlight, and builds the two kinds of tooltip that lessons
 * use. The button and a lesson's close_tooltip() both end in close(), which hides the tooltip and
 * tells the listener. The layout makes room for the button, so the builders take the size after
 * construction and only then set the position.
 */
#include "gui/tutor/tutor_tooltip.h"

#include <algorithm>

#include "gui/tutor/place_tooltip.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

TutorTooltip::TutorTooltip(const std::string& skin_path, std::u16string text, Highlight highlight)
    : TextTooltip(skin_path, std::move(text)),
      highlight_(std::move(highlight)),
      ok_(*this, "menu/tutor/tooltip/ok") {
  ok_.set_callback([this] { close(); });
  // The base constructor can't run this class's layout, and ok_ doesn't exist at that point, so
  // the button is laid out here.
  relayout();
}

void TutorTooltip::close() {
  if (is_closed()) return;
  set_enabled(false);
  set_visible(false);
  // The callback is taken out before it runs, so it can't be told twice.
  if (const auto tell = std::exchange(on_closed_, nullptr)) tell();
}

void TutorTooltip::relayout() {
  TextTooltip::relayout();
  const auto [left, top, right, bottom] = padding();
  const auto [button_width, button_height] = ok_.dimensions();
  // A button wider than the text widens the tooltip: with 200 for the text, 240 for the button and
  // 10 of padding on each side, the result is 260.
  const int width = std::max(dimensions().width - left - right, button_width);
  // The button takes the place of the bottom padding, which is added again below it. With height
  // 100, padding 10, offset 5 and a button 30 high, the button starts at 95 and the new height is
  // 135.
  const int button_top = dimensions().height - bottom + vantel::skin().offset(ok_.skin_path()).y;
  ok_.set_position({left + (width - button_width) / 2, button_top});
  set_dimensions({left + width + right, button_top + button_height + bottom});
}

std::shared_ptr<TutorTooltip> make_centred_tooltip(std::u16string text, const vantel::Control& around) {
  auto tooltip = std::make_shared<TutorTooltip>("menu/tutor/tooltip", std::move(text));
  const auto [x, y] = around.position();
  const auto [width, height] = around.dimensions();
  const auto own = tooltip->dimensions();
  tooltip->set_position({x + (width - own.width) / 2, y + (height - own.height) / 2});
  return tooltip;
}

std::shared_ptr<TutorTooltip> make_pointer_tooltip(std::u16string text, math::Point2<int> target,
                                                   Highlight highlight) {
  auto tooltip = std::make_shared<TutorTooltip>("menu/tutor/tooltip_with_pointer", std::move(text),
                                                std::move(highlight));
  // Compared with half the screen's height: on one 768 high, a tooltip of 400 gets a text two
  // thirds of the screen wide. This has to come before placing, which depends on the size.
  if (tooltip->dimensions().height * 2 > logic::config::screen_ly.value())
    tooltip->set_text_width(logic::config::screen_lx.value() * 2 / 3);
  constexpr int beyond_target = 20;  // as far as the pointer's tip is from the corner
  place_pointer_tooltip(*tooltip, target, beyond_target);
  return tooltip;
}

}  // namespace zarno::game::gui
