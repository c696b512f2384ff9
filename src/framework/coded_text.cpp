/*
 * Splits text at its colour codes, measures it and breaks it into lines. FirstRun alone decides
 * what a code is; the others cut off the length it reports and ask again. BreakLines measures
 * growing pieces of a line and takes the longest that fits. The views returned point into the
 * caller's text, which must outlive them.
 */
#include "framework/coded_text.h"

#include <algorithm>

namespace Plim {

namespace {

constexpr std::size_t color_digits = 6;

std::optional<std::uint32_t> ReadHexadecimal(std::u16string_view digits) {
  std::uint32_t value = 0;
  for (const char16_t digit : digits) {
    value <<= 4;
    // Setting bit 32 below turns 'A' into 'a', so both cases are read.
    if (digit >= u'0' && digit <= u'9') {
      value += digit - u'0';
    } else if ((digit | 32) >= u'a' && (digit | 32) <= u'f') {
      value += (digit | 32) - u'a' + 10;
    } else {
      return {};
    }
  }
  return value;
}

// The letter or colour code that the text begins with.
std::size_t UnitLength(std::u16string_view text, bool coded) {
  // The text must not be empty. "^FF0000^Hi" begins with an empty run, so the unit is the code's 8
  // characters; in "^x" the '^' counts as a letter.
  if (coded && text[0] == u'^') {
    const CodedRun run = FirstRun(text);
    if (run.text.empty()) return run.length;
  }
  // A high surrogate takes its partner along, so a break can't split the pair.
  const bool pair = text.size() > 1 && (text[0] & 0xFC00) == 0xD800;
  return pair ? 2 : 1;
}

}  // namespace

CodedRun FirstRun(std::u16string_view text) {
  for (std::size_t at = text.find(u'^'); at != text.npos; at = text.find(u'^', at + 1)) {
    const std::u16string_view code = text.substr(at + 1);
    if (code.starts_with(u'^')) return {text.substr(0, at), at + 2, {}, true};
    // Six digits and a closing '^' must follow; otherwise the search goes on at the next '^'. For
    // "ab^FF0000^" the run is "ab" and the length 10.
    if (code.size() <= color_digits || code[color_digits] != u'^') continue;
    if (const auto rgb = ReadHexadecimal(code.substr(0, color_digits))) {
      return {text.substr(0, at), at + color_digits + 2, Color::FromPacked(*rgb), true};
    }
  }
  return {text, text.size(), {}, false};
}

int CodedWidth(const Font& font, std::u16string_view text) {
  int width = 0;
  while (!text.empty()) {
    const CodedRun run = FirstRun(text);
    width += font.TextWidth(run.text);
    text.remove_prefix(run.length);
  }
  return width;
}

std::vector<std::u16string_view> BreakLines(const Font& font, std::u16string_view text, int width,
                                            bool coded) {
  const auto fits = [&](std::u16string_view line) {
    return (coded ? CodedWidth(font, line) : font.TextWidth(line)) <= width;
  };
  std::vector<std::u16string_view> lines;
  while (!text.empty()) {
    const std::size_t line_end = std::min(text.find(u'\n'), text.size());
    std::u16string_view rest = text.substr(0, line_end);
    text.remove_prefix(std::min(line_end + 1, text.size()));
    // A line of blanks finds npos, and npos + 1 is 0, so it becomes empty and still gives a line
    // below.
    rest = rest.substr(0, rest.find_last_not_of(u" \r") + 1);
    if (rest.empty()) lines.push_back(rest);
    while (!rest.empty()) {
      std::size_t taken = 0;
      for (std::size_t word_end = 0; word_end < rest.size();) {
        word_end = std::min(rest.find(u' ', rest.find_first_not_of(u' ', word_end)), rest.size());
        if (!fits(rest.substr(0, word_end))) break;
        taken = word_end;
      }
      // Not even the first word fits. One unit is taken whatever its width, or the loop would
      // never end.
      if (taken == 0) {
        taken = UnitLength(rest, coded);
        while (taken < rest.size()) {
          const std::size_t next = taken + UnitLength(rest.substr(taken), coded);
          if (!fits(rest.substr(0, next))) break;
          taken = next;
        }
      }
      lines.push_back(rest.substr(0, taken));
      rest.remove_prefix(std::min(rest.find_first_not_of(u' ', taken), rest.size()));
    }
  }
  return lines;
}

}  // namespace Plim
