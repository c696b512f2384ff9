/*
 * Keeps a single task with a countdown: active_index_of lowers it, and the task's index 0 comes
 * back when nothing is left.
 */
#include "logic/tasks/tasks_list_differences.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/twin.h"
#include "logic/tasks/draw_obj.h"

namespace zarno::game::logic {

bool TasksListDifferences::is_task_obj(const MaterialObj& obj) const {
  return num_left_ > 0 && !obj.is_item();
}

int TasksListDifferences::active_index_of(const MaterialObj&) {
  // Each call counts, so ask just once per object taken. With 2 left, the first call gives -1 and
  // the second 0.
  return --num_left_ == 0 ? 0 : -1;
}

std::vector<MaterialObj*> TasksListDifferences::tip_objs(const ObjList& objs) const {
  return draw_obj(objs, [&](const MaterialObj& obj) {
    return is_task_obj(obj) && !dynamic_cast<const DynamicObj*>(&obj) && !find_twin(objs, obj);
  });
}

void TasksListDifferences::save(io::OStream& out) const {
  out.write_u8(0);
  TasksList::save(out);
  out << num_left_;
}

void TasksListDifferences::load(io::IStream& in) {
  in.read_u8();
  TasksList::load(in);
  in >> num_left_;
}

}  // namespace zarno::game::logic
