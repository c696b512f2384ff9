#include "logic/game/game_packet_client.h"

#include "lib/log.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

void GamePacketClient::set_sender(GamePacketSender* sender) {
  unsubscribe_all();
  m_sender = sender;
  if (m_sender) subscribe(GameActionId::sender_destroyed, [this](const GameAction&) { unsubscribe_all(); });
}

void GamePacketClient::connect(Game& game) {
  GameActionData_GamePacketSender answer;
  game.send_action({GameActionId::get_packet_sender, answer});
  if (!answer.game_packet_sender) expectation_failed("data->game_packet_sender");
  set_sender(answer.game_packet_sender);
}

void GamePacketClient::unsubscribe_all() {
  for (const auto& subscription : subscriptions_) m_sender->unsubscribe(subscription);
  subscriptions_.clear();
  m_sender = nullptr;
}

void GamePacketClient::subscribe(GameActionId id, GamePacketSender::Handler handler) {
  if (ZARNO_EXPECT(m_sender)) subscriptions_.push_back(m_sender->subscribe(id, std::move(handler)));
}

void GamePacketClient::send(const GameAction& action) {
  if (ZARNO_EXPECT(m_sender)) m_sender->send(action);
}

}  // namespace zarno::game::logic
