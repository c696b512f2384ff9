#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "headless_creator.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

// Plays a level the way a person does. He looks for what the tasks list asks for, takes every item, and when
// he sees nothing to take he tries out whatever the mouse cursor offers to do.
class HeadlessPlayer {
 public:
  HeadlessPlayer(Game& game, HeadlessCreator& creator) : game_(game), creator_(creator) { wait(); }

  // Until the level is over, he doesn't know how to go on, or loses his patience. True when he has won.
  bool play(int most_actions = 10'000) {
    int idle_steps = 0;
    for (int i = 0; i < most_actions && idle_steps < 100; ++i) {
      if (game_.mission().state() != Mission::State::running) break;
      idle_steps = act() ? 0 : idle_steps + 1;
    }
    return game_.mission().state() == Mission::State::complete;
  }

  // One thing at a time. False when there was nothing to do.
  bool act() {
    TasksList& tasks_list = *game_.tasks_list();
    tasks_list.mark_dirty();
    tasks_list.output_group_0_cur();
    const bool acted = take_task_objs() || take_item() || try_something() || close_window();
    wait();
    return acted;
  }

  // False when nothing of the object can be clicked.
  bool click(const MaterialObj& obj) {
    const auto point = find_point(obj);
    if (point) click(*point);
    return point.has_value();
  }
  void click(math::Point2<float> point) {
    creator_.mouse = point;
    game_.on_click();
  }

  void wait(float seconds = 0.1f) {
    creator_.finish_effects();
    creator_.look(game_);
    game_.update(seconds);
  }

 private:
  using Point = math::Point2<float>;

  // A point at which the object lies in front of all others. The view moves there if it must.
  std::optional<Point> find_point(const MaterialObj& obj) {
    const LevelWindow* const window = game_.windows().at(obj.position().window_index);
    if (!window || !obj.shape() || !obj.position().visible || !game_.obj_in_active_window(obj)) return {};
    const float middle = (obj.shape()->visible_rect().left + obj.shape()->visible_rect().right) / 2;
    if (!window->contains({middle, window->position.y})) {
      game_.scroll_planes(middle - window->position.x - window->dimensions.width / 2);
      creator_.look(game_);
    }
    const math::Rect2<float> box = obj.shape()->visible_rect();
    static constexpr float parts[] = {0.5f, 0.3f, 0.7f, 0.1f, 0.9f, 0.2f, 0.4f, 0.6f, 0.8f};
    for (const float y : parts) {
      for (const float x : parts) {
        const Point point{box.left + x * (box.right - box.left), box.top + y * (box.bottom - box.top)};
        const std::vector<MaterialObj*> objs = game_.click_zones().objs_at(game_, point);
        if (!objs.empty() && objs.front() == &obj) return point;
      }
    }
    return {};
  }

  // A glance at the list and the scene: one object, or the two of a pair. What is hidden in a thing makes him
  // open it.
  bool take_task_objs() {
    for (int glance = 0; glance < 30; ++glance) {
      const std::vector<MaterialObj*> objs = game_.tasks_list()->tip_objs(game_.objs());
      if (objs.empty()) return false;
      const auto hidden = std::ranges::find_if(objs, [this](auto* obj) { return !find_point(*obj); });
      if (hidden == objs.end()) {
        for (const MaterialObj* obj : objs) {
          click(*obj);
          // A pair is taken when both are at rest.
          while (obj != objs.back() && obj->presentation_curr_name().empty()) wait();
        }
        return true;
      }
      const auto holder = (*hidden)->holder().lock();
      if (holder && holder->is_enabled() && offers_something(*holder) && click(*holder)) return true;
    }
    return false;
  }

  bool take_item() {
    return std::ranges::any_of(material_objs(), [this](auto* obj) { return obj->is_item() && click(*obj); });
  }

  bool try_something() {
    for (MaterialObj* const obj : material_objs()) {
      const std::pair sight(obj, obj->presentation_curr_name());
      if (tried_.contains(sight) || !offers_something(*obj)) continue;
      tried_.insert(sight);
      return click(*obj);
    }
    return false;
  }

  bool offers_something(const MaterialObj& obj) {
    const auto point = find_point(obj);
    if (!point) return false;
    creator_.mouse = *point;
    game_.update(0);
    if (game_.cursor_kind() != CursorKind::lock) return game_.cursor_kind() != CursorKind::pointer;
    const DynObjInfo* const info = game_.marking().find_dyn_obj(static_cast<const DynamicObj&>(obj).id());
    return info && (info->has_mini_game() || game_.inventory().has_item(info->key_name));
  }

  // With its button.
  bool close_window() {
    const auto window = game_.dyn_obj_in_separate_window();
    if (window && window->is_enabled()) window->change_state();
    return window != nullptr;
  }

  std::vector<MaterialObj*> material_objs() const {
    std::vector<MaterialObj*> objs;
    for (const auto& obj : game_.objs()) {
      if (auto* const material = dynamic_cast<MaterialObj*>(obj.get())) objs.push_back(material);
    }
    return objs;
  }

  Game& game_;
  HeadlessCreator& creator_;
  std::set<std::pair<const MaterialObj*, std::string>> tried_;
};

}  // namespace zarno::game::logic
