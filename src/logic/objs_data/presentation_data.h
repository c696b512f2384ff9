#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "lib/math/geometry.h"
#include "logic/objs_data/keys_holder.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// A picture that objects can show, and what it makes of an object that shows it: its title, whether it can be
// taken, which keys it carries. Points are pixels of the picture, from its top left corner.
struct PresentationData {
  // Makes the object a lamp. Presses on it light it, if need be with an item that has the key.
  struct LightSource {
    std::string fire_presentation;
    math::Point2<float> fire_point;
    std::string lighting_image;
    std::string turn_on_obj_key;
    bool turn_off_available = false;
  };

  // How the tasks list can picture it.
  enum class Representation { contour, icon, part };

  std::string file_name;  // also its name in the catalogue
  std::string title_key;
  bool takeable = true;
  bool take_by_box = false;            // a click near its visible part is enough
  math::Point2<float> junction_point;  // lies on the point where the object stands
  unsigned num_rows = 1;               // the frames of an animation, one below the other
  float play_time = 0;
  bool additive = false;
  float tip_progress = 0;  // what the tip charge gains when the object is taken
  KeysHolder keys;
  std::optional<LightSource> light_source;
  math::Point2<float> lighting_center;
};

// From the XML element at the path.
PresentationData read_presentation(const vantel::XmlReader& reader, const std::string& path);

}  // namespace zarno::game::logic
