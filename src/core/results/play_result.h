#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "lib/interned_string.h"
#include "lib/io/object.h"

namespace zarno::game::core {

// How a play ended, to be compared with others of its kind.
class PlayResultI : public io::Object {
 public:
  bool worse_than(const PlayResultI& other) const { return merit() < other.merit(); }
  bool equals(const PlayResultI& other) const { return merit() == other.merit(); }

 private:
  // More is better.
  virtual std::int64_t merit() const = 0;
};

// The score of a whole campaign.
class GameScoreResult : public PlayResultI {
 public:
  explicit GameScoreResult(int score = 0) : score_(score) {}
  int score() const { return score_; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::int64_t merit() const override { return score_; }

  std::int32_t score_;
};

// The time that a game took. Files may hold it, though the game makes none.
class GameTimeResult : public PlayResultI {
 public:
  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::int64_t merit() const override { return -std::int64_t{time_}; }

  std::int32_t time_ = 0;
};

// A player's score in one level.
class ScoreLevelResult : public PlayResultI {
 public:
  ScoreLevelResult() = default;
  ScoreLevelResult(InternedString player, InternedString level, int score)
      : player_(player), level_(level), score_(score) {}

  InternedString player() const { return player_; }
  InternedString level() const { return level_; }
  int score() const { return score_; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::int64_t merit() const override { return score_; }

  InternedString player_;
  InternedString level_;
  std::int32_t score_ = 0;
};

// A line in a table of the best.
struct ResultEntry {
  void save(io::OStream& out) const;
  void load(io::IStream& in);

  std::string name;  // of the player
  std::shared_ptr<PlayResultI> result;
};

}  // namespace zarno::game::core
