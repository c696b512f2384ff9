/*
 * Keeps no items itself: it reads and changes the list in the campaign's data. Lookup by keys goes
 * through the catalogue, where an item's name leads to the entry that knows its keys.
 */
#include "logic/game/game_inventory.h"

#include <algorithm>

#include "lib/log.h"
#include "logic/game/campaign_progress_data.h"
#include "logic/objs_data/objs_data_manager.h"

namespace zarno::game::logic {

void GameInventory::add_item(const std::string& name) {
  if (ZARNO_EXPECT(campaign_data_)) campaign_data_->add_to_inventory(name);
}

bool GameInventory::remove_item(const std::string& name) {
  return campaign_data_ && campaign_data_->remove_from_inventory(name);
}

bool GameInventory::has_item(const std::string& name) const {
  const auto is_it = [&](const InventoryItem& item) { return item.name == name; };
  return campaign_data_ && std::ranges::any_of(campaign_data_->inventory(), is_it);
}

// An item whose name the catalogue doesn't know is passed over. The result points into the
// campaign's list, so it must not be kept across a change of that list.
const InventoryItem* GameInventory::find_item_for(const KeysHolder& keys) const {
  if (!campaign_data_) return nullptr;
  // The campaign check has to come first, because a default-constructed inventory has no
  // `objs_data_` either.
  const auto fits = [&](const InventoryItem& item) {
    const auto data = objs_data_->obj_data(item.name);
    return data && data->contain_keys(*objs_data_, keys);
  };
  const auto found = std::ranges::find_if(campaign_data_->inventory(), fits);
  return found == campaign_data_->inventory().end() ? nullptr : &*found;
}

bool GameInventory::has_item_for(const KeysHolder& keys) const {
  return find_item_for(keys) != nullptr;
}

bool GameInventory::use_item_on(const KeysHolder& keys) {
  const InventoryItem* const item = find_item_for(keys);
  // The name is copied because `item` points into the very list that `remove_item` changes.
  return item && remove_item(std::string(item->name));
}

}  // namespace zarno::game::logic
