/*
 * Holds the titles to find, one for each task, and leaves the matching to TasksListLabels. A
 * task's index is the position at which its title was added, so the order must stay as it is.
 */
#pragma once

#include "logic/tasks/tasks_list_labels.h"

namespace zarno::game::logic {

// Names the objects to find.
class TasksListTitles : public TasksListLabels {
 public:
  TasksListTitles() : TasksListLabels(by_title) {}

  void add_task(const std::string& title_key, const Place&) override { titles_.push_back(title_key); }
  const std::string& label_at(int index) const override { return titles_[static_cast<std::size_t>(index)]; }
  int size() const override { return static_cast<int>(titles_.size()); }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::vector<std::string> titles_;
};

}  // namespace zarno::game::logic
