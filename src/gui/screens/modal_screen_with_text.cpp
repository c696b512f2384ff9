/*
 * Builds a dialog from two skin nodes: the type's node gives fonts and colours, the dialog's own
 * gives the words, the place of the message and, if it has one, a background. Changing the message
 * leads to update_layout(), which places title and message anew for their current size.
 */
#include "gui/screens/modal_screen_with_text.h"

#include "vantel/skin/skin.h"

namespace zarno::game::gui {

using vantel::Dimensions2;
using vantel::Point2;
using vantel::skin;

namespace {

std::string type_path_of(const std::string& dialog_path) {
  return "menu/dialogs/" + skin().string(dialog_path, "type");
}

}  // namespace

// The type's path is worked out twice because the base needs it before type_path_ exists. The
// dialog's own node goes along as the place of the effect.
ModalScreenWithText::ModalScreenWithText(ScreenSystem& screens, const std::string& dialog_path)
    : BasicScreen(screens, type_path_of(dialog_path), dialog_path),
      dialog_path_(dialog_path),
      type_path_(type_path_of(dialog_path)) {
  if (const std::string background = skin().string(dialog_path, "background"); !background.empty()) {
    if (auto picture = skin().image_ptr(background, true)) control().set_background_image(std::move(picture));
  }
  title_.set_font(skin().text_font(type_path_ + "/title/font"));
  title_.set_color(skin().color(type_path_ + "/title"));
  text_.set_font(skin().text_font(type_path_ + "/text/font"));
  text_.set_color(skin().color(type_path_ + "/text"));
  text_.set_center_lines(true);
  // Comes last: the layout measures the title, which needs its font by then.
  set_words(dialog_path);
}

void ModalScreenWithText::set_words(const std::string& path) {
  // The title goes first, as set_text() lays out both.
  title_.set_text(skin().text(path + "/@title"));
  set_text(skin().text(path + "/@text"));
}

void ModalScreenWithText::set_text(const std::u16string& text) {
  text_.set_text(text);
  update_layout();
}

void ModalScreenWithText::update_layout() {
  const auto [width, height] = dimensions();
  // Only y comes from the skin. A title 100 wide in a dialog 400 wide gets x 150.
  title_.set_position({(width - title_.dimensions().width) / 2, skin().position(type_path_ + "/title").y});

  // Some have only a title.
  if (text_.text().empty()) return;
  const std::string text_path = dialog_path_ + "/text";
  const Point2<int> corner = skin().position(text_path);
  text_.set_position(corner);
  // Without a size of its own the message takes the rest of the dialog: 400 by 300 with the corner
  // at 30, 80 leaves 370 by 220.
  text_.set_dimensions(skin().value_exist(text_path, "dimensions")
                           ? skin().dimensions(text_path)
                           : Dimensions2<int>{width - corner.x, height - corner.y});
}

void ModalScreenWithText::on_screen_control_draw(Plim::Graphics& graphics) {
  title_.draw(graphics);
  text_.draw(graphics);
}

}  // namespace zarno::game::gui
