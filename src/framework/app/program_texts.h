#pragma once

#include <map>
#include <string>

namespace Plim {

// What the program itself says, by its keys, in English. A game may replace each text; see
// PlimAppBase::SetString.
std::map<std::string, std::string> DefaultTexts();

// Does nothing for a key that isn't that of a button in the system's message boxes.
void NameMessageButton(const std::string& key, const std::string& text);

}  // namespace Plim
