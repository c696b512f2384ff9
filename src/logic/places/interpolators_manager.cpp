/*
 * Runs the curves for position, angle and alpha from one clock and keeps their latest values. A
 * new movement fills the curves with its points and sets the clock back; after that each update
 * moves the clock and reads the curves. Saving stores the movement, the values and the clock but
 * not the curves, which loading builds again from the points.
 */
#include "logic/places/interpolators_manager.h"

#include "lib/io/ostream.h"
#include "lib/profiler.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {
namespace {

template <class T>
void make_curve(g::CubicInterpolator<T>& curve, const std::vector<TimedPoint<T>>& points) {
  curve.clear();
  for (const TimedPoint<T>& point : points) curve.add_key(point.value, point.time);
}

template <class T>
void evaluate(g::CubicInterpolator<T>& curve, float time, T& value) {
  // A curve can't be asked without keys, so the value stays as it was.
  if (!curve.keys().empty()) value = curve.value(time);
}

}  // namespace

InterpolatorsManager::InterpolatorsManager() {
  // Slopes of 0 at both ends make the motion start and end at rest. Clearing a curve's keys leaves
  // them in place, so setting them once is enough.
  position_curve_.set_end_tangents(math::Vector2<float>{}, math::Vector2<float>{});
  angle_curve_.set_end_tangents(0.0f, 0.0f);
  alpha_curve_.set_end_tangents(0.0f, 0.0f);
}

void InterpolatorsManager::set_movement(const MovementData& movement) {
  movement_ = movement;
  range_ = movement_.time_range();
  make_curves();
  // The clock starts at 0, not at the first point's time; until that time the curves give their
  // first value.
  rewind();
}

void InterpolatorsManager::rewind(float time) {
  time_ = time;
  evaluate();
}

void InterpolatorsManager::update(float dt) {
  const ProfileTimeMeasure measure("InterpolatorsManager::update");
  time_ += dt;
  if (!finished()) evaluate();
}

void InterpolatorsManager::make_curves() {
  make_curve(position_curve_, movement_.positions);
  make_curve(angle_curve_, movement_.angles);
  make_curve(alpha_curve_, movement_.alphas);
}

void InterpolatorsManager::evaluate() {
  // The member function of the same name hides the free one, hence the namespace.
  logic::evaluate(position_curve_, time_, position_);
  logic::evaluate(angle_curve_, time_, angle_);
  logic::evaluate(alpha_curve_, time_, alpha_);
}

void InterpolatorsManager::save(io::OStream& out) const {
  // A start after the end stands for no range, and load turns it back into none. A movement with a
  // single point has equal ends and keeps its range.
  const TimeRange range = range_.value_or(TimeRange{1, -1});
  out.write_u8(0) << movement_ << position_ << angle_ << alpha_;
  out.write_u8(0) << range.start << range.end << time_;
}

void InterpolatorsManager::load(io::IStream& in) {
  in.read_u8();
  in >> movement_;
  read_numbers(in, position_, angle_, alpha_);
  in.read_u8();
  TimeRange range;
  read_numbers(in, range.start, range.end, time_);
  range_ = range.start > range.end ? std::nullopt : std::optional(range);
  // The values were read from the stream, so the curves aren't evaluated here.
  make_curves();
}

}  // namespace zarno::game::logic
