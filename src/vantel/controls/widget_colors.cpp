/*
 * Gives a widget its colours by index, each from the skin or, where the skin has none, from the
 * entry's fallback.
 */
#include "vantel/controls/widget_colors.h"

#include "vantel/skin/skin.h"

namespace zarno::vantel {

void take_colors(Plim::Widget& widget, const std::string& skin_path, std::span<const WidgetColor> colors) {
  for (const WidgetColor& color : colors) {
    const std::string path = skin_path + color.part;
    widget.SetColorAt(color.index, skin().value_exist(path, "color") ? skin().color(path) : color.fallback);
  }
}

}  // namespace zarno::vantel
