/*
 * Describes a level's groups, each by a title, the keys that its objects share and a number to
 * find, and makes placements and tasks from them. `load_xml` or `load` has to set the groups
 * first; generating, checking and saving only read them.
 */
#pragma once

#include "logic/necessary/necessary_objects.h"
#include "logic/objs_data/keys_holder.h"

namespace zarno::game::logic {

class LevelFilling;
class TasksListGroups;

// For levels that ask for groups of things, such as "five fruits".
class NecessaryObjectsKeys : public NecessaryObjects {
 public:
  struct GroupSpec {
    std::string title_key;
    KeysHolder keys;  // what has them belongs to the group
    std::int32_t num = 0;

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  GeneratedObjs generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                              float random_filling_percentage,
                              float not_everpresent_percentage) const override;
  bool check_objs_data(const ObjsDataManager& objs_data) const override;
  bool check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                     float random_filling_percentage) const override;
  void load_xml(const vantel::xml::Document& document, const std::string& path) override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  // The order matters: earlier groups take their objects and places first.
  std::vector<GroupSpec> groups_;
};

}  // namespace zarno::game::logic
