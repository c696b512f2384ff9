#pragma once

#include "logic/bonuses/bonus.h"

namespace zarno::game::logic {

// Paid at the end of a level in which no tip was used.
class BonusWithoutTips : public Bonus {
 public:
  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  bool is_enabled(const PlayParams& play_params) const override;
  void subscribe(GamePacketClient& client) override;

  std::int32_t tips_used_ = 0;
};

}  // namespace zarno::game::logic
