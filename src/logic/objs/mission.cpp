/*
 * Judges the level by the tasks and fouls left, and saves the result as a number, so the values of
 * the states must not change.
 */
#include "logic/objs/mission.h"

#include "lib/io/ostream.h"
#include "logic/config.h"
#include "logic/game/game.h"
#include "logic/places/checked_reading.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

void Mission::check(Game& game) {
  // Turns off losing by fouls here as well, not just winning.
  if (config::disable_auto_mission_complete.value()) return;
  const TasksList& tasks_list = *game.tasks_list();
  if (tasks_list.num_left() == 0 && !tasks_list.necessary_action().exists()) complete(game);
  if (game.fouls_left() == 0) set_failed();
}

void Mission::complete(Game& game) {
  // While the state is complete, further checks send no second action.
  if (state_ == State::complete) return;
  state_ = State::complete;
  game.send_action<GameActionId::mission_complete>();
}

void Mission::save(io::OStream& out) const {
  out.write_u8(0) << static_cast<std::int32_t>(state_);
}

void Mission::load(io::IStream& in) {
  in.read_u8();
  std::int32_t state{};
  in >> state;
  state_ = static_cast<State>(state);
  // Only 1 to 3 are states; 0 or 4 is refused.
  if (state_ < State::running || state_ > State::failed) refuse(in, "The level's mission is damaged.");
}

}  // namespace zarno::game::logic
