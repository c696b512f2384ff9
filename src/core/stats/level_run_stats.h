#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::core {

// Numbers that stand in a file one after the other.
template <int size>
struct Numbers {
  using StoredAsItLies = void;
  std::int32_t values[size] = {};
  friend bool operator==(const Numbers&, const Numbers&) = default;
};

// What is counted while a level is played.
struct LevelRunStats {
  template <class Value>
  struct RunEntry {
    Value value = 0;
    Numbers<3> numbers;
    std::string text;
    friend bool operator==(const RunEntry&, const RunEntry&) = default;
  };

  // Counts the time since the last mark, which moves to now. Both are seconds of the level's play time.
  void add_time_since_mark(float now);

  void save(io::OStream& out) const;
  void load(io::IStream& in);
  friend bool operator==(const LevelRunStats&, const LevelRunStats&) = default;

  bool counted = false;
  RunEntry<float> time;  // seconds
  std::int32_t start_score = 0;
  float time_mark = 0;

  // Saved games have these, though nothing counts them.
  std::array<RunEntry<std::int32_t>, 11> entries;
  std::int32_t value_x = 0;
};

}  // namespace zarno::game::core
