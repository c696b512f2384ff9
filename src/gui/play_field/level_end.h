#pragma once

#include <functional>
#include <utility>

namespace zarno::game::gui {

class GameDesktop;

// Sees to it that a level ends well, or badly: prizes, results, and the screens that tell the player.
class LevelEnd {
 public:
  explicit LevelEnd(GameDesktop& desktop) : desktop_(desktop) {}

  // Called once, at the moment of victory.
  void set_on_level_complete(std::function<void()> callback) { on_level_complete_ = std::move(callback); }
  // The player goes on after a victory.
  void set_on_continue(std::function<void()> callback) { on_continue_ = std::move(callback); }
  void set_on_mission_failed(std::function<void()> callback) { on_mission_failed_ = std::move(callback); }

  // A level begins.
  void reset();
  // In every step of a level of the campaign.
  void update();

 private:
  GameDesktop& desktop_;
  std::function<void()> on_level_complete_;
  std::function<void()> on_continue_;
  std::function<void()> on_mission_failed_;
};

}  // namespace zarno::game::gui
