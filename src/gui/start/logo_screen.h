#pragma once

#include "gui/screens/screen_system.h"
#include "vantel/screens/logo_fader_screen.h"

namespace zarno::game::gui {

// Those who made the game show their signs. There is no pointer meanwhile.
class LogoScreen final : public vantel::LogoFaderScreen {
 public:
  LogoScreen(ScreenSystem& screens, std::function<void()> on_finished);

 private:
  void on_activated() override;
  void on_deactivated() override;
};

}  // namespace zarno::game::gui
