#pragma once

#include <functional>
#include <memory>
#include <string>

#include "vantel/controls/control.h"

namespace Plim {
class ListWidget;
}

namespace zarno::vantel {

// Lines to choose from, with a scroll bar when they don't all fit. One click selects a line, a double click
// or Enter chooses it.
class ListBox : public Control {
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
  // Called with the line that the player has chosen.
  void set_on_select(std::function<void(int index)> callback) { on_select_ = std::move(callback); }

 protected:
  bool filter_event(const Event& event) const override;
  bool on_event(const Event& event) override;
  void on_resized() override;

 private:
  class Parts;
  std::unique_ptr<Parts> parts_;
  std::function<void(int)> on_select_;
};

}  // namespace zarno::vantel
