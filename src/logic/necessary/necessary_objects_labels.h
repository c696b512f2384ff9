#pragma once

#include "logic/necessary/necessary_objects.h"
#include "logic/tasks/obj_label.h"

namespace zarno::game::logic {

// What the kinds have in common whose level lists what it may ask for, by the objects' labels.
class NecessaryObjectsLabels : public NecessaryObjects {
 public:
  bool check_objs_data(const ObjsDataManager& objs_data) const override;
  void load_xml(const vantel::xml::Document& document, const std::string& path) override;
  void load_places_xml(const ObjsDataManager& objs_data, const vantel::xml::Document& document,
                       const std::string& path, std::list<Place>& places) const override;

 protected:
  explicit NecessaryObjectsLabels(const ObjLabel& label) : label_(label) {}

  // Of the object that the catalogue has under the name. Empty when a click could take it away.
  std::string label_of(const ObjsDataManager& objs_data, const std::string& obj_name) const;
  // Those that have an object with the label from the start.
  std::vector<Place*> places_with(const ObjsDataManager& objs_data, std::list<Place>& places,
                                  std::string_view label) const;
  // `places` have an object with the label from the start.
  virtual void set_score_group(const std::vector<Place*>& places, const std::string& label,
                               int score_group) const = 0;

  // The form of the kinds that have kinds of their own, numbered from 0.
  void save_with_kind(io::OStream& out, std::int32_t kind) const;
  std::int32_t load_with_kind(io::IStream& in, std::int32_t num_kinds);

  const ObjLabel& label_;
  std::vector<std::string> labels_;
};

}  // namespace zarno::game::logic
