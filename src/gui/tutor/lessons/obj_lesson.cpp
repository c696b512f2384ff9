/*
 * Points at an object of the level and puts light on it while the tooltip is open. An object
 * without a renderer or a ready shape is refused, and so is one whose middle is too near the sides
 * or under the interface. Otherwise its drawn image becomes the highlight.
 */
#include "gui/tutor/lessons/obj_lesson.h"

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

ObjLesson::ObjLesson(GameDesktop& desktop, int number) : TutorLesson(desktop, number), desktop_(desktop) {}

std::shared_ptr<TutorTooltip> ObjLesson::point_at(const logic::MaterialObj& obj,
                                                  const std::string& text_key) {
  const ObjRenderer* const renderer = desktop_.renderer_of(obj);
  if (!renderer || !obj.shape() || !obj.shape()->ready()) return nullptr;
  const auto [left, top, right, bottom] = obj.shape()->visible_rect();
  target_ = {static_cast<int>((left + right) / 2), static_cast<int>((top + bottom) / 2)};
  // The view can be moved sideways until more of it is seen.
  constexpr int margin = 40;
  // The last two values are sizes: on a screen 1024 wide the area starts at 40 and is 944 wide.
  const Plim::Rect screen{margin, 0, logic::config::screen_lx.value() - 2 * margin,
                          logic::config::screen_ly.value()};
  if (!screen.Contains(target_.x, target_.y) || desktop_.interface().is_over(target_)) return nullptr;

  desktop_.lighting().add_light_point(target_);
  const auto [x, y] = renderer->drawer().top_left();
  return make_pointer_tooltip(
      vantel::skin().text(text_key), target_,
      {{static_cast<int>(x), static_cast<int>(y)}, renderer->drawer().current()->image()});
}

void ObjLesson::on_closed() {
  // The light point is found again by target_, which therefore mustn't change while the tooltip is
  // open. The tutor asks for no other tooltip in that time.
  desktop_.lighting().remove_light_point(target_);
  remind_soon();
}

}  // namespace zarno::game::gui
