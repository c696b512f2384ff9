/*
 * Converts between UTF-8 and UTF-16, lowers letter case and writes numbers, taking broken text as
 * it comes. first_character reads one code off the front and append writes one back; a byte that
 * fits no valid sequence counts as a character of its own, so that the loops go on. A lone
 * surrogate half survives the way from UTF-16 to UTF-8 and back.
 */
#include "platform/text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>

namespace platform {
namespace {

struct Character {
  char32_t code;
  std::size_t length;
};

// Takes halves of surrogate pairs too, as to_narrow writes them.
Character first_character(std::string_view text) {
  const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  const Character single{byte(0), 1};
  // Bytes 80 to BF only continue a character, C0 and C1 could only spell codes below 0x80, and
  // from F5 on the codes pass 0x10FFFF: all of these stand alone.
  const std::size_t length = byte(0) < 0xC2   ? 1
                             : byte(0) < 0xE0 ? 2
                             : byte(0) < 0xF0 ? 3
                             : byte(0) < 0xF5 ? 4
                                              : 1;
  if (length == 1 || length > text.size()) return single;
  char32_t code = byte(0) & (0x7F >> length);
  for (std::size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return single;
    code = code << 6 | (byte(i) & 0x3F);
  }
  constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  // Refuses spellings longer than needed: E0 80 80 would be zero in three bytes.
  if (code < smallest[length] || code > 0x10FFFF) return single;
  return {code, length};
}

void append(std::string& text, char32_t code) {
  if (code < 0x80) {
    text += static_cast<char>(code);
    return;
  }
  const int rest = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
  // The cast keeps the low byte, whose top bits tell the length: for 0x20AC rest is 2, 0xFF00 >> 3
  // ends in E0, and the bytes become E2 82 AC.
  text += static_cast<char>(0xFF00 >> (rest + 1) | code >> (6 * rest));
  for (int i = rest - 1; i >= 0; --i) text += static_cast<char>(0x80 | (code >> (6 * i) & 0x3F));
}

bool is_high_half(char32_t unit) {
  return unit >= 0xD800 && unit < 0xDC00;
}
bool is_low_half(char32_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

template <class Float>
std::string float_text(Float value) {
  const Float size = std::abs(value);
  // Keeps the text within its 64 characters, as 1e300 written out would need 301 digits.
  const bool plain = size == 0 || (size >= Float(1e-5) && size < Float(1e15));
  char text[64];
  const auto result = std::to_chars(text, text + sizeof text, value,
                                    plain ? std::chars_format::fixed : std::chars_format::scientific);
  return {text, result.ptr};
}

}  // namespace

std::u16string to_wide(std::string_view text) {
  std::u16string wide;
  wide.reserve(text.size());
  while (!text.empty()) {
    const auto [code, length] = first_character(text);
    text.remove_prefix(length);
    if (code < 0x10000) {
      wide += static_cast<char16_t>(code);
    } else {
      // 0xD7C0 is 0xD800 less 0x10000 >> 10, so 0x1F600 gives D83D and DE00.
      wide += static_cast<char16_t>(0xD7C0 + (code >> 10));
      wide += static_cast<char16_t>(0xDC00 | (code & 0x3FF));
    }
  }
  return wide;
}

std::string to_narrow(std::u16string_view text) {
  std::string narrow;
  narrow.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t code = text[i];
    if (is_high_half(code) && i + 1 < text.size() && is_low_half(text[i + 1])) {
      code = 0x10000 + ((code & 0x3FF) << 10 | (text[++i] & 0x3FF));
    }
    append(narrow, code);
  }
  return narrow;
}

std::string fold_case(std::string_view text) {
  static const locale_t every_alphabet = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string folded;
  folded.reserve(text.size());
  while (!text.empty()) {
    const auto [code, length] = first_character(text);
    if (code < 0x80) {
      folded += static_cast<char>(code >= 'A' && code <= 'Z' ? code + ('a' - 'A') : code);
    } else if (length > 1 && every_alphabet) {
      append(folded, static_cast<char32_t>(towlower_l(static_cast<wint_t>(code), every_alphabet)));
    } else {
      // Broken bytes, and other alphabets when the locale is missing, are copied as they are;
      // append would make two bytes of a broken one.
      folded += text.substr(0, length);
    }
    text.remove_prefix(length);
  }
  return folded;
}

std::string number_text(double value) {
  return float_text(value);
}
std::string number_text(float value) {
  return float_text(value);
}

}  // namespace platform
