#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "gui/mini_games/pipe/pipe_element.h"
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::pipe {

// A board with pieces of pipe. The player turns them, one button clockwise, the other back, until honey flows
// between the ends that have to be joined.
class PipeConnection final : public vantel::MiniGameBase {
 public:
  PipeConnection(const vantel::MiniGameValues& values, vantel::MiniGameTable table);

  const PipeSettings& settings() const { return settings_; }
  const PipeBoard& board() const { return board_; }

  void draw(const Plim::Graphics& graphics) const override;
  void on_select_press() override { turn(PipeElement::Direction::clockwise); }
  void on_context_press() override { turn(PipeElement::Direction::counter_clockwise); }
  bool is_complete() const override { return board_.is_complete(); }

 private:
  void on_update(float dt) override;
  PipeElement* element_at_cursor();
  void turn(PipeElement::Direction direction);

  PipeSettings settings_;
  PipeBoard board_;
  std::vector<PipeElement> elements_;  // row by row
};

}  // namespace zarno::pipe
