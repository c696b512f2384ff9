#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

namespace zarno::g {

// How a curve goes through its keys; all 0 is the plain way. These are the parameters of a spline after
// Kochanek and Bartels.
struct CurveShape {
  float bias = 0;
  float tension = 0;
  float continuity = 0;
};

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

    template <class Stream>
    void save(Stream& out) const {
      out << value << time << out_tangent << in_tangent;
    }
    template <class Stream>
    void load(Stream& in) {
      in >> value >> time >> out_tangent >> in_tangent;
    }
  };

  // In any order.
  void add_key(const T& value, float time) {
    keys_.push_back({value, time, {}, {}});
    compiled_ = false;
  }
  void clear() { keys_.clear(); }
  // Ordered by time once a value was asked for.
  const std::vector<Key>& keys() const { return keys_; }

  void set_shape(const CurveShape& shape) {
    shape_ = shape;
    compiled_ = false;
  }
  // How it leaves the first key and reaches the last; nothing: as their neighbours have it.
  void set_end_tangents(std::optional<T> start, std::optional<T> end) {
    start_tangent_ = start;
    end_tangent_ = end;
    compiled_ = false;
  }

  // There must be a key.
  T value(float time) {
    if (!compiled_) compile();
    const auto next = std::ranges::upper_bound(keys_, time, {}, &Key::time);
    if (next == keys_.begin()) return keys_.front().value;
    if (next == keys_.end()) return keys_.back().value;
    const Key& from = *(next - 1);
    const float s = (time - from.time) / (next->time - from.time);
    const float s2 = s * s;
    const float s3 = s2 * s;
    return from.value * (2 * s3 - 3 * s2 + 1) + from.out_tangent * (s3 - 2 * s2 + s) +
           next->value * (3 * s2 - 2 * s3) + next->in_tangent * (s3 - s2);
  }

  template <class Stream>
  void save(Stream& out) const {
    out << std::int32_t{1} << shape_.bias << shape_.tension << shape_.continuity << keys_ << compiled_
        << start_tangent_.has_value() << end_tangent_.has_value() << start_tangent_.value_or(T{})
        << end_tangent_.value_or(T{});
  }
  template <class Stream>
  void load(Stream& in) {
    std::int32_t version;
    bool was_compiled, has_start, has_end;
    T start, end;
    in >> version >> shape_.bias >> shape_.tension >> shape_.continuity >> keys_ >> was_compiled >>
        has_start >> has_end >> start >> end;
    if (in.good())
      set_end_tangents(has_start ? std::optional(start) : std::nullopt,
                       has_end ? std::optional(end) : std::nullopt);
  }

 private:
  void compile() {
    std::ranges::stable_sort(keys_, {}, &Key::time);
    for (std::size_t i = 1; i + 1 < keys_.size(); ++i) {
      Key& key = keys_[i];
      const T before = (key.value - keys_[i - 1].value) * (1 + shape_.bias);
      const T change = (keys_[i + 1].value - key.value) * (1 - shape_.bias) - before;
      key.out_tangent = (before + change * ((1 + shape_.continuity) / 2)) * (1 - shape_.tension);
      key.in_tangent = (before + change * ((1 - shape_.continuity) / 2)) * (1 - shape_.tension);
    }
    if (keys_.size() > 1) {
      Key& last = keys_.back();
      keys_.front().out_tangent = start_tangent_.value_or(keys_[1].value - keys_[0].value);
      last.in_tangent = end_tangent_.value_or(last.value - keys_[keys_.size() - 2].value);
    }
    compiled_ = true;
  }

  std::vector<Key> keys_;
  CurveShape shape_;
  std::optional<T> start_tangent_;
  std::optional<T> end_tangent_;
  bool compiled_ = false;
};

}  // namespace zarno::g
