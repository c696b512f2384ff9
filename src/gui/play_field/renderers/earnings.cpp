/*
 * Pays out coins once, on demand or when the level is completed.
 */
#include "gui/play_field/renderers/earnings.h"

#include <utility>

namespace zarno::game::gui {

Earnings::Earnings(core::Session& session, int coins) : player_(session.player()), coins_(coins) {
  packets_.set_sender(&session.packets_sender());
  // The callback keeps this, so the object must stay at its address.
  packets_.subscribe<logic::GameActionId::level_complete>([this] { pay(); });
}

int Earnings::pay() {
  // Emptied before the score grows, so a second call finds nothing.
  const int paid = std::exchange(coins_, 0);
  if (paid != 0 && player_) player_->progress().inc_score(paid, core::ScoreEvent::coin);
  return paid;
}

}  // namespace zarno::game::gui
