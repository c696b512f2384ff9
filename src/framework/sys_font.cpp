/*
 * Draws and measures text with a font of the machine. Lay walks through the text under the lock
 * and gives each letter its place; TextWidth uses only the width that results, while Draw copies
 * the letters to the target. FindLetter fills the letter cache on first use, and AddLetter paints
 * the glyph onto a shared page.
 */
#include "framework/sys_font.h"

#include <algorithm>

#include "lib/exception.h"
#include "platform/font_face.h"

namespace Plim {

namespace {

constexpr int page_size = 256;

// A point is a 72nd of an inch, which has 96 pixels.
int PixelsOf(int points) {
  // Adding 36, half the divisor, rounds to the nearest pixel: 11 points are 14.67 pixels and give
  // 15.
  return (points * 96 + 36) / 72;
}

// The text must not be empty. A surrogate pair is taken as one character: D83D DE00 gives 0x1F600.
// Half a pair is returned as it stands.
char32_t TakeCharacter(std::u16string_view& text) {
  char32_t character = text[0];
  text.remove_prefix(1);
  if ((character & 0xFC00) == 0xD800 && !text.empty() && (text[0] & 0xFC00) == 0xDC00) {
    character = 0x10000 + ((character & 0x3FF) << 10) + (text[0] & 0x3FF);
    text.remove_prefix(1);
  }
  return character;
}

}  // namespace

SysFont::SysFont(const std::string& face, int points, FontStyle style)
    : face_(platform::FontFace::open(face, PixelsOf(points), {style.bold, style.italic})),
      underline_(style.underline) {
  if (!face_) zarno::throw_runtime_error("No font for '" + face + "'");
}

SysFont::~SysFont() = default;

int SysFont::HeightPixels() const {
  return face_->ascent() + face_->descent();
}

int SysFont::AscentPixels() const {
  return face_->ascent();
}

int SysFont::AscentPadding() const {
  return std::max(face_->ascent() - face_->glyph(U'H').top, 0);
}

int SysFont::LineAdvance() const {
  return face_->line_advance();
}

// The caller must hold the mutex. The reference stays valid when more letters are added, since a
// std::map doesn't move its elements.
const SysFont::Letter& SysFont::FindLetter(char32_t character) const {
  const auto found = letters_.find(character);
  return found != letters_.end() ? found->second
                                 : letters_.emplace(character, AddLetter(character)).first->second;
}

SysFont::Letter SysFont::AddLetter(char32_t character) const {
  // The empty letter is cached as well, and Lay passes over it.
  if (character < U' ' || !face_->has(character)) return {};
  const platform::Glyph& glyph = face_->glyph(character);
  Letter letter{nullptr, {}, glyph.left, glyph.top, face_->advance(character)};
  // A character without pixels, such as a space, keeps its advance but gets no page.
  if (glyph.width == 0 || glyph.height == 0) return letter;

  const auto is_full = [&] {
    return pages_.empty() || next_x_ + glyph.width > pages_.back()->PixelWidth() ||
           next_y_ + glyph.height > pages_.back()->PixelHeight();
  };
  // First a new row is tried, then a new page. On a page 256 wide, a glyph of 10 at 250 moves to
  // the next row. A larger glyph gets a page of its size, so it fits in any case.
  if (is_full()) {
    next_x_ = 0;
    next_y_ += row_height_ + 1;
    row_height_ = 0;
  }
  if (is_full()) {
    pages_.push_back(
        std::make_unique<MemoryImage>(std::max(page_size, glyph.width), std::max(page_size, glyph.height)));
    next_y_ = 0;
  }
  MemoryImage& page = *pages_.back();
  // Letters can point to the page because the vector holds pointers: its growth doesn't move the
  // images.
  letter.page = &page;
  letter.part = {next_x_, next_y_, glyph.width, glyph.height};
  for (int y = 0; y < glyph.height; ++y) {
    std::uint32_t* row = page.PixelBits() + (next_y_ + y) * page.PixelWidth() + next_x_;
    // The coverage becomes the alpha of a white pixel: 128 gives 0x80FFFFFF.
    for (int x = 0; x < glyph.width; ++x) row[x] = glyph.coverage[y * glyph.width + x] << 24 | 0xFFFFFFu;
  }
  page.MarkPixelsDirty();
  next_x_ += glyph.width + 1;
  row_height_ = std::max(row_height_, glyph.height);
  return letter;
}

template <class Place>
int SysFont::Lay(std::u16string_view text, Place place) const {
  // Held while `place` runs, so `place` must not call TextWidth, GlyphWidth or Draw of the same
  // font: the mutex can't be locked twice by one thread.
  const std::lock_guard lock(mutex_);
  int x = 0;
  char32_t previous = 0;
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    const Letter& letter = FindLetter(character);
    // `previous` stays as it was, so kerning applies between the letters on either side.
    if (letter.advance == 0 && !letter.page) continue;
    if (previous != 0) x += face_->kerning(previous, character);
    place(letter, x);
    x += letter.advance;
    previous = character;
  }
  return x;
}

int SysFont::TextWidth(std::u16string_view text) const {
  return Lay(text, [](const Letter&, int) {});
}

int SysFont::GlyphWidth(char32_t character) const {
  const std::lock_guard lock(mutex_);
  return FindLetter(character).advance;
}

void SysFont::Draw(MemoryImage& target, std::u16string_view text, int x, int y, const Rect& clip,
                   const Color& color, DrawMode mode) const {
  const int width = Lay(text, [&](const Letter& letter, int offset) {
    if (!letter.page) return;
    // `y` is the baseline, and a glyph's top is measured upwards from it.
    target.CopyAtF(*letter.page, static_cast<float>(x + offset + letter.left),
                   static_cast<float>(y - letter.top), letter.part, clip, color, mode);
  });
  if (!underline_) return;
  const int thickness = std::max(HeightPixels() / 16, 1);
  target.FillArea(IntersectRect({x, y + thickness + 1, width, thickness}, clip), color, mode);
}

}  // namespace Plim
