/*
 * Puts tasks into words from the skin, choosing by the kind of list, which is found by casting.
 * task_text deals with the necessary action, pictures and counts itself and leaves the rest to
 * task_name. take_task_obj goes the other way, from a task to its object in the level.
 */
#include "gui/play_field/interface/task_words.h"

#include "lib/log.h"
#include "logic/game/game.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/objs_data_manager.h"
#include "logic/tasks/tasks_list_differences.h"
#include "logic/tasks/tasks_list_groups.h"
#include "logic/tasks/tasks_list_images.h"
#include "logic/tasks/tasks_list_pairs.h"
#include "logic/tasks/tasks_list_titles.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

std::u16string text(const std::string& key) {
  return vantel::skin().text("menu/" + key);
}

std::u16string count(int number) {
  return platform::to_wide(std::to_string(number));
}

}  // namespace

// A null list fails every cast and gives an empty name, as do pairs that are not in titles mode.
// For titled pairs the task must be a valid index, since it picks the title directly.
std::u16string task_name(const logic::Game& game, int task) {
  const logic::TasksList* const tasks = game.tasks_list().get();
  if (const auto* const titles = dynamic_cast<const logic::TasksListTitles*>(tasks))
    return text("objs/" + titles->label_at(task));
  if (const auto* const images = dynamic_cast<const logic::TasksListImages*>(tasks)) {
    const auto presentation = game.objs_data_manager().presentation_data(images->label_at(task));
    return ZARNO_EXPECT(presentation) ? text("objs/" + presentation->title_key) : std::u16string();
  }
  const auto* const pairs = dynamic_cast<const logic::TasksListPairs*>(tasks);
  if (!pairs || pairs->mode() != logic::PairsTaskMode::titles) return {};
  return text("objs/" + pairs->titles()[static_cast<std::size_t>(task)] + "/pair");
}

std::u16string task_text(const logic::Game& game, int task) {
  const logic::TasksList* const tasks = game.tasks_list().get();
  // Comes first because -1 is no index into the list. The list must exist here, as it is
  // dereferenced at once.
  if (task == necessary_action_task) return text("actions/" + tasks->necessary_action().title_key);
  if (dynamic_cast<const logic::TasksListImages*>(tasks)) return {};
  if (const auto* const groups = dynamic_cast<const logic::TasksListGroups*>(tasks)) {
    const auto& group = groups->group_at(task);
    // With three left this gives the title of the group, a space and 3; the other counts below
    // follow their text with no space added.
    return text("groups/" + group.title_key) + u' ' + count(group.num_left);
  }
  if (const auto* const differences = dynamic_cast<const logic::TasksListDifferences*>(tasks))
    return text("game/interface/tasks_list/differences/left") + count(differences->num_differences_left());
  const auto* const pairs = dynamic_cast<const logic::TasksListPairs*>(tasks);
  if (pairs && pairs->mode() == logic::PairsTaskMode::num)
    return text("game/interface/tasks_list/pairs/left") + count(pairs->num_pairs_left());
  return task_name(game, task);
}

void take_task_obj(logic::Game& game, int task) {
  const auto* const tasks = dynamic_cast<const logic::TasksListLabels*>(game.tasks_list().get());
  if (!tasks) return;
  for (const auto& obj : game.objs()) {
    auto* const thing = dynamic_cast<logic::MaterialObj*>(obj.get());
    // Returning with the call ends the walk, so whatever the taking does to the objects can't
    // disturb the loop.
    if (thing && tasks->index_of(*thing) == task) return game.before_take_obj(*thing);
  }
  log_error("No object in the level is task " + std::to_string(task) + ".");
}

}  // namespace zarno::game::gui
