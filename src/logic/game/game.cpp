/*
 * Runs one level: init builds or loads its objects, update moves them step by step, and on_click
 * passes a click to the judge for the play mode. Events leave through send_action, and a
 * subscriber can change the record before the game reads it back. Removed objects wait for
 * drop_removed_objs, which runs in each update and also before tips are sought or the level is
 * saved.
 */
#include "logic/game/game.h"

#include <algorithm>
#include <utility>

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "lib/random.h"
#include "logic/config.h"
#include "logic/game/campaign_progress_data.h"
#include "logic/game/game_packet_sender.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/places/checked_reading.h"
#include "logic/tasks/tasks_list.h"
#include "platform/clock.h"

namespace zarno::game::logic {

Game::Game() : lives_(config::num_lifes.value()) {
  game_random().seed(platform::ticks());
}

Game::~Game() {
  drop_all_objs();
}

void Game::init(GameCreator& creator, io::IStream* saved) {
  // Until the end of init both update and on_click do nothing, and this stays so if loading
  // throws.
  started_ = false;
  creator_ = &creator;
  objs_data_ = &creator.objs_data_reader().data();
  settings_ = creator.settings();
  marking_ = LevelMarking(creator.objs_data_reader(), creator.level_name());
  campaign_data_ = creator.campaign_data();
  inventory_ = GameInventory(campaign_data_, *objs_data_);
  if (saved) {
    load(*saved);
  } else {
    // Drawn only for a new level; a saved one brings the parameters it was played with.
    play_params_ = marking_.play_params_rand();
    mission_ = std::make_shared<Mission>();
    create_level_objs();
    add_bonuses();
    tip_progress_ = 1;
  }
  started_ = true;
}

void Game::reset() {
  creator_ = nullptr;
  started_ = false;
  editor_mode_ = EditorMode::play;
  mission_ = std::make_shared<Mission>();
  play_time_ = 0;
  lives_ = config::num_lifes.value();
  score_ = 0;
  cursor_kind_ = {};
  bad_clicks_ = {};
  tip_progress_ = 1;
  tips_used_ = 0;
  spare_time_ = std::numeric_limits<float>::infinity();
  lost_life_ = false;
}

void Game::update(float dt) {
  const ProfileTimeMeasure measure("Game::update()");
  if (!started_ || is_paused()) return;
  play_time_ += dt;
  // Forgotten at each step, so an object that wants a special cursor has to set it again in every
  // update.
  cursor_kind_ = {};
  if (tasks_list_ && tasks_list_->num_left() == 0) set_necessary_obj_enabled(true);

  // Uses the zones of the previous step, as they are rebuilt only after the objects have moved.
  const std::vector<MaterialObj*> under_mouse = click_zones_.objs_at(*this, mouse_position());
  obj_under_mouse_ = under_mouse.empty() ? nullptr : under_mouse.front();
  // Objects may add others while they are updated.
  for (const auto& obj : objs_) obj->on_update(dt);
  // Cleared before removed objects are dropped, as the pointer could otherwise outlive its object.
  obj_under_mouse_ = nullptr;

  if (tasks_list_) mission_->check(*this);
  // Must come before the zones are rebuilt, or they would keep pointers to objects that are gone.
  drop_removed_objs();
  click_zones_.update(objs_);
  bad_clicks_.fall(dt);
  // At a restore time of 20 seconds, a step of 0.1 adds 0.005, so 200 steps fill an empty tip. A
  // time of zero or less means no recharge and no division by it.
  if (settings_.tip_restore_time > 0) add_tip_charge(dt / settings_.tip_restore_time);
}

void Game::on_click() {
  if (!started_ || judge(mouse_position())) return;
  GameActionData_BadClick bad_click;
  send_action<GameActionId::bad_click>(bad_click);
  // Both flags are read after the action has gone round, so subscribers can waive the error or
  // choose whether a foul empties the count.
  if (bad_click.add_error && bad_clicks_.add(bad_click.reset_on_foul)) send_action<GameActionId::foul>();
}

bool Game::judge(math::Point2<float> point) {
  switch (play_params_.play_mode) {
    case PlayMode::search_pairs:
      return pairs_judge_.on_click(*this, point);
    case PlayMode::search_differences:
      return judge_differences_click(*this, point);
    default:
      return judge_click(*this, point);
  }
}

std::vector<MaterialObj*> Game::use_tip() {
  if (tip_progress_ < 1) return {};
  drop_removed_objs();
  std::vector<MaterialObj*> objs = tasks_list_->tip_objs(objs_);
  // A tip that finds nothing costs nothing: the charge and the number used stay as they were.
  if (objs.empty()) return objs;
  ++tips_used_;
  if (!config::tips_infinity.value()) tip_progress_ = 0;
  send_action<GameActionId::tip_used>();
  return objs;
}

bool Game::has_tip() {
  drop_removed_objs();
  // Whoever only asks doesn't change what comes.
  const std::uint32_t dice = game_random().state();
  const bool found = !tasks_list_->tip_objs(objs_).empty();
  game_random().seed(dice);
  return found;
}

void Game::add_tip_charge(float amount) {
  tip_progress_ = std::min(tip_progress_ + amount, 1.0f);
}

int Game::tips_buy_cost() const {
  const std::vector<int>& costs = settings_.tip_costs;
  if (costs.empty()) return 0;
  // The last cost holds for all further tips: with costs of 10, 20 and 30, the first tip costs 10,
  // the third 30 and the sixth 30 too.
  return costs[std::min(static_cast<std::size_t>(tips_used_), costs.size() - 1)];
}

int Game::fouls_left() const {
  return ZARNO_EXPECT(campaign_data_) ? campaign_data_->fouls_left() : 0;
}

void Game::send_action(const GameAction& action) {
  if (creator_) creator_->packets_sender().send(action);
  // Tested again because a subscriber could have reset the game meanwhile, which clears the
  // creator.
  if (creator_) creator_->on_game_action(action);
}

GamePacketSender* Game::packets_sender() const {
  return creator_ ? &creator_->packets_sender() : nullptr;
}

math::Point2<float> Game::mouse_position() const {
  return creator_ ? creator_->mouse_position() : math::Point2<float>{};
}

std::shared_ptr<Shape> Game::obj_shape(const MaterialObj& obj) const {
  return creator_ ? creator_->obj_shape(obj) : nullptr;
}

void Game::save(io::OStream& out) {
  // Otherwise objects already removed would be saved and come back with the level.
  drop_removed_objs();
  // Load reads these fields in the same order, so a change here needs the same one there.
  out.write_u8(0) << started_ << play_time_ << spare_time_ << lost_life_ << lives_ << score_ << mission_
                  << objs_;
  out.write_u8(0);  // the click zones' version
  out << windows_ << planes_ << static_cast<std::int32_t>(editor_mode_);
  out.write_u8(0);  // the inventory's
  out << tasks_list_ << pairs_judge_ << bad_clicks_ << static_cast<std::int32_t>(cursor_kind_)
      << dyn_obj_in_separate_window_ << tip_progress_ << tips_used_ << play_params_;
}

void Game::load(io::IStream& in) {
  drop_all_objs();
  bool was_started{};
  std::int32_t editor_mode{}, cursor_kind{};
  in.read_u8();
  in >> was_started;
  read_number(in, play_time_);
  in >> spare_time_ >> lost_life_ >> lives_ >> score_ >> mission_ >> objs_;
  in.read_u8();
  in >> windows_ >> planes_ >> editor_mode;
  in.read_u8();
  in >> tasks_list_ >> pairs_judge_ >> bad_clicks_ >> cursor_kind >> dyn_obj_in_separate_window_;
  read_number(in, tip_progress_);
  in >> tips_used_ >> play_params_;
  // What is only marked has nothing to find.
  if (editor_mode != 0) refuse(in, "The level was saved while it was marked.");
  // The mission and the tasks list are used without a further test once the level runs, so a level
  // lacking either is refused here.
  if (!mission_ || !tasks_list_ || !tasks_list_->has_only_own_tasks() || tips_used_ < 0) {
    refuse(in, "The saved level is damaged.");
  }
  if (!in.good()) throw io::Failure("The saved level can't be read.");
  // Null entries have to go before the loops over the objects, which use each one unasked.
  objs_.remove(nullptr);
  editor_mode_ = EditorMode::play;
  cursor_kind_ = static_cast<CursorKind>(cursor_kind);

  tasks_list_->connect(*this);
  // The tasks list is connected and each object adopted before objs_ready is sent, so whoever
  // hears it finds the level whole.
  for (const auto& obj : objs_) adopt(obj);
  if (lost_life_) send_action<GameActionId::lost_life_restored>();
  send_action<GameActionId::objs_ready>();
}

}  // namespace zarno::game::logic
