#pragma once

#include <memory>
#include <string>

#include "gui/tutor/tutor_lesson.h"
#include "logic/objs/material_obj.h"

namespace zarno::game::gui {

class GameDesktop;

// Points at an object of the level again and again, until the player has used it.
class ObjLesson : public TutorLesson {
 protected:
  ObjLesson(GameDesktop& desktop, int number);

  // Null while the object can't be seen. In the dark there is light around it.
  std::shared_ptr<TutorTooltip> point_at(const logic::MaterialObj& obj, const std::string& text_key);
  void on_closed() override;

  GameDesktop& desktop() const { return desktop_; }

 private:
  GameDesktop& desktop_;
  math::Point2<int> target_;
};

}  // namespace zarno::game::gui
