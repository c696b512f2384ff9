#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>

namespace Plim {

// What a character can mean in an XML file.
enum Trait : unsigned char {
  blank = 1,
  control = 2,  // the end of the content among them
  opens = 4,
  closes = 8,
  quote = 16,
  slash = 32,
  equals = 64,
  ampersand = 128,
};

inline constexpr std::array<unsigned char, 256> traits = [] {
  std::array<unsigned char, 256> table{};
  for (int c = 0; c < ' '; ++c) table[c] = control;
  for (char c : {' ', '\t', '\n', '\v', '\f', '\r'}) table[c] = blank;
  table['<'] = opens;
  table['>'] = closes;
  table['"'] = quote;
  table['/'] = slash;
  table['='] = equals;
  table['&'] = ampersand;
  return table;
}();

inline bool has(char c, int wanted) {
  return traits[static_cast<unsigned char>(c)] & wanted;
}

// The first character with one of the traits. Every text ends with a control character.
template <int wanted>
inline const char* find(const char* place) {
  while (true) {
    if (has(place[0], wanted)) return place;
    if (has(place[1], wanted)) return place + 1;
    if (has(place[2], wanted)) return place + 2;
    if (has(place[3], wanted)) return place + 3;
    place += 4;
  }
}

inline const char* skip_blanks(const char* place) {
  while (has(*place, blank)) ++place;
  return place;
}

// Whether a name or value in a tag ends here.
inline bool is_word_end(const char* place) {
  return has(*place, blank | closes) || (*place == '/' && *skip_blanks(place + 1) == '>');
}

// Goes forward eight bytes at once to the first that `marks` marks with its top bit, or to the last few bytes,
// which the caller must look at one by one. Marks behind the first one needn't be right.
template <class Marks>
const char* leap(const char* place, const char* end, Marks marks) {
  if (std::endian::native != std::endian::little || end - place < 8) return place;
  for (const char* const last = end - 8; place <= last; place += 8) {
    std::uint64_t bytes;
    std::memcpy(&bytes, place, sizeof bytes);
    if (const std::uint64_t marked = marks(bytes)) return place + std::countr_zero(marked) / 8;
  }
  return place;
}

// The first quote, ampersand or control character from here on; control characters may be passed over.
inline const char* find_value_end(const char* place, const char* end) {
  const char* const near_end = leap(place, end, [](std::uint64_t bytes) {
    constexpr std::uint64_t ones = 0x0101010101010101;
    constexpr std::uint64_t difference = '"' ^ '&';
    const std::uint64_t zero_where_found = (bytes & ~(difference * ones)) ^ ('"' * ones);
    return (zero_where_found - ones) & ~zero_where_found & (0x80 * ones);
  });
  return find<quote | ampersand | control>(near_end);
}

}  // namespace Plim
