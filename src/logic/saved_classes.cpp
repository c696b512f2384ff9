/*
 * Registers each class under a name written out as a string, one call per class. The string stands
 * apart from the C++ type, so renaming or moving a class in the code leaves its registered name as
 * it was. A further class needs its include above and a call in register_saved_classes.
 */
#include "logic/saved_classes.h"

#include <string>

#include "lib/io/factory.h"
#include "logic/bonuses/bonus_good_clicks.h"
#include "logic/bonuses/bonus_group.h"
#include "logic/bonuses/bonus_without_tips.h"
#include "logic/necessary/necessary_objects_differences.h"
#include "logic/necessary/necessary_objects_images.h"
#include "logic/necessary/necessary_objects_keys.h"
#include "logic/necessary/necessary_objects_pairs.h"
#include "logic/necessary/necessary_objects_titles.h"
#include "logic/objs/animated_obj.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/mission.h"
#include "logic/objs/plane.h"
#include "logic/objs/static_obj.h"
#include "logic/objs_data/mask_data.h"
#include "logic/tasks/tasks_list_differences.h"
#include "logic/tasks/tasks_list_groups.h"
#include "logic/tasks/tasks_list_images.h"
#include "logic/tasks/tasks_list_pairs.h"
#include "logic/tasks/tasks_list_titles.h"

namespace zarno::game::logic {
namespace {

// Puts the common prefix, with the word "class" in it, before the short name. Nothing compares the
// name with the type: add<Plane>("Mission") would compile just as well, so the two must be kept
// alike by hand.
template <class Saved>
void add(const std::string& name) {
  register_class<Saved>("class zarno::game::logic::" + name);
}

}  // namespace

void register_saved_classes() {
  add<AnimatedObj>("AnimatedObj");
  add<BonusGoodClicks>("BonusGoodClicks");
  add<BonusGroup>("BonusGroup");
  add<BonusWithoutTips>("BonusWithoutTips");
  add<CompoundObj>("CompoundObj");
  add<DynamicObj>("DynamicObj");
  // Registered directly, because its name lies in `core` and the prefix of `add` is that of
  // `logic`.
  register_class<MaskData>("class zarno::game::core::MaskData");
  add<Mission>("Mission");
  add<NecessaryObjectsDifferences>("NecessaryObjectsDifferences");
  add<NecessaryObjectsImages>("NecessaryObjectsImages");
  add<NecessaryObjectsKeys>("NecessaryObjectsKeys");
  add<NecessaryObjectsPairs>("NecessaryObjectsPairs");
  add<NecessaryObjectsTitles>("NecessaryObjectsTitles");
  add<Plane>("Plane");
  add<StaticObj>("StaticObj");
  add<TasksListDifferences>("TasksListDifferences");
  add<TasksListGroups>("TasksListGroups");
  add<TasksListImages>("TasksListImages");
  add<TasksListPairs>("TasksListPairs");
  add<TasksListTitles>("TasksListTitles");
}

}  // namespace zarno::game::logic
