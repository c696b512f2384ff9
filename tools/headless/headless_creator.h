#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "logic/game/campaign_progress_data.h"
#include "logic/game/game.h"
#include "logic/game/game_packet_sender.h"
#include "logic/game/scene.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::logic {

// A player who has what the test gives him.
class TestCampaign : public CampaignProgressData {
 public:
  const std::vector<InventoryItem>& inventory() const override { return items; }
  void add_to_inventory(const std::string& name) override {
    const auto item = std::ranges::find(items, name, &InventoryItem::name);
    item == items.end() ? items.push_back({name, 1}) : void(++item->count);
  }
  bool remove_from_inventory(const std::string& name) override {
    const auto item = std::ranges::find(items, name, &InventoryItem::name);
    if (item == items.end()) return false;
    if (--item->count == 0) items.erase(item);
    return true;
  }
  int fouls_left() const override { return fouls; }

  std::vector<InventoryItem> items;
  int fouls = 3;
};

// The box around an object's corners; every pixel in it is seen.
class BoxShape : public Shape {
 public:
  explicit BoxShape(const MaterialObj& obj) : obj_(obj) {}

  bool ready() const override { return true; }
  math::Rect2<float> bounding_rect() const override {
    if (!obj_.game()) return {};
    const auto [left, top, right, bottom] = obj_.position().image.box();
    const math::Point2<float> origin = scene_point(*obj_.game(), obj_.position());
    return {origin.x + left, origin.y + top, origin.x + right, origin.y + bottom};
  }
  math::Rect2<float> visible_rect() const override { return bounding_rect(); }
  bool contains(math::Point2<float> point) const override {
    const math::Rect2<float> box = bounding_rect();
    return point.x >= box.left && point.x < box.right && point.y >= box.top && point.y < box.bottom;
  }
  math::Point2<float> image_point_to_desktop(math::Point2<float> point) const override {
    const math::Rect2<float> box = bounding_rect();
    return {box.left + point.x, box.top + point.y};
  }
  void reset() override {}

 private:
  const MaterialObj& obj_;  // which owns the shape
};

// An action as a line: its number, and what it is about.
inline std::string to_text(const GameAction& action) {
  std::string text = std::to_string(static_cast<int>(action.id()));
  const auto add = [&](const auto& word) { text.append(" ").append(word); };
  if (const auto* data = action.as<GameActionId::animation>()) add(data->animation);
  if (const auto* data = action.as<GameActionId::light_source_change>()) add(data->obj.lock()->name());
  if (const auto* data = action.as<GameActionId::run_mini_game>()) add(data->type), add(data->id);
  if (const auto* data = action.as<GameActionId::before_take_obj>()) add(data->obj.name());
  if (const auto* data = action.as<GameActionId::take_obj>()) add(data->obj.name());
  if (const auto* data = action.as<GameActionId::dyn_obj_unlock>()) add(data->obj.id());
  if (const auto* data = action.as<GameActionId::dyn_obj_state_changed>()) add(data->obj.lock()->id());
  if (const auto* data = action.as<GameActionId::dyn_obj_enabled>()) add(data->obj.lock()->id());
  if (const auto* data = action.as<GameActionId::compound_obj_changed>()) add(data->obj.name());
  if (const auto* data = action.as<GameActionId::bonus_task_complete>())
    add(std::to_string(data->score_prize));
  if (const auto* data = action.as<GameActionId::erase_from_task>())
    add(std::to_string(data->group)), add(std::to_string(data->index));
  return text;
}

// Runs a level without a screen: every object is a box, and actions are written down. An action that follows
// from another stands before it, since the subscribers hear them first.
// What a screen would show first, such as a lock that opens or a mini game, ends when `finish_effects` is
// called; the player wins every mini game, and takes what he has clicked even if that breaks a bonus task.
class HeadlessCreator : public GameCreator {
 public:
  explicit HeadlessCreator(ObjsDataReader& objs_data) : objs_data_(objs_data) {}

  std::string level_name() override { return level; }
  ObjsDataReader& objs_data_reader() override { return objs_data_; }
  CampaignProgressData* campaign_data() override { return &campaign; }
  GameSettings settings() override { return game_settings; }
  void obj_created(const std::shared_ptr<Obj>&) override {}
  void obj_removed(const std::shared_ptr<Obj>&) override {}
  std::shared_ptr<Shape> obj_shape(const MaterialObj& obj) override {
    return std::make_shared<BoxShape>(obj);
  }
  math::Point2<float> mouse_position() override { return mouse; }
  GamePacketSender& packets_sender() override { return sender; }
  void on_game_action(const GameAction& action) override {
    actions.push_back(action.id());
    if (on_action) on_action(action);
    if (const auto* unlock = action.as<GameActionId::dyn_obj_unlock>())
      effects_.push_back(unlock->on_unlocked);
    if (const auto* mini_game = action.as<GameActionId::run_mini_game>())
      effects_.push_back([finish = mini_game->on_finish] { finish(true); });
    if (action.id() == GameActionId::confirm_take) {
      effects_.push_back([this] {
        GameActionData_Bool answer{true};
        sender.send<GameActionId::take_confirmed>(answer);
      });
    }
  }
  // The player takes a look at the level; one that is drawn draws itself.
  virtual void look(const Game&) {}
  void finish_effects() {
    for (const auto& end : std::exchange(effects_, {})) end();
  }

  std::string level;
  TestCampaign campaign;
  GameSettings game_settings;
  math::Point2<float> mouse;
  GamePacketSender sender;
  std::vector<GameActionId> actions;
  std::function<void(const GameAction&)> on_action;

 private:
  ObjsDataReader& objs_data_;
  std::vector<std::function<void()>> effects_;
};

}  // namespace zarno::game::logic
