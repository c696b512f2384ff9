/*
 * Decides when the next fairy comes. As long as the tip isn't full, update draws a random moment
 * once and waits for the play time to reach it; show_fairy then forgets that moment, adds the
 * fairy and announces her to the game.
 */
#include "gui/play_field/fairies/fairies_controller.h"

#include "gui/play_field/fairies/fairy.h"
#include "gui/play_field/game_desktop.h"
#include "lib/config/config_value.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

// Seconds from one fairy to the next.
const vantel::ConfigValueReadOnly<float> shortest_wait("fairy/@appear_interval_min", 10);
const vantel::ConfigValueReadOnly<float> longest_wait("fairy/@appear_interval_max", 15);

const std::string node = "menu/game/fairies-manager";

}  // namespace

// A skin that says nothing about `enable` has fairies; only an explicit false turns them off.
FairiesController::FairiesController(GameDesktop& desktop)
    : desktop_(desktop),
      enabled_(!vantel::common_skin().value_exist(node, "enable") ||
               vantel::common_skin().bool_value(node, "enable")) {}

void FairiesController::update() {
  if (!enabled_) return;
  const logic::Game& game = desktop_.game();
  if (game.tip_progress() >= 1) {
    // A full tip drops the moment already drawn, so a whole new wait begins once the tip is used.
    next_appearance_.reset();
    return;
  }
  if (!next_appearance_)
    next_appearance_ = game.play_time() + random_between(shortest_wait.value(), longest_wait.value());
  if (game.play_time() >= *next_appearance_) show_fairy();
}

void FairiesController::show_fairy() {
  next_appearance_.reset();
  const auto fairy = std::make_shared<Fairy>(desktop_);
  desktop_.add_renderer(fairy);
  vantel::play_sound("data/sound/game/fairy_appear");
  GameActionData_Fairy appeared{fairy};
  desktop_.game().send_action<logic::GameActionId::fairy_appeared>(appeared);
}

}  // namespace zarno::game::gui
