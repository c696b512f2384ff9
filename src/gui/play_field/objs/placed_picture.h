#pragma once

#include <memory>
#include <string>

#include "framework/memory_image.h"
#include "lib/math/geometry.h"
#include "logic/places/place_quad.h"

namespace zarno::game::logic {
class ObjsDataReader;
}

namespace zarno::game::gui {

// A picture of the catalogue as one place shows it: recoloured, scaled, turned, laid into its corners. To
// make one takes a while, to draw it takes none.
class PlacedPicture {
 public:
  // The catalogue must have the presentation. Without a picture file there is nothing to draw. The player
  // sees pixels from the alpha on; where the place makes the picture denser or thinner, he sees the same
  // ones.
  PlacedPicture(const logic::ObjsDataReader& objs_data, std::string presentation,
                const logic::PlaceQuad& place, float visible_alpha);

  bool is_of(const std::string& presentation, const logic::PlaceQuad& place) const {
    return presentation_ == presentation && place_ == place;
  }
  // False once the level's designer has painted on the picture.
  bool is_up_to_date() const { return !source_ || *source_->PixelRevision() == revision_; }

  const std::shared_ptr<const Plim::MemoryImage>& image() const { return image_; }
  const logic::PlaceQuad& place() const { return place_; }
  // From the image's upper left corner to the point where the object stands.
  math::Vector2<float> offset() const { return offset_; }
  // From a pixel of the original picture to one of the image.
  math::Point2<float> map_point(math::Point2<float> point) const;

  // Of the image.
  float visible_alpha() const { return visible_alpha_; }
  bool is_visible(int x, int y) const;
  // The part of the image that has visible pixels. It begins at the far corner when none has.
  const math::Rect2<int>& visible_box() const { return visible_box_; }

 private:
  math::Point2<float> lay(math::Point2<float> point) const;
  math::Rect2<int> find_visible_box() const;

  std::string presentation_;
  logic::PlaceQuad place_;
  std::shared_ptr<const Plim::MemoryImage> source_;
  std::uint32_t revision_ = 0;
  std::shared_ptr<const Plim::MemoryImage> image_;
  math::Vector2<float> offset_;
  float visible_alpha_;
  math::Rect2<int> visible_box_;
};

}  // namespace zarno::game::gui
