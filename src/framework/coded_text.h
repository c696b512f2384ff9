#pragma once

// Text whose colour changes on the way: "^RRGGBB^" takes a new colour, "^^" the first one again. Any other
// '^' is a letter like the rest.

#include <optional>
#include <string_view>
#include <vector>

#include "framework/color.h"
#include "framework/font.h"

namespace Plim {

// A piece of text without codes, and the colour code behind it.
struct CodedRun {
  std::u16string_view text;
  std::size_t length = 0;           // with the code
  std::optional<Color> next_color;  // of what follows; the first colour when none
  bool changes_color = false;
};
CodedRun FirstRun(std::u16string_view text);

int CodedWidth(const Font& font, std::u16string_view text);

// The text in lines that fit the width, broken at its line ends, between words, and within a word that is
// wider than a line. The blanks at a break belong to no line.
std::vector<std::u16string_view> BreakLines(const Font& font, std::u16string_view text, int width,
                                            bool coded);

}  // namespace Plim
