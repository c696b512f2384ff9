/*
 * Searches the objects in their order and returns the first match.
 */
#include "logic/objs/twin.h"

#include "logic/objs/material_obj.h"

namespace zarno::game::logic {

const MaterialObj* find_twin(const ObjList& objs, const MaterialObj& obj) {
  const PlacePosition& position = obj.position();
  for (const auto& other : objs) {
    // The list also holds objects without a picture; the cast gives null for them.
    const auto* const twin = dynamic_cast<const MaterialObj*>(other.get());
    // Swaps 0 and 1, so it works for two windows only.
    if (twin && twin->position().window_index == 1 - position.window_index &&
        twin->position().plane_index == position.plane_index &&
        twin->position().position == position.position && twin->name() == obj.name()) {
      return twin;
    }
  }
  return nullptr;
}

}  // namespace zarno::game::logic
