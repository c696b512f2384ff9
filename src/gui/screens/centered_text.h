#pragma once

#include <string>

#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// One line whose middle stands at the "position" of a node in the skin, in the node's "color" and font.
vantel::StringSpot centered_text(const std::string& node, const std::u16string& text);

}  // namespace zarno::game::gui
