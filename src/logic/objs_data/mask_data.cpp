/*
 * Cuts a piece out of a larger picture with one alpha byte per pixel. Bytes, area and image belong
 * together: cut replaces them in one go, and paint changes a byte and its pixel side by side. A
 * mask starts without a picture, whether new or loaded, and attach has to supply one before crop,
 * expand or paint have an effect. Saving needs no picture, since the bytes alone describe the
 * piece.
 */
#include "logic/objs_data/mask_data.h"

#include <algorithm>
#include <utility>

#include "lib/io/ostream.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

MaskData::MaskData(std::string name, math::Point2<float> junction, std::string image_name,
                   math::Point2<float> origin)
    : name_(std::move(name)), junction_(junction), image_name_(std::move(image_name)), origin_(origin) {}

bool MaskData::attach(std::shared_ptr<PresentationData> presentation,
                      std::shared_ptr<const Plim::Image> base) {
  // Checked before anything changes. A loaded area with x 30 and width 40 needs a picture at least
  // 70 wide, or cut would read past its rows. The presentation must not be null, because cut
  // writes to it.
  if (!base || area_.x + area_.width > base->CellWidth() || area_.y + area_.height > base->CellHeight()) {
    return false;
  }
  presentation_ = std::move(presentation);
  base_ = std::move(base);
  full_size_ = {base_->CellWidth(), base_->CellHeight()};
  crop();
  return true;
}

void MaskData::crop() {
  if (base_) cut(painted_area());
}

void MaskData::expand() {
  // The area grows to the whole picture so that paint can reach pixels outside the former crop;
  // they start with alpha 0.
  if (base_) cut({0, 0, full_size_.width, full_size_.height});
}

void MaskData::paint(math::Point2<int> point, std::uint8_t alpha, Stroke stroke) {
  // From the level to the picture, then to the area: with origin 100 and area x 15, level x 120 is
  // column 5.
  const int x = point.x - static_cast<int>(origin_.x) - area_.x;
  const int y = point.y - static_cast<int>(origin_.y) - area_.y;
  if (!image_ || !image_->Bounds().Contains(x, y)) return;
  const std::size_t index = static_cast<std::size_t>(y) * area_.width + x;
  std::uint8_t& byte = bytes_[index];
  // Painting never lowers an alpha and erasing never raises one, so overlapping soft strokes don't
  // undo each other.
  if (stroke == Stroke::paint ? alpha <= byte : alpha >= byte) return;
  byte = alpha;
  std::uint32_t& pixel = image_->PixelBits()[index];
  pixel = Plim::Color::FromPackedAlpha(pixel, alpha).PackArgb();
  image_->MarkPixelsDirty();
}

Plim::Rect MaskData::painted_area() const {
  // The limits start crossed over, so the first painted pixel sets all four.
  int left = area_.width, top = area_.height, right = 0, bottom = 0;
  auto byte = bytes_.begin();
  for (int y = 0; y < area_.height; ++y) {
    for (int x = 0; x < area_.width; ++x) {
      if (*byte++ == 0) continue;
      left = std::min(left, x);
      top = std::min(top, y);
      right = std::max(right, x + 1);
      bottom = y + 1;
    }
  }
  // With nothing painted, right - left is negative and the size becomes 0 by 0.
  return {area_.x + left, area_.y + top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

std::vector<std::uint8_t> MaskData::bytes_in(const Plim::Rect& area) const {
  // Zeros stand for the pixels of the asked area that lie outside the present one.
  std::vector<std::uint8_t> bytes(static_cast<std::size_t>(area.width) * area.height);
  const Plim::Rect common = IntersectRect(area, area_);
  // Index of the common part's first pixel in the given row, within the bytes of either rectangle.
  // If the common part starts at x 12 and the rectangle at x 10, it begins 2 bytes into the row.
  const auto row_in = [&common](const Plim::Rect& rect, int row) {
    return static_cast<std::ptrdiff_t>(common.y + row - rect.y) * rect.width + common.x - rect.x;
  };
  for (int row = 0; row < common.height; ++row) {
    std::copy_n(bytes_.begin() + row_in(area_, row), common.width, bytes.begin() + row_in(area, row));
  }
  return bytes;
}

void MaskData::cut(const Plim::Rect& area) {
  // Must come before the area changes, since bytes_in reads the old bytes by the old area.
  bytes_ = bytes_in(area);
  area_ = area;
  std::vector<std::uint32_t> pixels;
  pixels.reserve(bytes_.size());
  for (int y = 0; y < area.height; ++y) {
    const std::uint32_t* source =
        base_->PixelBits() + static_cast<std::ptrdiff_t>(area.y + y) * base_->PixelWidth() + area.x;
    for (int x = 0; x < area.width; ++x) {
      // The number of pixels so far is also the index of the next byte, as both run row by row.
      pixels.push_back(Plim::Color::FromPackedAlpha(*source++, bytes_[pixels.size()]).PackArgb());
    }
  }
  // This is a new image, so a pointer copied from image() earlier still shows the former cut.
  image_ = std::make_shared<Plim::MemoryImage>(std::move(pixels), area.width, area.height);
  // The junction is counted from the corner of the cut: junction 120, origin 100 and area x 15
  // give 5. It has to follow each cut, or the object would shift in the level when its picture is
  // cropped.
  presentation_->junction_point = {junction_.x - (origin_.x + static_cast<float>(area.x)),
                                   junction_.y - (origin_.y + static_cast<float>(area.y))};
}

void MaskData::save(io::OStream& out) const {
  // Even an expanded mask is written cropped, while the mask itself stays as it is.
  const Plim::Rect area = painted_area();
  out.write_u8(0) << name_ << junction_ << image_name_ << origin_ << full_size_ << bytes_in(area) << area.x
                  << area.y << area.width << area.height;
}

void MaskData::load(io::IStream& in) {
  in.read_u8();
  in >> name_;
  read_number(in, junction_);
  in >> image_name_;
  read_number(in, origin_);
  in >> full_size_ >> bytes_ >> area_.x >> area_.y >> area_.width >> area_.height;
  // Below a million, x + width stays within int when attach adds them up. The byte count must
  // match too, since the other methods index by the area without checks.
  const auto is_length = [](int value) { return value >= 0 && value < 1'000'000; };
  if (!is_length(area_.x) || !is_length(area_.y) || !is_length(area_.width) || !is_length(area_.height) ||
      bytes_.size() != static_cast<std::size_t>(area_.width) * area_.height) {
    refuse(in, "A mask is damaged.");
  }
}

}  // namespace zarno::game::logic
