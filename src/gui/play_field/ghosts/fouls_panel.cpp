/*
 * Keeps a stock of small ghosts filled up to the game's number of fouls left, with looks and
 * motion read from the skin. update() fills the stock, moves it and passes the bad clicks on as
 * haste; take_ghost() gives one away for good. Without an average speed in the skin the stock
 * stays empty.
 */
#include "gui/play_field/ghosts/fouls_panel.h"

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/ghosts/ghost.h"
#include "lib/log.h"
#include "lib/math/pair_text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string node = "menu/game/interface/fouls";
const std::string ghost_node = node + "/ghost";

FlightArea read_area() {
  const auto corner = [](const char* name) {
    return pair_from_text<math::Point2<float>>(skin().string(node, name));
  };
  return {corner("p0"), corner("p1"), corner("p2")};
}

}  // namespace

FoulsPanel::FoulsPanel(GameDesktop& desktop)
    : desktop_(desktop), enabled_(skin().value_exist(ghost_node, "speed_average")) {
  if (!enabled_) return;
  const auto [left, top] = skin().position(node);
  const auto [width, height] = skin().dimensions(node);
  rect_ = {left, top, left + width, top + height};
  area_ = read_area();
}

void FoulsPanel::update(float play_dt) {
  if (!enabled_) return;
  // Ghosts are only added here, never removed: with 3 fouls left and 2 ghosts, one is made. Once a
  // ghost is taken, the game's number must have fallen too, or the next step makes a replacement.
  const logic::Game& game = desktop_.game();
  while (static_cast<int>(ghosts_.size()) < game.fouls_left()) ghosts_.push_back(make_ghost());
  // They are told only of a change, because set_haste() also ends a rest, and a call at each step
  // would cut every rest short.
  const bool mood_changed = bad_clicks_ != game.bad_clicks();
  bad_clicks_ = game.bad_clicks();
  for (const auto& ghost : ghosts_) {
    ghost->update(play_dt);
    if (mood_changed) ghost->set_haste(bad_clicks_);
  }
}

std::shared_ptr<Ghost> FoulsPanel::make_ghost() const {
  const auto number = [](const char* name) { return skin().float_value(ghost_node, name); };
  const auto picture = skin().image_ptr("data/gui/images/ghost");
  if (picture) picture->SetGrid(skin().int_value(ghost_node, "num_rows"), 1);
  auto ghost = std::make_shared<Ghost>(number("scale_time"));
  ghost->set_picture(picture, number("time_animation"), area_);
  ghost->set_motion({.speed = number("speed_average"),
                     .shortest_rest = number("wait_time_min"),
                     .longest_rest = number("wait_time_max"),
                     .points = 5});
  // Must follow set_motion(), which puts the haste back to 0.
  ghost->set_haste(bad_clicks_);
  return ghost;
}

void FoulsPanel::draw(const Plim::Graphics& graphics) const {
  for (const auto& ghost : ghosts_) ghost->draw(graphics);
}

std::shared_ptr<Ghost> FoulsPanel::take_ghost() {
  if (!ZARNO_EXPECT(!ghosts_.empty())) return nullptr;
  std::shared_ptr<Ghost> ghost = std::move(ghosts_.back());
  ghosts_.pop_back();
  return ghost;
}

}  // namespace zarno::game::gui
