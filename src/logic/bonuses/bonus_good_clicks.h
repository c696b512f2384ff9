#pragma once

#include "logic/bonuses/bonus.h"

namespace zarno::game::logic {

// Paid at the end of a level; the fewer bad clicks, the more.
class BonusGoodClicks : public Bonus {
 public:
  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  bool is_enabled(const PlayParams& play_params) const override;
  void subscribe(GamePacketClient& client) override;

  std::uint32_t bad_clicks_ = 0;
};

}  // namespace zarno::game::logic
