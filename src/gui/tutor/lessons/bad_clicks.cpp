/*
 * Warns the player just before his bad clicks bring a foul. Until the warning has been shown, a
 * click that comes when the foul is near adds no error; make_tooltip marks the lesson taught as it
 * shows the text, and from then on the handler lets clicks count.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/tutor_lesson.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

class BadClicksLesson final : public TutorLesson {
 public:
  explicit BadClicksLesson(GameDesktop& desktop) : TutorLesson(desktop, 0), desktop_(desktop) {
    // Nobody gets a foul before he was warned.
    actions().subscribe<logic::GameActionId::bad_click>([this](logic::GameActionData_BadClick& click) {
      if (!is_taught() && foul_is_near()) click.add_error = false;
    });
  }

  bool is_urgent() const override { return true; }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    if (!foul_is_near()) return nullptr;
    mark_taught();
    return make_centred_tooltip(vantel::skin().text("menu/tutor/bad_clicks"), desktop_);
  }
  // One more bad click would do.
  bool foul_is_near() const {
    // If a foul takes 100 and a click adds 30, this holds from 70 on.
    return desktop_.game().bad_clicks() >=
           logic::config::error_for_foul.value() - logic::config::click_error.value();
  }

  GameDesktop& desktop_;
};

}  // namespace

LevelLesson bad_clicks_lesson(GameDesktop& desktop) {
  return std::make_unique<BadClicksLesson>(desktop);
}

}  // namespace zarno::game::gui
