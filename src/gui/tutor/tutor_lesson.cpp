/*
 * Keeps what all lessons share: the time before which a lesson is silent, a weak hold on its open
 * tooltip, and its entries in the player's profile. teach() counts a showing and connects
 * on_closed() only when make_tooltip() returned something, so vain attempts leave no trace here.
 */
#include "gui/tutor/tutor_lesson.h"

#include "gui/tutor/tutor.h"
#include "lib/config/config_value.h"

namespace zarno::game::gui {
namespace {

// Seconds until something is said again: time enough to try it, without being talked to all the while.
const vantel::ConfigValueReadOnly<float> remind_interval("tutor/@remind_interval", 60);

}  // namespace

TutorLesson::TutorLesson(TutorPlace& place, int number) : place_(place), number_(number) {
  // Done before the constructors of derived classes run, as they subscribe through this client.
  actions_.set_sender(&place.own_screen().screen_system().session().packets_sender());
}

core::CampaignPlayer& TutorLesson::player() const {
  return *place_.own_screen().screen_system().session().player();
}

bool TutorLesson::is_taught() const {
  return player().lesson_taught(number_);
}

void TutorLesson::mark_taught() {
  player().set_lesson_taught(number_);
}

std::shared_ptr<TutorTooltip> TutorLesson::teach() {
  if (place_.tutor_time() < next_time_) return nullptr;
  auto tooltip = make_tooltip();
  if (!tooltip) return nullptr;
  player().inc_lesson_count(number_);
  tooltip->set_on_closed([this] { on_closed(); });
  tooltip_ = tooltip;
  return tooltip;
}

void TutorLesson::close_tooltip() {
  if (const auto tooltip = tooltip_.lock()) tooltip->close();
}

void TutorLesson::on_understood() {
  // Closing may set a reminder through on_closed(). That doesn't matter, as the tutor skips a
  // lesson marked taught.
  close_tooltip();
  mark_taught();
}

void TutorLesson::wait(float seconds) {
  // Replaces the earlier time and doesn't add to it: wait(60) at 50 gives 110, and wait(0) at 70
  // brings it back to 70.
  next_time_ = place_.tutor_time() + seconds;
}

void TutorLesson::remind_soon() {
  wait(remind_interval.value());
}

}  // namespace zarno::game::gui
