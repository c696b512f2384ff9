// Writes a level's marking, "LEVEL.dat", from the list of its places, "LEVEL.places":
//
//   mark_level data/logic/levels/attic
//
// It runs in the folder that holds the game's `data`. What a list of places says is explained in
// data/README.md.

#include <algorithm>
#include <array>
#include <iostream>
#include <map>
#include <numbers>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "logic/level_files/level_marking.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/places/perspective.h"
#include "platform/files.h"
#include "platform/text.h"

namespace {

using namespace zarno;
using namespace zarno::game::logic;
using Point = math::Point2<float>;
using Corners = std::array<Point, 4>;

// The words of a line that are still to be read.
class Words {
 public:
  // A '#' starts a remark that runs to the end of the line; without one the whole line is taken.
  // The first word is read at once, so empty() is right from the start.
  explicit Words(const std::string& line) : stream_(line.substr(0, line.find('#'))) { advance(); }

  bool empty() const { return next_.empty(); }
  std::string text() {
    if (empty()) throw std::runtime_error("something is missing at the end");
    std::string word = next_;
    advance();
    return word;
  }
  // A word that isn't a number stays where it is for the next reader. That is how a list of states
  // ends: in "in chest 0 2 scale 1.5" the states are 0 and 2, and "scale" is read as the next
  // word.
  template <class Number>
  std::optional<Number> number_if_any() {
    const auto number = platform::parse_number<Number>(next_);
    if (number) advance();
    return number;
  }
  template <class Number = float>
  Number number() {
    const auto number = number_if_any<Number>();
    if (!number)
      throw std::runtime_error("a number is missing " + (empty() ? "at the end" : "before " + next_));
    return *number;
  }
  Point point() {
    const float x = number();
    return {x, number()};
  }

 private:
  void advance() {
    // At the end of the line >> leaves its target untouched. Without the clear, the last word
    // would be handed out again and again and empty() would never be true.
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
  // Of several statements on a line the last one counts: "at" drops the corners, and "box" or
  // "corners" go before a point in lay_out.
  std::optional<Point> point;
  std::optional<Corners> corners;  // on the plane, instead of the point
  float scale = 1;
  // In degrees.
  float turn = 0;
  bool behind = false;
  // Empty means every state of the dynamic object.
  std::vector<int> shown_states;
};

// Clockwise, with none inside the others.
bool go_round(const Corners& corners) {
  // The cross product of each side with the next must be positive, which with y pointing down
  // means a turn to the right. The sides (1, 0) and (0, 1) give 1 and pass; in the opposite order
  // they give -1 and fail. Equal neighbours or three corners in a line give 0 and fail too.
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const auto side = corners[(i + 1) % 4] - corners[i];
    const auto next_side = corners[(i + 2) % 4] - corners[(i + 1) % 4];
    if (side.x * next_side.y <= side.y * next_side.x) return false;
  }
  return true;
}

// Turns each line that names an object, or "*", into one place. "set" lines change the defaults of
// the lines after them, and "dynamic" lines raise levels in a copy of the marking's dynamic
// objects. The marking receives the places and that copy only when the whole list has been read.
// An instance reads one list, since read moves the copy away.
class PlacesList {
 public:
  PlacesList(const ObjsDataReader& objs_data, LevelMarking& marking)
      : objs_data_(objs_data), marking_(marking), dyn_objs_(marking.dyn_objs()) {
    defaults_.position.plane_index = 0;
  }

  void read(const std::string& file_name) {
    const auto text = platform::read_file(file_name);
    if (!text) throw std::runtime_error("Can't open " + file_name);
    std::istringstream file(*text);
    std::list<Place> places;
    std::string line;
    // Blank lines and remarks are counted too, so the number in an error message is the one an
    // editor shows.
    for (int number = 1; std::getline(file, line); ++number) {
      try {
        Words words(line);
        if (words.empty()) continue;
        const std::string obj_name = words.text();
        // "dynamic" and "set" are taken as commands before the catalogue is asked, so an object of
        // either name can't be placed.
        if (obj_name == "dynamic") {
          bring_forward(words);
          continue;
        }
        Draft draft = defaults_;
        while (!words.empty()) read_word(words, draft);
        if (obj_name == "set") {
          // The draft began as a copy of the old defaults, so "set" lines add up: "set scale 2"
          // and then "set plane 1" leave both in force. Words such as "behind", "lit" and "mirror"
          // have no opposite and hold to the end of the list. Plane and shadow names are checked
          // only when a place uses them.
          defaults_ = draft;
        } else {
          places.push_back(make_place(obj_name, std::move(draft)));
        }
      } catch (const std::exception& error) {
        throw std::runtime_error(file_name + ":" + std::to_string(number) + ": " + error.what());
      }
    }
    marking_.set_places(std::move(places));
    marking_.set_dyn_objs(std::move(dyn_objs_));
  }

 private:
  using Reader = void (*)(Words& words, Draft& draft);

  // Stops at the first word that isn't a whole number, or at the end of the line. The result may
  // be empty, which callers take as all states.
  static std::vector<int> read_states(Words& words) {
    std::vector<int> states;
    while (const auto state = words.number_if_any<int>()) states.push_back(*state);
    return states;
  }

  static void read_word(Words& words, Draft& draft) {
    // Built once, at the first call. The lambdas capture nothing, so they fit into plain function
    // pointers and work only on what they are given.
    static const std::map<std::string, Reader> readers = {
        {"at",
         [](Words& words, Draft& draft) {
           draft.point = words.point();
           // A box from a "set" line would otherwise win over this point.
           draft.corners.reset();
         }},
        {"box",
         [](Words& words, Draft& draft) {
           // Start and size are read in this order. "box 10 20 30 40" gives the corners (10, 20),
           // (40, 20), (40, 60) and (10, 60).
           const Point start = words.point(), size = words.point();
           const float right = start.x + size.x, bottom = start.y + size.y;
           draft.corners = {start, {right, start.y}, {right, bottom}, {start.x, bottom}};
         }},
        {"corners",
         [](Words& words, Draft& draft) {
           // Expected in the same order as those of "box", beginning with the image's top left
           // corner.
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
        {"plane", [](Words& words, Draft& draft) { draft.position.plane_index = words.number<int>(); }},
        {"behind", [](Words&, Draft& draft) { draft.behind = true; }},
        {"in",
         [](Words& words, Draft& draft) {
           draft.place.dyn_obj_id = words.text();
           draft.shown_states = read_states(words);
         }},
        {"keys",
         [](Words& words, Draft& draft) {
           std::istringstream keys(words.text());
           // Keys are one word with commas and no spaces, such as "a,b". They join the keys that a
           // "set" line has given.
           for (std::string key; std::getline(keys, key, ',');) draft.place.keys.add(key);
         }},
        {"shadow",
         [](Words& words, Draft& draft) {
           draft.place.shadow_name = words.text();
           const Point offset = words.point();
           draft.place.shadow_offset = {offset.x, offset.y};
         }},
        {"score", [](Words& words, Draft& draft) { draft.place.score_group = words.number<int>(); }},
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
    // For "*" the place gets no object name, and the layout works with the default image values.
    ImageParams image;
    if (obj_name != "*") {
      if (!catalogue.exist(obj_name)) throw std::runtime_error("there is no object " + obj_name);
      place.obj_name = obj_name;
      image = objs_data_.image_params(catalogue.presentation_name(obj_name));
    }
    if (!place.shadow_name.empty() && !catalogue.shadow_exists(place.shadow_name)) {
      throw std::runtime_error("there is no shadow " + place.shadow_name);
    }
    // Checked for each place, as the plane may come from the line itself or from the defaults.
    const int num_planes = static_cast<int>(marking_.description().planes.size());
    if (position.plane_index < 0 || position.plane_index >= num_planes) {
      throw std::runtime_error("there is no plane " + std::to_string(position.plane_index));
    }

    position.visible = true;
    lay_out(position, image, draft);
    place.positions = {position};
    // Must come before the levels are given out, because it may turn the single position into one
    // for each state.
    if (!place.dyn_obj_id.empty()) put_into_dyn_obj(place, draft.shown_states);
    for (PlacePosition& shown : place.positions) {
      // Every position gets a level of its own, so a place in a dynamic object with three states
      // uses up three. Later lines lie in front of earlier ones, also among those that are behind.
      shown.level = draft.behind ? next_behind_++ : next_level_++;
    }
    place.index = marking_.take_next_id();
    return place;
  }

  // Sets the position and the image's corners relative to it, then turns and scales both image and
  // shadow. Corners take precedence over a point.
  static void lay_out(PlacePosition& position, const ImageParams& image, const Draft& draft) {
    PlaceQuad& quad = position.image;
    quad.set_dimensions(image.size, image.pivot);
    if (!draft.corners) {
      if (!draft.point) throw std::runtime_error("it doesn't say where the place is");
      position.position = *draft.point;
    } else {
      if (!go_round(*draft.corners)) throw std::runtime_error("its corners don't go round");
      const Perspective perspective(*draft.corners);
      // The place's position is where the image's pivot falls once the image is stretched over the
      // four corners.
      position.position = perspective({image.pivot.x, image.pivot.y});
      for (std::size_t i = 0; i < quad.corners.size(); ++i) {
        // For "box 10 20 30 40" with the pivot in the middle, the position is (25, 40) and the
        // first corner becomes (-15, -20).
        quad.corners[i] = Point{} + ((*draft.corners)[i] - position.position);
      }
    }
    for (PlaceQuad* const turned : {&quad, &position.shadow}) {
      // Converts degrees to radians, so 90 becomes about 1.57. Either setter can refuse, and then
      // the whole line is rejected.
      if (!turned->set_angle(draft.turn / 180 * std::numbers::pi_v<float>) ||
          !turned->set_scale(draft.scale)) {
        throw std::runtime_error("its corners can't be turned or scaled like that");
      }
    }
  }

  // What the description says about the object; it must have the states.
  const DynObjInfo& find_dyn_obj(const std::string& id, const std::vector<int>& states) const {
    // Looks in the marking and not in dyn_objs_, whose levels may have changed. The reference
    // returned belongs to the marking.
    const DynObjInfo* const info = marking_.find_dyn_obj(id);
    if (!info) throw std::runtime_error("there is no dynamic object " + id);
    for (const int state : states) {
      if (state < 0 || state >= static_cast<int>(info->states.size())) {
        throw std::runtime_error(id + " has no state " + std::to_string(state));
      }
    }
    return *info;
  }

  // In front of everything that the list has named so far.
  void bring_forward(Words& words) {
    const std::string id = words.text();
    const std::vector<int> states = read_states(words);
    if (!words.empty()) throw std::runtime_error("only numbers of states may stand here");
    // Called for its checks alone, so that a wrong id or state is reported instead of passing
    // without effect.
    find_dyn_obj(id, states);
    for (DynObjInfo& info : dyn_objs_) {
      // The id stands in the loop's condition, so the states of other objects are skipped at once.
      for (std::size_t i = 0; info.id == id && i < info.states.size(); ++i) {
        const bool is_meant = states.empty() || std::ranges::count(states, static_cast<int>(i)) != 0;
        // Takes levels from the same counter as the places, so what a later line puts in front
        // covers this object. "dynamic chest 1" raises state 1 alone; without numbers all states
        // are raised.
        if (is_meant) info.states[i].position.level = next_level_++;
      }
    }
  }

  // Gives the place a position for each state, so that it moves along with its holder. States that
  // aren't listed get a position too, but an invisible one.
  void put_into_dyn_obj(Place& place, const std::vector<int>& shown_states) const {
    const DynObjInfo& holder = find_dyn_obj(place.dyn_obj_id, shown_states);
    place.link_dyn_obj(place.dyn_obj_id, holder.states.size());
    // The list gives the point as it is in the first state named, or in state 0. If the holder
    // stands at (100, 50) in state 0 and at (130, 50) in state 1, a place at (110, 60) without
    // listed states moves to (140, 60) in state 1.
    const Point described = holder.states[shown_states.empty() ? 0 : shown_states.front()].position.position;
    for (int state = 0; state < static_cast<int>(holder.states.size()); ++state) {
      PlacePosition& position = place.positions[state];
      position.position = position.position + (holder.states[state].position.position - described);
      position.visible = shown_states.empty() || std::ranges::count(shown_states, state) != 0;
    }
  }

  const ObjsDataReader& objs_data_;
  LevelMarking& marking_;
  std::vector<DynObjInfo> dyn_objs_;
  Draft defaults_;
  // Dynamic objects that the list doesn't bring forward have the levels from 0 on.
  int next_behind_ = -10000;
  // Starts far above the dynamic objects' own levels, as next_behind_ starts far below them, so
  // the two counters leave room for these in between.
  int next_level_ = 10000;
};

}  // namespace

// Returns 2 for a wrong call, 1 when something fails with an exception, and 0 when the marking has
// been saved.
int main(int argc, char** argv) {
  if (argc != 2) {
    std::cerr << "mark_level LEVEL: writes LEVEL.dat from LEVEL.places\n";
    return 2;
  }
  try {
    const std::string level = argv[1];
    ObjsDataReader objs_data;
    objs_data.read(false);
    // The description must be read first: the list is checked against its planes and dynamic
    // objects.
    LevelMarking marking(level, read_level_description(objs_data, level));
    PlacesList(objs_data, marking).read(level + ".places");
    // Reached only when the whole list was read without an error, so a mistake in it stops the run
    // before anything is saved.
    marking.save_marking();
    std::cout << level << ".dat: " << marking.places().size() << " places\n";
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
