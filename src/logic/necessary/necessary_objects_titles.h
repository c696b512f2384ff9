#pragma once

#include "logic/necessary/necessary_objects_singles.h"

namespace zarno::game::logic {

// For levels that name what to find.
class NecessaryObjectsTitles : public NecessaryObjectsSingles {
 public:
  NecessaryObjectsTitles() : NecessaryObjectsSingles(by_title) {}

  // For whoever edits levels: what `load_xml` and `load_places_xml` read.
  void save_xml(vantel::xml::Document& document, const std::string& path) const;
  void save_places_xml(const ObjsDataManager& objs_data, vantel::xml::Document& document,
                       const std::string& path, std::list<Place>& places) const;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::shared_ptr<TasksListLabels> create_tasks_list() const override;
};

}  // namespace zarno::game::logic
