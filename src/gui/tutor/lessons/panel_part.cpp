/*
 * Builds the tooltips and highlights for lessons about the panel. The corner of a highlight comes
 * from the common skin and its picture from the interface images, each under a name of its own.
 */
#include "gui/tutor/lessons/panel_part.h"

#include "gui/data_path.h"
#include "lib/log.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

std::shared_ptr<TutorTooltip> make_panel_tooltip(const std::string& text_key, const math::Rect2<int>& part,
                                                 Highlight highlight) {
  return make_pointer_tooltip(vantel::skin().text(text_key),
                              {(part.left + part.right) / 2, (part.top + part.bottom) / 2},
                              std::move(highlight));
}

Highlight read_highlight(const std::string& node, const std::string& picture) {
  Highlight highlight{
      vantel::common_skin().position("menu/game/interface/" + node + "/region_without_dark"),
      vantel::skin().image_ptr(data_path("Gui/Images/" + picture + "_region_without_dark"), true)};
  // Without a picture make_shade() cuts no hole, and the part would be as dark as the rest.
  ZARNO_EXPECT(highlight.picture);
  return highlight;
}

}  // namespace zarno::game::gui
