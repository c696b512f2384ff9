#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "gui/controls/input_control.h"
#include "gui/mini_games/mini_games_file.h"
#include "gui/mini_games/progress_bar.h"
#include "gui/screens/basic_screen.h"
#include "gui/tutor/tutor.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// A mini game on a screen of its own, from the moment when it is opened until the player has won or left it.
class MiniGameScreen final : public BasicScreen, public TutorPlace {
 public:
  MiniGameScreen(ScreenSystem& screens, const MiniGamesFile& file, const std::string& type,
                 const std::string& id);

  // Called when the player goes on after his victory; the screen is leaving.
  void set_complete_handler(std::function<void()> handler) { on_complete_ = std::move(handler); }
  // Called when the player leaves it.
  void set_close_handler(std::function<void()> handler) { on_close_ = std::move(handler); }

  const std::string& game_type() const { return type_; }
  const vantel::MiniGameBase& game() const { return *game_; }

  // TutorPlace
  float tutor_time() const override { return game_->time(); }
  BasicScreen& own_screen() override { return *this; }

 private:
  void on_activated() override;
  void on_deactivated() override;
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void listen_to_player();
  void on_key(int key);
  void tell_progress();
  void show_pause();
  void enjoy(float dt);
  void update_progress(float dt);
  void update_cursor();
  void complete();
  void leave();

  std::string type_;
  std::unique_ptr<vantel::MiniGameBase> game_;
  std::shared_ptr<const Plim::Image> background_;
  std::shared_ptr<const Plim::Image> frame_;
  std::optional<ProgressBar> progress_;  // of games that are won bit by bit
  vantel::ImageTextPushButton close_button_;
  InputControl input_control_;
  bool app_active_ = true;
  std::optional<vantel::CursorHint> cursor_hint_;  // that the pointer shows
  float enjoyed_ = 0;
  std::function<void()> on_complete_;
  std::function<void()> on_close_;
  Tutor tutor_;
};

// The game of this type and id in "mini_games.xml". Throws when there is none, or when it can't be played.
std::shared_ptr<MiniGameScreen> create_minigame_screen(ScreenSystem& screens, const std::string& type,
                                                       const std::string& id);

}  // namespace zarno::game::gui
