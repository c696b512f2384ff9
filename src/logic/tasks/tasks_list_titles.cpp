/*
 * Saves the titles behind a leading byte and the base's state, and loads them in the same order.
 */
#include "logic/tasks/tasks_list_titles.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::logic {

void TasksListTitles::save(io::OStream& out) const {
  out.write_u8(0);
  TasksList::save(out);
  out << titles_;
}

void TasksListTitles::load(io::IStream& in) {
  in.read_u8();
  TasksList::load(in);
  in >> titles_;
}

}  // namespace zarno::game::logic
