/*
 * Teaches how a lamp is put together and lit, with three lessons on one base. When the level's
 * objects are ready, the base reads the names involved and keeps a weak pointer to the visible
 * object that its lesson is about. Two lessons just point at a loose thing, while the third
 * chooses its words by the lamp's present picture and the inventory. Taking the thing, or a light
 * change on it, ends the lesson.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/tutor/lessons/level_lessons.h"
#include "gui/tutor/lessons/obj_lesson.h"
#include "logic/game/compound_parts_info.h"
#include "logic/objs/compound_obj.h"

namespace zarno::game::gui {
namespace {

using logic::CompoundPartsInfo;

// One of the things that make a lamp burn. It is understood when the player takes the thing or lights it.
class LampLesson : public ObjLesson {
 public:
  // The pointer to member selects which name of CompoundPartsInfo is followed. The name itself can
  // be read only after find_thing() has filled lamp_.
  LampLesson(GameDesktop& desktop, int number, std::string CompoundPartsInfo::*thing)
      : ObjLesson(desktop, number), name_(thing) {
    using enum logic::GameActionId;
    actions().subscribe<objs_ready>([this] { find_thing(); });
    actions().subscribe<take_obj>([this](const logic::GameActionTakeObj& taken) { on_used(taken.obj); });
    actions().subscribe<light_source_change>([this](const logic::GameActionLightSourceChange& change) {
      if (const auto lamp = change.obj.lock()) on_used(*lamp);
    });
  }

 protected:
  const CompoundPartsInfo& lamp() const { return lamp_; }
  // Null once it is gone.
  std::shared_ptr<logic::MaterialObj> thing() const { return thing_.lock(); }

 private:
  void find_thing() {
    lamp_ = compound_parts_info(desktop().game().objs_data_manager());
    for (const auto& obj : desktop().game().objs()) {
      const auto one = std::dynamic_pointer_cast<logic::MaterialObj>(obj);
      // If several visible objects bear the name, the last one in the list is kept.
      if (one && one->name() == lamp_.*name_ && one->position().visible) thing_ = one;
    }
  }
  void on_used(const logic::MaterialObj& obj) {
    // Compared by name and not with thing_, so it also works when the stored object is gone or
    // another of the same name was used.
    if (obj.name() == lamp_.*name_) on_understood();
  }

  CompoundPartsInfo lamp_;
  std::string CompoundPartsInfo::*name_;
  std::weak_ptr<logic::MaterialObj> thing_;
};

class LooseThingLesson final : public LampLesson {
 public:
  LooseThingLesson(GameDesktop& desktop, int number, std::string CompoundPartsInfo::*thing,
                   std::string text_key)
      : LampLesson(desktop, number, thing), text_key_(std::move(text_key)) {}

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    return thing() ? point_at(*thing(), text_key_) : nullptr;
  }

  std::string text_key_;
};

// Says what can be done with it next, as soon as the player has what it takes.
class WholeLampLesson final : public LampLesson {
 public:
  explicit WholeLampLesson(GameDesktop& desktop)
      : LampLesson(desktop, 14, &CompoundPartsInfo::compound_name) {
    // The next step is a lesson of its own.
    actions().subscribe<logic::GameActionId::compound_obj_changed>([this] { wait(0); });
  }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    if (!thing()) return nullptr;
    const std::string picture = thing()->presentation_curr_name();
    const auto has = [&](const std::string& item) { return desktop().game().inventory().has_item(item); };
    // Each picture needs its own item in the inventory: the part for the incomplete lamp, the key
    // object for the one that has the part. Otherwise nothing is said or counted, and the tutor
    // asks again later.
    if (picture == lamp().compound_presentation && has(lamp().item_name))
      return point_at(*thing(), "menu/tutor/candlestick");
    if (picture == lamp().part_presentation && has(lamp().key_obj_name))
      return point_at(*thing(), "menu/tutor/candlestick_with_candle");
    return nullptr;
  }
};

}  // namespace

LevelLesson lamp_lesson(GameDesktop& desktop) {
  return std::make_unique<WholeLampLesson>(desktop);
}

LevelLesson lamp_part_lesson(GameDesktop& desktop) {
  return std::make_unique<LooseThingLesson>(desktop, 15, &CompoundPartsInfo::item_name, "menu/tutor/candle");
}

LevelLesson lamp_key_lesson(GameDesktop& desktop) {
  return std::make_unique<LooseThingLesson>(desktop, 16, &CompoundPartsInfo::key_obj_name,
                                            "menu/tutor/match");
}

}  // namespace zarno::game::gui
