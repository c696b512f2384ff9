/*
 * Finds a font file through fontconfig and draws its characters with FreeType as rows of coverage
 * bytes. Name and style become a pattern, the best match gives a file and a face index, and a face
 * object loads that at a pixel size. Advances and glyphs come from one cache, filled at a
 * character's first use, so measuring a text also draws it. Lookups and drawing take the lock, as
 * FreeType works in the face's own state.
 */
#include "platform/font_face.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>

#include <algorithm>
#include <mutex>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_SYNTHESIS_H

namespace platform {

namespace {

struct Release {
  void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
  void operator()(FcCharSet* set) const { FcCharSetDestroy(set); }
  void operator()(FT_Library library) const { FT_Done_FreeType(library); }
  void operator()(FT_Face face) const { FT_Done_Face(face); }
};

using PatternPointer = std::unique_ptr<FcPattern, Release>;

struct FontFile {
  std::string name;
  int index = 0;
};

const FcChar8* fc_text(const char* text) {
  return reinterpret_cast<const FcChar8*>(text);
}

FontFile find_font(const std::string& name, FaceStyle style) {
  const PatternPointer wanted(FcPatternCreate());
  const std::unique_ptr<FcCharSet, Release> letters(FcCharSetCreate());
  // The letters steer the match towards fonts that have them: Latin here, with the small letters
  // 32 above the capitals, and Cyrillic in the next loop.
  for (FcChar32 letter = 'A'; letter <= 'Z'; ++letter) {
    FcCharSetAddChar(letters.get(), letter);
    FcCharSetAddChar(letters.get(), letter + 32);
  }
  for (FcChar32 letter = 0x410; letter <= 0x44F; ++letter) FcCharSetAddChar(letters.get(), letter);

  FcPatternAddString(wanted.get(), FC_FAMILY, fc_text(name == "SansSerif" ? "sans-serif" : name.c_str()));
  FcPatternAddCharSet(wanted.get(), FC_CHARSET, letters.get());
  FcPatternAddBool(wanted.get(), FC_SCALABLE, FcTrue);
  FcPatternAddInteger(wanted.get(), FC_WEIGHT, style.bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcPatternAddInteger(wanted.get(), FC_SLANT, style.italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
  // fontconfig needs both steps before a match: the first applies the configured rules, the second
  // fills in what is still unset.
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());

  FcResult result = FcResultNoMatch;
  const PatternPointer found(FcFontMatch(nullptr, wanted.get(), &result));
  FcChar8* file = nullptr;
  FontFile font;
  // The match is the nearest font there is, not necessarily the one named.
  if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return font;
  // The text belongs to the pattern, so it is copied before the pattern is destroyed.
  font.name = reinterpret_cast<const char*>(file);
  FcPatternGetInteger(found.get(), FC_INDEX, 0, &font.index);
  return font;
}

int round_up(FT_Pos value) {
  // FreeType measures in 1/64 pixel: 640 gives 10, and 641 gives 704 >> 6 = 11.
  return static_cast<int>((value + 63) >> 6);
}

// Every face has a library of its own, so faces can be used side by side; one lock guards each.
class FreeTypeFace final : public FontFace {
 public:
  FreeTypeFace(const FontFile& font, int pixels, FaceStyle style) : style_(style) {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    // Each early return leaves face_ empty, which is how open learns of the failure.
    if (FT_Init_FreeType(&library) != 0) return;
    library_.reset(library);
    if (FT_New_Face(library, font.name.c_str(), font.index, &face) != 0) return;
    face_.reset(face);
    // Width 0 means the same as the height.
    if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(std::max(1, pixels))) != 0) face_.reset();
  }

  bool is_open() const { return face_ != nullptr; }

  int ascent() const override { return round_up(face_->size->metrics.ascender); }
  // The descender is negative below the baseline; turning the sign before rounding makes -130 into
  // 3 whole pixels.
  int descent() const override { return round_up(-face_->size->metrics.descender); }
  int line_advance() const override { return round_up(face_->size->metrics.height); }
  std::string family() const override { return face_->family_name ? face_->family_name : ""; }

  bool has(char32_t character) const override {
    const std::lock_guard lock(mutex_);
    // Index 0 stands for a character the font lacks.
    return FT_Get_Char_Index(face_.get(), character) != 0;
  }

  int advance(char32_t character) const override { return drawn(character).advance; }
  const Glyph& glyph(char32_t character) override { return drawn(character).glyph; }

  int kerning(char32_t left, char32_t right) const override {
    const std::lock_guard lock(mutex_);
    FT_Vector distance{};
    FT_Get_Kerning(face_.get(), FT_Get_Char_Index(face_.get(), left), FT_Get_Char_Index(face_.get(), right),
                   FT_KERNING_DEFAULT, &distance);
    // The distance stays 0 when the font has no kerning for the pair.
    return static_cast<int>(distance.x >> 6);
  }

 private:
  struct Drawn {
    Glyph glyph;
    int advance = 0;
  };

  // The reference stays good after the lock is released: entries are neither erased nor changed
  // once drawn, and an unordered_map leaves its elements in place when it grows.
  const Drawn& drawn(char32_t character) const {
    const std::lock_guard lock(mutex_);
    const auto [entry, is_new] = drawn_.try_emplace(character);
    // A character that can't be loaded is kept too, with advance 0 and an empty glyph, and isn't
    // tried again.
    if (is_new) entry->second = draw(character);
    return entry->second;
  }

  Drawn draw(char32_t character) const {
    // Embedded bitmaps are passed over, because slanting works on outlines alone.
    if (FT_Load_Char(face_.get(), character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_GlyphSlot slot = face_->glyph;
    // Bold and italic are imitated only where the font found lacks them, or they would be applied
    // twice. This comes before the advance is read, since emboldening widens it.
    if (style_.bold && !(face_->style_flags & FT_STYLE_FLAG_BOLD)) FT_GlyphSlot_Embolden(slot);
    if (style_.italic && !(face_->style_flags & FT_STYLE_FLAG_ITALIC)) FT_GlyphSlot_Oblique(slot);
    Drawn drawn;
    // Rounded to the nearest pixel: 607 gives 639 >> 6 = 9, and 608 gives 10.
    drawn.advance = static_cast<int>((slot->advance.x + 32) >> 6);
    // A glyph that can't be rendered keeps its advance, so the text around it stays in place.
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return drawn;

    const FT_Bitmap& bitmap = slot->bitmap;
    Glyph& glyph = drawn.glyph;
    glyph.left = slot->bitmap_left;
    glyph.top = slot->bitmap_top;
    glyph.width = static_cast<int>(bitmap.width);
    glyph.height = static_cast<int>(bitmap.rows);
    for (int y = 0; y < glyph.height; ++y) {
      // The pitch may exceed the width, so rows are copied one by one and the coverage has no
      // gaps.
      const unsigned char* row = bitmap.buffer + std::ptrdiff_t{y} * bitmap.pitch;
      glyph.coverage.insert(glyph.coverage.end(), row, row + glyph.width);
    }
    return drawn;
  }

  FaceStyle style_;
  // Declared before the face so that it is destroyed after it; closing a library frees the faces
  // made from it.
  std::unique_ptr<FT_LibraryRec_, Release> library_;
  std::unique_ptr<FT_FaceRec_, Release> face_;
  mutable std::mutex mutex_;
  mutable std::unordered_map<char32_t, Drawn> drawn_;
};

}  // namespace

std::shared_ptr<FontFace> FontFace::open(const std::string& name, int pixels, FaceStyle style) {
  const auto face = std::make_shared<FreeTypeFace>(find_font(name, style), pixels, style);
  return face->is_open() ? face : nullptr;
}

}  // namespace platform
