#pragma once

#include <array>
#include <functional>
#include <list>
#include <memory>
#include <utility>
#include <vector>

#include "logic/game/game_action.h"

namespace zarno::game::logic {

// Brings actions to those who subscribed to them, in the order of their subscriptions. The player's session
// has one for the whole program; mostly it is used through a GamePacketClient.
//
// Handlers may send, subscribe and unsubscribe as they like. Who subscribes during a send still gets the
// action; who is unsubscribed before its turn does not.
class GamePacketSender {
 public:
  using Handler = std::function<void(const GameAction&)>;
  struct Subscription;

  GamePacketSender();
  // Tells its subscribers with `sender_destroyed`.
  ~GamePacketSender();
  GamePacketSender(const GamePacketSender&) = delete;
  GamePacketSender& operator=(const GamePacketSender&) = delete;

  void send(const GameAction& action);
  template <GameActionId id, class... Record>
  void send(Record&... record) {
    send(GameAction::of<id>(record...));
  }

  //   sender.subscribe<GameActionId::take_obj>([](const GameActionTakeObj& taken) { ... });
  template <GameActionId id, GameActionHandler<id> TypedHandler>
  std::weak_ptr<Subscription> subscribe(TypedHandler handler) {
    return subscribe(id, [handler = std::move(handler)](const GameAction& action) mutable {
      if constexpr (std::invocable<TypedHandler&>) {
        handler();
      } else {
        handler(*action.as<id>());
      }
    });
  }
  std::weak_ptr<Subscription> subscribe(GameActionId id, Handler handler);
  // Nothing happens when it has ended already.
  void unsubscribe(const std::weak_ptr<Subscription>& subscription);

 private:
  using Subscriptions = std::list<std::shared_ptr<Subscription>>;
  struct Turn {
    GameActionId id;
    Subscriptions::const_iterator next;
  };

  std::array<Subscriptions, num_game_actions> subscriptions_;
  std::vector<Turn> turns_;  // of each send under way, the innermost last
};

}  // namespace zarno::game::logic
