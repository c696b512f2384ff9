#pragma once

#include <memory>
#include <string_view>

#include "framework/color.h"
#include "framework/memory_image.h"
#include "framework/rect.h"

namespace Plim {

// Letters of one face, size and style. A font never changes, so it is shared instead of copied, and several
// threads may write with the same one.
class Font {
 public:
  virtual ~Font() = default;

  virtual int HeightPixels() const = 0;
  virtual int AscentPixels() const = 0;
  // Of the ascent, the rows that capital letters leave free.
  virtual int AscentPadding() const = 0;
  // The base line on which capital letters stand in the middle of a row.
  int BaseLineIn(int row_height) const { return (row_height + AscentPixels() - AscentPadding()) / 2; }
  // From one base line to the next.
  virtual int LineAdvance() const = 0;
  // Letters such as "Ö" or "j" reach out of their line by no more than this, to any side.
  int Overhang() const { return HeightPixels() / 4 + 1; }

  virtual int TextWidth(std::u16string_view text) const = 0;
  // 0 when the font has no such letter.
  virtual int GlyphWidth(char32_t character) const = 0;

  // `x` is where the pen starts, `y` the base line.
  virtual void Draw(MemoryImage& target, std::u16string_view text, int x, int y, const Rect& clip,
                    const Color& color, DrawMode mode = DrawMode::normal) const = 0;
};

using FontPtr = std::shared_ptr<const Font>;

}  // namespace Plim
