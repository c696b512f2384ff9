/*
 * Explains ghosts once, in the middle of the desktop. The action only raises a flag; the tooltip
 * is built when the tutor next asks, and the lesson counts as taught from that moment, not from
 * its closing.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/tutor_lesson.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

class GhostLesson final : public TutorLesson {
 public:
  explicit GhostLesson(GameDesktop& desktop) : TutorLesson(desktop, 10), desktop_(desktop) {
    actions().subscribe<logic::GameActionId::ghost_appeared>([this] { appeared_ = true; });
  }

  // Urgent lessons skip the quiet interval, but they still wait while another lesson is on the
  // screen.
  bool is_urgent() const override { return true; }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    if (!appeared_) return nullptr;
    mark_taught();
    return make_centred_tooltip(vantel::skin().text("menu/tutor/ghost"), desktop_);
  }

  GameDesktop& desktop_;
  bool appeared_ = false;
};

}  // namespace

LevelLesson ghost_lesson(GameDesktop& desktop) {
  return std::make_unique<GhostLesson>(desktop);
}

}  // namespace zarno::game::gui
