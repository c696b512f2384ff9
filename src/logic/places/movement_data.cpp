/*
 * Reads a movement's timed points from XML, stores and restores them, and works out the time that
 * they span. The three lists are independent: each may be empty or have its own times, and the
 * span covers them all.
 */
#include "logic/places/movement_data.h"

#include <algorithm>

#include "lib/config/config_attribute.h"
#include "lib/io/ostream.h"
#include "lib/math/pair_text.h"
#include "lib/xml/xml_reader.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {
namespace {

// The type of the field picks the overload: times, angles and alphas are single numbers, positions
// are pairs.
void read_value(std::string_view text, float& value) {
  value = static_cast<float>(vantel::ConfigAttribute(text));
}
void read_value(std::string_view text, math::Vector2<float>& value) {
  value = pair_from_text<math::Vector2<float>>(text);
}

template <class T>
void read_points(const vantel::XmlReader& reader, const std::string& path,
                 std::vector<TimedPoint<T>>& points) {
  points.clear();
  for (int i = 0;; ++i) {
    const std::string point = path + "/point" + std::to_string(i);
    // The numbering starts at 0, and the first point without a time or a value ends the list, even
    // if later ones exist.
    if (!reader.exists(point + "/@time") || !reader.exists(point + "/@value")) return;
    TimedPoint<T>& read = points.emplace_back();
    read_value(reader.text(point + "/@time"), read.time);
    read_value(reader.text(point + "/@value"), read.value);
  }
}

template <class T>
void extend(std::optional<TimeRange>& range, const std::vector<TimedPoint<T>>& points) {
  if (points.empty()) return;
  // Looks only at the first and last points, so the earliest and latest must stand at the ends;
  // they may be in either order.
  const auto [start, end] = std::minmax(points.front().time, points.back().time);
  // Positions from 0 to 2 and alphas from 1.5 to 3 together give 0 to 3.
  range = range ? TimeRange{std::min(range->start, start), std::max(range->end, end)} : TimeRange{start, end};
}

}  // namespace

template <class T>
void TimedPoint<T>::save(io::OStream& out) const {
  out.write_u8(0) << time << value;
}

template <class T>
void TimedPoint<T>::load(io::IStream& in) {
  in.read_u8();
  // A number that is infinite or a million or more in size becomes 0 and makes the stream fail, so
  // the caller can tell from the stream's state.
  read_numbers(in, time, value);
}

std::optional<TimeRange> MovementData::time_range() const {
  std::optional<TimeRange> range;
  extend(range, positions);
  extend(range, angles);
  extend(range, alphas);
  return range;
}

void MovementData::read_xml(const vantel::XmlReader& reader, const std::string& path) {
  read_points(reader, path + "/positions", positions);
  read_points(reader, path + "/angles", angles);
  read_points(reader, path + "/alphas", alphas);
}

void MovementData::save(io::OStream& out) const {
  out.write_u8(0) << positions << angles << alphas;
}

void MovementData::load(io::IStream& in) {
  in.read_u8();
  in >> positions >> angles >> alphas;
}

}  // namespace zarno::game::logic
