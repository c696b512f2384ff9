#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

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
  // A letter on one of the pages, white where it is, so that a colour can tint it.
  struct Letter {
    const MemoryImage* page = nullptr;  // none when there is nothing to see
    Rect part;
    int left = 0;
    int top = 0;
    int advance = 0;
  };

  const Letter& FindLetter(char32_t character) const;
  Letter AddLetter(char32_t character) const;
  // Calls `place(letter, x)` for each letter of the text; returns its width.
  template <class Place>
  int Lay(std::u16string_view text, Place place) const;

  std::shared_ptr<platform::FontFace> face_;
  bool underline_;

  // The letters that were needed so far, side by side on pages.
  mutable std::mutex mutex_;
  mutable std::map<char32_t, Letter> letters_;
  mutable std::vector<std::unique_ptr<MemoryImage>> pages_;
  mutable int next_x_ = 0;
  mutable int next_y_ = 0;
  mutable int row_height_ = 0;
};

}  // namespace Plim
