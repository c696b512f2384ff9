#pragma once

#include "framework/widgets/button_widget.h"

namespace Plim {

// A button whose faces are frames that fit any size.
class DialogButton : public ButtonWidget {
 public:
  DialogButton(int id, ButtonListener& listener);

 protected:
  void PaintFace(const Graphics& graphics, const Face& face) const override;
};

}  // namespace Plim
