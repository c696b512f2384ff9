#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "framework/graphics.h"
#include "gui/play_field/image_cache.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {
class Game;
class MaterialObj;
}  // namespace zarno::game::logic

namespace zarno::game::gui {

// The darkness of a dark level, and the lights in it: lamps that are lit, the torch in the player's hand, and
// whatever the tutor wants to be seen. An accelerated display multiplies the scene by a coloured picture;
// otherwise a black one lies over the scene and has holes where it is light.
class Lighting {
 public:
  // As dark as the level's description says; most levels aren't. The path is that of the level's files
  // without their extensions.
  void set_level(const std::string& level);
  bool is_dark() const { return darkness_[accelerated] != nullptr; }

  void add_light_point(math::Point2<int> point) { light_points_.push_back(point); }
  void remove_light_point(math::Point2<int> point);

  void draw(const Plim::Graphics& graphics, const logic::Game& game);

 private:
  enum Road { accelerated, software };
  struct Light {
    std::shared_ptr<const Plim::Image> picture;
    math::Point2<int> position;  // of its first cell's corner
    friend bool operator==(const Light&, const Light&) = default;
  };

  std::vector<Light> lights(const logic::Game& game);
  void add_lamp(std::vector<Light>& lights, const logic::MaterialObj& lamp);
  void put_lights(Road road);

  ImageCache images_;
  std::array<Plim::SharedImageRef, 2> darkness_;  // without lights
  std::vector<math::Point2<int>> light_points_;

  // The darkness with its lights is made anew when these change.
  Plim::MemoryImage lit_;
  std::vector<Light> lights_;
  const Plim::Image* lit_darkness_ = nullptr;
};

}  // namespace zarno::game::gui
