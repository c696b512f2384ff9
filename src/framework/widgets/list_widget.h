#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/font.h"
#include "framework/widgets/list_listener.h"
#include "framework/widgets/scroll_listener.h"
#include "framework/widgets/scrollbar_widget.h"
#include "framework/widgets/widget.h"

namespace Plim {

// Lines of text to choose from, with a scroll bar of its own if need be. Several lists side by side can be
// the columns of a table: they have the same number of lines, and what is hilited, selected, scrolled,
// coloured, sorted or removed in one of them is so in all. The listener must live longer than the list is in
// the window. Lines that don't exist are -1.
class ListWidget : public Widget, public ScrollListener {
 public:
  enum ColorIndex { background, outline, line_text, hilited_text, selection, selected_text };

  ListWidget(int id, FontPtr font, ListListener* listener = nullptr);
  ~ListWidget() override;

  int Id() const { return id_; }
  // The bar has to have the list as its listener; in a table, the first column.
  void SetScrollbar(const std::shared_ptr<ScrollbarWidget>& scrollbar);
  // Both must be empty, and the other one have no column before it.
  void SetNextColumn(ListWidget& next);
  void SetJustify(Justify justify);
  void SetLineHeight(int height);
  void SetOutline(bool outline);
  // The hilited line gets the bar of a selected one, too.
  void SetBarUnderHilite(bool bar);

  int CountLines() const { return static_cast<int>(lines_.size()); }
  const std::u16string& GetLineText(int line) const { return LineAt(line).text; }
  void SetLineText(int line, std::u16string text);
  int FindLine(std::u16string_view text) const;
  // Returns its place: before the first greater one when sorted, else the end. Other columns get a "-".
  int AddLine(std::u16string text, bool sorted = false);
  void RemoveLine(int line);
  void RemoveAllLines();
  // `line` may be -1.
  void SetLineColor(int line, const Color& color);
  void SetLineColorByText(std::u16string_view text, const Color& color) {
    SetLineColor(FindLine(text), color);
  }

  int SelectedLine() const { return selected_; }
  // Clicks don't select by themselves.
  void SelectLine(int line);
  // Scrolls no further than it has to.
  void ShowLine(int line);
  // The one under the pointer.
  int HilitedLine() const { return hilited_; }

  void SortLines(bool ascending);
  // By these texts: those of this column and then those of the next ones.
  virtual std::u16string GetSortKey(int line) const;

  // What the list would need to show everything.
  int GetWidestLine() const;
  int GetContentHeight() const;

  // Shorter texts are sorted as if they began with zeros.
  std::size_t sort_pad_width = 0;
  bool next_column_sorts_first = false;
  bool hand_cursor_over_lines = true;

 protected:
  void Paint(Graphics& graphics) override;
  void OnDetachedFromManager() override;
  void OnZOrderChanged() override;
  void OnBoundsChanged() override;
  void OnMouseLeave() override;
  void OnMouseMove(int x, int y) override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseWheel(int notches) override;
  void OnScrolled(int id, double value) override;

 private:
  struct Line {
    std::u16string text;
    Color color;
  };

  const Line& LineAt(int line) const { return lines_.at(static_cast<std::size_t>(line)); }
  // Calls `action(list)` for each column of the table.
  template <class Action>
  void ForEachColumn(Action action);
  void UpdateScrollbar();
  // How many lines can be seen.
  double PageSize() const;
  void HiliteUnderMouse();
  void HiliteLine(int line);

  int id_;
  FontPtr font_;
  ListListener* listener_;
  std::weak_ptr<ScrollbarWidget> scrollbar_;
  ListWidget* previous_ = nullptr;
  ListWidget* next_ = nullptr;

  Justify justify_ = Justify::left;
  int line_height_;
  bool outline_ = true;
  bool bar_under_hilite_ = false;

  std::vector<Line> lines_;
  double top_ = 0;  // the line at the upper edge; it may be cut
  int selected_ = -1;
  int hilited_ = -1;
  int mouse_y_ = 0;
};

}  // namespace Plim
