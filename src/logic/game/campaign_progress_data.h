#pragma once

#include <string>
#include <vector>

namespace zarno::game::logic {

struct InventoryItem {
  std::string name;  // of the object in the catalogue
  int count = 0;
};

// What the rules see of the player's way through the campaign: what he carries and how often he may still
// fail.
class CampaignProgressData {
 public:
  virtual const std::vector<InventoryItem>& inventory() const = 0;
  virtual void add_to_inventory(const std::string& name) = 0;
  // False when he has none.
  virtual bool remove_from_inventory(const std::string& name) = 0;
  virtual int fouls_left() const = 0;

 protected:
  ~CampaignProgressData() = default;
};

}  // namespace zarno::game::logic
