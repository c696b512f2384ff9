/*
 * Shows the logos that can be found, one list in a fixed order, and then hands over to whoever
 * opened the screen. The pointer is hidden on activation and comes back on deactivation.
 */
#include "gui/start/logo_screen.h"

#include "lib/config/config_value.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<bool> skip_logo("debug/@skip_logo", false);

}  // namespace

LogoScreen::LogoScreen(ScreenSystem& screens, std::function<void()> on_finished) : LogoFaderScreen(screens) {
  // Set before the early return below, so the way on is the same with and without logos. The
  // screen asks to close before the callback brings the next one.
  set_on_finished([this, on_finished = std::move(on_finished)] {
    close();
    on_finished();
  });
  if (skip_logo.value()) return;
  for (const char* name : {"publisher", "publisher2", "developer"}) {
    // A missing picture is passed over, so a build may come with fewer logos.
    if (auto logo = vantel::skin().image_ptr(std::string("data/logo/") + name, true))
      add_logo(std::move(logo));
  }
}

void LogoScreen::on_activated() {
  LogoFaderScreen::on_activated();
  screen_system().show_cursor(false);
}

void LogoScreen::on_deactivated() {
  screen_system().show_cursor(true);
}

}  // namespace zarno::game::gui
