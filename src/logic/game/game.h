#pragma once

#include <limits>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "logic/game/bad_click_meter.h"
#include "logic/game/click_judges.h"
#include "logic/game/click_zones.h"
#include "logic/game/game_creator.h"
#include "logic/game/game_inventory.h"
#include "logic/level_files/level_marking.h"
#include "logic/objs/cursor_kind.h"
#include "logic/objs/level_window.h"
#include "logic/objs/mission.h"
#include "logic/objs/obj.h"
#include "logic/objs/plane.h"

namespace zarno::game::logic {

class DynamicObj;
class MaterialObj;
class ObjsDataManager;
class TasksList;

// One level in play, without a screen. It owns the level's objects, moves them, judges the player's clicks
// and knows what is still to be found. What happens it tells as game actions.
//
// The play field calls `update` once a step and `on_click` for each click that nothing else has used. Actions
// come back into the game while it is busy: a click takes an object, which erases a task, which ends a bonus.
class Game {
 public:
  // With the editor's view a level shows only its dynamic objects, and asks for nothing.
  enum class EditorMode : std::int32_t { play, marking };

  Game();
  ~Game();
  Game(const Game&) = delete;
  Game& operator=(const Game&) = delete;

  // Starts the creator's level, or goes on with it where `saved` was written. Throws when the level or what
  // was saved can't be used.
  void init(GameCreator& creator, io::IStream* saved = nullptr);
  void save(io::OStream& out);
  // Before another `init`. Until then nothing moves and nobody hears from the objects.
  void reset();

  void update(float dt);
  // Pauses add up, and last until whoever has paused resumes, whatever level is played by then.
  void pause() { ++pauses_; }
  void resume() { --pauses_; }
  bool is_paused() const { return pauses_ > 0; }

  // The player's click, where the mouse is.
  void on_click();
  // The objects that the tip shows; none while it isn't charged.
  std::vector<MaterialObj*> use_tip();
  // Whether there is anything that a tip could show, charged or not.
  bool has_tip();
  void add_tip_charge(float amount);
  float tip_progress() const { return tip_progress_; }  // a tip needs 1
  int tips_buy_cost() const;
  float bad_clicks() const { return bad_clicks_.value(); }  // the count that leads to a foul
  // What the player has clicked as the first of a pair; null for none.
  std::shared_ptr<MaterialObj> selected_obj() const { return pairs_judge_.selected(); }
  void scroll_planes(float dx) { planes_.scroll(dx); }

  EditorMode editor_mode() const { return editor_mode_; }
  // A change makes the level's objects anew.
  void set_editor_mode(EditorMode mode);

  // The level.
  const LevelMarking& marking() const { return marking_; }
  LevelMarking& marking() { return marking_; }
  const PlayParams& play_params() const { return play_params_; }
  const LevelWindows& windows() const { return windows_; }
  const Planes& planes() const { return planes_; }
  Mission& mission() { return *mission_; }
  const std::shared_ptr<TasksList>& tasks_list() const { return tasks_list_; }
  const ObjsDataManager& objs_data_manager() const { return *objs_data_; }
  float play_time() const { return play_time_; }  // seconds, without the pauses
  int lives() const { return lives_; }
  int score() const { return score_; }
  void set_lives(int lives) { lives_ = lives; }
  void set_score(int score) { score_ = score; }

  // Its objects.
  const ObjList& objs() const { return objs_; }
  const ClickZones& click_zones() const { return click_zones_; }
  void add_obj(const std::shared_ptr<Obj>& obj);
  // The object stays until the end of the step, but can't be taken any more.
  void remove_obj(Obj& obj);
  bool is_removed(const Obj& obj) const { return removed_objs_.contains(&obj); }
  // Null when the catalogue has no such object, or a dynamic one, which belongs to the level's description.
  std::shared_ptr<MaterialObj> create_level_obj(ObjPlacement placement);
  // The first of the id, or by the number among their like; null when there is none.
  std::shared_ptr<DynamicObj> dyn_obj_by_id(const std::string& id) const;
  std::shared_ptr<DynamicObj> dyn_obj_at(int index) const;

  // As a click on it does. The bonus task may hold it back.
  void before_take_obj(MaterialObj& obj);
  // Without asking.
  void take_obj(MaterialObj& obj);

  // The dynamic object that is open in a window of its own; null for none. To open one closes the last.
  std::shared_ptr<DynamicObj> dyn_obj_in_separate_window() const {
    return dyn_obj_in_separate_window_.lock();
  }
  void set_dyn_obj_in_separate_window(DynamicObj& obj);
  void clear_dyn_obj_in_separate_window(DynamicObj& obj);
  // While such a window is open, only what belongs to it can be used.
  bool obj_in_active_window(const MaterialObj& obj) const;

  // For the objects. Actions go to the session's subscribers first, then to the creator.
  template <GameActionId id, class... Record>
  void send_action(Record&... record) {
    send_action(GameAction::of<id>(record...));
  }
  GamePacketSender* packets_sender() const;  // null when the game has no creator
  GameInventory& inventory() { return inventory_; }
  const GameInventory& inventory() const { return inventory_; }
  int fouls_left() const;
  math::Point2<float> mouse_position() const;
  // During an update: the one that a click would go to; null for none.
  const MaterialObj* obj_under_mouse() const { return obj_under_mouse_; }
  std::shared_ptr<Shape> obj_shape(const MaterialObj& obj) const;
  CursorKind cursor_kind() const { return cursor_kind_; }
  void set_cursor_kind(CursorKind kind) { cursor_kind_ = kind; }

 private:
  void send_action(const GameAction& action);
  void load(io::IStream& in);
  void create_level_objs();
  void add_bonuses();
  void set_necessary_obj_enabled(bool enabled);
  void adopt(const std::shared_ptr<Obj>& obj);
  void drop_removed_objs();
  void drop_all_objs();
  bool judge(math::Point2<float> point);

  bool started_ = false;
  GameCreator* creator_ = nullptr;  // null before the first level and after a reset
  const ObjsDataManager* objs_data_ = nullptr;
  CampaignProgressData* campaign_data_ = nullptr;
  GameSettings settings_;
  GameInventory inventory_;

  LevelMarking marking_;
  PlayParams play_params_;
  LevelWindows windows_;
  Planes planes_;
  std::shared_ptr<Mission> mission_ = std::make_shared<Mission>();
  std::shared_ptr<TasksList> tasks_list_;

  ObjList objs_;
  std::set<const Obj*> removed_objs_;  // which leave at the end of the step
  ClickZones click_zones_;
  const MaterialObj* obj_under_mouse_ = nullptr;
  std::weak_ptr<DynamicObj> dyn_obj_in_separate_window_;

  EditorMode editor_mode_ = EditorMode::play;
  int pauses_ = 0;
  float play_time_ = 0;
  int lives_;
  int score_ = 0;
  CursorKind cursor_kind_{};
  PairsClickJudge pairs_judge_;
  BadClickMeter bad_clicks_;
  float tip_progress_ = 1;
  int tips_used_ = 0;

  // Saved levels have these, though no rule sets them.
  float spare_time_ = std::numeric_limits<float>::infinity();
  bool lost_life_ = false;  // the player is told of it when the level goes on
};

}  // namespace zarno::game::logic
