#pragma once

#include <functional>
#include <memory>
#include <string>

#include "vantel/controls/widget_control.h"

namespace Plim {
class ListWidget;
class ScrollbarWidget;
}  // namespace Plim

namespace zarno::vantel {

// Lines to choose from, with a scroll bar when they don't all fit. A click selects a line, a double click
// chooses it. Its node has the parts "/font", "/background", "/outline", "/hilited-text", "/selection" and
// "/selected-text", each with a "color", and "/scrollbar" with a "width" and the pictures "/track", "/thumb",
// "/up" and "/down".
class ListBox : public WidgetControl {
 public:
  ListBox(Control& parent, const std::string& skin_path);
  ~ListBox() override;

  void clear();
  void add_line(const std::u16string& text);
  int line_count() const;
  // -1 when there is none.
  int find_line(const std::u16string& text) const;
  int selected_index() const;
  void select_line(int index);
  // Scrolls no further than it has to.
  void show_line(int index);
  // Called with the line that the player has chosen.
  void set_on_select(std::function<void(int index)> callback) { on_select_ = std::move(callback); }

 protected:
  bool on_event(const Event& event) override;
  void on_resized() override;

 private:
  class Listener;

  std::unique_ptr<Listener> listener_;
  std::shared_ptr<Plim::ListWidget> list_;
  std::shared_ptr<Plim::ScrollbarWidget> scrollbar_;
  int scrollbar_width_;
  std::function<void(int)> on_select_;
};

}  // namespace zarno::vantel
