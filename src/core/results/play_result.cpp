/*
 * Saves and loads results, each part behind a number that is written as 0. The results read their
 * values only behind a 0, while a table's entry takes them behind any number.
 */
#include "core/results/play_result.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::core {
namespace {

// What stands behind another version than 0 isn't known.
template <class... Values>
void load_version_0(io::IStream& in, Values&... values) {
  // Otherwise the values keep what they had, and nothing more is read here.
  if (in.read_u32() == 0) (in >> ... >> values);
}

}  // namespace

void GameScoreResult::save(io::OStream& out) const {
  out.write_u32(0) << score_;
}

void GameScoreResult::load(io::IStream& in) {
  load_version_0(in, score_);
}

void GameTimeResult::save(io::OStream& out) const {
  out.write_u32(0) << time_;
}

void GameTimeResult::load(io::IStream& in) {
  load_version_0(in, time_);
}

void ScoreLevelResult::save(io::OStream& out) const {
  out.write_u32(0) << player_ << level_;
  // The stream holds 0, player, level, 0, score; `load` must take the two parts in this order.
  out.write_u32(0) << score_;
}

void ScoreLevelResult::load(io::IStream& in) {
  load_version_0(in, player_, level_);
  load_version_0(in, score_);
}

void ResultEntry::save(io::OStream& out) const {
  out.write_u32(0) << name << result;
}

void ResultEntry::load(io::IStream& in) {
  in.read_u32();
  in >> name >> result;
}

}  // namespace zarno::game::core
