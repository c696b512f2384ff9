#pragma once

#include <string>
#include <vector>

#include "gui/trophies/trophy.h"
#include "logic/places/accelerated_motion.h"

namespace zarno::game::gui {

// What the trophy room sells: every slot offers the first of its trophies that the player doesn't have. When
// it is sold out, those below move up into its place.
class TrophySlots {
 public:
  struct Slot {
    std::vector<Trophy> trophies;
    math::Point2<int> home;
    math::Point2<int> target;  // the home where it belongs now
    math::Rect2<float> box;    // on the panel
    logic::AcceleratedMotion slide;
  };

  // Those of the common skin. The player must live longer.
  explicit TrophySlots(const core::CampaignPlayer& player);

  const std::vector<Slot>& all() const { return slots_; }
  // Null when the slot is sold out.
  const Trophy* for_sale(const Slot& slot) const;
  // What is offered there on the panel, if anything.
  const Trophy* item_at(math::Point2<int> point) const;

  // Both in the order of the slots.
  std::vector<Trophy> owned() const;
  std::vector<Trophy> all_trophies() const;

  void update(float dt);

 private:
  std::size_t bought_count(std::int32_t slot) const;
  template <class Move>
  void pack(Move move);

  const core::CampaignPlayer& player_;
  std::vector<Slot> slots_;
};

}  // namespace zarno::game::gui
