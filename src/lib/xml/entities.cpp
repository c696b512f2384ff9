#include "lib/xml/entities.h"

#include <algorithm>
#include <iterator>

#include "lib/xml/characters.h"

namespace Plim {
namespace {

struct Entity {
  std::string_view name;
  char character;
};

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
  return begin == end ? 0 : static_cast<std::size_t>(end - text.begin());
}

}  // namespace

char* decode_entities(std::string_view text, char* decoded) {
  while (true) {
    const std::size_t ampersand = std::min(text.find('&'), text.size());
    decoded = std::copy_n(text.data(), ampersand, decoded);
    if (ampersand == text.size()) return decoded;
    text.remove_prefix(ampersand + 1);
    const std::size_t length = entity_length(text);
    if (length > 0 && text.substr(length).starts_with(';')) {
      *decoded++ = entity_character(text.substr(0, length));
      text.remove_prefix(length + 1);
    } else {
      *decoded++ = '&';
    }
  }
}

void append_escaped(std::string& xml, std::string_view text) {
  while (true) {
    const auto is_special = [](char c) { return has(c, quote | ampersand | opens | closes); };
    const auto special = static_cast<std::size_t>(std::ranges::find_if(text, is_special) - text.begin());
    xml += text.substr(0, special);
    if (special == text.size()) return;
    const auto* const entity = std::ranges::find(entities, text[special], &Entity::character);
    xml += '&';
    xml += entity->name;
    xml += ';';
    text.remove_prefix(special + 1);
  }
}

}  // namespace Plim
