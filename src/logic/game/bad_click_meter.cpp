/*
 * Keeps one number that bad clicks raise and time lowers.
 */
#include "logic/game/bad_click_meter.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "logic/config.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

bool BadClickMeter::add(bool reset_on_foul) {
  value_ += config::click_error.value();
  // Reaching the limit is enough: at 3, a click worth 2 gives 5, a foul when the limit is 5.
  if (value_ < config::error_for_foul.value()) return false;
  if (reset_on_foul) value_ = 0;
  return true;
}

void BadClickMeter::fall(float dt) {
  // Stops at zero, so quiet time earns no credit.
  value_ = std::max(value_ - config::error_fall_speed.value() * dt, 0.0f);
}

void BadClickMeter::save(io::OStream& out) const {
  out.write_u8(0) << value_;
}

void BadClickMeter::load(io::IStream& in) {
  in.read_u8();
  read_number(in, value_);
}

}  // namespace zarno::game::logic
