#pragma once

#include "logic/necessary/necessary_objects.h"

namespace zarno::game::logic {

// For levels that show the same scene in two windows: a few objects stand in only one of them.
class NecessaryObjectsDifferences : public NecessaryObjects {
 public:
  GeneratedObjs generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                              float random_filling_percentage,
                              float not_everpresent_percentage) const override;
  bool check_objs_data(const ObjsDataManager&) const override { return true; }
  bool check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                     float random_filling_percentage) const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;
};

}  // namespace zarno::game::logic
