#pragma once

#include <vector>

#include "logic/objs/material_obj.h"
#include "logic/random_draw.h"

namespace zarno::game::logic {

// One of the objects that pass the test, by chance; none when there is none.
template <class Test>
std::vector<MaterialObj*> draw_obj(const ObjList& objs, Test is_wanted) {
  std::vector<MaterialObj*> wanted;
  for (const auto& obj : objs) {
    auto* const material = dynamic_cast<MaterialObj*>(obj.get());
    if (material && is_wanted(*material)) wanted.push_back(material);
  }
  return choose_random(std::move(wanted), 1);
}

}  // namespace zarno::game::logic
