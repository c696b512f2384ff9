/*
 * Draws a picture on either side of a button under the pointer and, when the config asks for it,
 * the button's outline, whether the pointer is there or not.
 */
#include "gui/screens/button_brackets.h"

#include "gui/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

ButtonBrackets::ButtonBrackets(const std::string& name)
    : left_(vantel::skin().image_ptr("data/Gui/Buttons/" + name + "-left", true)),
      right_(vantel::skin().image_ptr("data/Gui/Buttons/" + name + "-right", true)) {}

void ButtonBrackets::draw(const Plim::Graphics& graphics, const vantel::BasicButton& button) const {
  const auto [x, y] = button.position();
  const auto [width, height] = button.dimensions();
  if (left_ && right_ && button.cursor_over()) {
    // Centres the picture on the button's height: 40 against 30 at y 100 gives 95. The right
    // picture takes the same top.
    const int top = y - (left_->CellHeight() - height) / 2;
    graphics.PasteImage(*left_, x - left_->CellWidth(), top);
    graphics.PasteImage(*right_, x + width, top);
  }
  if (config::draw_control_rect.value()) {
    // The pen is a copy, as the caller's graphics is const and keeps its colour.
    Plim::Graphics pen = graphics;
    pen.UseColor(Plim::white);
    pen.OutlineBox({x, y, width, height});
  }
}

}  // namespace zarno::game::gui
