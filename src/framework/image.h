#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>

#include "framework/pixel_texture.h"
#include "framework/rect.h"

namespace Plim {

// A picture to be looked at: its pixels and a grid of equal cells, the frames of an animation. Pictures are
// shared freely; several threads may draw the same one at once, as long as nobody changes it meanwhile.
class Image {
 public:
  virtual ~Image() = default;

  int PixelWidth() const { return width_; }
  int PixelHeight() const { return height_; }
  Rect Bounds() const { return {0, 0, width_, height_}; }

  // ARGB words, PixelWidth() of them a row.
  virtual const std::uint32_t* PixelBits() const = 0;

  // Counts below 1 are taken as 1.
  void SetGrid(int rows, int columns);
  int Rows() const { return rows_; }
  int Columns() const { return columns_; }
  int CellWidth() const { return width_ / columns_; }
  int CellHeight() const { return height_ / rows_; }
  // Cells are counted row by row.
  Rect CellRect(int cell) const;

  // The file it was loaded from; empty when it was made by the program.
  const std::string& FilePath() const { return file_path_; }
  void SetFilePath(std::string path) { file_path_ = std::move(path); }

  // For the rasteriser. The alpha flags are found once after each change of the pixels.
  PixelTexture Texture() const;

  // Stands for these pixels where something is kept that was made of them: it expires with the picture, and
  // its number changes with them.
  using Revision = std::atomic<std::uint32_t>;
  const std::shared_ptr<Revision>& PixelRevision() const { return revision_; }

 protected:
  Image() = default;
  Image(const Image& other);
  Image& operator=(const Image& other);

  void SetSize(int width, int height);
  void PixelsChanged();

 private:
  int width_ = 0;
  int height_ = 0;
  int rows_ = 1;
  int columns_ = 1;
  std::string file_path_;
  std::shared_ptr<Revision> revision_ = std::make_shared<Revision>(0);
  mutable std::atomic<std::uint8_t> alpha_kinds_ = 0;
};

}  // namespace Plim
