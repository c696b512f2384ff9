#pragma once

#include <string>

namespace zarno::game::logic {

class CampaignProgressData;
struct InventoryItem;
class KeysHolder;
class ObjsDataManager;

// The player's items, as the things in a level use them: by name, or whatever has the right keys. It is empty
// and takes nothing while the player is in no campaign.
class GameInventory {
 public:
  GameInventory() = default;
  GameInventory(CampaignProgressData* campaign_data, const ObjsDataManager& objs_data)
      : campaign_data_(campaign_data), objs_data_(&objs_data) {}

  void add_item(const std::string& name);
  bool has_item(const std::string& name) const;
  // Whether there was one.
  bool remove_item(const std::string& name);

  bool has_item_for(const KeysHolder& keys) const;
  // Spends the first item that has the keys. Whether there was one.
  bool use_item_on(const KeysHolder& keys);

 private:
  const InventoryItem* find_item_for(const KeysHolder& keys) const;

  CampaignProgressData* campaign_data_ = nullptr;
  const ObjsDataManager* objs_data_ = nullptr;
};

}  // namespace zarno::game::logic
