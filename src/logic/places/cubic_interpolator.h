#pragma once

#include <algorithm>
#include <cstddef>
#include <optional>
#include <vector>

namespace zarno::g {

// A smooth curve through values at given times. Before the first and after the last it stands still. `T` is a
// float or a vector of floats.
template <class T>
class CubicInterpolator {
 public:
  struct Key {
    T value{};
    float time = 0;
    T out_tangent{};
    T in_tangent{};
  };

  // In any order.
  void add_key(const T& value, float time) {
    keys_.push_back({value, time, {}, {}});
    compiled_ = false;
  }
  void clear() { keys_.clear(); }
  bool empty() const { return keys_.empty(); }
  // 0 without keys.
  float start_time() const;
  float end_time() const;

  // Kochanek and Bartels' parameters of a spline; all 0 gives the plain one.
  void set_shape(float bias, float tension, float continuity);
  // The speed at its ends. Nothing: as the neighbouring keys give it.
  void set_end_tangents(std::optional<T> start, std::optional<T> end);

  // There must be a key.
  T value(float time) const;

  template <class Stream>
  void save(Stream& out) const;
  template <class Stream>
  void load(Stream& in);

 private:
  void compile() const;

  mutable std::vector<Key> keys_;
  mutable bool compiled_ = false;
  float bias_ = 0;
  float tension_ = 0;
  float continuity_ = 0;
  std::optional<T> start_tangent_;
  std::optional<T> end_tangent_;
};

}  // namespace zarno::g
