/*
 * Searches the catalogue for a compound object whose completed form is a light source that needs a
 * key to be turned on, and gathers the names around it.
 */
#include "logic/game/compound_parts_info.h"

#include "logic/objs_data/objs_data_manager.h"

namespace zarno::game::logic {

CompoundPartsInfo compound_parts_info(const ObjsDataManager& objs_data) {
  CompoundPartsInfo info;
  std::string key;
  for (const auto& data : objs_data.objs_of_kind(ObjKind::compound_obj)) {
    const auto& compound = static_cast<const CompoundObjData&>(*data);
    // Exactly one state is asked for, which also keeps front() from an empty list.
    if (compound.states.size() != 1) continue;
    const CompoundObjData::Part& part = compound.states.front();
    const auto complete = objs_data.presentation_data(part.presentation);
    if (!complete || !complete->light_source || complete->light_source->turn_on_obj_key.empty()) continue;
    key = complete->light_source->turn_on_obj_key;
    // A later match replaces an earlier one. The key object's name stays empty until the lookup
    // below.
    info = {part.item_obj_name, compound.name, {}, compound.presentation, part.presentation};
  }
  if (key.empty()) return info;
  if (const auto lighters = objs_data.objs_with_keys({key}); !lighters.empty()) {
    info.key_obj_name = lighters.front()->name;
  }
  return info;
}

}  // namespace zarno::game::logic
