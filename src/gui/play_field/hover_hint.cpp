/*
 * Keeps one tooltip at the pointer and decides at each update whether it stays. An answer from
 * say() holds while the pointer is over the interface; after that the object under the pointer
 * picks the text, and an object without one hides the tooltip.
 */
#include "gui/play_field/hover_hint.h"

#include "gui/play_field/game_desktop.h"
#include "gui/tutor/place_tooltip.h"
#include "logic/game/compound_parts_info.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

void HoverHint::say(const std::string& text_key) {
  show(text_key);
  answers_ = true;
}

void HoverHint::update() {
  if (answers_) {
    // The tooltip isn't moved here: it stays where say() put it.
    if (desktop_.interface().is_over(desktop_.mouse_position())) return;
    answers_ = false;
    hide();
  }
  const logic::Game& game = desktop_.game();
  const logic::MaterialObj* const obj = game.click_zones().obj_at(game, game.mouse_position());
  if (!obj) return;
  const std::string key = text_key(*obj);
  key.empty() ? hide() : show(key);
}

void HoverHint::show(const std::string& text_key) {
  const std::u16string text = vantel::skin().text(text_key);
  // Only another text needs a new tooltip; with the same text the present one is just placed
  // again.
  if (!tooltip_ || tooltip_->text() != text) {
    tooltip_ = std::make_unique<vantel::TextTooltip>("menu/tutor/tooltip", text);
    desktop_.add_child(*tooltip_);
  }
  place_hint(*tooltip_, desktop_.mouse_position());
}

std::string HoverHint::text_key(const logic::MaterialObj& obj) const {
  const logic::Game& game = desktop_.game();
  const logic::CompoundPartsInfo lamp = compound_parts_info(game.objs_data_manager());
  const std::string picture = obj.presentation_curr_name();
  if (picture.empty()) return {};
  // The current picture tells which state the lamp is in, so the object's name plays no part.
  if (picture == lamp.compound_presentation && !game.inventory().has_item(lamp.item_name))
    return "menu/tips/need_candle";
  if (picture == lamp.part_presentation && !obj.is_lit() && !game.inventory().has_item(lamp.key_obj_name))
    return "menu/tips/need_match";
  return {};
}

}  // namespace zarno::game::gui
