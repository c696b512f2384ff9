/*
 * Animates one piece of pipe and writes its rotation back to the board. A press takes it from idle
 * through lifting, turning and lowering back to idle, and update() drives these steps. From the
 * lift until settle() the piece is marked as not in place, which stops the honey in PipeBoard. The
 * piece's rotation also picks the animation of a quarter turn, so the moment at which it changes
 * differs between the two directions.
 */
#include "gui/mini_games/pipe/pipe_element.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "framework/app/plim_app_base.h"
#include "vantel/sound/sounds.h"
#include "vantel/spots/paste_about_middle.h"

namespace zarno::pipe {
namespace {

constexpr int most_queued_turns = 3;

// Counter-clockwise, as pictures are turned.
float angle_of(int quarter_turns) {
  return static_cast<float>(-quarter_turns) * std::numbers::pi_v<float> / 2;
}

float cell_area(const Plim::Image& image) {
  return static_cast<float>(image.CellWidth()) * static_cast<float>(image.CellHeight());
}

bool pieces_zoom() {
  return Plim::gPlimAppBase && Plim::gPlimAppBase->UsesDirect3D();
}

}  // namespace

PipeElement::PipeElement(const PipeSettings& settings, PipeBoard::Piece& piece, Point2<int> cell,
                         const Images& images)
    : settings_(settings), piece_(piece), cell_(cell) {
  const std::string name = settings.cells_images_dir + "/" + piece.kind->id;
  const auto [width, height] = settings.cell_size;
  const Point2<int> corner{settings.board_position.x + cell.x * width,
                           settings.board_position.y + cell.y * height};
  const auto lay_into_cell = [&](vantel::AnimationSpot& spot) {
    // Centres the spot on the cell: a picture 100 wide over a cell of 60 begins 20 pixels to the
    // left of the cell.
    const auto [w, h] = spot.dimensions();
    spot.set_position({corner.x - (w - width) / 2, corner.y - (h - height) / 2});
  };
  down_ = images(name + "_down");
  activation_ = images(name + "_activation");
  if (!piece.rotatable) return;
  for (std::size_t i = 0; i < turns_.size(); ++i) {
    const auto turn = images(name + "_" + std::to_string(i));
    if (turn) turn->SetGrid(piece.kind->rows_in_animations, 1);
    turns_[i].set_animation(turn);
    turns_[i].set_duration(piece.kind->animation_time);
    lay_into_cell(turns_[i]);
  }
  const auto up = images(name + "_up");
  up_.set_animation(up);
  lay_into_cell(up_);
  // The root of the areas' ratio is a ratio of lengths: 100 x 100 over 80 x 80 gives 1.25, so the
  // lifted picture starts at the scale 0.8, as large as the lying one.
  if (up && down_) lift_ratio_ = std::sqrt(cell_area(*up) / cell_area(*down_));
}

bool PipeElement::turn(Direction direction) {
  if (!piece_.rotatable) return false;
  if (state_ == State::turning) {
    // A press in the same direction adds a turn, up to the limit. One in the other direction
    // empties the queue, and the piece is lowered after the turn that runs.
    queued_turns_ = direction == direction_ ? std::min(queued_turns_ + 1, most_queued_turns) : 0;
    return false;
  }
  // Presses while the piece is being lifted or lowered are dropped.
  if (state_ != State::idle) return false;
  direction_ = direction;
  state_ = State::lifting;
  piece_.in_place = false;
  scale_ = 1 / lift_ratio_;
  up_.set_scale(scale_);
  up_.set_angle(angle_of(piece_.rotation));
  vantel::play_sound("data/sound/game/pipe/rotation");
  return true;
}

// True while the piece is still on its way.
bool PipeElement::zoom(float change, float end) {
  scale_ += change;
  // Where pieces don't zoom this is false at the first call, so the caller goes on to the next
  // state at once.
  if (!pieces_zoom() || (change < 0 ? scale_ <= end : scale_ >= end)) return false;
  up_.set_scale(scale_);
  return true;
}

void PipeElement::update(float dt) {
  const float growth = 1 - 1 / lift_ratio_;
  switch (state_) {
    case State::idle:
      break;
    case State::lifting:
      // A lifted picture that isn't larger needs no zoom. With a ratio of 1.25 and a time_up of
      // 0.5 the scale gains 0.4 a second, from 0.8 to 1.
      if (growth > 0 && zoom(growth / settings_.time_up * dt, 1)) break;
      state_ = State::turning;
      start_quarter_turn();
      break;
    case State::turning:
      turning_spot().update(dt);
      if (!turning_spot().playing()) finish_quarter_turn();
      break;
    case State::lowering:
      if (growth <= 0 || !zoom(-growth / settings_.time_down * dt, 1 / lift_ratio_)) settle();
      break;
  }
}

void PipeElement::start_quarter_turn() {
  const bool clockwise = direction_ == Direction::clockwise;
  // Each animation leads clockwise from its own rotation to the next. A turn back from 0 therefore
  // goes to 3 first and plays animation 3 backwards, from its end.
  if (!clockwise) change_rotation(-1);
  vantel::AnimationSpot& spot = turning_spot();
  spot.set_direction(clockwise ? vantel::AnimationSpot::Direction::forwards
                               : vantel::AnimationSpot::Direction::backwards);
  spot.play_from_start();
  if (!clockwise) spot.set_time(piece_.kind->animation_time);
}

void PipeElement::finish_quarter_turn() {
  const bool clockwise = direction_ == Direction::clockwise;
  if (queued_turns_ > 0) {
    --queued_turns_;
    // A clockwise turn is counted when it is over; the next one then starts with the animation
    // that follows. Backwards, start_quarter_turn() does the counting.
    if (clockwise) change_rotation(1);
    return start_quarter_turn();
  }
  state_ = State::lowering;
  scale_ = 1;
  up_.set_scale(1);
  // The last clockwise turn isn't counted until settle(), but the picture must show its result
  // already, hence one quarter more.
  up_.set_angle(angle_of(piece_.rotation + clockwise));
  if (!pieces_zoom()) settle();
}

void PipeElement::settle() {
  state_ = State::idle;
  piece_.in_place = true;
  if (direction_ == Direction::clockwise) change_rotation(1);
}

void PipeElement::update_honey(float dt, bool fed, bool full_at_once) {
  // The glow goes out at once but comes slowly: with a time_activation of 2 seconds, half a second
  // brings it to 63.75. A time of 0 is caught before the division.
  if (!fed) {
    activation_level_ = 0;
  } else if (full_at_once || settings_.time_activation <= 0) {
    activation_level_ = 255;
  } else {
    activation_level_ = std::min(activation_level_ + dt / settings_.time_activation * 255, 255.0f);
  }
}

void PipeElement::draw_lying(const Plim::Graphics& graphics, const Plim::Image& image) const {
  const auto [width, height] = settings_.cell_size;
  const int x = settings_.board_position.x + cell_.x * width + width / 2 - image.CellWidth() / 2;
  const int y = settings_.board_position.y + cell_.y * height + height / 2 - image.CellHeight() / 2;
  vantel::paste_about_middle(graphics, image, image.CellRect(0),
                             {static_cast<float>(x), static_cast<float>(y)},
                             {.angle = angle_of(piece_.rotation)});
}

void PipeElement::draw(const Plim::Graphics& graphics) const {
  if (state_ == State::turning) return turns_[static_cast<std::size_t>(piece_.rotation)].draw(graphics);
  if (state_ != State::idle) return up_.draw(graphics);
  if (down_) draw_lying(graphics, *down_);
  if (!activation_ || activation_level_ <= 0) return;
  // A copy, so that the tint doesn't stay on the caller's graphics.
  Plim::Graphics pen = graphics;
  pen.UseColor({255, 255, 255, static_cast<int>(activation_level_)});
  pen.UseImageTint(true);
  draw_lying(pen, *activation_);
}

}  // namespace zarno::pipe
