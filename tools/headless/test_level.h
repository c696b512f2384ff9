#pragma once

#include <fstream>
#include <list>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

#include "headless_creator.h"
#include "logic/level_files/level_marking.h"
#include "temporary_folder.h"

namespace zarno::game::logic {

// A small level with one window and one plane, in a folder of its own. The test gives the catalogue its
// objects, says what else stands in the level's XML, marks places and starts the game.
class TestLevel {
 public:
  static constexpr const char* nothing_to_find = R"(
      <play_params play_mode="by_keys" not_everpresent_objects_percentage="100">
        <necessary_objects num="0" output_group="0"/>
      </play_params>)";

  explicit TestLevel(const std::string& description = {}, const std::string& play_params = nothing_to_find) {
    creator.level = folder / "level";
    std::ofstream(creator.level + ".xml") << R"(<root><level prize="100">
      <window0 position="0;0" dimensions="1024;768"/>
      <plane0 dimensions="1024;768"/>
      <results-default result_default="0" result_default_delta="0"/>)"
                                          << play_params << description << "</level></root>";
  }

  template <class Data>
  Data& add_obj_data(const std::string& name) {
    const auto data = std::make_shared<Data>();
    data->name = name;
    objs_data.data().objs[name] = data;
    return *data;
  }
  StaticObjData& add_static_obj_data(const std::string& name) {
    auto& data = add_obj_data<StaticObjData>(name);
    data.presentation = add_presentation(name + ".png").file_name;
    return data;
  }
  PresentationData& add_presentation(const std::string& name) {
    const auto presentation = std::make_shared<PresentationData>();
    presentation->file_name = name;
    objs_data.data().presentations[name] = presentation;
    return *presentation;
  }

  // A place for the object, at a point of the plane.
  Place& add_place(const std::string& obj_name, math::Point2<float> point) {
    PlacePosition position;
    position.plane_index = 0;
    position.position = point;
    position.level = static_cast<int>(places.size()) + 100;
    position.visible = true;
    Place& place = places.emplace_back();
    place.obj_name = obj_name;
    place.positions = {position};
    return place;
  }

  void start() { start(creator); }
  void start(GameCreator& other_creator) {
    LevelMarking marking(creator.level, read_level_description(objs_data, creator.level));
    marking.set_places(places);
    marking.save_marking();
    game.init(other_creator);
  }

  // The first of the name; there must be one.
  template <class Kind = MaterialObj>
  std::shared_ptr<Kind> obj(const std::string& name) const {
    for (const auto& obj : game.objs()) {
      const auto found = std::dynamic_pointer_cast<Kind>(obj);
      if (found && found->name() == name) return found;
    }
    throw std::runtime_error("The level has no " + name);
  }

  TemporaryFolder folder;
  ObjsDataReader objs_data;
  HeadlessCreator creator{objs_data};
  std::list<Place> places;
  Game game;
};

}  // namespace zarno::game::logic
