#pragma once

#include <string>

#include "logic/tasks/obj_label.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

struct Place;

// Asks for objects one by one, each by its label.
class TasksListLabels : public TasksList {
 public:
  // `place` is where the object stands that is asked for.
  virtual void add_task(const std::string& label, const Place& place) = 0;
  virtual const std::string& label_at(int index) const = 0;
  // Whether a task asks for that label, done or not.
  bool contains(const std::string& label) const;

  bool is_task_obj(const MaterialObj& obj) const override;
  // While the bonus task runs, the next of its objects.
  std::vector<MaterialObj*> tip_objs(const ObjList& objs) const override;
  int index_of(const MaterialObj& obj) const override;

 protected:
  explicit TasksListLabels(const ObjLabel& label) : label_(label) {}

  int active_index_of(const MaterialObj& obj) override;

 private:
  template <class Test>
  int find_task(const MaterialObj& obj, Test is_meant) const;

  const ObjLabel& label_;
};

}  // namespace zarno::game::logic
