#pragma once

#include <string>

namespace zarno::game::logic {

class ObjsDataManager;

// The lamp that the player puts together himself, and what belongs to it. All texts are empty when the
// catalogue has none.
struct CompoundPartsInfo {
  std::string item_name;  // the part that is missing
  std::string compound_name;
  std::string key_obj_name;  // what lights it
  std::string compound_presentation;
  std::string part_presentation;  // shown once it has its part
};

CompoundPartsInfo compound_parts_info(const ObjsDataManager& objs_data);

}  // namespace zarno::game::logic
