#pragma once

#include <optional>
#include <string>
#include <vector>

#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// The value of something that changes, at a moment.
template <class T>
struct TimedPoint {
  float time = 0;  // seconds
  T value{};

  friend bool operator==(const TimedPoint&, const TimedPoint&) = default;

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

struct TimeRange {
  float start = 0;
  float end = 0;
};

// How an object moves, turns and fades when it leaves a state: points that smooth curves go through.
struct MovementData {
  std::vector<TimedPoint<math::Vector2<float>>> positions;
  std::vector<TimedPoint<float>> angles;
  std::vector<TimedPoint<float>> alphas;

  friend bool operator==(const MovementData&, const MovementData&) = default;

  bool empty() const { return positions.empty() && angles.empty() && alphas.empty(); }
  // Nothing when it is empty.
  std::optional<TimeRange> time_range() const;

  void read_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
