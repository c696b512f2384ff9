#pragma once

#include <memory>

#include "vantel/controls/control.h"

namespace zarno::vantel {

class BasicScreen;

// What holds all controls of a screen. It shows the screen's background and answers what no other control
// has answered.
class ScreenControl final : public Control {
 public:
  // As large as the skin says, else as the background, else as the window; in the middle of the window unless
  // the skin gives a position.
  ScreenControl(BasicScreen& screen, const std::string& skin_path);

  const BasicScreen& screen() const { return screen_; }

  // None when there is none.
  const std::shared_ptr<const Plim::Image>& background_image() const { return background_; }
  // The control takes the size of one cell and stays in the middle.
  void set_background_image(std::shared_ptr<const Plim::Image> image);

 protected:
  bool filter_event(const Event&) const override { return true; }
  bool on_event(const Event& event) override;
  void draw(Plim::Graphics& graphics) override;

 private:
  void center();

  BasicScreen& screen_;
  std::shared_ptr<const Plim::Image> background_;
};

}  // namespace zarno::vantel
