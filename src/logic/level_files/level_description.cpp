/*
 * Turns a level's hand-written XML into a LevelDescription, passing the objects and pictures it
 * names to the ObjsDataReader along the way. A DescriptionReader walks the numbered elements and
 * fills the description piece by piece. The dynamic objects are then copied for the windows, and
 * after that their levels are replaced by ranks. That order matters, because the copies need ranks
 * of their own. The catalogue has to read the level's own objects before the description is
 * walked, since the description refers to them by name.
 */
#include "logic/level_files/level_description.h"

#include <algorithm>
#include <initializer_list>
#include <memory>
#include <utility>

#include "lib/exception.h"
#include "lib/log.h"
#include "logic/necessary/necessary_objects.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/xml_values.h"

namespace zarno::game::logic {
namespace {

// An element of a numbered list: "level/window", 2 -> "level/window2".
std::string numbered(const std::string& path, int number) {
  return path + std::to_string(number);
}

bool exist(const vantel::XmlReader& reader, const std::string& path,
           std::initializer_list<std::string_view> keys) {
  // The keys are appended to the path as they are, so they bring their own leading slash. One
  // missing key makes the whole answer false.
  return std::ranges::all_of(keys,
                             [&](std::string_view key) { return reader.exists(path + std::string(key)); });
}

template <class Number = float>
math::Dimensions2<Number> read_dimensions(const vantel::XmlReader& reader, const std::string& key) {
  // The text is parsed as whole numbers even when the caller gets floats; the conversion comes
  // afterwards.
  const auto [width, height] = pair_from_text<math::Dimensions2<int>>(reader.text(key));
  return {static_cast<Number>(width), static_cast<Number>(height)};
}

// Reads one level, and adds to the catalogue what only this level has.
class DescriptionReader {
 public:
  // Only references are kept, so the catalogue, the level's path and the XML must outlive the
  // reader.
  DescriptionReader(ObjsDataReader& objs_data, const std::string& level, const vantel::XmlReader& reader)
      : objs_data_(objs_data), level_(level), reader_(reader) {}

  void read_play_params(LevelDescription& level) const {
    const auto add = [&](const std::string& path) {
      PlayParams play_params;
      // False means that there is no such element, which is what ends the numbered loop below.
      if (!play_params.load_xml(reader_, path)) return false;
      if (!play_params.necessary_objects->check_objs_data(objs_data_.data())) {
        throw_runtime_error("The level " + level_ + " asks for objects that don't exist, in " + path);
      }
      // Both lists grow together: entry i of play_params_paths is the path of entry i of
      // play_params. LevelMarking relies on this to find the same element again when it loads
      // places.
      level.play_params.push_back(std::move(play_params));
      level.play_params_paths.push_back(path);
      return true;
    };
    // The element without a number is optional, and its absence doesn't stop the numbered ones
    // from being read. Those start at 0 and end at the first gap: with play_params0 and
    // play_params2, the second is not reached.
    add("level/play_params");
    for (int i = 0; add(numbered("level/play_params", i)); ++i) {
    }
  }

  void read_windows_and_planes(LevelDescription& level) const {
    for (int i = 0;; ++i) {
      const std::string window = numbered("level/window", i);
      // Windows are counted from 0 without gaps, and one that lacks either attribute ends the
      // list.
      if (!exist(reader_, window, {"/@position", "/@dimensions"})) break;
      level.windows.push_back({point_from_text(reader_.text(window + "/@position")),
                               read_dimensions(reader_, window + "/@dimensions")});
    }
    for (int i = 0; reader_.exists(numbered("level/plane", i) + "/@dimensions"); ++i) {
      level.planes.push_back(read_dimensions(reader_, numbered("level/plane", i) + "/@dimensions"));
    }
  }

  void read_dyn_objs(LevelDescription& level) const {
    for (int i = 0; reader_.exists(numbered("level/dyn_obj", i) + "/@id"); ++i) {
      DynObjInfo info = read_dyn_obj(numbered("level/dyn_obj", i));
      // Skipping uses continue, so the objects after this one are still read. It also ensures that
      // back() below has a state to return.
      if (info.states.empty()) {
        log_error("The dynamic object " + info.id + " has no state and is left out.");
        continue;
      }
      // This is only logged; the object stays in the level.
      if (info.states.back().separate_window && !is_cyclic(info)) {
        log_error("The last state of " + info.id + " is a window that can't be closed.");
      }
      level.dyn_objs.push_back(std::move(info));
    }
  }

  int read_number(const std::string& key) const {
    // If the call returns, the missing number becomes 0 through the default below.
    if (!reader_.exists(key)) expectation_failed(("level_reader.exists(\"" + key + "\")").c_str());
    return reader_.get(key, 0);
  }

 private:
  DynObjInfo read_dyn_obj(const std::string& path) const {
    DynObjInfo info;
    info.id = reader_.text(path + "/@id");
    // The name is needed before the states are read, because read_state adds each presentation
    // under it.
    info.obj_name = objs_data_.read_dynamic_obj(reader_, path);
    info.locked = reader_.get(path + "/@locked", false);
    info.key_name = reader_.text(path + "/@key_name");
    // Type and id are taken together or not at all, so half a mini-game leaves both at their
    // defaults.
    if (exist(reader_, path, {"/mini_game/@type", "/mini_game/@id"})) {
      info.mini_game_type = reader_.text(path + "/mini_game/@type");
      info.mini_game_id = reader_.text(path + "/mini_game/@id");
    }
    for (int i = 0;; ++i) {
      const std::string state = numbered(path + "/state", i);
      if (!exist(reader_, state, {"/presentation/@file_name", "/@plane_index", "/@position", "/@level"}))
        break;
      info.states.push_back(read_state(info.obj_name, state));
    }
    return info;
  }

  bool is_cyclic(const DynObjInfo& info) const {
    const auto data =
        std::dynamic_pointer_cast<const DynamicObjData>(objs_data_.data().obj_data(info.obj_name));
    // An object whose data is absent or of another kind counts as cyclic, which keeps the message
    // about the last window from being logged for it.
    return !data || data->states_cyclic;
  }

  DynObjState read_state(const std::string& obj_name, const std::string& path) const {
    // This comes first because image_params is asked about the same presentation further down.
    objs_data_.add_presentation(obj_name, reader_, path + "/presentation");
    DynObjState state;
    state.presentation = reader_.text(path + "/presentation/@file_name");
    state.separate_window = reader_.get(path + "/@separate_window", false);
    state.movement.read_xml(reader_, path + "/movement");

    state.position.plane_index = reader_.get(path + "/@plane_index", 0);
    state.position.position = point_from_text(reader_.text(path + "/@position"));
    state.position.level = reader_.get(path + "/@level", 0);
    state.position.visible = true;
    // Size and pivot come from the picture's data; the XML gives only the position, plane and
    // level.
    const ImageParams image = objs_data_.image_params(state.presentation);
    state.position.image.set_dimensions(image.size, image.pivot);
    return state;
  }

  ObjsDataReader& objs_data_;
  const std::string& level_;
  const vantel::XmlReader& reader_;
};

// Every window shows all dynamic objects.
void repeat_for_windows(std::vector<DynObjInfo>& dyn_objs, int num_windows) {
  // The list is emptied first, so the copies can be pushed into it while the originals are walked.
  // Two objects and three windows give six entries, ordered by window. Without windows nothing
  // remains.
  const std::vector<DynObjInfo> described = std::exchange(dyn_objs, {});
  for (int window = 0; window < num_windows; ++window) {
    // Taken by value on purpose: the copy gets its window's number and is then moved into the
    // result.
    for (DynObjInfo info : described) {
      for (DynObjState& state : info.states) state.position.window_index = window;
      dyn_objs.push_back(std::move(info));
    }
  }
}

// The designer's numbers tell only what is nearer; here they become 0, 1, 2 ... over the whole level.
void rank_levels(std::vector<DynObjInfo>& dyn_objs) {
  // The pointers lead into the states themselves, so no vector may grow or shrink until the ranks
  // are written.
  std::vector<std::int32_t*> levels;
  for (DynObjInfo& info : dyn_objs) {
    for (DynObjState& state : info.states) levels.push_back(&state.position.level);
  }
  // Equal levels keep their order in the list. An object with levels 5 and 3, copied for two
  // windows, gives 5, 3, 5, 3, which becomes 2, 0, 3, 1.
  std::ranges::stable_sort(levels, {}, [](const std::int32_t* level) { return *level; });
  for (std::size_t i = 0; i < levels.size(); ++i) *levels[i] = static_cast<std::int32_t>(i);
}

}  // namespace

vantel::XmlReader read_level_xml(const std::string& level) {
  vantel::XmlReader xml;
  if (!xml.load(level + ".xml")) throw_runtime_error("Could not open: " + level + ".xml");
  return xml;
}

LevelDescription read_level_description(ObjsDataReader& objs_data, const std::string& level) {
  return read_level_description(objs_data, level, read_level_xml(level));
}

LevelDescription read_level_description(ObjsDataReader& objs_data, const std::string& level_path,
                                        const vantel::XmlReader& xml) {
  objs_data.read_level_objs(level_path);
  const DescriptionReader reader(objs_data, level_path, xml);
  LevelDescription level;
  reader.read_play_params(level);
  ZARNO_EXPECT(!level.play_params.empty());
  reader.read_windows_and_planes(level);
  reader.read_dyn_objs(level);
  repeat_for_windows(level.dyn_objs, static_cast<int>(level.windows.size()));
  rank_levels(level.dyn_objs);

  // "levels/attic" gives "attic". Without a separator, npos + 1 wraps to 0 and the whole path is
  // the name.
  const std::string name = level_path.substr(level_path.find_last_of("/\\") + 1);
  level.music_playlist = "data/music/" + name + ".txt";
  level.ambience = "data/sound/game/amb/" + name + ".xml";
  level.prize = reader.read_number("level/@prize");
  level.result_default = reader.read_number("level/results-default/@result_default");
  level.result_default_delta = reader.read_number("level/results-default/@result_default_delta");
  return level;
}

math::Dimensions2<int> load_level_window_size(const std::string& file_name) {
  vantel::XmlReader reader;
  if (reader.load(file_name) && exist(reader, "level/window0", {"/@position", "/@dimensions"})) {
    return read_dimensions<int>(reader, "level/window0/@dimensions");
  }
  expectation_failed("Could not load window size");
  return {};
}

}  // namespace zarno::game::logic
