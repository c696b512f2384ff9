/*
 * Counts the tips used during a level and, when the prize is asked for, fills it in only while
 * that count is zero.
 */
#include "logic/bonuses/bonus_without_tips.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

bool BonusWithoutTips::is_enabled(const PlayParams& play_params) const {
  return play_params.bonus_without_tips.enabled;
}

void BonusWithoutTips::subscribe(GamePacketClient& client) {
  client.subscribe<GameActionId::tip_used>([this] { ++tips_used_; });
  client.subscribe<GameActionId::get_bonus_without_tips>([this](GameActionData_BonusWithoutTips& bonus) {
    // After a tip the record is left as it came, so its prize keeps the value it had.
    if (tips_used_ == 0) bonus.prize = game()->play_params().bonus_without_tips.score_prize;
  });
}

void BonusWithoutTips::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << tips_used_;
}

void BonusWithoutTips::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  in >> tips_used_;
}

}  // namespace zarno::game::logic
