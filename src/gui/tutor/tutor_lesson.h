#pragma once

namespace zarno::game::gui {

// One thing that the player is taught.
class TutorLesson {
 public:
  virtual ~TutorLesson() = default;
};

}  // namespace zarno::game::gui
