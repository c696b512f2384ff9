#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "core/session/session.h"
#include "gui/editor/level_editor.h"
#include "gui/play_field/action_reactions.h"
#include "gui/play_field/camera.h"
#include "gui/play_field/differences_cursor.h"
#include "gui/play_field/fairies/fairies_controller.h"
#include "gui/play_field/ghosts/ghosts.h"
#include "gui/play_field/hover_hint.h"
#include "gui/play_field/image_cache.h"
#include "gui/play_field/interface/interface.h"
#include "gui/play_field/level_creator.h"
#include "gui/play_field/level_cursor.h"
#include "gui/play_field/level_end.h"
#include "gui/play_field/level_info.h"
#include "gui/play_field/level_renderers.h"
#include "gui/play_field/level_saving.h"
#include "gui/play_field/level_sounds.h"
#include "gui/play_field/lighting.h"
#include "gui/play_field/play_field_input.h"
#include "gui/tutor/tutor.h"
#include "logic/game/game.h"
#include "vantel/controls/control.h"

namespace zarno::game::gui {

class ObjRenderer;

// The play field: the scene of one level with everything that moves in it and lies over it. It puts the parts
// together and leads them through each step; what a part does stands in its own file.
class GameDesktop final : public vantel::Control, public TutorPlace {
 public:
  // Covers the screen, which must live longer.
  GameDesktop(BasicScreen& screen, const LevelInfo& level);
  // A level that is being played is saved.
  ~GameDesktop() override;

  // Goes on with the level where it was left, or begins it.
  void start();
  // Everything is as it was when the level began, the player's score and results too.
  void restart();
  // The level is as it was saved last, and the player has what he had in it. Nothing when it isn't saved.
  void go_back();
  // One step, `dt` seconds long.
  void calculate(float dt);
  // The screen has come to the top, or isn't there any more.
  void on_activated() { cursor_.on_activated(); }
  void on_deactivated() { cursor_.on_deactivated(); }
  // The scene alone, as large as the screen.
  std::shared_ptr<Plim::MemoryImage> snapshot();

  // Asked for by the player.
  void set_on_menu(std::function<void()> callback) { on_menu_ = std::move(callback); }
  void set_on_pause(std::function<void()> callback) { on_pause_ = std::move(callback); }
  void ask_for_menu() const;
  void ask_for_pause() const;

  // There is a level to play, or to save.
  bool is_prepared() const { return prepared_; }
  // A level of the campaign that isn't being marked by its designer.
  bool is_campaign_play() const;
  const LevelInfo& level_info() const { return level_; }
  // Leaves the level for another one.
  void go_to(const LevelInfo& level);

  logic::Game& game() { return game_; }
  const logic::Game& game() const { return game_; }
  core::Session& session() const { return screen_.screen_system().session(); }
  // Who plays.
  core::CampaignPlayer& player() const { return *session().player(); }
  ScreenSystem& screen_system() const { return screen_.screen_system(); }
  math::Point2<int> mouse_position() const;

  Interface& interface() { return interface_; }
  ImageCache& image_cache() { return images_; }
  Lighting& lighting() { return lighting_; }
  Ghosts& ghosts() { return ghosts_; }
  LevelCursor& cursor() { return cursor_; }
  DifferencesCursor& differences_cursor() { return differences_cursor_; }
  LevelCreator& creator() { return creator_; }
  LevelSaving& saving() { return saving_; }
  LevelEnd& level_end() { return level_end_; }
  ActionReactions& reactions() { return reactions_; }
  Camera& camera() { return camera_; }
  HoverHint& hover_hint() { return hover_hint_; }
  LevelEditor* editor() const { return editor_.get(); }  // null in a player's game

  // An effect, from now on until it has expired.
  void add_renderer(std::shared_ptr<BasicGameRenderer> renderer) { renderers_.add(std::move(renderer)); }
  LevelRenderers& renderers() { return renderers_; }
  // Null when it isn't shown.
  ObjRenderer* renderer_of(const logic::Obj& obj) const;

  // Lets the objects shine, and turns the view to them.
  void show_tip(const std::vector<logic::MaterialObj*>& objs);

  // TutorPlace
  float tutor_time() const override { return game_.play_time(); }
  bool can_listen() const override;
  BasicScreen& own_screen() override { return screen_; }

 private:
  friend class PlayFieldInput;

  bool filter_event(const vantel::Event& event) const override { return input_.filter_event(event); }
  bool on_event(const vantel::Event& event) override { return input_.on_event(event); }
  void draw(Plim::Graphics& graphics) override;

  void leave_level();
  void prepare_game(LevelSaving::Entry entry = LevelSaving::Entry::arrival);
  void dump_contours();
  void add_default_results();
  void on_level_loading_complete();
  void play(float dt);
  void draw_developer_notes(const Plim::Graphics& graphics);

  BasicScreen& screen_;
  LevelInfo level_;
  bool prepared_ = false;
  std::function<void()> on_menu_;
  std::function<void()> on_pause_;

  ImageCache images_;
  LevelRenderers renderers_;
  Lighting lighting_;
  LevelCreator creator_;
  logic::Game game_;
  Ghosts ghosts_;
  Interface interface_;
  LevelCursor cursor_;
  DifferencesCursor differences_cursor_;
  Camera camera_;
  ActionReactions reactions_;
  PlayFieldInput input_;
  LevelSaving saving_;
  LevelEnd level_end_;
  HoverHint hover_hint_;
  LevelSounds sounds_;
  FairiesController fairies_;
  std::optional<Tutor> tutor_;  // a new one for each play of the level
  std::unique_ptr<LevelEditor> editor_;
};

}  // namespace zarno::game::gui
