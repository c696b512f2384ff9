/*
 * Wraps the framework's edit widget as a control that fills its whole area with it. Text and
 * limits are kept in the widget, and the box only passes them on. What the player types comes back
 * through the listener, which calls the callback.
 */
#include "vantel/controls/edit_box.h"

#include <array>
#include <utility>

#include "framework/widgets/edit_widget.h"
#include "framework/widgets/widget_manager.h"
#include "vantel/controls/widget_colors.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {
namespace {

using Plim::EditWidget;

constexpr std::array edit_colors{
    WidgetColor{EditWidget::background, "/background", invisible},
    WidgetColor{EditWidget::outline, "/outline", invisible},
    WidgetColor{EditWidget::text, "/font", {}},
    WidgetColor{EditWidget::selection, "/selection", {60, 90, 160}},
    WidgetColor{EditWidget::selected_text, "/selected-text", {255, 255, 255}},
};

}  // namespace

class EditBox::Listener final : public Plim::EditListener {
 public:
  std::function<void()> on_change;

 private:
  bool AcceptEditText(int /*id*/, const std::u16string& /*text*/) override {
    // The copy keeps the function alive if it sets another callback or destroys the box.
    if (const auto callback = on_change) callback();
    return true;
  }
};

EditBox::EditBox(Control& parent, const std::string& skin_path)
    : WidgetControl(parent, skin_path),
      listener_(std::make_unique<Listener>()),
      edit_(std::make_shared<EditWidget>(0, *listener_)) {
  edit_->SetEditFont(skin().text_font(skin_path + "/font"));
  take_colors(*edit_, skin_path, edit_colors);
  widget().AddChild(edit_);
  // While the base is being constructed, a change of size can't reach this override, so the widget
  // gets its bounds here.
  EditBox::on_resized();
}

EditBox::~EditBox() {
  // Taken off the tree while the listener that it refers to still exists.
  widget().RemoveChild(*edit_);
}

const std::u16string& EditBox::text() const {
  return edit_->GetEditText();
}

void EditBox::set_text(const std::u16string& text) {
  edit_->SetEditText(text);
}

void EditBox::set_max_chars(int count) {
  edit_->max_chars = count;
}

void EditBox::set_max_width(int pixels) {
  edit_->max_pixels = pixels;
}

void EditBox::set_on_char(std::function<void()> callback) {
  listener_->on_change = std::move(callback);
}

void EditBox::take_focus() {
  // Without a manager there is no focus to take, and the call does nothing.
  if (edit_->Manager()) edit_->Manager()->SetFocusWidget(edit_.get());
}

void EditBox::on_resized() {
  edit_->SetBounds({0, 0, dimensions().width, dimensions().height});
}

}  // namespace zarno::vantel
