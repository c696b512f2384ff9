// The pictures of the catalogue's entries, and the objects that are painted out of them.

#include <utility>

#include "lib/log.h"
#include "logic/config.h"
#include "logic/objs_data/contour.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/objs_data/stored_table.h"
#include "platform/files.h"

namespace zarno::game::logic {
namespace {

using Representation = PresentationData::Representation;

// Both the reading and the saving of masks use this path, so a saved table is the one that the
// next read finds.
const std::string mask_data_file = "data/logic/objects/mask_data.dat";

// The picture's file may have become one of another format.
std::string image_path(const std::string& folder, const std::string& name) {
  std::string path = config::objects_images_folder.value() + "/" + folder + name;
  // Only a dot in the fourth place from the end counts: "lamp.png" becomes "lamp", while
  // "lamp.jpeg" stays whole.
  if (path.size() >= 4 && path[path.size() - 4] == '.') path.resize(path.size() - 4);
  return path;
}

}  // namespace

Plim::SharedImageRef ObjsDataReader::load_image(const std::string& presentation, bool no_cache) const {
  // A mask comes before a picture file of the same name, and no_cache has no bearing on it.
  if (const auto mask = this->mask(presentation)) return mask->image();
  const std::string path = image_path("", presentation);
  Plim::SharedImageRef image = images_->image_ptr(path, no_cache);
  if (!image) expectation_failed(("Could not load image: " + path).c_str());
  return image;
}

// Unlike load_image, this takes the name with its ending as it stands and hands a missing picture
// to the caller as null, without a report.
Plim::SharedImageRef ObjsDataReader::load_shadow_image(const std::string& shadow, bool no_cache) const {
  return images_->image_ptr(config::objects_images_folder.value() + "/shadows/" + shadow, no_cache);
}

ImageParams ObjsDataReader::image_params(const std::string& presentation) const {
  const auto data = data_.presentation_data(presentation);
  if (!data) expectation_failed(("presentation_exists(" + presentation + ")").c_str());
  const Plim::SharedImageRef image = data ? load_image(presentation) : nullptr;
  // Leaves before the size below is used as a divisor.
  if (!image || image->Bounds().IsEmpty()) return {};
  const math::Dimensions2 size{static_cast<float>(image->CellWidth()),
                               static_cast<float>(image->CellHeight())};
  // The junction point turns from pixels into a share of one cell: (32, 24) in a cell of 64 by 96
  // gives (0.5, 0.25).
  return {size, {data->junction_point.x / size.width, data->junction_point.y / size.height}};
}

Plim::SharedImageRef ObjsDataReader::image_representation(const std::string& presentation,
                                                          Representation representation, bool no_cache) {
  if (representation != Representation::contour) {
    const bool is_icon = representation == Representation::icon;
    return images_->image_ptr(
        image_path(is_icon ? "Representations/Icons/" : "Representations/Parts/", presentation), no_cache);
  }
  // Held while the contour is made, too, so that two threads asking for the same one don't both do
  // the work. Icons and parts don't touch contours_ and have returned before.
  const std::lock_guard lock(contours_mutex_);
  if (const auto contour = contours_.find(presentation); contour != contours_.end()) return contour->second;
  const Plim::SharedImageRef image = load_image(presentation);
  if (!image) return nullptr;
  auto contour = create_contour(*image, {}, images_->visible_pixel_alpha());
  // With no_cache a new contour isn't kept, but one that was kept earlier has already been
  // returned above.
  if (!no_cache) contours_[presentation] = contour;
  return contour;
}

bool ObjsDataReader::has_representation(const std::string& presentation, Representation representation) {
  // A contour can be drawn from the picture itself, so it counts as present without a look. The
  // others are loaded to find out, past the cache.
  return representation == Representation::contour ||
         image_representation(presentation, representation, true);
}

std::shared_ptr<MaskData> ObjsDataReader::mask(const std::string& name) const {
  const auto found = masks_.find(name);
  return found == masks_.end() ? nullptr : found->second;
}

std::string ObjsDataReader::unique_mask_name(const std::string& presentation) const {
  for (int i = 0;; ++i) {
    std::string name = "mask_" + presentation + "_" + std::to_string(i);
    // The name must be free in both places, because add_mask enters an object and a presentation
    // under it.
    if (!data_.exist(name) && !data_.presentation_exists(name)) return name;
  }
}

void ObjsDataReader::add_mask(const std::shared_ptr<MaskData>& mask) {
  const auto obj = std::make_shared<StaticObjData>();
  obj->name = obj->presentation = mask->name();
  data_.objs[mask->name()] = obj;
  PresentationData presentation;
  presentation.file_name = mask->name();
  // A mask that doesn't fit is only logged. It still goes into masks_ below, and so into the next
  // save.
  if (!mask->attach(store_presentation(std::move(presentation)), load_image(mask->image_name(), true))) {
    log_error("The mask " + mask->name() + " doesn't fit on the picture " + mask->image_name() + ".");
  }
  masks_[mask->name()] = mask;
}

void ObjsDataReader::crop_masks() {
  for (const auto& [name, mask] : masks_) mask->crop();
}

void ObjsDataReader::expand_masks() {
  for (const auto& [name, mask] : masks_) mask->expand();
}

void ObjsDataReader::read_mask_data() {
  std::map<std::string, std::shared_ptr<MaskData>> masks;
  // Read into a table of its own, since add_mask fills masks_ one by one. A damaged file gives an
  // empty table and false, which save_mask_data heeds.
  masks_file_read_ = read_table(mask_data_file, masks);
  masks_.clear();
  for (const auto& [name, mask] : masks) {
    if (mask) add_mask(mask);
  }
}

void ObjsDataReader::save_mask_data() {
  if (!masks_file_read_) {
    if (masks_.empty()) return;
    // What couldn't be read is kept under another name.
    if (platform::exists(mask_data_file) && platform::set_aside(mask_data_file).empty()) return;
    masks_file_read_ = true;
  }
  // Most games have none, and need no file for it.
  if (!masks_.empty() || platform::exists(mask_data_file)) save_table(mask_data_file, masks_);
}

}  // namespace zarno::game::logic
