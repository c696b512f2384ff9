/*
 * Puts together the lists of lessons for the play field and the trophy room, and holds the room's
 * one lesson, a centred tooltip.
 */
#include "gui/tutor/lessons.h"

#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

class TrophyRoomLesson final : public TutorLesson {
 public:
  explicit TrophyRoomLesson(TutorPlace& room) : TutorLesson(room, 22) {}

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    return make_centred_tooltip(vantel::skin().text("menu/tutor/TutorLesson_TrophyRoom"),
                                place().own_screen().control());
  }
  // Counts as taught only once the tooltip is closed, not when it is shown.
  void on_closed() override { mark_taught(); }
};

Tutor::Lessons list_of(auto... lessons) {
  // Filled by moving, since an initializer list would have to copy the unique pointers.
  Tutor::Lessons list;
  (list.push_back(std::move(lessons)), ...);
  return list;
}

}  // namespace

Tutor::Lessons play_field_lessons(GameDesktop& desktop) {
  using enum logic::PlayMode;
  // The list keeps this order, but the language leaves open in which order the arguments are
  // evaluated, so no lesson's constructor may rely on another's having run.
  return list_of(bad_clicks_lesson(desktop), tasks_list_lesson(desktop, 1, by_title),
                 tasks_list_lesson(desktop, 2, search_pairs),
                 tasks_list_lesson(desktop, 3, search_differences), tasks_list_lesson(desktop, 4, by_image),
                 ghost_lesson(desktop), waiting_ghosts_lesson(desktop), tip_lesson(desktop),
                 dyn_obj_lesson(desktop), lamp_lesson(desktop), lamp_part_lesson(desktop),
                 lamp_key_lesson(desktop), time_lesson(desktop), fairy_lesson(desktop), score_lesson(desktop),
                 bonus_task_lesson(desktop));
}

Tutor::Lessons trophy_room_lessons(TutorPlace& room) {
  return list_of(std::make_unique<TrophyRoomLesson>(room));
}

}  // namespace zarno::game::gui
