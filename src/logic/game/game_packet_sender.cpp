#include "logic/game/game_packet_sender.h"

#include <algorithm>

namespace zarno::game::logic {

struct GamePacketSender::Subscription {
  GameActionId id;
  Handler handler;
};

GamePacketSender::GamePacketSender() = default;

GamePacketSender::~GamePacketSender() {
  send(GameActionId::sender_destroyed);
}

void GamePacketSender::send(const GameAction& action) {
  const Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(action.id())];
  struct Turn {
    Turns& next;
    ~Turn() { next.pop_back(); }
  };
  next_.push_back(subscriptions.begin());
  const Turn turn{next_};
  while (next_.back() != subscriptions.end()) {
    // A handler that unsubscribes itself lives on until it returns.
    const std::shared_ptr<Subscription> subscription = *next_.back()++;
    subscription->handler(action);
  }
}

std::weak_ptr<GamePacketSender::Subscription> GamePacketSender::subscribe(GameActionId id, Handler handler) {
  Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(id)];
  return subscriptions.emplace_back(std::make_shared<Subscription>(Subscription{id, std::move(handler)}));
}

void GamePacketSender::unsubscribe(const std::weak_ptr<Subscription>& ending) {
  const std::shared_ptr<Subscription> subscription = ending.lock();
  if (!subscription) return;
  Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(subscription->id)];
  const auto found = std::ranges::find(subscriptions, subscription);
  if (found == subscriptions.end()) return;
  for (auto& next : next_) {
    if (next == found) ++next;
  }
  subscriptions.erase(found);
}

}  // namespace zarno::game::logic
