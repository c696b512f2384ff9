#pragma once

#include <cstdint>

#include "lib/io/object.h"

namespace zarno::game::logic {

class Game;

// Knows when the level is won or lost. The play field looks at its state after each step.
class Mission : public io::Object {
 public:
  enum class State : std::int32_t { running = 1, complete, failed };

  State state() const { return state_; }

  // Won when everything is found and done; lost when the player may make no more fouls, even if it is won in
  // the same step.
  void check(Game& game);
  void complete(Game& game);
  void set_failed() { state_ = State::failed; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  State state_ = State::running;
};

}  // namespace zarno::game::logic
