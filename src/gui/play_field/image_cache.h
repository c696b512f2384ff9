#pragma once

#include <map>
#include <string>

#include "framework/shared_images.h"

namespace zarno::game::logic {
class ObjsDataReader;
}

namespace zarno::game::gui {

// Pictures that belong to whoever has the cache: each is loaded once and goes with it. One that is missing is
// reported once, and is none from then on. Belongs to the main thread.
class ImageCache {
 public:
  // Without a reader there are no pictures of objects.
  explicit ImageCache(const logic::ObjsDataReader* objs_data = nullptr) : objs_data_(objs_data) {}

  // Of a file, whose name may lack the extension.
  Plim::SharedImageRef image(const std::string& path);
  // The same with the frames of an animation as its rows.
  Plim::SharedImageRef animation(const std::string& path, int rows);
  // Of the catalogue, the frames of an animation as its rows.
  Plim::SharedImageRef obj_image(const std::string& presentation);
  Plim::SharedImageRef shadow_image(const std::string& shadow);
  // Of the files alone.
  bool contains(const std::string& path) const { return images_.contains(path); }
  void unload(const std::string& path);
  // The files have changed. Whoever has a picture keeps it.
  void clear();

 private:
  using Images = std::map<std::string, Plim::SharedImageRef>;

  const logic::ObjsDataReader* objs_data_;
  Images images_;
  Images obj_images_;
  Images shadow_images_;
};

}  // namespace zarno::game::gui
