#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "gui/screens/basic_screen.h"
#include "gui/tutor/tutor_lesson.h"

namespace zarno::game::gui {

class TutorScreen;

// What the tutor stands beside: a level, a mini game, the trophy room.
class TutorPlace {
 public:
  virtual ~TutorPlace() = default;

  // Seconds of play.
  virtual float tutor_time() const = 0;
  // Nobody is taught while something else needs the player's eyes.
  virtual bool can_listen() const { return true; }
  virtual BasicScreen& own_screen() = 0;
};

// Teaches the player each thing when he first meets it, one at a time, and remembers in his profile what he
// knows.
class Tutor {
 public:
  using Lessons = std::vector<std::unique_ptr<TutorLesson>>;

  // The place must live longer. Of several lessons that are due, the first comes first.
  Tutor(TutorPlace& place, Lessons lessons);
  ~Tutor();
  Tutor(const Tutor&) = delete;
  Tutor& operator=(const Tutor&) = delete;

  // In every step of the place.
  void update();

 private:
  bool player_has_time() const;
  void speak(std::shared_ptr<TutorTooltip> tooltip);

  TutorPlace& place_;
  Lessons lessons_;
  // While the tutor speaks. It lies above the place's own screen, so it goes first.
  std::weak_ptr<TutorScreen> screen_;
  float silent_since_ = -std::numeric_limits<float>::infinity();  // the place's time
};

}  // namespace zarno::game::gui
