/*
 * Without a skin, a picture asked for uncached is loaded anew, any other goes through the shared
 * images.
 */
#include "logic/objs_data/image_source.h"

#include "framework/image_lib.h"

namespace zarno::game::logic {

Plim::SharedImageRef ImageFiles::image_ptr(const std::string& path, bool no_cache) {
  return no_cache ? ImageLib::LoadPicture(path) : images_.Find(path);
}

}  // namespace zarno::game::logic
