#pragma once

#include <span>
#include <string>

#include "framework/widgets/widget.h"

namespace zarno::vantel {

// Where a widget's colour stands in the skin: the attribute "color" of a part of the control's node.
struct WidgetColor {
  std::size_t index;
  const char* part;
  Plim::Color fallback;
};

inline constexpr Plim::Color invisible{0, 0, 0, 0};

void take_colors(Plim::Widget& widget, const std::string& skin_path, std::span<const WidgetColor> colors);

}  // namespace zarno::vantel
