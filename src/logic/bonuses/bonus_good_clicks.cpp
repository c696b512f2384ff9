/*
 * Counts the bad clicks of a level and, when asked for the bonus, fills in the prize. The count is
 * saved with the object.
 */
#include "logic/bonuses/bonus_good_clicks.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

bool BonusGoodClicks::is_enabled(const PlayParams& play_params) const {
  return play_params.bonus_good_clicks.enabled;
}

void BonusGoodClicks::subscribe(GamePacketClient& client) {
  client.subscribe<GameActionId::bad_click>([this] { ++bad_clicks_; });
  client.subscribe<GameActionId::get_bonus_good_clicks>([this](GameActionData_BonusGoodClicks& bonus) {
    const auto& prizes = game()->play_params().bonus_good_clicks.prizes;
    // Finds the first key not below the count: with keys 2 and 5, 3 clicks get the prize of 5,
    // while 6 leave the bonus unchanged.
    const auto prize = prizes.lower_bound(bad_clicks_);
    if (prize != prizes.end()) bonus.prize = prize->second;
  });
}

void BonusGoodClicks::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << bad_clicks_;
}

void BonusGoodClicks::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  in >> bad_clicks_;
}

}  // namespace zarno::game::logic
