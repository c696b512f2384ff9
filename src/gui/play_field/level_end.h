#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/results/play_result.h"

namespace zarno::game::gui {

class GameDesktop;

// What a player gets for a level, line by line.
struct BonusRow {
  std::u16string text;
  int amount;
};

// Sees to it that a level ends well, or badly: prizes, results, and the screens that tell the player.
class LevelEnd {
 public:
  explicit LevelEnd(GameDesktop& desktop) : desktop_(desktop) {}

  // Called once, at the moment of victory.
  void set_on_level_complete(std::function<void()> callback) { on_level_complete_ = std::move(callback); }
  // The player goes on after a victory.
  void set_on_continue(std::function<void()> callback) { on_continue_ = std::move(callback); }
  void set_on_mission_failed(std::function<void()> callback) { on_mission_failed_ = std::move(callback); }

  // The player knows that he has won.
  bool is_told() const { return stage_ == Stage::told; }

  // A level begins.
  void reset();
  // In every step of a level of the campaign.
  void update();
  // The player leaves. If he has won or lost and wasn't told yet, it counts all the same.
  void settle();
  // The level is taken back, and with it the result.
  void take_back();

 private:
  void win();
  void add_result();
  void tell();
  void go_on();
  void fail();

  GameDesktop& desktop_;
  std::function<void()> on_level_complete_;
  std::function<void()> on_continue_;
  std::function<void()> on_mission_failed_;

  enum class Stage { playing, won, told, failed } stage_ = Stage::playing;
  std::vector<BonusRow> rows_;
  std::shared_ptr<core::ScoreLevelResult> result_;
};

}  // namespace zarno::game::gui
