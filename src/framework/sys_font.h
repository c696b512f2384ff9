#pragma once

#include <memory>
#include <string>

#include "framework/font.h"

namespace platform {
class FontFace;
}

namespace Plim {

struct FontStyle {
  bool bold = false;
  bool italic = false;
  bool underline = false;
};

// A font of the machine: the face named, or the nearest installed one.
class SysFont final : public Font {
 public:
  // Throws when the machine has no font at all.
  SysFont(const std::string& face, int points, FontStyle style = {});
  ~SysFont() override;

  int HeightPixels() const override;
  int AscentPixels() const override;
  int AscentPadding() const override;
  int LineAdvance() const override;
  int TextWidth(std::u16string_view text) const override;
  int GlyphWidth(char32_t character) const override;
  void Draw(MemoryImage& target, std::u16string_view text, int x, int y, const Rect& clip, const Color& color,
            DrawMode mode = DrawMode::normal) const override;

 private:
  class GlyphPictures;

  std::shared_ptr<platform::FontFace> face_;
  std::unique_ptr<GlyphPictures> pictures_;
  bool underline_;
};

}  // namespace Plim
