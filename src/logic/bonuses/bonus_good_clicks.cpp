#include "logic/bonuses/bonus_good_clicks.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

bool BonusGoodClicks::is_enabled(const PlayParams& play_params) const {
  return play_params.bonus_good_clicks.enabled;
}

void BonusGoodClicks::subscribe(GamePacketClient& client) {
  client.subscribe<GameActionId::bad_click>([this] { ++m_bad_clicks; });
  client.subscribe<GameActionId::get_bonus_good_clicks>([this](GameActionData_BonusGoodClicks& bonus) {
    const auto& prizes = game()->play_params().bonus_good_clicks.prizes;
    const auto prize = prizes.lower_bound(m_bad_clicks);
    if (prize != prizes.end()) bonus.prize = prize->second;
  });
}

void BonusGoodClicks::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << m_bad_clicks;
}

void BonusGoodClicks::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  in >> m_bad_clicks;
}

}  // namespace zarno::game::logic
