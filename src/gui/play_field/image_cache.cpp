/*
 * Three maps, for files, objects and shadows, fill on demand through one helper. A failed load is
 * stored as null, so it isn't tried again until its entry is gone.
 */
#include "gui/play_field/image_cache.h"

#include "lib/log.h"
#include "logic/objs_data/objs_data_reader.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

template <class Images, class Load>
Plim::SharedImageRef find_or_load(Images& images, const std::string& name, Load load) {
  // The null goes in before load() runs. If load() throws, it stays there and later calls return
  // it.
  const auto [entry, is_new] = images.try_emplace(name);
  if (is_new) entry->second = load();
  return entry->second;
}

}  // namespace

Plim::SharedImageRef ImageCache::image(const std::string& path) {
  return find_or_load(images_, path, [&] {
    auto image = vantel::skin().image_ptr(path, true);
    if (!image) expectation_failed(("Could not load image: " + path).c_str());
    return image;
  });
}

Plim::SharedImageRef ImageCache::animation(const std::string& path, int rows) {
  auto picture = image(path);
  // The grid is set on the shared picture itself, so whoever got it from image() sees the rows
  // too, and a later call with another count changes them for all.
  if (picture) picture->SetGrid(rows, 1);
  return picture;
}

Plim::SharedImageRef ImageCache::obj_image(const std::string& presentation) {
  return find_or_load(obj_images_, presentation, [&]() -> Plim::SharedImageRef {
    if (!objs_data_) return nullptr;
    auto image = objs_data_->load_image(presentation, true);
    const auto data = objs_data_->data().presentation_data(presentation);
    if (image && data) image->SetGrid(static_cast<int>(data->num_rows), 1);
    return image;
  });
}

Plim::SharedImageRef ImageCache::shadow_image(const std::string& shadow) {
  return find_or_load(shadow_images_, shadow,
                      [&] { return objs_data_ ? objs_data_->load_shadow_image(shadow, true) : nullptr; });
}

void ImageCache::unload(const std::string& path) {
  const std::size_t n = images_.erase(path);
  // A path that was never asked for fails this check; one whose load failed still has an entry and
  // passes.
  ZARNO_EXPECT(n == 1);
}

void ImageCache::clear() {
  for (Images* const images : {&images_, &obj_images_, &shadow_images_}) images->clear();
}

}  // namespace zarno::game::gui
