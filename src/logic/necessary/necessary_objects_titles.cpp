#include "logic/necessary/necessary_objects_titles.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/tasks/tasks_list_titles.h"

namespace zarno::game::logic {

std::shared_ptr<TasksListLabels> NecessaryObjectsTitles::create_tasks_list() const {
  return std::make_shared<TasksListTitles>();
}

void NecessaryObjectsTitles::save(io::OStream& out) const {
  NecessaryObjects::save(out);
  out.write_u8(0) << labels_;
}

void NecessaryObjectsTitles::load(io::IStream& in) {
  NecessaryObjects::load(in);
  in.read_u8();
  in >> labels_;
}

}  // namespace zarno::game::logic
