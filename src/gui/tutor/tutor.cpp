/*
 * Goes through the lessons in order and shows the first that has something to say, in a modal
 * screen of its own. The weak pointer to that screen is the gate: while it lives, no lesson is
 * asked, not even an urgent one. Its removal notes the time from which the quiet interval runs.
 */
#include "gui/tutor/tutor.h"

#include "gui/tutor/tutor_screen.h"
#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

// Seconds between two lessons.
const vantel::ConfigValueReadOnly<float> shortest_interval("tutor/@teach_time_interval_min", 10);

}  // namespace

Tutor::Tutor(TutorPlace& place, Lessons lessons) : place_(place), lessons_(std::move(lessons)) {}

Tutor::~Tutor() = default;

void Tutor::update() {
  const ProfileTimeMeasure section("Tutor::update()");
  if (!screen_.expired()) return;
  const bool has_time = player_has_time();
  for (const auto& lesson : lessons_) {
    if (lesson->is_taught() || !(has_time || lesson->is_urgent())) continue;
    // A null tooltip gives the next lesson its turn. One that is returned has already been
    // counted, so it must be shown.
    if (auto tooltip = lesson->teach()) return speak(std::move(tooltip));
  }
}

bool Tutor::player_has_time() const {
  const BasicScreen& screen = place_.own_screen();
  // With an interval of 10, silence since 50 ends at 60. Before the first lesson silent_since_ is
  // minus infinity, so there is no wait.
  return screen.is_top() && screen.screen_system().actions_empty() && place_.can_listen() &&
         place_.tutor_time() - silent_since_ >= shortest_interval.value();
}

void Tutor::speak(std::shared_ptr<TutorTooltip> tooltip) {
  ScreenSystem& screens = place_.own_screen().screen_system();
  const auto screen = std::make_shared<TutorScreen>(screens, std::move(tooltip));
  screen->set_on_removed([this] { silent_since_ = place_.tutor_time(); });
  screens.push_modal_screen(screen);
  screen_ = screen;
  vantel::play_sound("data/sound/game/lesson");
}

}  // namespace zarno::game::gui
