/*
 * Keeps the labels that a level may ask for and compares them with the catalogue and with the
 * objects that stand in places from the start. `label_` holds member pointers to the text and the
 * lookup, and the name of the XML attribute, so the same code serves different sorts of label.
 * Derived kinds add a number of their own to the stored form and decide what a score group does to
 * the places found for a label.
 */
#include "logic/necessary/necessary_objects_labels.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/xml/xml_document.h"
#include "logic/necessary/level_filling.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

bool NecessaryObjectsLabels::check_objs_data(const ObjsDataManager& objs_data) const {
  for (const std::string& label : labels_) {
    if (!(objs_data.*label_.objs)(label, {.without_items = true}).empty()) continue;
    log_info("No object, other than items, has the " + std::string(label_.log_name) + " " + label);
    return false;
  }
  return true;
}

std::string NecessaryObjectsLabels::label_of(const ObjsDataManager& objs_data,
                                             const std::string& obj_name) const {
  // All pictures must agree with the first: "egg" and "egg" give "egg", while "egg" and "chick"
  // give an empty label, as does an object without pictures.
  const auto presentations = lasting_presentations(objs_data, obj_name);
  if (presentations.empty()) return {};
  const std::string& label = (*presentations.front()).*label_.text;
  const auto has_label = [&](const auto& presentation) { return (*presentation).*label_.text == label; };
  return std::ranges::all_of(presentations, has_label) ? label : std::string();
}

// Levels list the labels as attributes "obj0", "obj1" and so on, or as elements "obj".
void NecessaryObjectsLabels::load_xml(const vantel::xml::Document& document, const std::string& path) {
  NecessaryObjects::load_xml(document, path);
  labels_.clear();
  const auto* const node = document.find_node(path);
  if (!node) return;
  // Stops at the first missing number: "obj0", "obj1" and "obj3" give two labels. Those from
  // elements follow, and a label listed twice is kept twice.
  for (int i = 0; const auto* const label = node->find_attribute("obj" + std::to_string(i)); ++i) {
    labels_.emplace_back(label->value);
  }
  for (const auto& child : node->children()) {
    const auto* const label = child.find_attribute(label_.xml_attribute);
    if (child.name() == "obj" && label) labels_.emplace_back(label->value);
  }
}

void NecessaryObjectsLabels::load_places_xml(const ObjsDataManager& objs_data,
                                             const vantel::xml::Document& document, const std::string& path,
                                             std::list<Place>& places) const {
  const auto* const node = document.find_node(path);
  if (!node) return;
  for (const auto& child : node->children()) {
    const auto* const label = child.find_attribute(label_.xml_attribute);
    const auto* const score_group = child.find_attribute("score_group");
    if (child.name() != "obj" || !label || !score_group) continue;
    // The places may be none; `set_score_group` is called all the same.
    set_score_group(places_with(objs_data, places, label->value), std::string(label->value),
                    score_group->as_int());
  }
}

std::vector<Place*> NecessaryObjectsLabels::places_with(const ObjsDataManager& objs_data,
                                                        std::list<Place>& places,
                                                        std::string_view label) const {
  std::vector<Place*> labelled;
  // The pointers lead into the caller's list, so a score group set through them reaches the places
  // themselves. They hold as long as those elements stay in the list.
  for (Place& place : places) {
    const bool is_fixed = !place.obj_name.empty();
    if (is_fixed && label_of(objs_data, place.obj_name) == label) labelled.push_back(&place);
  }
  return labelled;
}

void NecessaryObjectsLabels::save_with_kind(io::OStream& out, std::int32_t kind) const {
  NecessaryObjects::save(out);
  out.write_u8(0) << kind << labels_;
}

std::int32_t NecessaryObjectsLabels::load_with_kind(io::IStream& in, std::int32_t num_kinds) {
  NecessaryObjects::load(in);
  in.read_u8();
  std::int32_t kind{};
  in >> kind >> labels_;
  // Callers cast the number to an enum, so it is checked here: with `num_kinds` 3, only 0, 1 and 2
  // pass.
  if (kind < 0 || kind >= num_kinds) refuse(in, "What the level asks for is damaged.");
  return kind;
}

}  // namespace zarno::game::logic
