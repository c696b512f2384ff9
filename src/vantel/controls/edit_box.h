#pragma once

#include <functional>
#include <memory>
#include <string>

#include "vantel/controls/widget_control.h"

namespace Plim {
class EditWidget;
}  // namespace Plim

namespace zarno::vantel {

// A line to type in. Its node has the parts "/font", "/background", "/outline", "/selection" and
// "/selected-text", each with a "color".
class EditBox : public WidgetControl {
 public:
  EditBox(Control& parent, const std::string& skin_path);
  ~EditBox() override;

  const std::u16string& text() const;
  void set_text(const std::u16string& text);
  // What is typed beyond these is cut off; -1 for no limit.
  void set_max_chars(int count);
  // The text never gets wider than this many pixels.
  void set_max_width(int pixels);
  // After every change that the player makes.
  void set_on_char(std::function<void()> callback);
  // What is typed goes here from now on. Nothing while the box isn't on a pushed screen.
  void take_focus();

 protected:
  void on_resized() override;

 private:
  class Listener;

  std::unique_ptr<Listener> listener_;
  std::shared_ptr<Plim::EditWidget> edit_;
};

}  // namespace zarno::vantel
