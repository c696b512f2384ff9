#include "logic/bonuses/bonus_without_tips.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

bool BonusWithoutTips::is_enabled(const PlayParams& play_params) const {
  return play_params.bonus_without_tips.enabled;
}

void BonusWithoutTips::subscribe(GamePacketClient& client) {
  client.subscribe<GameActionId::tip_used>([this] { ++m_tips_used; });
  client.subscribe<GameActionId::get_bonus_without_tips>([this](GameActionData_BonusWithoutTips& bonus) {
    if (m_tips_used == 0) bonus.prize = game()->play_params().bonus_without_tips.score_prize;
  });
}

void BonusWithoutTips::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << m_tips_used;
}

void BonusWithoutTips::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  in >> m_tips_used;
}

}  // namespace zarno::game::logic
