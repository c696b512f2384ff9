/*
 * Counts down the things still wanted in each group. The groups lie in a map, so a task's index is
 * the position of its title in sorted order. A taken object lowers the count of one active group
 * that it fits, while tasks_without_objs caps the counts of groups by what the level still holds.
 */
#include "logic/tasks/tasks_list_groups.h"

#include <algorithm>
#include <iterator>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/objs_data_manager.h"
#include "logic/tasks/draw_obj.h"

namespace zarno::game::logic {
namespace {

bool fits(const MaterialObj& obj, const TasksListGroups::Group& group) {
  const auto data = obj.obj_data();
  return data && belongs_to_group(obj.game()->objs_data_manager(), *data, group.keys);
}

}  // namespace

bool belongs_to_group(const ObjsDataManager& objs_data, const ObjData& obj, const KeysHolder& keys) {
  return !obj.item && !obj.holds_objs() && obj.contain_keys(objs_data, keys);
}

void TasksListGroups::add_group(const std::string& title_key, const KeysHolder& keys) {
  // try_emplace leaves an existing group as it is, so three calls with one title make one group
  // with num_left 3.
  ++groups_.try_emplace(title_key, Group{title_key, keys}).first->second.num_left;
}

const TasksListGroups::Group& TasksListGroups::group_at(int index) const {
  return std::next(groups_.begin(), index)->second;
}

int TasksListGroups::active_group_of(const MaterialObj& obj) const {
  int index = 0;
  for (const auto& [title_key, group] : groups_) {
    if (is_active(index) && group.num_left > 0 && fits(obj, group)) return index;
    ++index;
  }
  return -1;
}

int TasksListGroups::index_of(const MaterialObj& obj) const {
  // An active group that still wants things goes before an earlier one that is merely not erased,
  // so the index agrees with the group that active_index_of counts down.
  if (const int active = active_group_of(obj); active >= 0) return active;
  int index = 0;
  for (const auto& [title_key, group] : groups_) {
    if (!is_erased(index) && fits(obj, group)) return index;
    ++index;
  }
  return -1;
}

int TasksListGroups::active_index_of(const MaterialObj& obj) {
  const int index = active_group_of(obj);
  // The object must be one that is_task_obj accepts, since the index isn't checked for -1 here.
  return --std::next(groups_.begin(), index)->second.num_left == 0 ? index : -1;
}

std::vector<int> TasksListGroups::tasks_without_objs(const MaterialObj& taken) {
  std::vector<int> done;
  int index = -1;
  for (auto& [title_key, group] : groups_) {
    ++index;
    // A group already at zero is passed over, or it would be reported as done a second time.
    if (group.num_left == 0 || !fits(taken, group)) continue;
    const auto is_left = [&](const std::shared_ptr<Obj>& obj) {
      const auto* const material = dynamic_cast<const MaterialObj*>(obj.get());
      // The taken object may still be in the list, so it is left out by its address.
      return material && material != &taken && !taken.game()->is_removed(*obj) && fits(*material, group);
    };
    const auto num_in_level = static_cast<std::int32_t>(std::ranges::count_if(taken.game()->objs(), is_left));
    // The count can only fall: a group that wants 3 drops to 2 when 2 things are left, but stays
    // at 3 when there are 5.
    group.num_left = std::min(group.num_left, num_in_level);
    if (group.num_left == 0) done.push_back(index);
  }
  return done;
}

std::vector<MaterialObj*> TasksListGroups::tip_objs(const ObjList& objs) const {
  return draw_obj(objs, [this](const MaterialObj& obj) { return is_task_obj(obj); });
}

void TasksListGroups::Group::save(io::OStream& out) const {
  out.write_u8(0) << title_key << keys << num_left;
}

void TasksListGroups::Group::load(io::IStream& in) {
  in.read_u8();
  in >> title_key >> keys >> num_left;
}

void TasksListGroups::save(io::OStream& out) const {
  out.write_u8(0);
  TasksList::save(out);
  out << groups_;
}

void TasksListGroups::load(io::IStream& in) {
  in.read_u8();
  TasksList::load(in);
  in >> groups_;
}

}  // namespace zarno::game::logic
