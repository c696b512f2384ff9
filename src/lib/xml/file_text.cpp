/*
 * Turns a file's bytes into UTF-8, choosing the way by the mark at the front. Marked UTF-16 is
 * converted up to its first broken pair. Text that is UTF-8 throughout is kept as it is; otherwise
 * a marked one is cut at the first bad character and flagged, and an unmarked one goes through the
 * platform's conversion as a whole.
 */
#include "lib/xml/file_text.h"

#include <cstdint>
#include <cstring>
#include <string_view>

#include "platform/text.h"

namespace Plim {
namespace {

// The length of a character; 0 when it is none. The text ends with a zero.
std::size_t character_length(const char* text) {
  const auto byte = [text](int index) { return static_cast<unsigned char>(text[index]); };
  const auto follows = [byte](int index) { return (byte(index) & 0xC0) == 0x80; };
  const unsigned first = byte(0);
  if (first < 0x80) return 1;
  // Below 0xC2 are following bytes and the starts of overlong ASCII. Each following byte is tested
  // before the next is read, so the ending zero stops the reading in a character that is cut
  // short.
  if (first < 0xC2 || !follows(1)) return 0;
  if (first < 0xE0) return 2;
  if (!follows(2)) return 0;
  if (first < 0xF0) {
    // The bytes E2 82 AC give 0x2000 | 0x80 | 0x2C = 0x20AC. Codes under 0x800 would have fitted
    // in two bytes and are refused.
    const unsigned code = (first & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
    const bool is_surrogate = code >= 0xD800 && code < 0xE000;
    return code < 0x800 || is_surrogate || code >= 0xFFFE ? 0 : 3;
  }
  if (first > 0xF4 || !follows(3)) return 0;
  // The code without its lower twelve bits: 0x10 stands for 0x10000, the first that needs four
  // bytes, and 0x110 is past the last, 0x10FFFF. F4 90 gives 0x110 and is refused.
  const unsigned top = (first & 0x07) << 6 | (byte(1) & 0x3F);
  return top < 0x10 || top >= 0x110 ? 0 : 4;
}

// Where the ASCII ends that a text begins with, give or take seven characters of it.
const char* skip_ascii(const char* text, const char* end) {
  for (std::uint64_t eight; end - text >= 8; text += 8) {
    std::memcpy(&eight, text, 8);
    // A top bit is set in one of the eight bytes; the ASCII before it is left to
    // character_length().
    if (eight & 0x8080808080808080) break;
  }
  return text;
}

// How much of a text is UTF-8.
std::size_t valid_length(const std::string& text) {
  const char* place = text.data();
  const char* const end = place + text.size();
  while ((place = skip_ascii(place, end)) != end) {
    const std::size_t length = character_length(place);
    if (length == 0) break;
    place += length;
  }
  return static_cast<std::size_t>(place - text.data());
}

std::string decode_utf16(std::string_view bytes, bool big_endian) {
  std::u16string text;
  text.reserve(bytes.size() / 2);
  const auto unit = [&](std::size_t at) {
    const auto first = static_cast<unsigned char>(bytes[at]);
    const auto second = static_cast<unsigned char>(bytes[at + 1]);
    return static_cast<char16_t>(big_endian ? first << 8 | second : second << 8 | first);
  };
  const auto is_leading = [](char16_t c) { return c >= 0xD800 && c < 0xDC00; };
  const auto is_trailing = [](char16_t c) { return c >= 0xDC00 && c < 0xE000; };
  // An odd byte at the end is left out.
  for (std::size_t at = 0; at + 1 < bytes.size(); at += 2) {
    const char16_t character = unit(at);
    const bool is_second = !text.empty() && is_leading(text.back());
    // A trailing unit must follow a leading one and nothing else may. D83D DE00 passes; either one
    // beside an ordinary letter ends the text.
    if (is_trailing(character) != is_second) break;
    text += character;
  }
  // The text may have stopped in the middle of a pair, and half a pair is no character.
  if (!text.empty() && is_leading(text.back())) text.pop_back();
  return platform::to_narrow(text);
}

}  // namespace

FileText decode_file_text(std::string bytes) {
  const std::string_view view = bytes;
  if (view.starts_with("\xFF\xFE")) return {decode_utf16(view.substr(2), false)};
  if (view.starts_with("\xFE\xFF")) return {decode_utf16(view.substr(2), true)};
  const bool is_marked = view.starts_with("\xEF\xBB\xBF");
  const std::size_t valid = valid_length(bytes);
  const bool is_valid = valid == bytes.size();
  if (!is_valid && !is_marked) return {platform::to_narrow(platform::to_wide(bytes))};
  bytes.resize(valid);
  return {std::move(bytes), !is_valid};
}

}  // namespace Plim
