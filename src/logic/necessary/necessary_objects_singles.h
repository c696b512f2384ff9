#pragma once

#include "logic/necessary/necessary_objects_labels.h"

namespace zarno::game::logic {

class LevelFilling;
class TasksListLabels;

// Asks for objects one by one: first for those that the level lists, then for any others.
class NecessaryObjectsSingles : public NecessaryObjectsLabels {
 public:
  GeneratedObjs generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                              float random_filling_percentage,
                              float not_everpresent_percentage) const override;
  bool check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                     float random_filling_percentage) const override;

 protected:
  using NecessaryObjectsLabels::NecessaryObjectsLabels;

  virtual std::shared_ptr<TasksListLabels> create_tasks_list() const = 0;

 private:
  void set_score_group(const std::vector<Place*>& places, const std::string& label,
                       int score_group) const override;
  // Whether an object with the label stands there from the start and can be asked for.
  bool stands_there(const ObjsDataManager& objs_data, const Place& place, const std::string& label) const;
  // What may be put somewhere for the label's sake.
  ObjsDataManager::ObjDataList objs_for(const ObjsDataManager& objs_data, const std::string& label) const;
  const Place* place_labelled(const ObjsDataManager& objs_data, const std::string& label,
                              LevelFilling& filling) const;
  std::vector<ObjPlacement> trim_not_everpresent(const ObjsDataManager& objs_data, std::vector<Place> filled,
                                                 const TasksListLabels& tasks_list, float percentage) const;
};

}  // namespace zarno::game::logic
