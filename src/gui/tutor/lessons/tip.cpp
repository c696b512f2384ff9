/*
 * Points out the tip button when the player has gone long without a find. Each event restarts the
 * silence through wait(): a short one when the objects are ready, a long one after a find, a used
 * tip or a closed tooltip. Using a tip doesn't end the lesson; only the number of showings does.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/panel_part.h"
#include "gui/tutor/tutor_lesson.h"
#include "lib/config/config_value.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> first_delay("tutor_lesson_tip/@time_to_teach", 10);
// After every find, too: who finds things needs no tip.
const vantel::ConfigValueReadOnly<float> next_delay("tutor_lesson_tip/@remind_interval", 180);
const vantel::ConfigValueReadOnly<int> times_to_teach("tutor_lesson_tip/@teach_times", 3);

class TipLesson final : public TutorLesson {
 public:
  explicit TipLesson(GameDesktop& desktop) : TutorLesson(desktop, 11), desktop_(desktop) {
    actions().subscribe<logic::GameActionId::objs_ready>([this] { wait(first_delay.value()); });
    // With 180 seconds, a find at 50 means silence until 230, and another at 100 moves that to
    // 280.
    actions().subscribe<logic::GameActionId::take_obj>([this] { wait(next_delay.value()); });
    actions().subscribe<logic::GameActionId::tip_used>([this] {
      // Closing already sets the same delay through on_closed(), but only if a tooltip is open.
      // The wait below covers a tip used without one.
      close_tooltip();
      wait(next_delay.value());
    });
  }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    // teach() raises the count after this method returns. With a limit of 3, the showings happen
    // at counts 0, 1 and 2, and the next attempt marks the lesson taught.
    if (player().lesson_count(number()) >= times_to_teach.value()) mark_taught();
    if (is_taught() || !desktop_.game().has_tip()) return nullptr;
    const math::Rect2<int> button = desktop_.interface().tip_button_rect();
    return make_panel_tooltip("menu/tutor/tip", button,
                              {{button.left, button.top}, desktop_.interface().tip_button_picture()});
  }
  void on_closed() override { wait(next_delay.value()); }

  GameDesktop& desktop_;
};

}  // namespace

LevelLesson tip_lesson(GameDesktop& desktop) {
  return std::make_unique<TipLesson>(desktop);
}

}  // namespace zarno::game::gui
