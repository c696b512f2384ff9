/*
 * Moves tasks, known by their index, between waiting, on show and erased. Waiting is not stored
 * but worked out as whatever is in none of the other sets. Taking an object erases its task and
 * leaves a gap, which output_group_0_cur fills by chance once the list is marked dirty.
 */
#include "logic/tasks/tasks_list.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/places/checked_reading.h"
#include "logic/random_draw.h"

namespace zarno::game::logic {

void TasksList::connect(Game& game) {
  client_.connect(game);
  // The handler holds `this`, so the list must stay where it is while it is connected.
  client_.subscribe<GameActionId::take_obj>(
      [this](const GameActionTakeObj& taken) { on_take_obj(taken.obj); });
}

void TasksList::on_take_obj(const MaterialObj& obj) {
  if (!is_task_obj(obj)) return;
  // Comes before tasks_without_objs, since this call counts the object as taken.
  const int index = active_index_of(obj);
  // Quietly, so that no bonus group breaks by it.
  for (const int other : tasks_without_objs(obj)) {
    erased_.insert(other);
    drop_index(other);
  }
  if (index < 0) return;
  erased_.insert(index);
  const bool was_in_group_0 = output_group_0_.erase(index) != 0;
  const bool was_in_group_1 = output_group_1_cur_.erase(index) != 0;
  if (!was_in_group_0 && !was_in_group_1) return;
  // Sent after the sets have changed, so a listener that asks the list finds the task erased.
  GameActionData_EraseFromTask erased{was_in_group_1 ? 1 : 0, index};
  obj.game()->send_action<GameActionId::erase_from_task>(erased);
}

const std::set<std::int32_t>& TasksList::output_group_0_cur() {
  if (!dirty_) return output_group_0_;
  dirty_ = false;
  // The bonus tasks take their share of what is left: for a group of 6, with 5 left and 2 of them
  // in the bonus group, the limit is 3. A lower limit takes nothing off the show.
  const int limit = std::min(output_group_, num_left() - static_cast<int>(output_group_1_cur_.size()));
  std::vector<std::int32_t> waiting = waiting_tasks();
  while (static_cast<int>(output_group_0_.size()) < limit && !waiting.empty()) {
    output_group_0_.insert(take_out(waiting, random_index(waiting.size())));
  }
  return output_group_0_;
}

std::vector<std::int32_t> TasksList::waiting_tasks() const {
  std::vector<std::int32_t> waiting;
  for (int index = 0; index < size(); ++index) {
    if (!is_erased(index) && !is_active(index)) waiting.push_back(index);
  }
  return waiting;
}

void TasksList::drop_index(int index) {
  output_group_0_.erase(index);
  output_group_1_cur_.erase(index);
}

bool TasksList::choose_output_group_1(int count) {
  // Clearing first lets the former bonus tasks wait again. Then a dirty main group is filled, so
  // that the bonus gets only what remains. If that is too few, the bonus group stays empty.
  clear_output_group_1();
  output_group_0_cur();
  std::vector<std::int32_t> waiting = waiting_tasks();
  if (count < 0 || static_cast<int>(waiting.size()) < count) return false;
  for (int i = 0; i < count; ++i) output_group_1_.insert(take_out(waiting, random_index(waiting.size())));
  output_group_1_cur_ = output_group_1_;
  return true;
}

void TasksList::clear_output_group_1() {
  output_group_1_.clear();
  output_group_1_cur_.clear();
}

void TasksList::on_dyn_obj_opened(const DynamicObj& obj) {
  if (obj.id() == necessary_action_.dyn_obj_id) necessary_action_ = {};
}

bool TasksList::has_only_own_tasks() const {
  // Relies on size(), so the derived list must already know its tasks.
  const auto is_own = [this](int index) { return index >= 0 && index < size(); };
  return std::ranges::all_of(output_group_0_, is_own) && std::ranges::all_of(output_group_1_, is_own) &&
         std::ranges::all_of(output_group_1_cur_, is_own) && std::ranges::all_of(erased_, is_own);
}

void TasksList::save(io::OStream& out) const {
  out.write_u8(0) << output_group_ << output_group_0_ << output_group_1_cur_ << output_group_1_ << erased_
                  << dirty_ << necessary_action_ << spare_text_;
}

void TasksList::load(io::IStream& in) {
  in.read_u8();
  in >> output_group_ >> output_group_0_ >> output_group_1_cur_ >> output_group_1_ >> erased_ >> dirty_ >>
      necessary_action_ >> spare_text_;
}

}  // namespace zarno::game::logic
