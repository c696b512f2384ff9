#pragma once

#include "logic/necessary/necessary_objects_singles.h"

namespace zarno::game::logic {

// For levels that name what to find.
class NecessaryObjectsTitles : public NecessaryObjectsSingles {
 public:
  NecessaryObjectsTitles() : NecessaryObjectsSingles(by_title) {}

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::shared_ptr<TasksListLabels> create_tasks_list() const override;
};

}  // namespace zarno::game::logic
