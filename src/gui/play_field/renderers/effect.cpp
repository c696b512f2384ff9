/*
 * Steps an effect and ends it when it is over or too old.
 */
#include "gui/play_field/renderers/effect.h"

#include "lib/log.h"

namespace zarno::game::gui {
namespace {

constexpr float longest = 15;  // seconds

}  // namespace

void Effect::update(float dt) {
  age_ += dt;
  play(dt);
  // Checked after play, which may have reset the age through live_on.
  over_ = is_over() || !ZARNO_EXPECT(age_ < longest);
}

void Effect::hold_level_end(const logic::Game& game) {
  packets_.connect(game);
  packets_.subscribe<logic::GameActionId::level_may_end>(
      [](logic::GameActionData_Bool& may_end) { may_end.value = false; });
}

}  // namespace zarno::game::gui
