#pragma once

#include <memory>
#include <string>

#include "gui/tutor/tutor_tooltip.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

inline bool is_empty(const math::Rect2<int>& rect) {
  return rect.left >= rect.right || rect.top >= rect.bottom;
}

// Points at the middle of a part of the panel, which stays bright.
std::shared_ptr<TutorTooltip> make_panel_tooltip(const std::string& text_key, const math::Rect2<int>& part,
                                                 Highlight highlight);

// The picture of this name, where the node below "menu/game/interface" says.
Highlight read_highlight(const std::string& node, const std::string& picture);

}  // namespace zarno::game::gui
