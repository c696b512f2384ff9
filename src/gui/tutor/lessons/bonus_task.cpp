/*
 * Explains the bonus task with a tooltip that points at its part of the panel and lays a picture
 * over it.
 */
#include "gui/data_path.h"
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/panel_part.h"
#include "gui/tutor/tutor_lesson.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

class BonusTaskLesson final : public TutorLesson {
 public:
  explicit BonusTaskLesson(GameDesktop& desktop) : TutorLesson(desktop, 23), desktop_(desktop) {}

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    // Without a bonus task on the panel there is no rectangle to point at, so no tooltip is made.
    if (!desktop_.interface().bonus_task_shown()) return nullptr;
    const math::Rect2<int> rect = desktop_.interface().bonus_task_rect();
    const std::string picture = data_path("Gui/Images/bonus_task_region_without_dark");
    return make_panel_tooltip("menu/tutor/TutorLesson_BonusTask", rect,
                              {{rect.left, rect.top}, vantel::skin().image_ptr(picture, true)});
  }
  // The lesson stays untaught until its tooltip has been closed.
  void on_closed() override { mark_taught(); }

  GameDesktop& desktop_;
};

}  // namespace

LevelLesson bonus_task_lesson(GameDesktop& desktop) {
  return std::make_unique<BonusTaskLesson>(desktop);
}

}  // namespace zarno::game::gui
