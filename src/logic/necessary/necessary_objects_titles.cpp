/*
 * Keeps the listed titles in a level's XML and in the saved game. The two XML writers work on the
 * same node: `save_xml` creates it if need be and adds the titles, and `save_places_xml` then puts
 * score groups on its `obj` children, so it has to come second for newly added titles.
 */
#include "logic/necessary/necessary_objects_titles.h"

#include <algorithm>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/xml/xml_document.h"
#include "logic/places/place.h"
#include "logic/tasks/tasks_list_titles.h"

namespace zarno::game::logic {

std::shared_ptr<TasksListLabels> NecessaryObjectsTitles::create_tasks_list() const {
  return std::make_shared<TasksListTitles>();
}

void NecessaryObjectsTitles::save_xml(vantel::xml::Document& document, const std::string& path) const {
  auto* const node = document.find_or_create_node(path);
  if (!ZARNO_EXPECT(node)) return;
  document.write_attribute(*node, "num", std::to_string(num_));
  document.write_attribute(*node, "output_group", std::to_string(output_group_));
  // Reads back what the document lists already, so that only missing titles are appended and
  // existing nodes keep their other attributes. With A and B in the document and A and C in
  // `labels_`, just C is added.
  NecessaryObjectsTitles listed;
  listed.load_xml(document, path);
  for (const std::string& title_key : labels_) {
    if (std::ranges::find(listed.labels_, title_key) != listed.labels_.end()) continue;
    document.set_attribute(document.append_child(*node, "obj"), "title_key", title_key);
  }
}

void NecessaryObjectsTitles::save_places_xml(const ObjsDataManager& objs_data,
                                             vantel::xml::Document& document, const std::string& path,
                                             std::list<Place>& places) const {
  auto* const node = document.find_node(path);
  if (!node) return;
  for (auto& child : node->children()) {
    const auto* const title_key = child.find_attribute("title_key");
    if (child.name() != "obj" || !title_key) continue;
    const std::vector<Place*> labelled = places_with(objs_data, places, title_key->value);
    if (labelled.empty()) {
      expectation_failed(
          ("No object stands in the level with the title " + std::string(title_key->value)).c_str());
    } else {
      // Takes the group from the first place, the same one that `set_score_group` writes to.
      document.write_attribute(child, "score_group", std::to_string(labelled.front()->score_group));
    }
  }
}

void NecessaryObjectsTitles::save(io::OStream& out) const {
  NecessaryObjects::save(out);
  out.write_u8(0) << labels_;
}

void NecessaryObjectsTitles::load(io::IStream& in) {
  NecessaryObjects::load(in);
  // Skips the byte that `save` writes between the base's data and the labels; both must keep the
  // same order.
  in.read_u8();
  in >> labels_;
}

}  // namespace zarno::game::logic
