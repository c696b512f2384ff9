#pragma once

#include "framework/widgets/button_widget.h"

namespace Plim {

// A button with an arrow on it, unless it is given faces.
class ScrollbuttonWidget : public ButtonWidget {
 public:
  enum class Arrow { up, down, left, right };

  ScrollbuttonWidget(int id, ButtonListener& listener, Arrow arrow);

  void SetArrow(Arrow arrow);

 protected:
  void PaintFrame(const Graphics& graphics, bool pressed) const override;

 private:
  Arrow arrow_;
};

// A grey block that stands out: what can be moved or pushed on a scroll bar.
void PaintScrollBlock(const Graphics& graphics, const Rect& area);

}  // namespace Plim
