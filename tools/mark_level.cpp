// Writes a level's marking, "LEVEL.dat", from a list of its places, "LEVEL.places":
//
//   mark_level data/logic/levels/attic
//
// It runs in the game's folder, reads the catalogue of objects and the level's description, "LEVEL.xml", and
// says in which line it doesn't understand something.
//
// A line is a place: first the object that always stands there, or "*" for one that is chosen anew in each
// play, then whatever there is to say about it, in any order. Later places are nearer to the eye.
//
//   # The room itself lies behind everything.
//   attic_bg    at 0 0  behind
//   old_shoe    at 320 410
//   *           at 500 300  scale 0.8  keys fruit,red
//   small_key   at 930 520  in left_drawer 1
//
//   at X Y             where the object stands: its picture's junction point lies there
//   box X Y W H        instead: the rectangle that the picture fills
//   corners X Y X Y X Y X Y
//                      instead: the corners that it fills, clockwise from its top left one
//   scale N            1 is the picture's own size
//   turn N             in degrees
//   mirror x           or y
//   brightness N       0 leaves the picture as it is; also contrast, saturation, hue, alpha
//   plane N            0 unless told otherwise
//   level N            instead of the line's turn; the highest is the nearest
//   behind             farther away than the dynamic objects
//   in ID N N ...      belongs to a dynamic object, moves with it and is seen in these of its states, where
//   it
//                      stands as the line says in the first of them
//   keys A,B,...       only an object with all these keys is chosen
//   shadow NAME X Y    with a shadow, so far from the object
//   score N            the score group
//   lit                a lamp that is lit
//   sometimes          stays empty in some plays
//
// Points are pixels of the plane. In a place for any object, `box` and `corners` are those of a picture of
// 128 x 128 pixels. A line that begins with "set" names no object: what it says holds for all places after
// it.

#include <algorithm>
#include <array>
#include <fstream>
#include <iostream>
#include <map>
#include <numbers>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "logic/objs_data/objs_data_reader.h"
#include "logic/places/level_marking.h"
#include "logic/places/perspective.h"
#include "platform/text.h"

namespace {

using namespace zarno;
using namespace zarno::game::logic;
using Point = math::Point2<float>;
using Corners = std::array<Point, 4>;

// The words of a line that are still to be read.
class Words {
 public:
  explicit Words(const std::string& line) : stream_(line.substr(0, line.find('#'))) { advance(); }

  bool empty() const { return next_.empty(); }
  std::string text() {
    if (empty()) throw std::runtime_error("something is missing at the end");
    std::string word = next_;
    advance();
    return word;
  }
  std::optional<float> number_if_any() {
    const auto number = platform::parse_number<float>(next_);
    if (number) advance();
    return number;
  }
  float number() {
    const auto number = number_if_any();
    if (!number) throw std::runtime_error("a number is missing before \"" + next_ + "\"");
    return *number;
  }
  Point point() {
    const float x = number();
    return {x, number()};
  }

 private:
  void advance() {
    next_.clear();
    stream_ >> next_;
  }

  std::istringstream stream_;
  std::string next_;
};

// What a line says about its place.
struct Draft {
  Place place;
  PlacePosition position;
  std::optional<Corners> corners;  // on the plane
  float scale = 1;
  float turn = 0;
  std::optional<int> level;
  bool behind = false;
  std::vector<int> shown_states;
};

class PlacesList {
 public:
  PlacesList(const ObjsDataReader& objs_data, LevelMarking& marking)
      : objs_data_(objs_data), marking_(marking) {
    defaults_.position.plane_index = 0;
  }

  void read(const std::string& file_name) {
    std::ifstream file(file_name);
    if (!file) throw std::runtime_error("Can't open " + file_name);
    std::list<Place> places;
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
      try {
        Words words(line);
        if (words.empty()) continue;
        const std::string obj_name = words.text();
        Draft draft = defaults_;
        while (!words.empty()) read_word(words, draft);
        if (obj_name == "set") {
          defaults_ = draft;
        } else {
          places.push_back(make_place(obj_name, std::move(draft)));
        }
      } catch (const std::exception& error) {
        throw std::runtime_error(file_name + ":" + std::to_string(number) + ": " + error.what());
      }
    }
    marking_.set_places(std::move(places));
  }

 private:
  using Reader = void (*)(Words& words, Draft& draft);

  static void read_word(Words& words, Draft& draft) {
    static const std::map<std::string, Reader> readers = {
        {"at", [](Words& words, Draft& draft) { draft.position.position = words.point(); }},
        {"box",
         [](Words& words, Draft& draft) {
           const Point start = words.point(), size = words.point();
           const float right = start.x + size.x, bottom = start.y + size.y;
           draft.corners = {start, {right, start.y}, {right, bottom}, {start.x, bottom}};
         }},
        {"corners",
         [](Words& words, Draft& draft) {
           for (Point& corner : draft.corners.emplace()) corner = words.point();
         }},
        {"scale", [](Words& words, Draft& draft) { draft.scale = words.number(); }},
        {"turn", [](Words& words, Draft& draft) { draft.turn = words.number(); }},
        {"mirror",
         [](Words& words, Draft& draft) {
           const std::string axis = words.text();
           if (axis != "x" && axis != "y") throw std::runtime_error("mirror x or y");
           (axis == "x" ? draft.position.image.mirror_x : draft.position.image.mirror_y) = true;
         }},
        {"brightness", [](Words& words, Draft& draft) { draft.position.image.brightness = words.number(); }},
        {"contrast", [](Words& words, Draft& draft) { draft.position.image.contrast = words.number(); }},
        {"saturation", [](Words& words, Draft& draft) { draft.position.image.saturation = words.number(); }},
        {"hue", [](Words& words, Draft& draft) { draft.position.image.hue = words.number(); }},
        {"alpha", [](Words& words, Draft& draft) { draft.position.image.alpha = words.number(); }},
        {"plane",
         [](Words& words, Draft& draft) { draft.position.plane_index = static_cast<int>(words.number()); }},
        {"level", [](Words& words, Draft& draft) { draft.level = static_cast<int>(words.number()); }},
        {"behind", [](Words&, Draft& draft) { draft.behind = true; }},
        {"in",
         [](Words& words, Draft& draft) {
           draft.place.dyn_obj_id = words.text();
           while (const auto state = words.number_if_any())
             draft.shown_states.push_back(static_cast<int>(*state));
         }},
        {"keys",
         [](Words& words, Draft& draft) {
           std::istringstream keys(words.text());
           for (std::string key; std::getline(keys, key, ',');) draft.place.keys.add(key);
         }},
        {"shadow",
         [](Words& words, Draft& draft) {
           draft.place.shadow_name = words.text();
           const Point offset = words.point();
           draft.place.shadow_offset = {offset.x, offset.y};
         }},
        {"score",
         [](Words& words, Draft& draft) { draft.place.score_group = static_cast<int>(words.number()); }},
        {"lit", [](Words&, Draft& draft) { draft.place.light = true; }},
        {"sometimes", [](Words&, Draft& draft) { draft.place.everpresent = false; }},
    };
    const std::string word = words.text();
    const auto reader = readers.find(word);
    if (reader == readers.end()) throw std::runtime_error("\"" + word + "\" says nothing about a place");
    reader->second(words, draft);
  }

  Place make_place(const std::string& obj_name, Draft draft) {
    const ObjsDataManager& catalogue = objs_data_.data();
    Place& place = draft.place;
    PlacePosition& position = draft.position;
    ImageParams image;
    if (obj_name != "*") {
      if (!catalogue.exist(obj_name)) throw std::runtime_error("there is no object " + obj_name);
      place.obj_name = obj_name;
      image = objs_data_.image_params(catalogue.presentation_name(obj_name));
    }
    if (!place.shadow_name.empty() && !catalogue.shadow_exists(place.shadow_name)) {
      throw std::runtime_error("there is no shadow " + place.shadow_name);
    }
    const int num_planes = static_cast<int>(marking_.description().planes.size());
    if (position.plane_index < 0 || position.plane_index >= num_planes) {
      throw std::runtime_error("there is no plane " + std::to_string(position.plane_index));
    }

    position.visible = true;
    position.level = draft.level ? *draft.level : draft.behind ? next_behind_++ : next_level_++;
    lay_out(position, image, draft);
    place.m_positions = {position};
    if (!place.dyn_obj_id.empty()) put_into_dyn_obj(place, draft.shown_states);
    place.index = marking_.take_next_id();
    return place;
  }

  static void lay_out(PlacePosition& position, const ImageParams& image, const Draft& draft) {
    PlaceQuad& quad = position.image;
    quad.set_dimensions(image.size, image.pivot);
    if (draft.corners) {
      const Perspective perspective(*draft.corners);
      position.position = perspective({image.pivot.x, image.pivot.y});
      for (std::size_t i = 0; i < quad.corners.size(); ++i) {
        quad.corners[i] = Point{} + ((*draft.corners)[i] - position.position);
      }
    }
    if (!quad.set_angle(draft.turn / 180 * std::numbers::pi_v<float>) || !quad.set_scale(draft.scale)) {
      throw std::runtime_error("its corners can't be turned or scaled like that");
    }
  }

  void put_into_dyn_obj(Place& place, std::vector<int> shown_states) const {
    const DynObjInfo* holder = marking_.find_dyn_obj(place.dyn_obj_id);
    if (!holder) throw std::runtime_error("there is no dynamic object " + place.dyn_obj_id);
    const int num_states = static_cast<int>(holder->states.size());
    for (const int state : shown_states) {
      if (state < 0 || state >= num_states) {
        throw std::runtime_error(place.dyn_obj_id + " has no state " + std::to_string(state));
      }
    }
    place.link_dyn_obj(place.dyn_obj_id, holder->states.size());
    const Point described = holder->states[shown_states.empty() ? 0 : shown_states.front()].position.position;
    for (int state = 0; state < num_states; ++state) {
      PlacePosition& position = place.m_positions[state];
      position.position = position.position + (holder->states[state].position.position - described);
      position.visible = shown_states.empty() || std::ranges::count(shown_states, state) != 0;
    }
  }

  const ObjsDataReader& objs_data_;
  LevelMarking& marking_;
  Draft defaults_;
  // The dynamic objects have the levels from 0 on.
  int next_behind_ = -10000;
  int next_level_ = 10000;
};

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2) {
    std::cerr << "mark_level LEVEL: writes LEVEL.dat from LEVEL.places\n";
    return 2;
  }
  try {
    const std::string level = argv[1];
    ObjsDataReader objs_data;
    objs_data.read(false);
    objs_data.read_level_objs(level);
    LevelMarking marking(level, read_level_description(objs_data, level));
    PlacesList(objs_data, marking).read(level + ".places");
    marking.save_marking();
    std::cout << level << ".dat: " << marking.places().size() << " places\n";
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
