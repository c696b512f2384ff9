#pragma once

#include <memory>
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
  // For what lives in a level: takes the sender that the game's creator names.
  void connect(Game& game);
  void unsubscribe_all();

  // Without a sender both do nothing but log it.
  void subscribe(GameActionId id, GamePacketSender::Handler handler);
  void send(const GameAction& action);

 private:
  GamePacketSender* m_sender = nullptr;
  std::vector<std::weak_ptr<GamePacketSender::Subscription>> subscriptions_;
};

}  // namespace zarno::game::logic
