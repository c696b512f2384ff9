/*
 * Explains the list of things to find, with a text for each play mode. A lesson belongs to one
 * mode and is silent in the others. After closing it comes back at the reminder interval, until
 * the player takes an object.
 */
#include <array>

#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/panel_part.h"
#include "gui/tutor/tutor_lesson.h"

namespace zarno::game::gui {
namespace {

class TasksListLesson final : public TutorLesson {
 public:
  TasksListLesson(GameDesktop& desktop, int number, logic::PlayMode play_mode)
      : TutorLesson(desktop, number), desktop_(desktop), play_mode_(play_mode) {
    actions().subscribe<logic::GameActionId::take_obj>([this] {
      // Without this check a find in one mode would mark the lessons of other modes as taught.
      if (is_played()) on_understood();
    });
  }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    const Interface& interface = desktop_.interface();
    // The count is checked first, since element 0 must exist before its alpha is asked for. At 254
    // it is not yet opaque, so the lesson waits.
    if (!is_played() || interface.elements_count() == 0 || interface.element_alpha(0) < 255) return nullptr;
    // The order must match the values of PlayMode: value 1 gives "search_pairs". A value of 4 or
    // more makes at() throw.
    static constexpr std::array texts{"search_by_title", "search_pairs", "search_differences",
                                      "search_by_image"};
    return make_panel_tooltip(std::string("menu/tutor/") + texts.at(static_cast<std::size_t>(play_mode_)),
                              interface.tasks_list_rect(), read_highlight("tasks_list", "tasks_list"));
  }
  void on_closed() override { remind_soon(); }

  bool is_played() const { return desktop_.game().play_params().play_mode == play_mode_; }

  GameDesktop& desktop_;
  logic::PlayMode play_mode_;
};

}  // namespace

LevelLesson tasks_list_lesson(GameDesktop& desktop, int number, logic::PlayMode play_mode) {
  return std::make_unique<TasksListLesson>(desktop, number, play_mode);
}

}  // namespace zarno::game::gui
