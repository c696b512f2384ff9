/*
 * Keeps a picture's size and cell grid, a revision number, and a cached summary of its alpha
 * values. Texture() fills the summary when it is empty, and PixelsChanged() empties it and raises
 * the revision. A derived class therefore has to call PixelsChanged() after altering pixels, or
 * the old flags stay in use.
 */
#include "framework/image.h"

#include <algorithm>

namespace Plim {

namespace {

enum AlphaKind : std::uint8_t { known = 1, transparent = 2, partial = 4 };

std::uint8_t FindAlphaKinds(const std::uint32_t* pixels, std::size_t count) {
  std::uint8_t kinds = known;
  for (std::size_t i = 0; i < count && kinds != (known | transparent | partial); ++i) {
    const std::uint32_t alpha = pixels[i] >> 24;
    if (alpha != 255) kinds |= alpha == 0 ? transparent : partial;
  }
  return kinds;
}

}  // namespace

// The revision isn't copied: the copy gets a counter of its own, and its alpha kinds are found
// anew.
Image::Image(const Image& other)
    : width_(other.width_),
      height_(other.height_),
      rows_(other.rows_),
      columns_(other.columns_),
      file_path_(other.file_path_) {}

Image& Image::operator=(const Image& other) {
  width_ = other.width_;
  height_ = other.height_;
  rows_ = other.rows_;
  columns_ = other.columns_;
  file_path_ = other.file_path_;
  PixelsChanged();
  return *this;
}

void Image::SetGrid(int rows, int columns) {
  rows_ = std::max(rows, 1);
  columns_ = std::max(columns, 1);
}

Rect Image::CellRect(int cell) const {
  return {cell % columns_ * CellWidth(), cell / columns_ * CellHeight(), CellWidth(), CellHeight()};
}

PixelTexture Image::Texture() const {
  const std::uint32_t* pixels = PixelBits();
  std::uint8_t kinds = alpha_kinds_;
  // `known` is set in every result, so 0 can only mean "not yet searched", even for an opaque
  // picture.
  if (kinds == 0) {
    kinds = FindAlphaKinds(pixels, static_cast<std::size_t>(width_) * height_);
    alpha_kinds_ = kinds;
  }
  return {pixels, width_, height_, (kinds & transparent) != 0, (kinds & partial) != 0};
}

void Image::SetSize(int width, int height) {
  width_ = width;
  height_ = height;
}

void Image::PixelsChanged() {
  ++*revision_;
  alpha_kinds_ = 0;
}

}  // namespace Plim
