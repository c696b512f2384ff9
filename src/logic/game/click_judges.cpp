/*
 * Turns a click into taking, working or selecting objects, by one of three judges. Each asks the
 * click zones what lies at the point, tries to take something through before_take_obj, and lets an
 * object react to the click only where taking it didn't settle the matter. Only the judge for
 * pairs keeps state between clicks, a weak reference to the first object.
 */
#include "logic/game/click_judges.h"

#include <array>
#include <vector>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/config.h"
#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/twin.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/tasks/tasks_list_pairs.h"

namespace zarno::game::logic {
namespace {

using Point = math::Point2<float>;

// Expects an open window, as callers come here after an object was found to lie outside the active
// one. A window that isn't enabled is left as it is.
void close_separate_window(Game& game) {
  const auto window = game.dyn_obj_in_separate_window();
  if (!window) {
    expectation_failed("!dyn_obj_in_separate_window().expired()");
  } else if (window->is_enabled()) {
    window->change_state();
  }
}

// A click into an open close-up is no bad one, though it does nothing.
bool work(Game& game, MaterialObj& obj) {
  return obj.on_click() || game.dyn_obj_in_separate_window().get() == &obj;
}

bool take_item(Game& game, MaterialObj* obj) {
  if (!obj || !obj->is_item()) return false;
  game.before_take_obj(*obj);
  return true;
}

// Apart from dynamic objects, whatever has no twin among the level's objects is a difference.
bool is_difference(const Game& game, const MaterialObj* obj) {
  return obj && !dynamic_cast<const DynamicObj*>(obj) && !find_twin(game.objs(), *obj);
}

// Each may be null.
bool click_both_pictures(Game& game, MaterialObj* a, MaterialObj* b) {
  // Both calls are made before the results are joined, so an item found in both pictures is taken
  // from both; a direct || would skip the second.
  const bool took_a = take_item(game, a);
  const bool took_b = take_item(game, b);
  if (took_a || took_b) return true;

  // At most one object is taken as the difference, the first being preferred. The other still gets
  // its click below.
  MaterialObj* const difference = is_difference(game, a) ? a : is_difference(game, b) ? b : nullptr;
  if (difference) game.before_take_obj(*difference);
  bool handled = difference != nullptr;
  for (MaterialObj* const obj : {a, b}) {
    if (obj && obj != difference && obj->on_click()) handled = true;
  }
  return handled;
}

}  // namespace

bool judge_click(Game& game, Point point) {
  const std::vector<MaterialObj*> objs = game.click_zones().objs_at(game, point);
  bool beside_window = false;
  bool taken = false;
  for (MaterialObj* const obj : objs) {
    // An object outside the active window doesn't end the search, so one further back that belongs
    // to the window can still be taken by the same click.
    if (!game.obj_in_active_window(*obj)) {
      beside_window = true;
    } else if (obj->is_item() || game.tasks_list()->is_task_obj(*obj)) {
      game.before_take_obj(*obj);
      taken = true;
      break;
    }
  }
  // Left until after the loop, since closing the window could change which objects count as active
  // while they are still being tested.
  if (beside_window) close_separate_window(game);
  if (beside_window || taken) return true;
  return !objs.empty() && work(game, *objs.front());
}

bool judge_differences_click(Game& game, Point point) {
  const LevelWindows& windows = game.windows();
  const float step = config::objs_box_search_size.value() / 2;
  bool is_inside = false;
  // Tries nine exact points in place of a box: with a size of 5 the offsets are -2.5, 0 and 2.5.
  // The first point that leads to anything ends the search.
  for (const float dx : {-step, 0.0f, step}) {
    for (const float dy : {-step, 0.0f, step}) {
      const Point here{point.x + dx, point.y + dy};
      const int window = windows.index_at(here);
      if (window < 0 || windows.size() != 2) continue;
      is_inside = true;
      // The windows are numbered 0 and 1, so 1 - window is the other one. The point keeps its
      // place within the picture.
      const Point there = windows.at(1 - window)->to_level(windows.at(window)->to_local(here));
      const ClickZones& zones = game.click_zones();
      if (click_both_pictures(game, zones.obj_at(game, here), zones.obj_at(game, there))) return true;
    }
  }
  // A click that touched neither picture isn't a bad one.
  return !is_inside;
}

bool PairsClickJudge::on_click(Game& game, Point point) {
  const auto tasks_list = std::dynamic_pointer_cast<const TasksListPairs>(game.tasks_list());
  if (!ZARNO_EXPECT(tasks_list)) return false;
  const std::vector<MaterialObj*> objs = game.click_zones().objs_at(game, point);
  // Held as a shared pointer, so the first object outlives its own taking while the second is
  // handled.
  const std::shared_ptr<MaterialObj> first = selected();
  for (MaterialObj* const obj : objs) {
    if (!game.obj_in_active_window(*obj)) continue;
    if (take_item(game, obj)) return true;
    if (first && tasks_list->is_task_obj(*obj) && tasks_list->is_pair(*first, *obj)) {
      game.before_take_obj(*first);
      game.before_take_obj(*obj);
      return true;
    }
  }
  if (objs.empty() || !game.obj_in_active_window(*objs.front())) return false;

  MaterialObj& obj = *objs.front();
  const auto presentation = obj.presentation_data();
  const bool selectable = presentation && presentation->takeable && !dynamic_cast<DynamicObj*>(&obj);
  // A second click on the selected object selects nothing, so it is a bad click unless the object
  // reacts to it.
  const bool selects = selectable && &obj != first.get();
  if (selects) selected_ = std::static_pointer_cast<MaterialObj>(obj.shared_from_this());
  // The order matters: with selects in front, || would keep a newly selected object from reacting.
  return work(game, obj) || selects;
}

void PairsClickJudge::save(io::OStream& out) const {
  out.write_u8(0) << selected_;
}

void PairsClickJudge::load(io::IStream& in) {
  in.read_u8();
  in >> selected_;
}

}  // namespace zarno::game::logic
