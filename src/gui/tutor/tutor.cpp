#include "gui/tutor/tutor.h"
#include "gui/tutor/lessons.h"
#include "gui/tutor/tutor_lesson.h"

namespace zarno::game::gui {

Tutor::Tutor(TutorPlace& place, Lessons lessons) : place_(place), lessons_(std::move(lessons)) {}
Tutor::~Tutor() = default;
void Tutor::update() {
  (void)place_;
}
Tutor::Lessons play_field_lessons(GameDesktop&) {
  return {};
}
Tutor::Lessons mini_game_lessons(MiniGameScreen&) {
  return {};
}

}  // namespace zarno::game::gui
