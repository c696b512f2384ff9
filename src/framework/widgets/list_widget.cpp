/*
 * Keeps lines of text, draws those in view and tells an optional listener about clicks and
 * hiliting. Columns of a table are linked to each other by plain pointers, and ForEachColumn
 * carries shared changes through the whole chain from whichever column they start. The scroll
 * position comes from the scroll bar: ShowLine and the wheel set the bar's value, and OnScrolled
 * takes the value it reports into top_, for this column and those after it. Paint and the search
 * for the line under the mouse both count from top_, which can lie within a line.
 */
#include "framework/widgets/list_widget.h"

#include <algorithm>
#include <cassert>
#include <numeric>
#include <utility>

#include "framework/widgets/default_font.h"

namespace Plim {

namespace {

constexpr int margin = 4;
constexpr int lines_a_notch = 5;

}  // namespace

// A null font means the default one. font_ is declared before line_height_ and so is ready when
// the height is read; the height is at least 1 because it is divided by.
ListWidget::ListWidget(int id, FontPtr font, ListListener* listener)
    : id_(id),
      font_(font ? std::move(font) : DefaultFont(10)),
      listener_(listener),
      line_height_(std::max(font_->HeightPixels(), 1)) {
  wants_focus = true;  // for the wheel
  SetColorAt(background, {255, 255, 255});
  SetColorAt(outline, {255, 255, 255});
  SetColorAt(hilited_text, {0, 192, 0});
  SetColorAt(selection, {0, 0, 128});
  SetColorAt(selected_text, {255, 255, 255});
}

// Joins the neighbours to each other, so that no column keeps a pointer to this one.
ListWidget::~ListWidget() {
  if (previous_) previous_->next_ = next_;
  if (next_) next_->previous_ = previous_;
}

// Goes from the first column to the last. The link to the next one is read after the action, so
// the action must not destroy the column it gets.
template <class Action>
void ListWidget::ForEachColumn(Action action) {
  ListWidget* list = this;
  while (list->previous_) list = list->previous_;
  for (; list; list = list->next_) action(*list);
}

void ListWidget::SetNextColumn(ListWidget& next) {
  // Starting empty gives the columns equal line counts, and adding and removing go through all of
  // them. Code that uses one column's line number in another depends on this.
  assert(lines_.empty() && next.lines_.empty() && !next_ && !next.previous_);
  next_ = &next;
  next.previous_ = this;
}

void ListWidget::SetScrollbar(const std::shared_ptr<ScrollbarWidget>& scrollbar) {
  scrollbar_ = scrollbar;
  UpdateScrollbar();
}

// Needed after each change of the height, the line height or the number of lines. Does nothing
// without a bar; the list doesn't keep the bar alive.
void ListWidget::UpdateScrollbar() {
  const auto scrollbar = scrollbar_.lock();
  if (!scrollbar) return;
  scrollbar->SetVisibleSpan(PageSize());
  scrollbar->SetRangeMax(CountLines());
}

// Can be a fraction: a height of 100 with lines of 16 gives 92 / 16 = 5.75. At least 1, which
// ShowLine needs for its limits.
double ListWidget::PageSize() const {
  return std::max(static_cast<double>(Height() - 2 * margin) / line_height_, 1.0);
}

void ListWidget::SetJustify(Justify justify) {
  justify_ = justify;
  Invalidate();
}

void ListWidget::SetLineHeight(int height) {
  line_height_ = std::max(height, 1);
  UpdateScrollbar();
  Invalidate();
}

void ListWidget::SetOutline(bool outline) {
  outline_ = outline;
  Invalidate();
}

void ListWidget::SetBarUnderHilite(bool bar) {
  bar_under_hilite_ = bar;
  Invalidate();
}

// Lines

void ListWidget::SetLineText(int line, std::u16string text) {
  // Changes this column alone. Unlike RemoveLine and SetLineColor, it throws for a line that
  // doesn't exist.
  lines_.at(static_cast<std::size_t>(line)).text = std::move(text);
  Invalidate();
}

int ListWidget::FindLine(std::u16string_view text) const {
  const auto found = std::ranges::find(lines_, text, &Line::text);
  return found == lines_.end() ? -1 : static_cast<int>(found - lines_.begin());
}

// Sorting compares the texts of this column and expects its lines to be in ascending order
// already. A text equal to others goes behind them.
int ListWidget::AddLine(std::u16string text, bool sorted) {
  const auto greater = [&](const Line& line) { return text < line.text; };
  // Kept as a number, since an iterator would be valid in this column alone.
  const auto place = (sorted ? std::ranges::find_if(lines_, greater) : lines_.end()) - lines_.begin();
  const Color color = GetColorAt(line_text);
  ForEachColumn([&](ListWidget& list) {
    // The text is moved just once, as one column alone is `this`. The others take over this
    // column's line colour.
    list.lines_.insert(list.lines_.begin() + place, {&list == this ? std::move(text) : u"-", color});
    list.Invalidate();
  });
  UpdateScrollbar();
  return static_cast<int>(place);
}

void ListWidget::RemoveLine(int line) {
  if (line < 0 || line >= CountLines()) return;
  ForEachColumn([&](ListWidget& list) {
    list.lines_.erase(list.lines_.begin() + line);
    list.Invalidate();
  });
  UpdateScrollbar();
}

// Resets the hiliting directly, so the listener gets no OnListHiliteChanged for it.
void ListWidget::RemoveAllLines() {
  ForEachColumn([](ListWidget& list) {
    list.lines_.clear();
    list.hilited_ = list.selected_ = -1;
    list.Invalidate();
  });
  UpdateScrollbar();
}

void ListWidget::SetLineColor(int line, const Color& color) {
  if (line < 0 || line >= CountLines()) return;
  ForEachColumn([&](ListWidget& list) {
    list.lines_[static_cast<std::size_t>(line)].color = color;
    list.Invalidate();
  });
}

// The number isn't checked; Paint merely compares it, so with -1 no line is selected.
void ListWidget::SelectLine(int line) {
  ForEachColumn([&](ListWidget& list) {
    list.selected_ = line;
    list.Invalidate();
  });
}

void ListWidget::ShowLine(int line) {
  const double top = line;
  if (const auto scrollbar = scrollbar_.lock())
    scrollbar->SetScrollValue(std::clamp(top_, top + 1 - PageSize(), top));
}

// Padding makes numbers sort by value: with a width of 3, "7" becomes "007" and comes before
// "012". Later columns add their keys by recursion, each with its own width and order.
std::u16string ListWidget::GetSortKey(int line) const {
  std::u16string key = GetLineText(line);
  if (key.size() < sort_pad_width) key.insert(0, sort_pad_width - key.size(), u'0');
  if (!next_) return key;
  const std::u16string next = next_->GetSortKey(line);
  return next_column_sorts_first ? next + key : key + next;
}

// Sorts line numbers by keys made beforehand and then applies the one order to all columns, so
// that rows stay together. Lines with equal keys keep their order in both directions.
void ListWidget::SortLines(bool ascending) {
  std::vector<std::u16string> keys;
  for (int line = 0; line < CountLines(); ++line) keys.push_back(GetSortKey(line));
  std::vector<std::size_t> order(keys.size());
  std::iota(order.begin(), order.end(), std::size_t{0});
  std::ranges::stable_sort(
      order, [&](std::size_t a, std::size_t b) { return ascending ? keys[a] < keys[b] : keys[b] < keys[a]; });
  ForEachColumn([&](ListWidget& list) {
    std::vector<Line> sorted;
    for (const std::size_t line : order) sorted.push_back(std::move(list.lines_[line]));
    list.lines_ = std::move(sorted);
    list.Invalidate();
  });
}

int ListWidget::GetWidestLine() const {
  int widest = 0;
  for (const Line& line : lines_) widest = std::max(widest, font_->TextWidth(line.text));
  return widest + 4 * margin;
}

int ListWidget::GetContentHeight() const {
  // The inverse of PageSize: at this height exactly all lines fit.
  return line_height_ * CountLines() + 2 * margin;
}

// Looks

void ListWidget::Paint(Graphics& graphics) {
  const int width = Width();
  const int height = Height();
  graphics.UseColor(GetColorAt(background));
  graphics.FillBox({0, 0, width, height});

  // The bars are clipped at top and bottom but reach both sides; the texts keep the margin all
  // round.
  Graphics bars = graphics;
  bars.NarrowClip({0, margin, width, height - 2 * margin});
  bars.UseColor(GetColorAt(selection));
  Graphics texts = graphics;
  texts.NarrowClip({margin, margin, width - 2 * margin, height - 2 * margin});
  texts.UseFont(font_);
  const int base_line = font_->BaseLineIn(line_height_);
  const int first = static_cast<int>(top_);
  const int end = std::min(CountLines(), first + static_cast<int>(PageSize()) + 2);
  for (int i = first; i < end; ++i) {
    const Line& line = LineAt(i);
    // Negative or within the margin for a line cut at the top; the clip hides the rest.
    const int y = static_cast<int>((i - top_) * line_height_) + margin;
    if (i == selected_ || (i == hilited_ && bar_under_hilite_)) bars.FillBox({0, y, width, line_height_});
    const int free = width - font_->TextWidth(line.text);
    const int x = justify_ == Justify::left ? margin : justify_ == Justify::center ? free / 2 : free - margin;
    // Hiliting goes before selection, so a selected line under the pointer has the hilited colour
    // on the selection's bar.
    texts.UseColor(i == hilited_    ? GetColorAt(hilited_text)
                   : i == selected_ ? GetColorAt(selected_text)
                                    : line.color);
    texts.WriteText(line.text, x, y + base_line);
  }

  if (!outline_) return;
  graphics.UseColor(GetColorAt(outline));
  graphics.OutlineBox({0, 0, width - 1, height - 1});
}

void ListWidget::OnBoundsChanged() {
  UpdateScrollbar();
}

// Brings the next column and the bar along, so that they stay in front of this list.
void ListWidget::OnZOrderChanged() {
  if (!Parent()) return;
  if (next_) Parent()->PlaceChildInFront(*next_, *this);
  if (const auto scrollbar = scrollbar_.lock()) Parent()->PlaceChildInFront(*scrollbar, *this);
}

void ListWidget::OnDetachedFromManager() {
  if (listener_) listener_->OnListClosed(id_);
}

// The player

void ListWidget::OnScrolled(int id, double value) {
  // Passed on to later columns but not to earlier ones, which is why the bar belongs to the first.
  if (next_) next_->OnScrolled(id, value);
  top_ = value;
  // The lines have moved under a resting pointer, so its last known height is looked up again.
  if (IsOver()) HiliteUnderMouse();
  Invalidate();
}

void ListWidget::HiliteUnderMouse() {
  const double line = static_cast<double>(mouse_y_ - margin) / line_height_ + top_;
  // The cast rounds towards zero, so the margin above the first line counts as that line: y = 2
  // with lines of 16 gives -0.125 and thus 0.
  HiliteLine(line > -1 && line < CountLines() ? static_cast<int>(line) : -1);
}

void ListWidget::HiliteLine(int line) {
  ForEachColumn([&](ListWidget& list) {
    const int old = std::exchange(list.hilited_, line);
    // Leaves the action for this column, not the loop. Each column whose line changes tells its
    // own listener.
    if (old == line) return;
    list.Invalidate();
    if (list.listener_) list.listener_->OnListHiliteChanged(list.id_, old, line);
  });
}

void ListWidget::OnMouseMove(int /*x*/, int y) {
  mouse_y_ = y;
  HiliteUnderMouse();
  UseCursor(hilited_ >= 0 && hand_cursor_over_lines ? CursorNumber::hand : CursorNumber::arrow);
}

void ListWidget::OnMouseLeave() {
  HiliteLine(-1);
  UseCursor(CursorNumber::arrow);
}

void ListWidget::OnMousePress(int x, int y, MouseButton /*button*/, int clicks) {
  // The lines may have changed under the resting pointer.
  OnMouseMove(x, y);
  if (hilited_ >= 0 && listener_) listener_->OnListClicked(id_, hilited_, clicks);
}

void ListWidget::OnMouseWheel(int notches) {
  const auto scrollbar = scrollbar_.lock();
  if (!scrollbar || notches == 0) return;
  // Turning up, with positive notches, goes towards the first line. Changing the bar instead of
  // top_ keeps the two in step.
  scrollbar->SetScrollValue(scrollbar->ScrollValue() + (notches > 0 ? -lines_a_notch : lines_a_notch));
}

}  // namespace Plim
