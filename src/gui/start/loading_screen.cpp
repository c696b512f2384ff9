/*
 * Loads the "Common" resources in slices, one in each calculation step, while the indicator shows
 * the share that is done. Once all are in and the shortest showing time is over, the screen either
 * closes by itself or offers a button, as the config says. The callback given at construction runs
 * when the screen has been removed, so whatever comes next finds the resources loaded.
 */
#include "gui/start/loading_screen.h"

#include <algorithm>

#include "lib/config/config_value.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "platform/clock.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

// How long one slice may go on before the next resource is left for a later step.
const vantel::ConfigValueReadOnly<unsigned> loading_tick("loading_screen/@loading_tick", 10);  // milliseconds
const vantel::ConfigValueReadOnly<bool> close_auto("loading_screen/@close_auto", true);
const vantel::ConfigValueReadOnly<bool> fast_game_loading("debug/@fast_game_loading", false);

constexpr char path[] = "menu/loading";

}  // namespace

// StartLoading() gives the number of resources to come, which progress and the end of loading are
// measured against.
LoadingScreen::LoadingScreen(ScreenSystem& screens, std::function<void()> on_finished)
    : BasicScreen(screens, path),
      indicator_("menu/LorvaneLoading"),
      continue_button_(control(), std::string(path) + "/continue"),
      resources_total_(screens.app().Resources().StartLoading("Common")) {
  // A time at this screen's node replaces the one the indicator read from its own.
  if (vantel::common_skin().value_exist(path, "loading_time_min"))
    indicator_.set_min_time(vantel::common_skin().float_value(path, "loading_time_min"));
  set_on_removed(std::move(on_finished));
  continue_button_.set_callback([this] { close(); });
  // Stays hidden until loading is over, and for good when the screen closes by itself.
  continue_button_.set_visible(false);
}

void LoadingScreen::on_activated() {
  BasicScreen::on_activated();
  screen_system().show_cursor(false);
}

void LoadingScreen::on_deactivated() {
  screen_system().show_cursor(true);
}

void LoadingScreen::on_calculate(float dt) {
  const ProfileTimeMeasure section("LoadingScreen::on_calculate()");
  BasicScreen::on_calculate(dt);
  load_some();
  indicator_.update(dt);
  // loaded_ lets the ending below run once, though steps go on while the continue button waits.
  if (loaded_ || screen_system().app().Resources().LoadedCount() < resources_total_) return;
  if (!fast_game_loading.value() && !indicator_.min_time_elapsed()) return;
  loaded_ = true;
  log_info("LoadingScreen::time_total = " + std::to_string(time_total_));
  log_info("LoadingScreen::ticks_num = " + std::to_string(ticks_num_));
  log_info("LoadingScreen::tick_max = " + std::to_string(tick_max_));
  log_info("LoadingScreen::resources_num = " + std::to_string(resources_total_));
  // The player needs the pointer for the continue button, and the screen may stay active for long.
  screen_system().show_cursor(true);
  if (close_auto.value()) {
    close();
  } else {
    continue_button_.set_visible(true);
  }
}

void LoadingScreen::load_some() {
  Plim::ResourceManager& resources = screen_system().app().Resources();
  const std::uint32_t start = platform::ticks();
  while (resources.LoadNext()) {
    // Looked at after a resource is loaded, so even a tick of 0 gets one done in each step. With
    // 10, resources of 4 milliseconds come three at a time.
    if (platform::ticks() - start >= loading_tick.value()) break;
  }
  // A failed resource ends the loading with an exception that carries the manager's text.
  if (!resources.ErrorText().empty()) throw_runtime_error(resources.ErrorText());
  const std::uint32_t time = platform::ticks() - start;
  // Steps that merely wait for the shortest time are counted too, as they also come through here.
  ++ticks_num_;
  tick_max_ = std::max(tick_max_, time);
  time_total_ += time;
  // 50 of 200 gives 0.25; with nothing to load it is 1.
  indicator_.set_progress(
      resources_total_ > 0 ? static_cast<float>(resources.LoadedCount()) / resources_total_ : 1);
}

}  // namespace zarno::game::gui
