/*
 * Reads the slots and their trophies from the common skin and works out from the player's trophies
 * what each slot offers. Nothing about sales is stored here: for_sale() asks the player anew, so a
 * purchase shows by itself. update() then gives the slots that still sell new targets and slides
 * their boxes there. A trophy's id is its slot's and its own position in these lists, so the order
 * in the skin must fit the saved ids.
 */
#include "gui/trophies/trophy_slots.h"

#include <algorithm>

#include "lib/log.h"
#include "lib/math/pair_text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using math::Point2;

// Pixels and seconds.
constexpr float slide_speed = 100, slide_acceleration = 100;

std::vector<Trophy> read_trophies(const std::string& slot_node, std::int32_t slot) {
  std::vector<Trophy> trophies;
  for (std::int32_t i = 0;; ++i) {
    // The numbers must run from 0 without a gap: with trophy0, trophy1 and trophy3 only the first
    // two are read. That keeps each item number equal to its index.
    const auto trophy = read_trophy(slot_node + "/trophy" + std::to_string(i), {slot, i});
    if (!trophy) return trophies;
    trophies.push_back(*trophy);
  }
}

}  // namespace

TrophySlots::TrophySlots(const core::CampaignPlayer& player) : player_(player) {
  const vantel::Skin& skin = vantel::common_skin();
  for (std::int32_t i = 0;; ++i) {
    const std::string node = "menu/trophy-room/items_sell/slot" + std::to_string(i);
    if (!skin.value_exist(node, "pos") || !skin.value_exist(node, "size")) break;
    const auto corner = pair_from_text<Point2<int>>(skin.string(node, "pos"));
    const auto size = pair_from_text<math::Dimensions2<int>>(skin.string(node, "size"));
    slots_.push_back(
        {.trophies = read_trophies(node, i),
         .home = corner,
         .target = corner,
         .box = {static_cast<float>(corner.x), static_cast<float>(corner.y),
                 static_cast<float>(corner.x + size.width), static_cast<float>(corner.y + size.height)},
         .slide = {}});
  }
  // At the start the boxes jump to their places; only later changes slide.
  pack([](Slot& slot) {
    const auto [width, height] = slot.box.dimensions();
    const auto x = static_cast<float>(slot.target.x), y = static_cast<float>(slot.target.y);
    slot.box = {x, y, x + width, y + height};
  });
}

// Each slot that still sells takes the first home that is free; one that is sold out waits unseen at the home
// of the next.
template <class Move>
void TrophySlots::pack(Move move) {
  // Counts the selling slots so far, so it never passes the current index. With homes at 0, 100
  // and 200 and the first slot sold out, the targets become 0, 0 and 100.
  std::size_t free = 0;
  for (Slot& slot : slots_) {
    const Point2<int> home = slots_[free].home;
    // Only a changed target calls move; otherwise update() would start the slide afresh in each
    // step.
    if (slot.target != home) {
      slot.target = home;
      move(slot);
    }
    if (for_sale(slot)) ++free;
  }
}

void TrophySlots::update(float dt) {
  pack([](Slot& slot) {
    slot.slide.start(slot.box.top, static_cast<float>(slot.target.y), slide_acceleration, slide_speed,
                     slide_acceleration);
  });
  for (Slot& slot : slots_) {
    if (slot.box.top == static_cast<float>(slot.target.y)) continue;
    // Taken before top changes, so that the box keeps its size on the way.
    const float height = slot.box.dimensions().height;
    slot.slide.update(dt);
    slot.box.top = slot.slide.position();
    slot.box.bottom = slot.box.top + height;
  }
}

std::size_t TrophySlots::bought_count(std::int32_t slot) const {
  std::int32_t count = 0;
  for (const core::TrophyId& id : player_.trophies()) {
    // The highest item counts, not how many there are: whoever has only item 2 counts as having
    // bought three, and item 3 is offered next.
    if (id.slot == slot) count = std::max(count, id.item + 1);
  }
  return static_cast<std::size_t>(count);
}

const Trophy* TrophySlots::for_sale(const Slot& slot) const {
  // The index comes from the address, so slot must be an element of slots_ and not a copy.
  const std::size_t next = bought_count(static_cast<std::int32_t>(&slot - slots_.data()));
  return next < slot.trophies.size() ? &slot.trophies[next] : nullptr;
}

const Trophy* TrophySlots::item_at(Point2<int> point) const {
  for (const Slot& slot : slots_) {
    if (!slot.box.contains({static_cast<float>(point.x), static_cast<float>(point.y)})) continue;
    // A sold-out slot can lie at the same home as the next one, so the search goes on past it.
    if (const Trophy* const item = for_sale(slot)) return item;
  }
  return nullptr;
}

std::vector<Trophy> TrophySlots::owned() const {
  std::vector<Trophy> owned;
  for (const auto [slot, item] : player_.trophies()) {
    // The player may have ids that the skin doesn't list; those are reported and left out. The
    // signs are tested before the casts to an unsigned type.
    const bool known =
        slot >= 0 && static_cast<std::size_t>(slot) < slots_.size() && item >= 0 &&
        static_cast<std::size_t>(item) < slots_[static_cast<std::size_t>(slot)].trophies.size();
    if (ZARNO_EXPECT(known))
      owned.push_back(slots_[static_cast<std::size_t>(slot)].trophies[static_cast<std::size_t>(item)]);
  }
  return owned;
}

std::vector<Trophy> TrophySlots::all_trophies() const {
  std::vector<Trophy> trophies;
  for (const Slot& slot : slots_) trophies.insert(trophies.end(), slot.trophies.begin(), slot.trophies.end());
  return trophies;
}

}  // namespace zarno::game::gui
