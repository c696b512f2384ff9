/*
 * Introduces the ghosts, the time and the score on the panel with one class that is given
 * different data. Each lesson knows which Interface method returns its rectangle, the names of its
 * text and highlight, and when it may start. It speaks once that time has come and the rectangle
 * has an area. No player action is watched, so closing the tooltip is what marks it taught.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/panel_part.h"
#include "gui/tutor/tutor_lesson.h"
#include "lib/config/config_value.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> ghosts_start("tutor_lesson_ghosts/@time_to_teach", 90);
const vantel::ConfigValueReadOnly<float> time_start("tutor_lesson_time/@time_to_teach", 30);

class PanelLesson final : public TutorLesson {
 public:
  struct Part {
    // Kept as a pointer to a method, so the rectangle is read afresh at each attempt and not when
    // the lesson is made.
    math::Rect2<int> (Interface::*rect)() const;
    std::string node, picture;
  };

  // The name is that of its text; it starts after so many seconds of play.
  PanelLesson(GameDesktop& desktop, int number, std::string name, Part part, float start)
      : TutorLesson(desktop, number),
        desktop_(desktop),
        name_(std::move(name)),
        part_(std::move(part)),
        start_(start) {}

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    const math::Rect2<int> rect = (desktop_.interface().*part_.rect)();
    // An empty rectangle leaves the lesson waiting, not taught. With a start of 30, an attempt at
    // 29.9 seconds gives nothing and one at 30 goes through.
    if (is_empty(rect) || place().tutor_time() < start_) return nullptr;
    return make_panel_tooltip("menu/tutor/" + name_, rect, read_highlight(part_.node, part_.picture));
  }
  void on_closed() override { mark_taught(); }

  GameDesktop& desktop_;
  std::string name_;
  Part part_;
  float start_;
};

}  // namespace

LevelLesson waiting_ghosts_lesson(GameDesktop& desktop) {
  const PanelLesson::Part part{&Interface::fouls_rect, "ghosts", "ghosts"};
  return std::make_unique<PanelLesson>(desktop, 19, "ghosts", part, ghosts_start.value());
}

LevelLesson time_lesson(GameDesktop& desktop) {
  const PanelLesson::Part part{&Interface::time_rect, "time", "game_time"};
  return std::make_unique<PanelLesson>(desktop, 18, "time", part, time_start.value());
}

LevelLesson score_lesson(GameDesktop& desktop) {
  const PanelLesson::Part part{&Interface::score_rect, "score", "score"};
  // This start comes from the common skin when the lesson is made, while the two above are config
  // values with defaults.
  const float start = vantel::common_skin().float_value("menu/tutor/TutorLesson_Score", "time_to_teach");
  return std::make_unique<PanelLesson>(desktop, 21, "score", part, start);
}

}  // namespace zarno::game::gui
