/*
 * Connects a game to the desktop: start_game and init_game hand this object to Game::init, and
 * through it the game gets its level name, settings and shapes and reports its actions and
 * objects. A material object gets its renderer in obj_created, and obj_shape takes the shape from
 * that renderer, so it throws for an object that has none.
 */
#include "gui/play_field/level_creator.h"

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "lib/exception.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

void LevelCreator::start_game() {
  logic::Game& game = desktop_.game();
  game.init(*this);
  core::CampaignPlayer& player = desktop_.player();
  // The carried values go onto a game that is already set up, and before the run record is filled,
  // so start_score is the score with them applied.
  if (const auto carried = player.carry_values()) carried->apply_to(game);
  core::LevelRunStats& run = player.run_record();
  run = {};
  run.start_score = game.score();
  run.time_mark = game.play_time();
}

// Unlike a fresh start, this leaves the carried values and the run record alone.
void LevelCreator::init_game(io::IStream& saved) {
  desktop_.game().init(*this, &saved);
}

std::string LevelCreator::level_name() {
  return desktop_.level_info().path;
}

logic::ObjsDataReader& LevelCreator::objs_data_reader() {
  return desktop_.session().objs_data_reader();
}

logic::CampaignProgressData* LevelCreator::campaign_data() {
  return &desktop_.player();
}

logic::GameSettings LevelCreator::settings() {
  const vantel::Skin& skin = vantel::common_skin();
  logic::GameSettings settings;
  settings.tip_restore_time = skin.float_value("menu/game", "tip_restore_time");
  const std::string prices = "menu/game/tips/buy";
  // Reads cost0, cost1 and so on up to the first gap: with cost0, cost1 and cost3 given, two
  // prices are kept.
  for (int i = 0; skin.value_exist(prices, "cost" + std::to_string(i)); ++i)
    settings.tip_costs.push_back(skin.int_value(prices, "cost" + std::to_string(i)));
  return settings;
}

logic::GamePacketSender& LevelCreator::packets_sender() {
  return desktop_.session().packets_sender();
}

void LevelCreator::on_game_action(const logic::GameAction& action) {
  desktop_.reactions().on_game_action(action);
}

void LevelCreator::obj_created(const std::shared_ptr<logic::Obj>& obj) {
  if (const auto thing = std::dynamic_pointer_cast<logic::MaterialObj>(obj))
    desktop_.add_renderer(std::make_shared<ObjRenderer>(thing, objs_data_reader(), desktop_.image_cache()));
}

void LevelCreator::obj_removed(const std::shared_ptr<logic::Obj>& obj) {
  desktop_.renderers().remove(*obj);
}

std::shared_ptr<logic::Shape> LevelCreator::obj_shape(const logic::MaterialObj& obj) {
  ObjRenderer* const renderer = desktop_.renderer_of(obj);
  if (!renderer) throw_runtime_error("Can not find Renderer for MaterialObj " + obj.name());
  return renderer->shape();
}

math::Point2<float> LevelCreator::mouse_position() {
  const auto [x, y] = desktop_.mouse_position();
  return {static_cast<float>(x), static_cast<float>(y)};
}

}  // namespace zarno::game::gui
