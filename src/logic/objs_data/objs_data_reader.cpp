/*
 * Reads the XML files into the catalogue. The walks over objects go through obj0, obj1 and so on:
 * read_obj makes or refreshes the entry, then store_presentation does the same for its pictures.
 * Existing entries are changed in place, so pointers handed out earlier stay valid and show the
 * new values. Dynamic objects come from a level instead, first the object and then its pictures
 * one at a time. Scalings must be loaded before any picture is stored.
 */
#include "logic/objs_data/objs_data_reader.h"

#include <utility>

#include "lib/exception.h"
#include "lib/log.h"
#include "lib/xml/xml_reader.h"
#include "logic/config.h"
#include "logic/objs_data/stored_table.h"
#include "logic/xml_values.h"
#include "platform/files.h"

namespace zarno::game::logic {
namespace {

vantel::XmlReader open_xml(const std::string& file_name) {
  vantel::XmlReader reader;
  // Files opened here are required, so a failed load ends the whole reading. Entries read before
  // that stay in the catalogue.
  if (!reader.load(file_name)) throw_runtime_error("Cannot open" + file_name);
  return reader;
}

std::string numbered(const std::string& path, std::size_t number) {
  return path + std::to_string(number);
}

}  // namespace

ObjsDataReader::ObjsDataReader(std::unique_ptr<ImageSource> images) : images_(std::move(images)) {}

ObjsDataReader::~ObjsDataReader() {
  if (config::cheating.value()) save_mask_data();
}

void ObjsDataReader::read(bool with_masks) {
  contours_.clear();
  const std::string folder = config::objects_folder.value();
  // Has to come first, because store_presentation applies the scalings to the pictures that the
  // calls below read.
  read_table(folder + "/scalings.dat", scalings_);
  read_static_objs(open_xml(folder + "/Static.xml"));
  read_animated_objs(open_xml(folder + "/Animated.xml"));
  read_compound_objs(open_xml(folder + "/Compound.xml"));
  read_shadows(open_xml(config::objects_images_folder.value() + "/shadows/shadows.xml"));
  if (with_masks) read_mask_data();
}

void ObjsDataReader::read_level_objs(const std::string& level_path) {
  const std::string file_name = level_path + "_objs.xml";
  vantel::XmlReader reader;
  // A level without such a file is normal, so unlike in open_xml a failed load isn't an error. The
  // scalings from read apply to these pictures too.
  if (reader.load(file_name)) read_static_objs(reader);
}

template <class Data>
std::shared_ptr<Data> ObjsDataReader::read_obj(const vantel::XmlReader& reader, const std::string& path) {
  const std::string name(reader.text(path + "/name/@value"));
  // An element without a name ends the callers' loops, so a gap in the numbers hides the objects
  // after it.
  if (name.empty()) return nullptr;
  // A new name gets a null entry here, which is filled below. The reference lets that happen
  // without a second lookup.
  std::shared_ptr<ObjData>& entry = data_.objs[name];
  // Null for a new entry and also for one of another kind. The second case is logged and the entry
  // replaced; whoever holds the old object keeps it unchanged.
  auto obj = std::dynamic_pointer_cast<Data>(entry);
  if (!obj) {
    if (entry) log_error("There are objects of two kinds named " + name + ". The one read last counts.");
    entry = obj = std::make_shared<Data>();
  }
  obj->load_xml(reader, path);
  return obj;
}

void ObjsDataReader::read_static_objs(const vantel::XmlReader& reader) {
  for (int i = 0; read_obj<StaticObjData>(reader, numbered("obj", i)); ++i) {
    // The picture is stored under its own file name, apart from the object, which refers to it by
    // that name.
    store_presentation(read_presentation(reader, numbered("obj", i) + "/presentation"));
  }
}

void ObjsDataReader::read_animated_objs(const vantel::XmlReader& reader) {
  for (int i = 0; const auto obj = read_obj<AnimatedObjData>(reader, numbered("obj", i)); ++i) {
    // load_xml has just counted the states under the same path, so each index has its element.
    for (std::size_t j = 0; j < obj->states.list.size(); ++j) {
      const std::string state = numbered(numbered("obj", i) + "/AnimatedObj/state", j);
      store_presentation(read_presentation(reader, state + "/presentation"));
      // An animation is optional. When there is one, it is stored among the presentations like a
      // picture.
      if (reader.exists(state + "/animation/@file_name")) {
        store_presentation(read_presentation(reader, state + "/animation"));
      }
    }
  }
}

void ObjsDataReader::read_compound_objs(const vantel::XmlReader& reader) {
  for (int i = 0; const auto obj = read_obj<CompoundObjData>(reader, numbered("obj", i)); ++i) {
    const std::string path = numbered("obj", i) + "/CompoundObj";
    store_presentation(read_presentation(reader, path + "/presentation"));
    for (std::size_t j = 0; j < obj->states.size(); ++j) {
      // The parts' pictures are stored besides the one without parts, since presentation_names
      // lists both.
      store_presentation(read_presentation(reader, numbered(path + "/state", j) + "/presentation"));
    }
  }
}

void ObjsDataReader::read_shadows(const vantel::XmlReader& reader) {
  for (int i = 0; reader.exists(numbered("obj", i) + "/@file_name"); ++i) {
    const std::string path = numbered("obj", i);
    const std::string name(reader.text(path + "/@file_name"));
    std::shared_ptr<ShadowData>& shadow = data_.shadows[name];
    // A known shadow is kept and overwritten, so its holders see the new values.
    if (!shadow) shadow = std::make_shared<ShadowData>();
    shadow->file_name = name;
    shadow->junction_point = point_from_text(reader.text(path + "/@junction_point"));
    // Without the attribute the number stays what it was: the default of a new shadow, or the
    // value from an earlier reading.
    shadow->num_rows = reader.get(path + "/@num_rows", shadow->num_rows);
  }
}

std::string ObjsDataReader::read_dynamic_obj(const vantel::XmlReader& level, const std::string& path) {
  // This also empties the object's list of pictures, so it must be called before add_presentation,
  // and again before the pictures are read anew.
  const auto obj = read_obj<DynamicObjData>(level, path);
  return obj ? obj->name : std::string();
}

void ObjsDataReader::add_presentation(const std::string& dynamic_obj, const vantel::XmlReader& level,
                                      const std::string& path) {
  // Stored before the object is looked up, so the picture is in the catalogue even if the object
  // turns out to be missing.
  const auto presentation = store_presentation(read_presentation(level, path));
  const auto entry = data_.objs.find(dynamic_obj);
  // An object of another kind gives null here and is treated like a missing one.
  const auto obj =
      entry == data_.objs.end() ? nullptr : std::dynamic_pointer_cast<DynamicObjData>(entry->second);
  if (obj) {
    // The order of the calls is the order of the states.
    obj->presentations.push_back(presentation->file_name);
  } else {
    log_error("The picture " + presentation->file_name + " belongs to no dynamic object.");
  }
}

std::shared_ptr<PresentationData> ObjsDataReader::store_presentation(PresentationData presentation) {
  if (const auto scaling = scalings_.find(presentation.file_name); scaling != scalings_.end()) {
    // A junction at 40 with a scaling of 0.5 ends up at 20. The factor meets the value just read,
    // not the stored one, so reading again doesn't scale twice.
    presentation.junction_point.x *= scaling->second;
    presentation.junction_point.y *= scaling->second;
  }
  // Objects that name the same picture share one entry, and the values read last count. The key
  // must be taken before the presentation is moved from.
  std::shared_ptr<PresentationData>& entry = data_.presentations[presentation.file_name];
  if (!entry) entry = std::make_shared<PresentationData>();
  *entry = std::move(presentation);
  return entry;
}

}  // namespace zarno::game::logic
