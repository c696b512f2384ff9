/*
 * Edits text over several lines, on top of what EditWidget does with text, cursor and selection.
 * BreakText cuts the text into lines_, ranges of places in it, and the methods for lines, offsets
 * and mouse positions rely on these, so they must be renewed after the text or the width changes.
 * ScrollToCursor does that and then adjusts the scrollbar, whose value is counted in lines. Paint
 * and PlaceAt both turn that value into pixels through TopOf.
 */
#include "framework/widgets/edit_area.h"

#include <algorithm>
#include <cmath>

#include "framework/coded_text.h"
#include "framework/widgets/widget_manager.h"
#include "platform/keys.h"

namespace Plim {

namespace {

namespace key = platform::key;

constexpr int margin = 4;
constexpr int cursor_width = 2;
constexpr int scrollbar_width = 16;
constexpr int lines_a_notch = 3;

}  // namespace

EditArea::EditArea(int id, EditListener& listener)
    : EditWidget(id, listener),
      scrollbar_(std::make_shared<ScrollbarWidget>(0, static_cast<ScrollListener&>(*this))) {
  AddChild(scrollbar_);
}

// Lines

int EditArea::TextRoom() const {
  // Room for the cursor is kept free, so that it still fits behind a full line. A width of 200
  // leaves 174.
  return Width() - scrollbar_width - 2 * margin - cursor_width;
}

void EditArea::BreakText() {
  const std::u16string_view whole = GetEditText();
  lines_.clear();
  for (const std::u16string_view line : BreakLines(*EditFont(), whole, TextRoom(), false)) {
    // The lines are views into the whole text, so the distance between the pointers is the place
    // where a line begins.
    const auto begin = static_cast<std::size_t>(line.data() - whole.data());
    lines_.push_back({begin, begin + line.size()});
  }
  if (whole.empty() || whole.back() == u'\n') lines_.push_back({whole.size(), whole.size()});
}

// Finds the last line that begins at or before the place. The first line begins at 0, so there is
// one to find; with lines_ empty the subtraction would wrap around.
std::size_t EditArea::LineOf(std::size_t place) const {
  const auto next = std::ranges::upper_bound(lines_, place, {}, &Line::begin);
  return static_cast<std::size_t>(next - lines_.begin()) - 1;
}

// The place where the next line begins already belongs to that line, so this one ends a place
// earlier. In "ab\ncd" the last place of the first line is 2, before the line break.
std::size_t EditArea::LastPlace(std::size_t line) const {
  return line + 1 < lines_.size() ? lines_[line + 1].begin - 1 : GetEditText().size();
}

int EditArea::OffsetOf(std::size_t place, std::size_t line) {
  const std::size_t begin = lines_[line].begin;
  const std::u16string_view before = std::u16string_view(GetEditText()).substr(begin, place - begin);
  // Blanks at the end of a line may have no room.
  return std::min(EditFont()->TextWidth(before), TextRoom());
}

// Steps on while the offset lies beyond the middle of the next letter. With letters 10 wide, 14
// gives the first place after the beginning and 16 the second.
std::size_t EditArea::PlaceInLine(std::size_t line, int offset) {
  std::size_t place = lines_[line].begin;
  while (place < LastPlace(line) && 2 * offset > OffsetOf(place, line) + OffsetOf(place + 1, line)) ++place;
  return place;
}

std::size_t EditArea::PlaceAt(int x, int y) {
  const int line =
      std::clamp((y - TopOf(0)) / EditFont()->LineAdvance(), 0, static_cast<int>(lines_.size()) - 1);
  return PlaceInLine(static_cast<std::size_t>(line), x - margin);
}

// Scrolling

int EditArea::TopOf(std::size_t line) {
  const int height = EditFont()->LineAdvance();
  return margin + static_cast<int>(line) * height -
         static_cast<int>(std::lround(scrollbar_->ScrollValue() * height));
}

void EditArea::ScrollToCursor() {
  // Comes first, since the range and LineOf need the new lines.
  BreakText();
  const double page = static_cast<double>(Height() - 2 * margin) / EditFont()->LineAdvance();
  scrollbar_->SetRangeMax(static_cast<double>(lines_.size()));
  scrollbar_->SetVisibleSpan(page);
  const auto line = static_cast<double>(LineOf(CursorPlace()));
  scrollbar_->SetScrollValue(std::clamp(scrollbar_->ScrollValue(), std::min(line + 1 - page, line), line));
}

void EditArea::OnBoundsChanged() {
  scrollbar_->SetBounds({Width() - scrollbar_width, 0, scrollbar_width, Height()});
  EditWidget::OnBoundsChanged();
}

void EditArea::OnMouseWheel(int notches) {
  scrollbar_->SetScrollValue(scrollbar_->ScrollValue() - notches * lines_a_notch);
}

void EditArea::OnScrolled(int /*id*/, double /*value*/) {
  Invalidate();
}

// Writing

bool EditArea::IsTypable(char16_t unit) {
  return unit == u'\n' || EditWidget::IsTypable(unit);
}

void EditArea::TakeKey(int key) {
  const std::size_t cursor = CursorPlace();
  const std::size_t line = LineOf(cursor);
  const bool select = Manager()->IsKeyDown(key::shift);
  if (key == key::enter) {
    Replace(Selection(), u"\n", StepKind::typing);
  } else if (key == key::up) {
    // The offset is measured from the cursor's present place, so after a short line the cursor
    // goes on from there and not from its earlier column.
    if (line > 0) MoveCursor(PlaceInLine(line - 1, OffsetOf(cursor, line)), select);
  } else if (key == key::down) {
    if (line + 1 < lines_.size()) MoveCursor(PlaceInLine(line + 1, OffsetOf(cursor, line)), select);
  } else if (key == key::home && !Manager()->IsKeyDown(key::control)) {
    MoveCursor(lines_[line].begin, select);
  } else if (key == key::end && !Manager()->IsKeyDown(key::control)) {
    MoveCursor(LastPlace(line), select);
  } else {
    EditWidget::TakeKey(key);
  }
}

// Looks

void EditArea::Paint(Graphics& graphics) {
  graphics.UseColor(GetColorAt(background));
  graphics.FillBox({0, 0, Width(), Height()});

  const int height = EditFont()->LineAdvance();
  const auto [first, last] = Selection();
  Graphics page = graphics;
  page.NarrowClip({margin, margin, Width() - 2 * margin, Height() - 2 * margin});
  page.UseFont(EditFont());
  for (std::size_t i = 0; i < lines_.size(); ++i) {
    const int top = TopOf(i);
    if (top + height <= 0 || top >= Height()) continue;
    const auto [begin, end] = lines_[i];
    const auto write = [&](Graphics& pen, ColorIndex color) {
      pen.UseColor(GetColorAt(color));
      pen.WriteText(std::u16string_view(GetEditText()).substr(begin, end - begin), margin,
                    top + EditFont()->BaseLineIn(height));
    };
    write(page, text);
    // A line is marked only if the selection touches it. An empty selection is the cursor itself,
    // which lies in one line.
    if (!HasFocus() || last < begin || first > LastPlace(i)) continue;
    const int left = OffsetOf(std::max(first, begin), i);
    // The cursor is drawn as a narrow selection, which has no width while it is not shown.
    const int right = first < last ? OffsetOf(std::min(last, LastPlace(i)), i)
                                   : left + (IsCursorShown() ? cursor_width : 0);
    // The clip is narrowed on a copy, so that the following lines are still drawn in full. Within
    // it the text is written again in the other colour, which also recolours just the part of a
    // letter that is covered.
    Graphics marked = page;
    marked.NarrowClip({margin + left, top, right - left, height});
    marked.UseColor(GetColorAt(selection));
    marked.FillBox({0, 0, Width(), Height()});
    write(marked, selected_text);
  }

  graphics.UseColor(GetColorAt(outline));
  graphics.OutlineBox({0, 0, Width() - 1, Height() - 1});
}

}  // namespace Plim
