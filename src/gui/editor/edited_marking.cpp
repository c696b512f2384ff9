/*
 * Keeps the designer's working copy of a marking and a line of snapshots for undo and redo. Places
 * are copied on the way in and out, so changes reach the level's marking when write() is called.
 * Each snapshot is the places and dynamic objects as bytes, and present_ is the index of the one
 * that stands for the current state.
 */
#include "gui/editor/edited_marking.h"

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"

namespace zarno::game::gui {
namespace {

constexpr std::size_t most_states = 1000;

void log_step(const char* step) {
  static LogChannel channel("UndoBug");
  channel.record() << step;
}

std::list<logic::Place> copy(const std::vector<PlacePtr>& places) {
  std::list<logic::Place> copies;
  for (const PlacePtr& place : places) copies.push_back(*place);
  return copies;
}

std::vector<PlacePtr> share(const std::list<logic::Place>& places) {
  std::vector<PlacePtr> shared;
  for (const logic::Place& place : places) shared.push_back(std::make_shared<logic::Place>(place));
  return shared;
}

}  // namespace

void EditedMarking::read(const logic::LevelMarking& marking) {
  // Reading the same level again keeps the snapshots, so undo can still go back past it.
  if (!is_of(marking)) {
    level_ = marking.fname();
    states_.clear();
    present_ = 0;
  }
  places = share(marking.places());
  dyn_objs = marking.dyn_objs();
}

void EditedMarking::write(logic::LevelMarking& marking) const {
  marking.set_places(copy(places));
  marking.set_dyn_objs(dyn_objs);
}

void EditedMarking::save_state() {
  log_step("save_state");
  keep_present();
  // Cuts off what could be redone and leaves present_ one past the end. After the first change
  // there is one snapshot and present_ is 1; undo then writes snapshot 1 and restores snapshot 0.
  states_.resize(++present_);
}

bool EditedMarking::undo() {
  if (present_ == 0) return false;
  log_step("undo");
  keep_present();
  restore(states_[--present_]);
  return true;
}

bool EditedMarking::redo() {
  if (present_ + 1 >= states_.size()) return false;
  log_step("redo");
  keep_present();
  restore(states_[++present_]);
  return true;
}

void EditedMarking::keep_present() {
  if (present_ == states_.size()) states_.emplace_back();
  states_[present_] = snapshot();
  if (states_.size() <= most_states) return;
  // Dropping the oldest moves the rest down by one, so present_ has to follow. The list outgrows
  // the limit just after an addition at its end, so present_ is above 0 here.
  states_.pop_front();
  --present_;
}

std::string EditedMarking::snapshot() const {
  io::MemBuf bytes;
  io::OStream out(bytes);
  out << copy(places) << dyn_objs;
  // Without the flush, bytes still held by the stream could be absent from the string.
  out.flush();
  return bytes.str();
}

void EditedMarking::restore(const std::string& state) {
  io::MemBuf bytes(state);
  io::IStream in(bytes);
  // The order of reading must match that of writing in snapshot(): places, then dynamic objects.
  std::list<logic::Place> restored;
  in >> restored >> dyn_objs;
  places = share(restored);
}

}  // namespace zarno::game::gui
