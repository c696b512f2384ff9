#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "vantel/screens/basic_screen.h"

namespace zarno::vantel {

// Pictures that come and go one after the other on a black window.
class LogoFaderScreen : public BasicScreen {
 public:
  explicit LogoFaderScreen(ScreenSystem& screens) : BasicScreen(screens, {}) {}

  void add_logo(std::shared_ptr<const Plim::Image> image) { logos_.push_back(std::move(image)); }
  // Called once after the last one; in the first step when there is none.
  void set_on_finished(std::function<void()> callback) { on_finished_ = std::move(callback); }

 protected:
  void on_play(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

 private:
  std::vector<std::shared_ptr<const Plim::Image>> logos_;
  std::function<void()> on_finished_;
  std::size_t current_ = 0;
  float time_ = 0;  // since the current one began to show
};

}  // namespace zarno::vantel
