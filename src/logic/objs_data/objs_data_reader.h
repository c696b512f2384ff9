#pragma once

#include <string>

#include "logic/objs_data/image_params.h"
#include "logic/objs_data/objs_data_manager.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// Fills the catalogue from its files and finds the pictures of its entries. A level adds the objects that it
// alone has while it is being read.
class ObjsDataReader {
 public:
  const ObjsDataManager& data() const { return data_; }
  ObjsDataManager& data() { return data_; }

  // Reads the dynamic object that a level describes in the element; its name, empty when it has none. Its
  // pictures follow one by one, a picture for each state.
  std::string read_dynamic_obj(const vantel::XmlReader& level, const std::string& path);
  std::string add_presentation(const std::string& dynamic_obj, const vantel::XmlReader& level,
                               const std::string& path);

  ImageParams image_params(const std::string& presentation) const;

 private:
  ObjsDataManager data_;
};

}  // namespace zarno::game::logic
