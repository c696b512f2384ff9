#pragma once

#include "logic/objs/obj.h"

namespace zarno::game::logic {

class MaterialObj;

// In a level with two windows: the same thing at the same place of the other one; null for none. What has no
// twin is a difference between the pictures.
const MaterialObj* find_twin(const ObjList& objs, const MaterialObj& obj);

}  // namespace zarno::game::logic
