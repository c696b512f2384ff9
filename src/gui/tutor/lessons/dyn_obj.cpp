/*
 * Points out a dynamic object that can be used, once enough time has passed in the place. Packets
 * choose the object, and any change of a dynamic object's state counts as understood.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/obj_lesson.h"
#include "lib/config/config_value.h"
#include "logic/objs/dynamic_obj.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> start("tutor_lesson_dyn_obj/@time_to_teach", 15);

class DynObjLesson final : public ObjLesson {
 public:
  explicit DynObjLesson(GameDesktop& desktop) : ObjLesson(desktop, 12) {
    using enum logic::GameActionId;
    actions().subscribe<objs_ready>([this] { choose_obj(); });
    // An object enabled later replaces the one chosen at the start.
    actions().subscribe<dyn_obj_enabled>([this](const logic::GameActionData_DynObj& one) { obj_ = one.obj; });
    actions().subscribe<dyn_obj_state_changed>([this] { on_understood(); });
  }

 private:
  // The last of those that can be used from the beginning.
  void choose_obj() {
    for (int i = 0; const auto one = desktop().game().dyn_obj_at(i); ++i) {
      // Ends the search, so with two enabled objects before a disabled one, the second is kept.
      if (!one->is_enabled()) return;
      obj_ = one;
    }
  }

  std::shared_ptr<TutorTooltip> make_tooltip() override {
    // The lesson holds only a weak pointer, so the object may be gone by now.
    const auto obj = obj_.lock();
    if (!obj || !obj->is_enabled() || place().tutor_time() < start.value()) return nullptr;
    return point_at(*obj, "menu/tutor/dyn_obj");
  }

  std::weak_ptr<logic::DynamicObj> obj_;
};

}  // namespace

LevelLesson dyn_obj_lesson(GameDesktop& desktop) {
  return std::make_unique<DynObjLesson>(desktop);
}

}  // namespace zarno::game::gui
