/*
 * Starts groups of tasks at even steps through a level and rewards those finished in order.
 * on_update chooses the moment. While a group runs, output_group_1_cur isn't empty, and
 * before_take holds back a take that would break it until take_confirmed brings the answer.
 * task_erased counts every erased task and decides whether the group goes on, is complete or has
 * failed.
 */
#include "logic/bonuses/bonus_group.h"

#include <algorithm>
#include <utility>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/game/game.h"
#include "logic/objs/material_obj.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

bool BonusGroup::is_enabled(const PlayParams& play_params) const {
  return game()->tasks_list() && play_params.bonus_group.enabled && play_params.bonus_group.groups_num > 0;
}

void BonusGroup::subscribe(GamePacketClient& client) {
  client.subscribe<GameActionId::erase_from_task>([this](const auto& erased) { task_erased(erased); });
  client.subscribe<GameActionId::before_take_obj>([this](auto& take) { before_take(take); });
  client.subscribe<GameActionId::take_confirmed>(
      [this](GameActionData_Bool answer) { take_confirmed(answer.value); });
}

// The tasks are cut into equal shares. A group starts when as many are left of its share as it needs beside
// those on show.
void BonusGroup::on_update(float) {
  // This also ensures that there is a tasks list and that the division below isn't by 0.
  if (!is_enabled(game()->play_params())) return;
  const BonusGroupParams& params = game()->play_params().bonus_group;
  TasksList& tasks_list = *game()->tasks_list();
  if (groups_started_ >= params.groups_num || !tasks_list.output_group_1_cur().empty()) return;

  const std::uint64_t num_tasks = static_cast<std::uint64_t>(tasks_list.num_left()) + erased_count_;
  const std::uint64_t share = num_tasks / params.groups_num;
  const std::uint64_t needed = std::uint64_t{params.group_size} + tasks_list.output_group();
  if (share < needed) {
    // A static is set once, so this is reported once and not at every update.
    static const bool reported [[maybe_unused]] = expectation_failed(
        ("The level " + game()->marking().fname() + " has too few tasks for all its bonus groups.").c_str());
  }
  // With 30 tasks, 3 groups of 3 and 5 on show, a share is 10 and 8 are needed, so groups start
  // after 2, 12 and 22 erased tasks. The first comparison keeps the unsigned subtraction from
  // wrapping.
  const std::uint64_t end_of_share = (groups_started_ + 1) * share;
  if (end_of_share < needed || erased_count_ < end_of_share - needed) return;
  // Counted only when a group was really chosen; otherwise the next update tries again.
  if (tasks_list.choose_output_group_1(static_cast<int>(params.group_size))) ++groups_started_;
}

void BonusGroup::before_take(GameActionBeforeTakeObj& take) {
  const auto& left = game()->tasks_list()->output_group_1_cur();
  if (left.empty() || take.index == *left.begin()) return;
  // A key, for instance, does no harm.
  if (!game()->tasks_list()->is_task_obj(take.obj)) return;
  take.take = false;
  const auto is_same = [&](const auto& held) { return held.lock().get() == &take.obj; };
  if (std::ranges::any_of(held_objs_, is_same)) return;
  // Only the first held object asks; those that follow wait for the same answer.
  held_objs_.push_back(std::static_pointer_cast<MaterialObj>(take.obj.shared_from_this()));
  // The answer may come at once.
  if (held_objs_.size() == 1) game()->send_action<GameActionId::confirm_take>();
}

void BonusGroup::take_confirmed(bool confirmed) {
  // The list is emptied before the loop, so an object held meanwhile starts a new question and
  // doesn't change the list being walked.
  for (const auto& held : std::exchange(held_objs_, {})) {
    const auto obj = held.lock();
    if (!confirmed || !ZARNO_EXPECT(obj && obj->game() == game())) continue;
    // The first one breaks the group, and nobody asks any more for others that belonged to it.
    if (game()->tasks_list()->is_task_obj(*obj)) game()->take_obj(*obj);
  }
}

void BonusGroup::task_erased(const GameActionData_EraseFromTask& erased) {
  ++erased_count_;
  TasksList& tasks_list = *game()->tasks_list();
  const auto& left = tasks_list.output_group_1_cur();
  const bool belonged_to_group = erased.group == 1;
  if (left.empty()) {
    if (!belonged_to_group) return;
    GameActionData_BonusTaskComplete complete{game()->play_params().bonus_group.score_prize};
    // An empty group after one of its own tasks means that the last one was taken.
    game()->send_action<GameActionId::bonus_task_complete>(complete);
  } else if (!belonged_to_group || erased.index > *left.begin()) {
    // A task before the erased one was skipped, or the erased one was from outside the group. With
    // 2 and 5 left, erasing 5 fails as 5 > 2, while erasing 2 leaves 5 and goes on.
    tasks_list.clear_output_group_1();
    game()->send_action<GameActionId::bonus_task_failed>();
  }
}

void BonusGroup::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << groups_started_ << erased_count_;
}

// Reads in the order of save. With these two counts on_update finds the next start again from the
// level's parameters and its tasks.
void BonusGroup::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  in >> groups_started_ >> erased_count_;
}

}  // namespace zarno::game::logic
