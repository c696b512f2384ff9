/*
 * Teaches about a fairy by keeping a copy of her current frame bright on the darkened screen. An
 * appearance action stores a weak pointer to her. Each later attempt checks that she still exists
 * and that her whole frame lies inside the screen; only then is the lesson marked taught and the
 * tooltip built.
 */
#include "gui/play_field/fairies/fairy.h"
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/tutor_lesson.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

// Once the whole of her is on the screen.
class FairyLesson final : public TutorLesson {
 public:
  explicit FairyLesson(GameDesktop& desktop) : TutorLesson(desktop, 20) {
    actions().subscribe<logic::GameActionId::fairy_appeared>(
        [this](const GameActionData_Fairy& appeared) { fairy_ = appeared.fairy; });
  }

  bool is_urgent() const override { return true; }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    const auto fairy = fairy_.lock();
    if (!fairy || !fairy->picture()) return nullptr;
    const Plim::Rect cell = fairy->picture()->CellRect(fairy->frame());
    const math::Point2<int> middle{static_cast<int>(fairy->position().x),
                                   static_cast<int>(fairy->position().y)};
    // Her position is the centre of the frame: a cell of 100 by 80 at (300, 200) has its corner at
    // (250, 160).
    const math::Point2<int> corner{middle.x - cell.width / 2, middle.y - cell.height / 2};
    if (corner.x < 0 || corner.x + cell.width >= logic::config::screen_lx.value() || corner.y < 0 ||
        corner.y + cell.height >= logic::config::screen_ly.value())
      return nullptr;

    mark_taught();
    // The copy holds this one cell, so the highlight's pixels start at its own corner and not
    // somewhere in the sheet.
    const auto picture = std::make_shared<Plim::MemoryImage>(cell.width, cell.height);
    picture->CopyAt(*fairy->picture(), 0, 0, cell);
    return make_pointer_tooltip(vantel::skin().text("menu/tutor/fairy"), middle, {corner, picture});
  }

  std::weak_ptr<const Fairy> fairy_;
};

}  // namespace

LevelLesson fairy_lesson(GameDesktop& desktop) {
  return std::make_unique<FairyLesson>(desktop);
}

}  // namespace zarno::game::gui
