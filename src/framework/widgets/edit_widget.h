#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/font.h"
#include "framework/widgets/edit_listener.h"
#include "framework/widgets/widget.h"

namespace Plim {

// A line of text that the player writes. It has a selection, scrolls, works with the clipboard and undoes the
// last step. The listener must live longer than the widget is in the window.
class EditWidget : public Widget {
 public:
  enum ColorIndex { background, outline, text, selection, selected_text };
  // The text must not be wider than this in this font. Without a limit, `max_pixels` holds.
  struct WidthCheck {
    FontPtr font;
    int limit = -1;
  };

  EditWidget(int id, EditListener& listener);

  int Id() const { return id_; }
  const std::u16string& GetEditText() const { return content_.text; }
  // All of it is selected. The listener isn't asked.
  void SetEditText(std::u16string text, bool reset_scroll = false);
  void SetEditFont(FontPtr font);
  // Shown for every character of a secret text; none when 0.
  void SetPasswordCharacter(char16_t character);
  void ShowSelectionWithoutFocus(bool on);

  // What is typed beyond these is cut off; -1 for no limit.
  int max_chars = -1;
  int max_pixels = -1;
  // In place of the text's own font.
  std::vector<WidthCheck> width_checks;

 protected:
  void Paint(Graphics& graphics) override;
  void Tick() override;
  void OnBoundsChanged() override;
  void OnFocusGained() override;
  void OnFocusLost() override;
  void OnKeyDown(int key) override;
  void OnCharTyped(char16_t unit) override;
  void OnMouseEnter() override;
  void OnMouseLeave() override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseDrag(int x, int y) override;
  void OnMouseRelease(int x, int y, MouseButton button) override;

  struct Range {
    std::size_t begin, end;
    bool IsEmpty() const { return begin == end; }
  };
  // Steps of one kind, each where the last one ended, are undone together.
  enum class StepKind { other, typing, backspace, del };

  const FontPtr& EditFont();
  bool IsCursorShown() const { return cursor_shown_; }
  std::size_t CursorPlace() const { return content_.cursor; }
  Range Selection() const;
  void MoveCursor(std::size_t cursor, bool select);
  void Replace(Range range, std::u16string_view insertion, StepKind kind);

  // After every change of the text, the cursor or the widget's size.
  virtual void ScrollToCursor();
  // The place in the text that is nearest to the pointer.
  virtual std::size_t PlaceAt(int x, int y);
  virtual bool IsTypable(char16_t unit);
  // Every one but the letters, unless the listener forbids it.
  virtual void TakeKey(int key);

 private:
  struct Content {
    std::u16string text;
    std::size_t cursor = 0;
    std::optional<std::size_t> anchor;  // the other end of the selection
  };

  std::u16string ShownText() const;
  // In pixels between two places in the text.
  int OffsetOf(std::size_t index, std::size_t start);
  void ShowCursor();
  void PlaceInputMethod() const;

  std::size_t WordBegin(std::size_t index) const;
  std::size_t WordEnd(std::size_t index) const;
  void SelectWordAtCursor();
  void MoveWithKey(int key);

  // Exchanges the two, unless the listener refuses.
  bool Exchange(Content& content);
  void CutToLimits(std::u16string& text);
  void CopySelection() const;
  void Paste();
  void Undo();

  int id_;
  EditListener& listener_;
  FontPtr font_;
  Content content_;
  std::size_t first_visible_ = 0;

  std::optional<Content> undo_;
  StepKind last_step_ = StepKind::other;
  std::size_t last_step_end_ = 0;

  char16_t password_character_ = 0;
  bool selection_without_focus_ = false;
  bool cursor_shown_ = false;
  int blink_counter_ = 0;
  bool selecting_words_ = false;
};

}  // namespace Plim
