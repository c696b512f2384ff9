/*
 * Ties a group of subscriptions to one sender, so that they all end together when the sender
 * changes or goes.
 */
#include "logic/game/game_packet_client.h"

#include "lib/log.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

void GamePacketClient::set_sender(GamePacketSender* sender) {
  unsubscribe_all();
  sender_ = sender;
  // The sender announces its end while it can still be called, so the client can unsubscribe and
  // forget the pointer in time.
  if (sender_) subscribe<GameActionId::sender_destroyed>([this] { unsubscribe_all(); });
}

void GamePacketClient::connect(const Game& game) {
  set_sender(game.packets_sender());
}

void GamePacketClient::unsubscribe_all() {
  // Subscriptions exist only while there is a sender, so with a null `sender_` this loop has
  // nothing to do.
  for (const auto& subscription : subscriptions_) sender_->unsubscribe(subscription);
  subscriptions_.clear();
  sender_ = nullptr;
}

bool GamePacketClient::has_sender() const {
  return ZARNO_EXPECT(sender_);
}

}  // namespace zarno::game::logic
