/*
 * Keeps the text, cursor and selection together as one Content and changes them in answer to keys,
 * characters and the mouse. Characters arrive in OnCharTyped and other keys in TakeKey; what they
 * write or delete goes through Replace, which edits a copy, cuts it to the limits and lets
 * Exchange swap it in and ask the listener. Places are indices into the text, and first_visible_
 * is the one at the left edge. ScrollToCursor has to run after a change of text or cursor, because
 * Paint relies on first_visible_ lying within the text.
 */
#include "framework/widgets/edit_widget.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

#include "framework/app/machine.h"
#include "framework/widgets/default_font.h"
#include "framework/widgets/widget_manager.h"
#include "platform/keys.h"
#include "platform/text.h"

namespace Plim {

namespace {

namespace key = platform::key;

// In pixels, left and right of the text. Mouse positions include it, results of OffsetOf don't.
constexpr int margin = 4;
constexpr int cursor_width = 2;
// Calls of Tick between two changes of the blinking cursor.
constexpr int blink_updates = 41;

// What Ctrl and a letter type.
enum : char16_t { control_c = 3, control_v = 22, control_x = 24, control_z = 26 };

// Decides where words end for double clicks and for moves with Ctrl.
bool IsWordChar(char16_t unit) {
  return (unit >= u'A' && unit <= u'Z') || (unit >= u'a' && unit <= u'z') || (unit >= u'0' && unit <= u'9') ||
         unit == u'_' || (unit >= u'\u0410' && unit <= u'\u044F');  // and the Russian ones
}

// The first number from `begin` on that fits, as do all after it; `end` when none before that does.
template <class Condition>
std::size_t FindFirst(std::size_t begin, std::size_t end, Condition fits) {
  // The search is binary, so a condition that turns false again further on gives a wrong place.
  // The max makes the range empty when `begin` is past `end`; the result is then `begin`.
  const auto numbers = std::views::iota(begin, std::max(begin, end));
  return begin +
         static_cast<std::size_t>(std::ranges::partition_point(numbers, std::not_fn(fits)) - numbers.begin());
}

}  // namespace

EditWidget::EditWidget(int id, EditListener& listener) : id_(id), listener_(listener) {
  wants_focus = true;
  SetColorAt(background, {255, 255, 255});
  SetColorAt(selected_text, {255, 255, 255});
}

void EditWidget::SetEditText(std::u16string text, bool reset_scroll) {
  // Taken before the move, which may leave `text` empty. The cursor goes to this end and the
  // anchor to 0.
  const std::size_t length = text.size();
  content_ = {std::move(text), length, 0};
  // The former text can't be brought back by Ctrl+Z, and the next typing starts a step of its own.
  undo_.reset();
  last_step_ = StepKind::other;
  if (reset_scroll)
    first_visible_ = 0;
  else
    ScrollToCursor();
  Invalidate();
}

// With a null font, the next call of EditFont takes the default one.
void EditWidget::SetEditFont(FontPtr font) {
  font_ = std::move(font);
  Invalidate();
}

void EditWidget::SetPasswordCharacter(char16_t character) {
  password_character_ = character;
  Invalidate();
}

void EditWidget::ShowSelectionWithoutFocus(bool on) {
  selection_without_focus_ = on;
  Invalidate();
}

// Chosen at the first use, so font_ may be null until then.
const FontPtr& EditWidget::EditFont() {
  if (!font_) font_ = DefaultFont(10);
  return font_;
}

// Looks

std::u16string EditWidget::ShownText() const {
  // Has as many units as the real text, so that places in one hold for the other.
  return password_character_ ? std::u16string(content_.text.size(), password_character_) : content_.text;
}

// Subtracts the widths of the two beginnings of the shown text. Negative when `index` lies before
// `start`, as for a selection that begins left of what is visible.
int EditWidget::OffsetOf(std::size_t index, std::size_t start) {
  const std::u16string shown = ShownText();
  const std::u16string_view view = shown;
  return EditFont()->TextWidth(view.substr(0, index)) - EditFont()->TextWidth(view.substr(0, start));
}

// Moves first_visible_ back when the cursor is before it, then forward just as far as the cursor
// needs to fit in the room. With first_visible_ at 25 and the cursor at 12, it goes to 15 and then
// 5, and stays there if places 5 to 12 and the cursor's own width fit.
void EditWidget::ScrollToCursor() {
  const std::size_t cursor = content_.cursor;
  // Backwards by some more, so that it is seen what the cursor comes to.
  while (cursor < first_visible_) first_visible_ -= std::min<std::size_t>(10, first_visible_);
  const int room = Width() - 2 * margin;
  if (room <= 0 || content_.text.empty()) return;
  // A single character may be wider than the room.
  const std::size_t last = std::min(cursor, content_.text.size() - 1);
  first_visible_ = FindFirst(first_visible_, last, [&](std::size_t start) {
    return OffsetOf(cursor, start) + cursor_width <= room;
  });
}

// Starts the blinking anew, so that the cursor stays visible while it is moved or text is typed.
// Without the focus it stays hidden.
void EditWidget::ShowCursor() {
  cursor_shown_ = HasFocus();
  blink_counter_ = 0;
  Invalidate();
}

// Writes the text twice: first in the plain colour, then again in the selection's colours, clipped
// to the selected part. A cursor without a selection is drawn the same way, as a selection two
// pixels wide.
void EditWidget::Paint(Graphics& graphics) {
  const int width = Width();
  const int height = Height();
  graphics.UseColor(GetColorAt(background));
  graphics.FillBox({0, 0, width, height});

  // This call also fills font_, which `write` uses directly.
  const Font& font = *EditFont();
  const int font_height = font.HeightPixels();
  const int top = (height - font_height) / 2;
  // substr throws when the start is past the end of the text, hence the need for first_visible_ to
  // be kept up to date.
  const std::u16string shown = ShownText().substr(first_visible_);
  const auto write = [&](Graphics& pen, ColorIndex color) {
    pen.UseFont(font_);
    pen.UseColor(GetColorAt(color));
    pen.WriteText(shown, margin, font.BaseLineIn(height));
  };
  // A copy, so that its clip doesn't hold for the outline drawn at the end.
  Graphics plain = graphics;
  plain.NarrowClip({margin, 0, width - 2 * margin, height});
  write(plain, text);

  if (HasFocus() || selection_without_focus_) {
    const int cursor = OffsetOf(content_.cursor, first_visible_);
    // Without an anchor the other end is the cursor's right edge, or the cursor itself while it is
    // blinked off, which leaves nothing to mark.
    const int other = content_.anchor ? OffsetOf(*content_.anchor, first_visible_)
                                      : cursor + (cursor_shown_ ? cursor_width : 0);
    // Both ends are cut to the room, since a selection can reach beyond what is visible on either
    // side.
    const int begin = std::max(std::min(cursor, other), 0);
    const int end = std::min(std::max(cursor, other), width - 2 * margin);
    Graphics marked = graphics;
    marked.NarrowClip({margin + begin, top, end - begin, font_height});
    marked.UseColor(GetColorAt(selection));
    marked.FillBox({0, 0, width, height});
    write(marked, selected_text);
  }

  graphics.UseColor(GetColorAt(outline));
  graphics.OutlineBox({0, 0, width - 1, height - 1});
}

void EditWidget::Tick() {
  if (!HasFocus() || ++blink_counter_ < blink_updates) return;
  blink_counter_ = 0;
  cursor_shown_ = !cursor_shown_;
  // Repeated at each blink, so that the input method gets the new bounds if the widget has moved
  // on the screen.
  PlaceInputMethod();
  Invalidate();
}

// Needs a manager, so the widget has to be in a window.
void EditWidget::PlaceInputMethod() const {
  Manager()->GetCursor().SetTextArea(GetScreenBounds());
}

void EditWidget::OnBoundsChanged() {
  ScrollToCursor();
}

void EditWidget::OnFocusGained() {
  PlaceInputMethod();
  ShowCursor();
}

void EditWidget::OnFocusLost() {
  cursor_shown_ = false;
  Invalidate();
}

// Cursor and selection

EditWidget::Range EditWidget::Selection() const {
  // Without an anchor both ends are the cursor; replacing that empty range is a plain insertion.
  const std::size_t anchor = content_.anchor.value_or(content_.cursor);
  return {std::min(anchor, content_.cursor), std::max(anchor, content_.cursor)};
}

std::size_t EditWidget::WordBegin(std::size_t index) const {
  while (index > 0 && IsWordChar(content_.text[index - 1])) --index;
  return index;
}

std::size_t EditWidget::WordEnd(std::size_t index) const {
  while (index < content_.text.size() && IsWordChar(content_.text[index])) ++index;
  return index;
}

// In "ab cd" with the cursor at 4, the anchor goes to 3 and the cursor to 5. Where no word touches
// the cursor both ends are equal, and MoveCursor drops the anchor.
void EditWidget::SelectWordAtCursor() {
  const std::size_t cursor = content_.cursor;
  content_.anchor = WordBegin(cursor);
  MoveCursor(WordEnd(cursor), true);
}

// When selecting, an existing anchor stays and a missing one is set at the old cursor, so this has
// to happen before the cursor changes. Coming back to the anchor ends the selection.
void EditWidget::MoveCursor(std::size_t cursor, bool select) {
  if (!select)
    content_.anchor.reset();
  else if (!content_.anchor)
    content_.anchor = content_.cursor;
  content_.cursor = cursor;
  if (content_.anchor == cursor) content_.anchor.reset();
  ScrollToCursor();
  ShowCursor();
}

void EditWidget::MoveWithKey(int key) {
  const std::u16string& text = content_.text;
  const bool select = Manager()->IsKeyDown(key::shift);
  const bool by_word = Manager()->IsKeyDown(key::control);
  const Range selected = Selection();
  // An arrow without Shift leaves a selection at its left or right end instead of moving on by one
  // character.
  const bool collapse = !select && !selected.IsEmpty();
  std::size_t cursor = content_.cursor;
  if (key == key::home) {
    cursor = 0;
  } else if (key == key::end) {
    cursor = text.size();
  } else if (key == key::left) {
    // To the left, what lies between words is skipped first and then the word; to the right it is
    // the other way round. Both stop at the beginning of a word: in "ab, cd", 4 goes to 0 and 0
    // goes to 4.
    if (by_word) {
      while (cursor > 0 && !IsWordChar(text[cursor - 1])) --cursor;
      cursor = WordBegin(cursor);
    } else {
      // The min keeps the unsigned place from wrapping below 0.
      cursor = collapse ? selected.begin : cursor - std::min<std::size_t>(cursor, 1);
    }
  } else {
    if (by_word) {
      cursor = WordEnd(cursor);
      while (cursor < text.size() && !IsWordChar(text[cursor])) ++cursor;
    } else {
      cursor = collapse ? selected.end : std::min(cursor + 1, text.size());
    }
  }
  MoveCursor(cursor, select);
}

std::size_t EditWidget::PlaceAt(int x, int /*y*/) {
  // Finds the first character whose middle isn't left of the pointer. With characters 10 pixels
  // wide and nothing scrolled, the middles are at 9 and 19, margin included, so x = 17 gives place
  // 1.
  const std::size_t cursor = FindFirst(first_visible_, content_.text.size(), [&](std::size_t i) {
    return x <= (OffsetOf(i, first_visible_) + OffsetOf(i + 1, first_visible_)) / 2 + margin;
  });
  // Before all that is shown lies the start.
  return cursor == first_visible_ ? 0 : cursor;
}

void EditWidget::OnMouseEnter() {
  UseCursor(CursorNumber::text);
}

void EditWidget::OnMouseLeave() {
  UseCursor(CursorNumber::arrow);
}

void EditWidget::OnMousePress(int x, int y, MouseButton /*button*/, int clicks) {
  MoveCursor(PlaceAt(x, y), false);
  selecting_words_ = clicks > 1;
  if (selecting_words_) SelectWordAtCursor();
}

void EditWidget::OnMouseDrag(int x, int y) {
  MoveCursor(PlaceAt(x, y), true);
}

void EditWidget::OnMouseRelease(int x, int y, MouseButton /*button*/) {
  // After a double click, what dragging has selected is given up for the word where the button is
  // released.
  if (!std::exchange(selecting_words_, false)) return;
  MoveCursor(PlaceAt(x, y), false);
  SelectWordAtCursor();
}

// Writing

void EditWidget::OnKeyDown(int key) {
  // Letters come as characters.
  const bool is_letter = key >= 'A' && key <= 'Z';
  // The listener is asked before the base class sees the key. A forbidden key still reaches the
  // base class, but not TakeKey.
  const bool allowed = !is_letter && listener_.AllowEditKey(id_, key);
  if (!Manager()) return;  // the listener has closed the dialog
  Widget::OnKeyDown(key);
  if (allowed) TakeKey(key);
}

void EditWidget::TakeKey(int key) {
  const std::size_t cursor = content_.cursor;
  const Range selected = Selection();
  switch (key) {
    case key::left:
    case key::right:
    case key::home:
    case key::end:
      MoveWithKey(key);
      break;
    // A selection is deleted as a step of its own; single characters deleted in a row can join
    // into one step.
    case key::backspace:
      if (!selected.IsEmpty())
        Replace(selected, {}, StepKind::other);
      else if (cursor > 0)
        Replace({cursor - 1, cursor}, {}, StepKind::backspace);
      break;
    case key::del:
      if (!selected.IsEmpty())
        Replace(selected, {}, StepKind::other);
      else if (cursor < content_.text.size())
        Replace({cursor, cursor + 1}, {}, StepKind::del);
      break;
    case key::enter:
      // Comes last for this key: nothing of the widget is used after it.
      listener_.OnEditEnter(id_, content_.text);
      break;
    default:
      break;
  }
}

void EditWidget::OnCharTyped(char16_t unit) {
  switch (unit) {
    case control_c:
      CopySelection();
      break;
    case control_x:
      CopySelection();
      if (!Selection().IsEmpty()) Replace(Selection(), {}, StepKind::other);
      break;
    case control_v:
      Paste();
      break;
    case control_z:
      Undo();
      break;
    default:
      if (IsTypable(unit)) Replace(Selection(), {&unit, 1}, StepKind::typing);
      break;
  }
}

bool EditWidget::IsTypable(char16_t unit) {
  // The listener is asked last, about characters that are printable and have a width in this font.
  return unit >= u' ' && EditFont()->GlyphWidth(unit) > 0 && listener_.AllowEditChar(id_, unit);
}

// The limits cut the end of the whole text, not the insertion: with max_chars at 5, an "x" put
// before "hello" gives "xhell" and the cursor at 1.
void EditWidget::Replace(Range range, std::u16string_view insertion, StepKind kind) {
  // Has to be found out before Exchange, which changes the cursor and the selection.
  const bool goes_on = kind != StepKind::other && kind == last_step_ && last_step_end_ == content_.cursor &&
                       Selection().IsEmpty();
  Content other = content_;
  other.text.replace(range.begin, range.end - range.begin, insertion);
  CutToLimits(other.text);
  other.cursor = std::min(range.begin + insertion.size(), other.text.size());
  other.anchor.reset();
  if (!Exchange(other)) return;
  // After the exchange `other` holds the content from before. A step that goes on keeps the older
  // one, so typing "abc" in one go is undone as a whole.
  if (!goes_on && other.text != content_.text) undo_ = std::move(other);
  last_step_ = kind;
  last_step_end_ = content_.cursor;
}

// The new content is in place while the listener decides, so GetEditText gives it the new text. On
// refusal the second swap restores text, cursor and selection together.
bool EditWidget::Exchange(Content& content) {
  std::swap(content_, content);
  const bool accepted = listener_.AcceptEditText(id_, content_.text);
  if (!accepted) std::swap(content_, content);
  ScrollToCursor();
  ShowCursor();
  return accepted;
}

void EditWidget::CutToLimits(std::u16string& text) {
  if (max_chars >= 0) text.resize(std::min(text.size(), static_cast<std::size_t>(max_chars)));
  const auto fit = [&](const Font& font, int limit) {
    if (limit <= 0) return;
    const std::u16string_view whole = text;
    // The first length that can't grow by one more character is the longest that fits: at 10
    // pixels each and a limit of 35, four would take 40, so three remain.
    text.resize(FindFirst(0, text.size(), [&](std::size_t length) {
      return font.TextWidth(whole.substr(0, length + 1)) > limit;
    }));
  };
  if (width_checks.empty()) fit(*EditFont(), max_pixels);
  // Each check shortens what the one before has left, so the result keeps to them all.
  for (const WidthCheck& check : width_checks) fit(*check.font, check.limit > 0 ? check.limit : max_pixels);
}

void EditWidget::CopySelection() const {
  const Range selected = Selection();
  if (selected.IsEmpty()) return;
  // Takes the shown text, so a password is copied as its replacement characters.
  SetClipboardText(platform::to_narrow(ShownText().substr(selected.begin, selected.end - selected.begin)));
}

void EditWidget::Paste() {
  std::u16string text = platform::to_wide(GetClipboardText());
  if (text.empty()) return;
  // Where line breaks can't be typed, the first line is taken: "ab\r\ncd" gives "ab". Without a
  // break, find_first_of returns npos and the min keeps the whole text.
  if (!IsTypable(u'\n')) text.resize(std::min(text.find_first_of(u"\r\n"), text.size()));
  std::erase_if(text, [&](char16_t unit) { return !IsTypable(unit); });
  Replace(Selection(), text, StepKind::other);
}

void EditWidget::Undo() {
  if (!undo_) return;
  // A copy, so that the step can still be undone later if the listener refuses now.
  Content other = *undo_;
  if (!Exchange(other)) return;
  // Keeps what was just undone, so a second Ctrl+Z brings it back.
  undo_ = std::move(other);
  last_step_ = StepKind::other;
}

}  // namespace Plim
