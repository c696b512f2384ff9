#include "logic/saved_classes.h"

#include <string>

#include "lib/io/factory.h"
#include "logic/objs/animated_obj.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/mission.h"
#include "logic/objs/plane.h"
#include "logic/objs/static_obj.h"
#include "logic/objs_data/mask_data.h"
#include "logic/tasks/tasks_list_groups.h"
#include "logic/tasks/tasks_list_pairs.h"

namespace zarno::game::logic {
namespace {

template <class Saved>
void add(const std::string& name) {
  register_class<Saved>("class zarno::game::logic::" + name);
}

}  // namespace

void register_saved_classes() {
  add<AnimatedObj>("AnimatedObj");
  add<CompoundObj>("CompoundObj");
  add<DynamicObj>("DynamicObj");
  add<MaskData>("MaskData");
  add<Mission>("Mission");
  add<Plane>("Plane");
  add<StaticObj>("StaticObj");
  add<TasksListGroups>("TasksListGroups");
  add<TasksListPairs>("TasksListPairs");
}

}  // namespace zarno::game::logic
