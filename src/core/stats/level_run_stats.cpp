/*
 * Writes and reads the counters of a level in one fixed order, and adds up the play time between
 * marks.
 */
#include "core/stats/level_run_stats.h"

namespace zarno::game::core {
namespace {

template <class Value>
void save_entry(io::OStream& out, const LevelRunStats::RunEntry<Value>& entry) {
  out.write_u8(0) << entry.value << entry.numbers << entry.text;
}

template <class Value>
void load_entry(io::IStream& in, LevelRunStats::RunEntry<Value>& entry) {
  in.read_u8();
  in >> entry.value >> entry.numbers >> entry.text;
}

}  // namespace

// With the mark at 10 and now at 12.5, the time grows by 2.5 and the mark becomes 12.5, so no
// stretch is counted twice.
void LevelRunStats::add_time_since_mark(float now) {
  counted = true;
  time.value += now - time_mark;
  time_mark = now;
}

void LevelRunStats::save(io::OStream& out) const {
  out.write_u8(0) << counted;
  // The file holds no count of the entries, so another array size would shift all that is read
  // after them.
  for (const auto& entry : entries) save_entry(out, entry);
  save_entry(out, time);
  out << value_x << start_score << time_mark;
}

// Must follow the order of save field by field; the leading byte is read and dropped.
void LevelRunStats::load(io::IStream& in) {
  in.read_u8();
  in >> counted;
  for (auto& entry : entries) load_entry(in, entry);
  load_entry(in, time);
  in >> value_x >> start_score >> time_mark;
}

}  // namespace zarno::game::core
