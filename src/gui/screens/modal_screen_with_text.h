#pragma once

#include <string>

#include "gui/screens/basic_screen.h"
#include "vantel/spots/string_spot.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

// A dialog with a title and a message. Its node in the skin says which type it is; the looks are those of
// "menu/dialogs/<type>", the words are its own. A dialog adds the buttons.
class ModalScreenWithText : public BasicScreen {
 public:
  ModalScreenWithText(ScreenSystem& screens, const std::string& dialog_path);

  // The title and the message of another node.
  void set_words(const std::string& path);
  // In place of the skin's message.
  void set_text(const std::u16string& text);

 protected:
  void on_screen_control_draw(Plim::Graphics& graphics) override;

 private:
  void update_layout();

  std::string dialog_path_;
  std::string type_path_;
  vantel::StringSpot title_;
  vantel::TextSpot text_;
};

}  // namespace zarno::game::gui
