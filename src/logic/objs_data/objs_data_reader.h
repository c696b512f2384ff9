#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "logic/objs_data/image_params.h"
#include "logic/objs_data/image_source.h"
#include "logic/objs_data/mask_data.h"
#include "logic/objs_data/objs_data_manager.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// Fills the catalogue from its files and finds the pictures of its entries. A level adds the objects that it
// alone has while it is being read.
//
// Pictures can be asked for from several threads, as long as none reads or paints meanwhile.
class ObjsDataReader {
 public:
  explicit ObjsDataReader(std::unique_ptr<ImageSource> images = std::make_unique<ImageFiles>());
  // Saves the masks if the tools of the level's designer are there.
  ~ObjsDataReader();

  const ObjsDataManager& data() const { return data_; }
  ObjsDataManager& data() { return data_; }

  // Reads all files, again if need be: what they no longer describe stays. Throws when one is missing or has
  // an error.
  void read(bool with_masks);
  // The objects of one level, whose path has no extension. Most levels have none.
  void read_level_objs(const std::string& level_path);

  // Reads the dynamic object that a level describes in the element; its name, empty when it has none. Its
  // pictures follow one by one, a picture for each state.
  std::string read_dynamic_obj(const vantel::XmlReader& level, const std::string& path);
  void add_presentation(const std::string& dynamic_obj, const vantel::XmlReader& level,
                        const std::string& path);

  // The pictures are found by the names of presentations and shadows. Missing ones are none.
  Plim::SharedImageRef load_image(const std::string& presentation, bool no_cache = false) const;
  Plim::SharedImageRef load_shadow_image(const std::string& shadow, bool no_cache = false) const;
  ImageParams image_params(const std::string& presentation) const;
  // As the tasks list shows it.
  Plim::SharedImageRef image_representation(const std::string& presentation,
                                            PresentationData::Representation representation,
                                            bool no_cache = false);
  bool has_representation(const std::string& presentation, PresentationData::Representation representation);

  // An object that was painted out of another, see MaskData.
  std::shared_ptr<MaskData> mask(const std::string& name) const;
  // A name for a new one.
  std::string unique_mask_name(const std::string& presentation) const;
  // Makes an object of it, in the catalogue too.
  void add_mask(const std::shared_ptr<MaskData>& mask);
  // Its object stays, without a picture.
  void remove_mask(const std::string& name) { masks_.erase(name); }
  void crop_masks();
  void expand_masks();
  void save_mask_data();

 private:
  void read_static_objs(const vantel::XmlReader& reader);
  void read_animated_objs(const vantel::XmlReader& reader);
  void read_compound_objs(const vantel::XmlReader& reader);
  void read_shadows(const vantel::XmlReader& reader);
  void read_mask_data();

  // Null when the element names no object.
  template <class Data>
  std::shared_ptr<Data> read_obj(const vantel::XmlReader& reader, const std::string& path);
  std::shared_ptr<PresentationData> store_presentation(PresentationData presentation);

  ObjsDataManager data_;
  std::unique_ptr<ImageSource> images_;
  std::map<std::string, float> scalings_;  // of junction points, by the picture
  std::map<std::string, std::shared_ptr<MaskData>> masks_;
  bool masks_file_read_ = false;  // whole

  std::mutex contours_mutex_;
  std::map<std::string, Plim::SharedImageRef> contours_;
};

}  // namespace zarno::game::logic
