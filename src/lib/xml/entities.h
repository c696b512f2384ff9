#pragma once

#include <string>
#include <string_view>

namespace Plim {

// The text with the characters in the place of "&lt;", "&amp;" and their like. An unknown name gives "&"; an
// "&" that begins no such name stays.
std::string decode_entities(std::string_view text);

// Adds a text so that it reads back the same from between quotes.
void append_escaped(std::string& xml, std::string_view text);

}  // namespace Plim
