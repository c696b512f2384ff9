#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "framework/memory_image.h"
#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

struct PresentationData;

// A piece that a level's designer paints out of an object's picture to make an object of its own, such as the
// one pear of a still life. While he paints it is as large as that picture, otherwise no larger than what was
// painted.
class MaskData : public io::Object {
 public:
  enum class Stroke { paint, erase };

  MaskData() = default;
  // Both points lie in the level: where the new object stands, and the picture's top left corner.
  MaskData(std::string name, math::Point2<float> junction, std::string image_name,
           math::Point2<float> origin);

  const std::string& name() const { return name_; }
  const std::string& image_name() const { return image_name_; }  // of the picture that it cuts
  math::Point2<float> origin() const { return origin_; }
  // Its own picture; none until it is attached.
  const std::shared_ptr<Plim::MemoryImage>& image() const { return image_; }

  // Cuts the picture, which the presentation then shows. False, and it stays as it is, when the picture is
  // missing or too small.
  bool attach(std::shared_ptr<PresentationData> presentation, std::shared_ptr<const Plim::Image> base);

  void crop();
  void expand();
  // Gives the pixel under a point of the level at least this alpha, or at most.
  void paint(math::Point2<int> point, std::uint8_t alpha, Stroke stroke);

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  Plim::Rect painted_area() const;
  std::vector<std::uint8_t> bytes_in(const Plim::Rect& area) const;
  void cut(const Plim::Rect& area);

  std::string name_;
  math::Point2<float> junction_;
  std::string image_name_;
  math::Point2<float> origin_;
  math::Dimensions2<std::int32_t> full_size_;  // of the picture that it cuts
  Plim::Rect area_;                            // the part of it that the bytes are for
  std::vector<std::uint8_t> bytes_;            // the alpha of each pixel

  std::shared_ptr<PresentationData> presentation_;
  std::shared_ptr<const Plim::Image> base_;
  std::shared_ptr<Plim::MemoryImage> image_;
};

}  // namespace zarno::game::logic
