/*
 * Delivers each action by calling its handlers directly, from one list per action id. The lists
 * own the subscriptions, and subscribers get only weak pointers. Every send under way keeps its
 * next receiver in `turns_`, where `subscribe` and `unsubscribe` correct it when a handler changes
 * the list.
 */
#include "logic/game/game_packet_sender.h"

#include <algorithm>
#include <iterator>

namespace zarno::game::logic {

struct GamePacketSender::Subscription {
  GameActionId id;
  Handler handler;
};

GamePacketSender::GamePacketSender() = default;

GamePacketSender::~GamePacketSender() {
  send<GameActionId::sender_destroyed>();
}

void GamePacketSender::send(const GameAction& action) {
  const Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(action.id())];
  // Takes the turn off the stack even when a handler throws.
  struct EndOfTurn {
    std::vector<Turn>& turns;
    ~EndOfTurn() { turns.pop_back(); }
  };
  turns_.push_back({action.id(), subscriptions.begin()});
  const EndOfTurn end_of_turn{turns_};
  // The turn is read through `turns_.back()` each time, because a nested send may move the
  // vector's elements. Nested turns are gone once the handler returns, so the last one is this
  // send's again.
  while (turns_.back().next != subscriptions.end()) {
    // A handler that unsubscribes itself lives on until it returns.
    const std::shared_ptr<Subscription> subscription = *turns_.back().next++;
    subscription->handler(action);
  }
}

std::weak_ptr<GamePacketSender::Subscription> GamePacketSender::subscribe(GameActionId id, Handler handler) {
  Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(id)];
  subscriptions.push_back(std::make_shared<Subscription>(Subscription{id, std::move(handler)}));
  const auto added = std::prev(subscriptions.end());
  // Sends whose last handler is still running go on with the new one.
  for (Turn& turn : turns_) {
    if (turn.id == id && turn.next == subscriptions.end()) turn.next = added;
  }
  return *added;
}

void GamePacketSender::unsubscribe(const std::weak_ptr<Subscription>& ending) {
  const std::shared_ptr<Subscription> subscription = ending.lock();
  if (!subscription) return;
  Subscriptions& subscriptions = subscriptions_[static_cast<std::size_t>(subscription->id)];
  const auto found = std::ranges::find(subscriptions, subscription);
  if (found == subscriptions.end()) return;
  // A send waiting at the ending subscription has to step past it before the erase makes its
  // iterator invalid. If B is next in A, B, C and A's handler unsubscribes B, then C follows.
  for (Turn& turn : turns_) {
    if (turn.id == subscription->id && turn.next == found) ++turn.next;
  }
  subscriptions.erase(found);
}

}  // namespace zarno::game::logic
