/*
 * Prepares a catalogue picture once for one place, so that drawing and hit tests later only read
 * the result. The constructor loads the picture, recolours and mirrors it, shrinks it if the place
 * is small and lays it on the quad. From the finished image it then takes the box of visible
 * pixels and the offset of the junction. Points are mapped from the size of the loaded picture, so
 * the shrinking in between doesn't shift them.
 */
#include "gui/play_field/objs/placed_picture.h"

#include <algorithm>
#include <utility>

#include "gui/play_field/objs/lay_on_quad.h"
#include "gui/play_field/objs/recolor.h"
#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::gui {
namespace {

using Image = std::shared_ptr<const Plim::MemoryImage>;

// Laying a picture looks at all its pixels, so a much smaller one will do where the place is small.
Image shrunk(Image image, const logic::PlaceQuad& place) {
  const auto [width, height] = place.box().dimensions();
  // The larger ratio wins, so that neither side gets smaller than the box needs: 400 x 200 in a
  // box of 100 x 80 gives 0.4, hence 160 x 80.
  const float scale = std::max(width / static_cast<float>(image->PixelWidth()),
                               height / static_cast<float>(image->PixelHeight()));
  // A saving under a twentieth isn't worth a blurring copy. Written with a negation so that a
  // scale that is not a number also keeps the image.
  if (!(scale < 0.95f)) return image;
  const auto scaled = [&](int size) { return static_cast<int>(static_cast<float>(size) * scale + 0.5f); };
  auto smaller =
      std::make_shared<Plim::MemoryImage>(scaled(image->PixelWidth()), scaled(image->PixelHeight()));
  smaller->CopyStretched(*image, smaller->Bounds(), image->Bounds(), smaller->Bounds());
  return smaller;
}

}  // namespace

// The picture is loaded by the member presentation_, as the parameter has been moved from by then;
// the order of the members in the class matters here. The threshold is scaled like the pixels in
// recolor: at a place alpha of -0.5, a limit of 40 becomes 20. The cap at 255 keeps full pixels
// visible.
PlacedPicture::PlacedPicture(const logic::ObjsDataReader& objs_data, std::string presentation,
                             const logic::PlaceQuad& place, float visible_alpha)
    : presentation_(std::move(presentation)),
      place_(place),
      source_(objs_data.load_image(presentation_)),
      visible_alpha_(std::min((place.alpha + 1) * visible_alpha, 255.0f)) {
  // image_ stays null, and is_visible answers false for every point.
  if (!source_ || source_->Bounds().IsEmpty()) return;
  revision_ = *source_->PixelRevision();
  image_ = lay_on_quad(shrunk(recolor(source_, place), place), place);
  visible_box_ = find_visible_box();
  const math::Point2<float> junction = objs_data.data().presentation_data(presentation_)->junction_point;
  // The junction is laid without mirroring, so a mirrored place keeps it at the same spot of the
  // quad.
  offset_ = lay(junction) - math::Point2<float>{};
}

// Needs a loaded picture. The image was mirrored before it was laid, so the point is too: in a
// picture 100 wide, x = 30 becomes 70.
math::Point2<float> PlacedPicture::map_point(math::Point2<float> point) const {
  if (place_.mirror_x) point.x = static_cast<float>(source_->PixelWidth()) - point.x;
  if (place_.mirror_y) point.y = static_cast<float>(source_->PixelHeight()) - point.y;
  return lay(point);
}

math::Point2<float> PlacedPicture::lay(math::Point2<float> point) const {
  const auto width = static_cast<float>(source_->PixelWidth());
  const auto height = static_cast<float>(source_->PixelHeight());
  const math::Rect2<float> box = place_.box();
  // The place gets the point as a fraction of the picture. The image begins at the corner of the
  // box, hence the subtraction.
  return place_.map_point({point.x / width, point.y / height}, width, height) -
         math::Vector2<float>{box.left, box.top};
}

bool PlacedPicture::is_visible(int x, int y) const {
  // The bounds are checked before the pixel is read; alpha is the top byte.
  return image_ && image_->Bounds().Contains(x, y) &&
         static_cast<float>(std::as_const(*image_).PixelBits()[y * image_->PixelWidth() + x] >> 24) >=
             visible_alpha_;
}

math::Rect2<int> PlacedPicture::find_visible_box() const {
  const int width = image_->PixelWidth(), height = image_->PixelHeight();
  const auto row_is_clear = [&](int y) {
    for (int x = 0; x < width; ++x) {
      if (is_visible(x, y)) return false;
    }
    return true;
  };
  const auto column_is_clear = [&](int x) {
    for (int y = 0; y < height; ++y) {
      if (is_visible(x, y)) return false;
    }
    return true;
  };
  // Right and bottom lie one past the last pixel, so the tests look at right - 1 and bottom - 1.
  // With nothing visible, left and top run to the far edges and the other two loops don't start.
  math::Rect2<int> box{0, 0, width, height};
  while (box.left < width && column_is_clear(box.left)) ++box.left;
  while (box.top < height && row_is_clear(box.top)) ++box.top;
  while (box.right > box.left && column_is_clear(box.right - 1)) --box.right;
  while (box.bottom > box.top && row_is_clear(box.bottom - 1)) --box.bottom;
  return box;
}

}  // namespace zarno::game::gui
