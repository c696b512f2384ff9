/*
 * Turns escapes into characters and back with one table, searched by name for decoding and by
 * character for escaping.
 */
#include "lib/xml/entities.h"

#include <algorithm>
#include <iterator>

namespace Plim {
namespace {

struct Entity {
  std::string_view name;
  char character;
};

// The four characters that append_escaped() looks for must stay in here, as it uses what it finds
// without a check.
constexpr Entity entities[] = {{"lt", '<'},    {"gt", '>'},   {"amp", '&'}, {"quot", '"'},
                               {"apos", '\''}, {"nbsp", ' '}, {"cr", '\n'}};

char entity_character(std::string_view name) {
  const auto* const found = std::ranges::find(entities, name, &Entity::name);
  return found == std::end(entities) ? '&' : found->character;
}

// The length of the name or "#number" that a text begins with.
std::size_t entity_length(std::string_view text) {
  const auto is_part = [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
  };
  const auto begin = text.begin() + (text.starts_with('#') ? 1 : 0);
  const auto end = std::find_if_not(begin, text.end(), is_part);
  // A "#" with nothing behind it counts as no name. For "#65;" the length is 3, with the "#"
  // counted.
  return begin == end ? 0 : static_cast<std::size_t>(end - text.begin());
}

}  // namespace

std::string decode_entities(std::string_view text) {
  std::string decoded;
  // "a&lt;b" adds "a", finds a name of length 2 before the semicolon, adds "<" and leaves "b".
  // Decoded characters aren't looked at again, so "&amp;lt;" gives "&lt;".
  for (std::size_t ampersand; (ampersand = text.find('&')) != text.npos;) {
    decoded += text.substr(0, ampersand);
    text.remove_prefix(ampersand + 1);
    const std::size_t length = entity_length(text);
    if (length > 0 && text.substr(length).starts_with(';')) {
      decoded += entity_character(text.substr(0, length));
      text.remove_prefix(length + 1);
    } else {
      // Only the ampersand is consumed; what follows is searched further and may hold a real
      // escape.
      decoded += '&';
    }
  }
  return decoded.append(text);
}

void append_escaped(std::string& xml, std::string_view text) {
  for (std::size_t special; (special = text.find_first_of("\"&<>")) != text.npos;) {
    xml += text.substr(0, special);
    xml += '&';
    xml += std::ranges::find(entities, text[special], &Entity::character)->name;
    xml += ';';
    text.remove_prefix(special + 1);
  }
  xml += text;
}

}  // namespace Plim
