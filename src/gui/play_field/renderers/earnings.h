#pragma once

#include <memory>

#include "core/session/session.h"
#include "logic/game/game_packet_client.h"

namespace zarno::game::gui {

// Coins on their way to the player. Each becomes his once: when it arrives, when he has completed the level,
// or at the latest when this goes.
class Earnings {
 public:
  Earnings(core::Session& session, int coins);
  ~Earnings() { pay(); }

  int coins() const { return coins_; }
  void add(int coins) { coins_ += coins; }
  // They go on by another way.
  int take(int coins) {
    coins_ -= coins;
    return coins;
  }
  // Returns how many there were.
  int pay();

 private:
  std::shared_ptr<core::CampaignPlayer> player_;
  int coins_;
  logic::GamePacketClient packets_;
};

}  // namespace zarno::game::gui
