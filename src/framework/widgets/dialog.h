#pragma once

#include <limits>
#include <memory>
#include <string>

#include "framework/widgets/button_listener.h"
#include "framework/widgets/dialog_button.h"
#include "framework/widgets/dialog_listener.h"
#include "framework/widgets/widget.h"

namespace Plim {

enum class DialogButtons { none, yes_no, ok_cancel, footer };

struct DialogTexts {
  std::u16string header;
  std::u16string lines;
  std::u16string footer;  // the label of the button with DialogButtons::footer
};

// Pictures that are stretched as frames; what is missing is drawn plainly.
struct DialogImages {
  std::shared_ptr<const Image> box;
  std::shared_ptr<const Image> button;
};

// How a dialog is laid out, in pixels.
struct DialogLook {
  Insets frame = {};                  // between the dialog's edge and its box
  Insets content = {24, 24, 24, 24};  // between the box's edge and what is in it
  int header_gap = 10;
  int button_spacing = 8;
  int button_side_margin = 0;
  int line_spacing = 0;  // more than the font's own
  Justify justify = Justify::center;
};

// A box with a few words for the player and at most two buttons to answer. It can be dragged about the
// window. The listener must live longer than the dialog is in the window.
class Dialog : public Widget, private ButtonListener {
 public:
  static constexpr int yes_button = 1000;
  static constexpr int no_button = 1001;
  static constexpr int unanswered = std::numeric_limits<int>::max();

  enum ColorIndex { header, lines, footer, button_label, hovered_button_label, fill, outline };

  Dialog(int id, bool modal, DialogTexts texts, DialogButtons buttons, DialogListener& listener,
         const DialogImages& images = {});

  int Id() const { return id_; }
  bool BlocksOthers() const { return modal_; }
  // The button that was clicked.
  int Result() const { return result_; }

  int MeasureHeightFor(int width);

  void SetLook(const DialogLook& look);
  // For its faces and offsets; none when the dialog has no such button.
  DialogButton* Button(int id) const { return id == yes_button ? yes_.get() : no_.get(); }
  void UseButtonFont(const FontPtr& font);
  void UseHeaderFont(FontPtr font);
  void UseBodyFont(FontPtr font);
  void SetColorAt(std::size_t index, const Color& color) override;

 protected:
  void Paint(Graphics& graphics) override;
  void OnBoundsChanged() override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseDrag(int x, int y) override;
  void OnMouseRelease(int x, int y, MouseButton button) override;

 private:
  void OnButtonDown(int id, int clicks) override;
  void OnButtonClick(int id) override;
  // What is in the box.
  Rect ContentArea() const;
  std::shared_ptr<DialogButton> AddButton(int id, std::u16string label, const DialogImages& images);

  int id_;
  bool modal_;
  int result_ = unanswered;
  DialogTexts texts_;
  DialogListener& listener_;
  std::shared_ptr<const Image> box_;
  FontPtr header_font_;
  FontPtr body_font_;
  std::shared_ptr<DialogButton> yes_;
  std::shared_ptr<DialogButton> no_;
  int button_height_;
  DialogLook look_;
  bool dragging_ = false;
  platform::Point grab_{0, 0};
};

}  // namespace Plim
