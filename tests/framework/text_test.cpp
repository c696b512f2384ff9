/*
 * Checks how text is broken into lines, how colour codes act on it, and how a system font measures
 * and draws. BoxFont gives each character 5 pixels, so that widths and heights can be counted by
 * hand and the expected pixels follow from where the boxes land. The last test uses real fonts and
 * therefore compares amounts of ink with one another.
 */
#include <gmock/gmock.h>

#include "framework/coded_text.h"
#include "framework/graphics.h"
#include "framework/sys_font.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;

// Each letter is a box of 4 by 6 on the base line, with 2 rows free above it and 2 below.
class BoxFont final : public Font {
 public:
  int HeightPixels() const override { return 10; }
  int AscentPixels() const override { return 8; }
  int AscentPadding() const override { return 2; }
  int LineAdvance() const override { return 12; }
  int TextWidth(std::u16string_view text) const override { return static_cast<int>(text.size()) * 5; }
  int GlyphWidth(char32_t) const override { return 5; }
  void Draw(MemoryImage& target, std::u16string_view text, int x, int y, const Rect& clip, const Color& color,
            DrawMode mode) const override {
    for (const char16_t letter : text) {
      if (letter != u' ') target.FillArea(IntersectRect({x, y - 6, 4, 6}, clip), color, mode);
      x += 5;
    }
  }
};

std::vector<std::u16string> Lines(std::u16string_view text, int width) {
  std::vector<std::u16string> lines;
  for (const auto line : BreakLines(BoxFont(), text, width, true)) lines.emplace_back(line);
  return lines;
}

TEST(Text, BreaksIntoLines) {
  EXPECT_THAT(Lines(u"one two three", 35), ElementsAre(u"one two", u"three"));
  // The spaces at a break and at the end are dropped, \r\n is one break, an empty line is kept,
  // and so is the space after a newline.
  EXPECT_THAT(Lines(u"one  two\r\n\n six ", 20), ElementsAre(u"one", u"two", u"", u" six"));
  EXPECT_THAT(Lines(u"endless", 15), ElementsAre(u"end", u"les", u"s"));
  // Colour codes take no width, but ^zz^ is plain text: 15 + 5 + 20 pixels don't fit in 25.
  EXPECT_THAT(Lines(u"^FF0000^on^^e ^zz^", 25), ElementsAre(u"^FF0000^on^^e", u"^zz^"));
  // Even without room a line takes one character, so the breaking comes to an end.
  EXPECT_THAT(Lines(u"ab", 0), ElementsAre(u"a", u"b"));
  EXPECT_THAT(Lines(u"", 10), ElementsAre());
}

TEST(Text, CodesChangeTheColourAcrossLines) {
  MemoryImage image(60, 40);
  Graphics graphics(image);
  graphics.UseFont(std::make_shared<BoxFont>());
  graphics.UseColor({255, 255, 255});
  const std::u16string text = u"a^FF0000^b c^^d";
  // 18 is one line step of 10 plus the font's height of 10 less the 2 free rows on top. The boxes
  // thus start in row 3 itself, and in row 13 for the second line.
  EXPECT_EQ(graphics.WrapText({10, 3, 12, 0}, text, 10), 18);
  EXPECT_EQ(graphics.WrappedTextHeight(12, text, 10), 18);
  const auto pixel = [&](int x, int y) { return image.PixelBits()[y * 60 + x]; };
  EXPECT_EQ(pixel(10, 3), 0xFFFFFFFF);
  EXPECT_EQ(pixel(15, 3), 0xFFFF0000);
  EXPECT_EQ(pixel(10, 13), 0xFFFF0000);
  EXPECT_EQ(pixel(15, 13), 0xFFFFFFFF);

  // Five visible characters take 25 of the 60 pixels, so the first box begins at 35. 30 is the
  // base line, which makes 29 the lowest row of a box.
  EXPECT_EQ(graphics.WriteCodedText(text, 0, 30, 60, Justify::right), 25);
  EXPECT_EQ(pixel(34, 29), 0u);
  EXPECT_EQ(pixel(35, 29), 0xFFFFFFFF);
  graphics.UseColorCodes(false);
  EXPECT_EQ(graphics.CodedTextWidth(text), 75);
}

TEST(SysFont, WritesLatinAndCyrillic) {
  const SysFont font("Arial Unicode MS", 12);
  EXPECT_GT(font.TextWidth(u"Фонарь"), font.TextWidth(u"Фон"));
  EXPECT_EQ(font.GlyphWidth(U'\n'), 0);
  EXPECT_EQ(font.GlyphWidth(0xE000), 0);

  // Many letters fill more than one page; each must still be itself.
  const SysFont large("Tahoma", 60, {.bold = true});
  const auto ink = [&](char16_t letter) {
    MemoryImage image(120, 120);
    large.Draw(image, std::u16string_view(&letter, 1), 10, 90, image.Bounds(), white);
    int sum = 0;
    for (int i = 0; i < 120 * 120; ++i) sum += static_cast<int>(image.PixelBits()[i] >> 24);
    return sum;
  };
  const int before = ink(u'Ж');
  EXPECT_GT(before, ink(u'.') * 5);
  // These 58 characters are drawn between the two measurements of the same letter, whose glyph
  // must survive them unchanged.
  for (char16_t letter = u'A'; letter <= u'z'; ++letter) ink(letter);
  EXPECT_EQ(ink(u'Ж'), before);
}

}  // namespace
}  // namespace Plim
