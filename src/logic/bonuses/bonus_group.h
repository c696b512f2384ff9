#pragma once

#include <memory>
#include <vector>

#include "logic/bonuses/bonus.h"

namespace zarno::game::logic {

class MaterialObj;

// Sets the bonus task: a few objects to be taken in the order of their tasks, with nothing else between. A
// level has several such groups, spread evenly over its tasks; each is paid when it is complete.
//
// What the player takes out of turn is held back until he has confirmed it, since it breaks the group.
class BonusGroup : public Bonus {
 public:
  void on_update(float dt) override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  bool is_enabled(const PlayParams& play_params) const override;
  void subscribe(GamePacketClient& client) override;
  void before_take(GameActionBeforeTakeObj& take);
  void take_confirmed(bool confirmed);
  void task_erased(const GameActionData_EraseFromTask& erased);

  std::uint32_t groups_started_ = 0;
  std::uint32_t erased_count_ = 0;  // tasks done in the whole level
  std::vector<std::weak_ptr<MaterialObj>> held_objs_;
};

}  // namespace zarno::game::logic
