/*
 * Makes the image caches of a level's renderers in short slices, so that the indicator can move
 * between them. loaded_ is both the number done and the index of the next one. When all are done
 * and the shortest showing time is over, the screen closes, and the completion callback runs once
 * it has been removed.
 */
#include "gui/start/level_loading_screen.h"

#include "gui/play_field/objs/obj_renderer.h"
#include "lib/config/config_value.h"
#include "platform/clock.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<bool> fast_level_loading("debug/@fast_level_loading", false);

constexpr char path[] = "menu/LevelLoadingScreen";
constexpr std::uint32_t time_in_a_step = 10;  // milliseconds

}  // namespace

LevelLoadingScreen::LevelLoadingScreen(ScreenSystem& screens, Renderers renderers,
                                       std::function<void()> on_complete)
    : BasicScreen(screens, path), renderers_(std::move(renderers)), indicator_("menu/LorvaneLoading") {
  // A time at this screen's node replaces the one the indicator read from its own.
  if (vantel::common_skin().value_exist(path, "loading_time_min"))
    indicator_.set_min_time(vantel::common_skin().float_value(path, "loading_time_min"));
  set_on_removed(std::move(on_complete));
}

void LevelLoadingScreen::on_activated() {
  BasicScreen::on_activated();
  screen_system().show_cursor(false);
}

void LevelLoadingScreen::on_deactivated() {
  screen_system().show_cursor(true);
}

void LevelLoadingScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  load_some();
  indicator_.update(dt);
  // An empty list counts as loaded at once, yet the screen still waits for the shortest time
  // unless fast loading is set.
  if (loaded_ == renderers_.size() && (fast_level_loading.value() || indicator_.min_time_elapsed())) close();
}

void LevelLoadingScreen::load_some() {
  const std::uint32_t start = platform::ticks();
  // The time is looked at between renderers, not within one: a cache that takes 25 milliseconds
  // makes the step that long.
  while (loaded_ < renderers_.size() && platform::ticks() - start < time_in_a_step)
    renderers_[loaded_++]->create_image_cache();
  // 3 of 12 gives 0.25; an empty list gives 1 and avoids a division by zero.
  indicator_.set_progress(
      renderers_.empty() ? 1 : static_cast<float>(loaded_) / static_cast<float>(renderers_.size()));
}

}  // namespace zarno::game::gui
