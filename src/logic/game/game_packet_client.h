#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "logic/game/game_packet_sender.h"

namespace zarno::game::logic {

class Game;

// Somebody's subscriptions, which end with it. It may outlive its sender.
class GamePacketClient {
 public:
  GamePacketClient() = default;
  ~GamePacketClient() { unsubscribe_all(); }
  GamePacketClient(const GamePacketClient&) = delete;
  GamePacketClient& operator=(const GamePacketClient&) = delete;

  // Old subscriptions end.
  void set_sender(GamePacketSender* sender);
  // For what lives in a level.
  void connect(const Game& game);
  void unsubscribe_all();

  // Without a sender both do nothing but log it.
  template <GameActionId id, GameActionHandler<id> Handler>
  void subscribe(Handler handler) {
    if (has_sender()) subscriptions_.push_back(sender_->subscribe<id>(std::move(handler)));
  }
  template <GameActionId id, class... Record>
  void send(Record&... record) {
    if (has_sender()) sender_->send<id>(record...);
  }

 private:
  bool has_sender() const;

  GamePacketSender* sender_ = nullptr;
  std::vector<std::weak_ptr<GamePacketSender::Subscription>> subscriptions_;
};

}  // namespace zarno::game::logic
