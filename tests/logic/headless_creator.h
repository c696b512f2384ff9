/*
 * Lets the game logic run in tests with nothing drawn. The creator gives a level its objects data,
 * campaign progress, settings, shapes and mouse position, mostly from public fields that a test
 * sets beforehand, and takes the actions that the game reports. An action goes first into the
 * record, then to the test's hook, then to the subscribers, and last it may queue the ending of an
 * effect. Queued endings wait until the test asks for them, so it can look at the state in
 * between. Shapes are worked out anew from the object's current position on each question, so they
 * follow a moving object without being told.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "logic/game/campaign_progress_data.h"
#include "logic/game/game.h"
#include "logic/game/game_packet_sender.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::logic {

// A player who has what the test gives him.
class TestCampaign : public CampaignProgressData {
 public:
  const std::vector<InventoryItem>& inventory() const override { return items; }
  // Equal names share one entry: adding "key" twice leaves a single item with count 2. New names
  // go to the end, so the order is that of first receipt.
  void add_to_inventory(const std::string& name) override {
    const auto item = std::ranges::find(items, name, &InventoryItem::name);
    // Both branches of the conditional must have the same type; push_back() returns void, hence
    // the cast of the increment.
    item == items.end() ? items.push_back({name, 1}) : void(++item->count);
  }
  // Takes one piece away and drops the entry when its count reaches 0, so used up items don't
  // linger in the list. A name that isn't there changes nothing and gives false.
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

// What is seen of an object: the visible pixels of its picture, or the whole box around its corners where
// pictures don't matter.
class HeadlessShape : public Shape {
 public:
  // Without `pictures` there are only boxes.
  HeadlessShape(const MaterialObj& obj, const ObjsDataReader* pictures) : obj_(obj), pictures_(pictures) {}

  bool ready() const override { return true; }
  // Corners are offsets from the object's point, so the box is their smallest and largest x and y
  // moved to that point: corners from -9 to 9 around x = 100 give 91 to 109. A turned picture gets
  // the upright box around it. An object without a place on the screen has an empty box.
  math::Rect2<float> bounding_rect() const override {
    if (!origin()) return {};
    const auto& corners = obj_.position().image.corners;
    const auto [left, right] = std::ranges::minmax(corners, {}, &math::Point2<float>::x);
    const auto [top, bottom] = std::ranges::minmax(corners, {}, &math::Point2<float>::y);
    const auto [x, y] = *origin();
    return {x + left.x, y + top.y, x + right.x, y + bottom.y};
  }
  math::Rect2<float> visible_rect() const override { return bounding_rect(); }
  bool contains(math::Point2<float> point) const override {
    const math::Rect2<float> box = bounding_rect();
    // Left and top edges belong to the box, right and bottom ones don't, so a point on the border
    // of two neighbours hits one of them, and an empty box contains nothing.
    const bool in_box =
        point.x >= box.left && point.x < box.right && point.y >= box.top && point.y < box.bottom;
    return in_box && (!pictures_ || shows_pixel(point));
  }
  // Counts from the top left corner of the box, one unit of the picture being one unit of the
  // screen.
  math::Point2<float> image_point_to_desktop(math::Point2<float> point) const override {
    const math::Rect2<float> box = bounding_rect();
    return {box.left + point.x, box.top + point.y};
  }
  // There is nothing to forget, as no result is kept between calls.
  void reset() override {}

 private:
  // Where the object's point lies on the screen.
  std::optional<math::Point2<float>> origin() const {
    const PlacePosition& position = obj_.position();
    const Game* const game = obj_.game();
    // Without a game, a plane or a window there is no way to the screen, and origin() is empty.
    const Plane* const plane = game ? game->planes().at(position.plane_index) : nullptr;
    const LevelWindow* const window = game ? game->windows().at(position.window_index) : nullptr;
    if (!plane || !window) return {};
    // The plane converts the position first and the window then converts the result; the order
    // can't be swapped.
    return window->to_level(plane->to_level(position.position));
  }

  // Needs an origin, which it dereferences unchecked. contains() calls it only for points inside
  // the box, and without an origin that box is empty.
  bool shows_pixel(math::Point2<float> point) const {
    const std::string presentation = obj_.presentation_curr_name();
    const auto image = presentation.empty() ? nullptr : pictures_->load_image(presentation);
    if (!image) return false;
    const int width = image->CellWidth(), height = image->CellHeight();
    const PlaceQuad& quad = obj_.position().image;
    // The quad expects a point relative to the object, so the difference of two points is made a
    // point again by adding it to zero. The result is a fraction of the picture's width and
    // height.
    const auto [u, v] = quad.picture_point(math::Point2<float>{} + (point - *origin()),
                                           static_cast<float>(width), static_cast<float>(height));
    // Written as a negation so that NaN is refused too, before the conversions to int below.
    if (!(u >= 0 && u < 1 && v >= 0 && v < 1)) return false;
    // Mirroring turns u = 0 into 1, which in a picture 64 wide gives x = 64, one too far. That is
    // why the index below is limited to width - 1.
    const int x = static_cast<int>((quad.mirror_x ? 1 - u : u) * static_cast<float>(width));
    const int y = static_cast<int>((quad.mirror_y ? 1 - v : v) * static_cast<float>(height));
    // Rows are PixelWidth() apart, while the limits come from the cell, which may be narrower than
    // the image.
    const std::uint32_t pixel =
        image->PixelBits()[std::min(y, height - 1) * image->PixelWidth() + std::min(x, width - 1)];
    // The top byte is alpha: the faintest pixel can be hit, a fully transparent one can't.
    return pixel >> 24 != 0;
  }

  const MaterialObj& obj_;  // which owns the shape
  const ObjsDataReader* pictures_;
};

// An action as a line: its number, and what it is about.
inline std::string to_text(const GameAction& action) {
  std::string text = std::to_string(static_cast<int>(action.id()));
  const auto add = [&](const auto& word) { text.append(" ").append(word); };
  if (const auto* data = action.data<GameActionAnimation>()) add(data->animation);
  // The action holds the object weakly, so make the text while the object still exists, for
  // instance inside `on_action`.
  if (const auto* data = action.data<GameActionLightSourceChange>()) add(data->obj.lock()->name());
  if (const auto* data = action.data<GameActionRunMiniGame>()) add(data->type), add(data->id);
  if (const auto* data = action.data<GameActionBeforeTakeObj>()) add(data->obj.name());
  if (const auto* data = action.data<GameActionTakeObj>()) add(data->obj.name());
  if (const auto* data = action.data<GameActionDynObjUnlock>()) add(data->obj.id());
  if (const auto* data = action.data<GameActionData_DynObj>()) add(data->obj.lock()->id());
  if (const auto* data = action.data<GameActionCompoundObjChanged>()) add(data->obj.name());
  if (const auto* data = action.data<GameActionData_BonusTaskComplete>())
    add(std::to_string(data->score_prize));
  if (const auto* data = action.data<GameActionData_EraseFromTask>())
    add(std::to_string(data->group)), add(std::to_string(data->index));
  return text;
}

// Runs a level without a screen: actions reach their subscribers and are written down.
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
    return std::make_shared<HeadlessShape>(obj, with_pictures ? &objs_data_ : nullptr);
  }
  math::Point2<float> mouse_position() override { return mouse; }
  // Recording comes before sending, so actions that a subscriber sets off in reply stand after
  // their cause in `actions`. The hook runs before the subscribers and sees the state they haven't
  // changed yet.
  void on_game_action(const GameAction& action) override {
    actions.push_back(action.id());
    if (on_action) on_action(action);
    sender.send(action);
    // The answer is written into the action's data, where the asker finds it when this call
    // returns.
    if (auto* wanted = action.data<GameActionData_GamePacketSender>()) wanted->game_packet_sender = &sender;
    if (const auto* unlock = action.data<GameActionDynObjUnlock>()) effects_.push_back(unlock->on_unlocked);
    if (const auto* mini_game = action.data<GameActionRunMiniGame>())
      effects_.push_back([finish = mini_game->on_finish] { finish(true); });
    if (action.id() == GameActionId::confirm_take) {
      // The answer goes straight to the subscribers, so it appears neither in `actions` nor in
      // `on_action`.
      effects_.push_back([this] {
        GameActionData_Bool answer{true};
        sender.send({GameActionId::take_confirmed, answer});
      });
    }
  }
  void finish_effects() {
    // The list is emptied before the endings run, because an ending may report new actions that
    // queue further effects. Those wait for the next call, and the loop isn't disturbed by the
    // growing vector.
    for (const auto& end : std::exchange(effects_, {})) end();
  }

  std::string level;
  TestCampaign campaign;
  GameSettings game_settings;
  bool with_pictures = false;  // otherwise every object is a box
  math::Point2<float> mouse;
  GamePacketSender sender;
  std::vector<GameActionId> actions;
  std::function<void(const GameAction&)> on_action;

 private:
  ObjsDataReader& objs_data_;
  std::vector<std::function<void()>> effects_;
};

}  // namespace zarno::game::logic
