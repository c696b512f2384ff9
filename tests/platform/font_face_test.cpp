/*
 * Opens font faces by name, size and style and checks measures of their glyphs. The sizes depend
 * on the fonts installed, so the tests mostly compare one face or letter with another and don't
 * expect fixed numbers.
 */
#include "platform/font_face.h"

#include <gmock/gmock.h>

#include <numeric>

namespace platform {
namespace {

// The sum of the coverage tells how much is drawn: an empty picture gives 0, a bolder letter more
// than a plain one.
int ink(const Glyph& glyph) {
  return std::accumulate(glyph.coverage.begin(), glyph.coverage.end(), 0);
}

TEST(FontFaceTest, EveryNamedFaceHasLatinAndCyrillicLetters) {
  // A name that no font has must still open a face, so callers get something to draw with.
  for (const char* name :
       {"Tahoma", "Arial", "Arial Unicode MS", "Courier New", "SansSerif", "no such face"}) {
    const auto face = FontFace::open(name, 14, {});
    ASSERT_TRUE(face) << name;
    for (const char32_t letter : U"AzЖяё") {
      // The loop also meets the zero that ends the literal.
      if (letter == 0) continue;
      EXPECT_TRUE(face->has(letter)) << name;
      const Glyph& glyph = face->glyph(letter);
      EXPECT_GT(ink(glyph), 255) << name;
      EXPECT_EQ(glyph.coverage.size(), std::size_t(glyph.width * glyph.height));
      EXPECT_LE(glyph.top, face->ascent()) << name;
      // top counts the rows above the baseline: a glyph 12 high with a top of 9 reaches 3 below
      // it.
      EXPECT_LE(glyph.height - glyph.top, face->descent()) << name;
      EXPECT_GE(face->line_advance(), face->ascent() + face->descent() - 1) << name;
    }
  }
}

TEST(FontFaceTest, SizeAndStyleShow) {
  const auto plain = FontFace::open("Arial", 20, {});
  EXPECT_NEAR(FontFace::open("Arial", 40, {})->advance('W'), 2 * plain->advance('W'), 2);
  EXPECT_GT(ink(FontFace::open("Arial", 20, {.bold = true})->glyph('I')), ink(plain->glyph('I')));
  EXPECT_GT(FontFace::open("Arial", 20, {.italic = true})->glyph('I').width, plain->glyph('I').width);
  const auto mono = FontFace::open("Courier New", 20, {});
  EXPECT_EQ(mono->advance('i'), mono->advance('W'));
  // A space has no picture but still moves the pen.
  EXPECT_EQ(plain->glyph(' ').width, 0);
  EXPECT_GT(plain->advance(' '), 0);
}

}  // namespace
}  // namespace platform
