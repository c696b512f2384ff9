#pragma once

#include <memory>
#include <vector>

#include "framework/widgets/edit_widget.h"
#include "framework/widgets/scroll_listener.h"
#include "framework/widgets/scrollbar_widget.h"

namespace Plim {

// Several lines of text that the player writes, with a scroll bar at their right. A line ends at its width or
// with Enter.
class EditArea final : public EditWidget, private ScrollListener {
 public:
  EditArea(int id, EditListener& listener);

 protected:
  void Paint(Graphics& graphics) override;
  void OnBoundsChanged() override;
  void OnMouseWheel(int notches) override;
  void ScrollToCursor() override;
  std::size_t PlaceAt(int x, int y) override;
  bool IsTypable(char16_t unit) override;
  void TakeKey(int key) override;

 private:
  // What is seen of it.
  struct Line {
    std::size_t begin, end;
  };

  void OnScrolled(int id, double value) override;

  int TextRoom() const;
  void BreakText();
  std::size_t LineOf(std::size_t place) const;
  // Where the cursor can stand at its end.
  std::size_t LastPlace(std::size_t line) const;
  std::size_t PlaceInLine(std::size_t line, int offset);
  // In pixels: from the line's begin, and from the upper edge.
  int OffsetOf(std::size_t place, std::size_t line);
  int TopOf(std::size_t line);

  std::shared_ptr<ScrollbarWidget> scrollbar_;
  std::vector<Line> lines_{{0, 0}};
};

}  // namespace Plim
