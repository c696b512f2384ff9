#pragma once

#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

// Asks for the differences between two pictures: one task, which counts them and is done with the last.
class TasksListDifferences : public TasksList {
 public:
  explicit TasksListDifferences(int num_differences = 0) : num_left_(num_differences) {}

  int num_differences_left() const { return num_left_; }

  // Any object will do: the click has found out that it is a difference. Items are taken beside the task.
  bool is_task_obj(const MaterialObj& obj) const override;
  std::vector<MaterialObj*> tip_objs(const ObjList& objs) const override;
  int index_of(const MaterialObj& obj) const override { return is_task_obj(obj) ? 0 : -1; }
  // Pictures without any difference leave nothing to do.
  int size() const override { return num_left_ > 0 || is_erased(0) ? 1 : 0; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  int active_index_of(const MaterialObj& obj) override;

 private:
  std::int32_t num_left_;
};

}  // namespace zarno::game::logic
