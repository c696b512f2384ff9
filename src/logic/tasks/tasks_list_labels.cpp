/*
 * Finds the task for an object by comparing one text of its presentation with the label of each
 * task. The lookups share find_task and differ in the test they pass: active, not erased, or the
 * next of the bonus task. Derived classes supply the labels through size() and label_at().
 */
#include "logic/tasks/tasks_list_labels.h"

#include "logic/objs/material_obj.h"
#include "logic/tasks/draw_obj.h"

namespace zarno::game::logic {

bool TasksListLabels::contains(const std::string& label) const {
  for (int index = 0; index < size(); ++index) {
    if (label_at(index) == label) return true;
  }
  return false;
}

// The first task that asks for the object and passes the test; -1 for none. What holds others may look the
// same, but isn't meant.
template <class Test>
int TasksListLabels::find_task(const MaterialObj& obj, Test is_meant) const {
  const auto data = obj.obj_data();
  const auto presentation = data && !data->holds_objs() ? obj.presentation_data() : nullptr;
  for (int index = 0; presentation && index < size(); ++index) {
    // label_.text points to a member, so one loop serves titles and images alike. Of two fitting
    // tasks with the same label, the lower index wins.
    if (is_meant(index) && label_at(index) == (*presentation).*label_.text) return index;
  }
  return -1;
}

bool TasksListLabels::is_task_obj(const MaterialObj& obj) const {
  return find_task(obj, [this](int index) { return is_active(index); }) >= 0;
}

int TasksListLabels::active_index_of(const MaterialObj& obj) {
  return find_task(obj, [this](int index) { return is_active(index); });
}

int TasksListLabels::index_of(const MaterialObj& obj) const {
  return find_task(obj, [this](int index) { return !is_erased(index); });
}

std::vector<MaterialObj*> TasksListLabels::tip_objs(const ObjList& objs) const {
  if (output_group_1_cur().empty()) {
    return draw_obj(objs, [this](const MaterialObj& obj) { return is_task_obj(obj); });
  }
  // The set is sorted: with 2 and 4 in it, the tip is for task 2.
  const int next = *output_group_1_cur().begin();
  return draw_obj(objs, [&](const MaterialObj& obj) {
    return find_task(obj, [next](int index) { return index == next; }) >= 0;
  });
}

}  // namespace zarno::game::logic
