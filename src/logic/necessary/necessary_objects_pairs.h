/*
 * Declares how pair levels get their objects: labels are titles, because the constructor hands
 * `by_title` to the base, and a task mode is kept beside the base's own state. Generating,
 * checking, saving and loading are overrides, so code that holds a base reference reaches these
 * versions.
 */
#pragma once

#include "logic/necessary/necessary_objects_labels.h"
#include "logic/tasks/tasks_list_pairs.h"

namespace zarno::game::logic {

// For levels that ask for pairs of things that look alike.
class NecessaryObjectsPairs : public NecessaryObjectsLabels {
 public:
  explicit NecessaryObjectsPairs(PairsTaskMode mode = {}) : NecessaryObjectsLabels(by_title), mode_(mode) {}

  GeneratedObjs generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                              float random_filling_percentage,
                              float not_everpresent_percentage) const override;
  // By a few trials.
  bool check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                     float random_filling_percentage) const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  void set_score_group(const std::vector<Place*>& places, const std::string& title_key,
                       int score_group) const override;

  // Value-initialized when the constructor gets no mode.
  PairsTaskMode mode_;
};

}  // namespace zarno::game::logic
