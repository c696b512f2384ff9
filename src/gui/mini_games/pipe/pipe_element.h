#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "gui/mini_games/pipe/pipe_board.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::pipe {

// A piece of pipe as it is seen and handled: it is lifted off the board, turns and settles again.
class PipeElement {
 public:
  enum class Direction { clockwise, counter_clockwise };
  using Images = std::function<std::shared_ptr<Plim::Image>(const std::string& name)>;

  // The piece and the settings must live longer.
  PipeElement(const PipeSettings& settings, PipeBoard::Piece& piece, Point2<int> cell, const Images& images);

  Point2<int> cell() const { return cell_; }
  bool can_be_taken() const { return piece_.rotatable && piece_.in_place; }
  // True when it is lifted for it. One that turns already goes on turning, or stops after this turn when it
  // is to turn the other way.
  bool turn(Direction direction);

  void update(float dt);
  // Honey flows through it, or doesn't.
  void update_honey(float dt, bool fed, bool full_at_once);
  void draw(const Plim::Graphics& graphics) const;

 private:
  enum class State { idle, lifting, turning, lowering };

  bool zoom(float change, float end);
  vantel::AnimationSpot& turning_spot() { return turns_[static_cast<std::size_t>(piece_.rotation)]; }
  void change_rotation(int quarter_turns) { piece_.rotation = (piece_.rotation + quarter_turns) & 3; }
  void start_quarter_turn();
  void finish_quarter_turn();
  void settle();
  void draw_lying(const Plim::Graphics& graphics, const Plim::Image& image) const;

  const PipeSettings& settings_;
  PipeBoard::Piece& piece_;
  Point2<int> cell_;
  std::shared_ptr<Plim::Image> down_;
  std::shared_ptr<Plim::Image> activation_;
  std::array<vantel::AnimationSpot, 4> turns_;  // each from the rotation of its number to the next one
  vantel::AnimationSpot up_;
  float lift_ratio_ = 1;  // how much larger a lifted piece looks

  State state_ = State::idle;
  Direction direction_ = Direction::clockwise;
  int queued_turns_ = 0;
  float scale_ = 0;
  float activation_level_ = 0;  // to 255
};

}  // namespace zarno::pipe
