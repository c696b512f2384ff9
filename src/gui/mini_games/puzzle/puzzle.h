#pragma once

#include <memory>
#include <vector>

#include "gui/mini_games/puzzle/piece.h"
#include "gui/mini_games/puzzle/puzzle_settings.h"
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::puzzle {

// A torn picture, whose pieces lie all around. The player drags each to its place.
class Puzzle final : public vantel::MiniGameBase {
 public:
  Puzzle(const vantel::MiniGameValues& values, vantel::MiniGameTable table);

  // Later ones lie above.
  const std::vector<Piece>& pieces() const { return pieces_; }

  void draw(const Plim::Graphics& graphics) const override;
  void on_select_press() override;
  void on_select_release() override;
  bool is_complete() const override;

 private:
  void on_update(float dt) override;
  void scatter();
  // A loose one; null when there is none.
  Piece* piece_at_cursor();
  Piece::Pace pace() const { return {settings_.attach_initial_speed, settings_.attach_acceleration}; }

  PuzzleSettings settings_;
  std::shared_ptr<const Plim::Image> background_;
  std::vector<Piece> pieces_;
};

}  // namespace zarno::puzzle
