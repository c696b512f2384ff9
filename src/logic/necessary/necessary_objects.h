#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <string>
#include <vector>

#include "lib/io/object.h"
#include "logic/level_files/play_mode.h"
#include "logic/places/obj_placement.h"

namespace zarno::vantel {
class XmlReader;
namespace xml {
class Document;
}
}  // namespace zarno::vantel

namespace zarno::game::logic {

class ObjsDataManager;
struct Place;
class TasksList;

// A level as it is played this time.
struct GeneratedObjs {
  std::vector<ObjPlacement> placements;
  std::shared_ptr<TasksList> tasks_list;
};

// Chooses which objects stand in a level's places, and which of them the player has to find. There is a kind
// for each play mode; every call makes another level of the same description.
class NecessaryObjects : public io::Object {
 public:
  virtual GeneratedObjs generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                                      float random_filling_percentage,
                                      float not_everpresent_percentage) const = 0;

  // Whether there are objects for everything that the level may ask for.
  virtual bool check_objs_data(const ObjsDataManager& objs_data) const = 0;
  // Whether there is always a place for what it asks for, however the choice goes.
  virtual bool check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                             float random_filling_percentage) const = 0;

  // From the element at the path, which starts with the document's top element.
  virtual void load_xml(const vantel::xml::Document& document, const std::string& path);
  // What the element says about the level's places: which prizes their objects are worth.
  virtual void load_places_xml(const ObjsDataManager& /*objs_data*/,
                               const vantel::xml::Document& /*document*/, const std::string& /*path*/,
                               std::list<Place>& /*places*/) const {}

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  std::int32_t num_ = 0;           // how many tasks
  std::int32_t output_group_ = 0;  // how many of them are on show
};

// The kind for the mode, without its objects. `path` is the play parameters' element, which may say more
// about the mode; throws when it says something wrong.
std::shared_ptr<NecessaryObjects> create_necessary_objects(PlayMode mode, const vantel::XmlReader& reader,
                                                           const std::string& path);

}  // namespace zarno::game::logic
