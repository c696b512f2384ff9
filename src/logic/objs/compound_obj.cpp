/*
 * Lets the player complete an object part by part. Only the front of `missing_parts_` counts: a
 * click takes its item from the inventory, shows its picture and removes it from the list, while
 * `on_update` hints with the cursor that the item is at hand. An empty list means the object is
 * complete.
 */
#include "logic/objs/compound_obj.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/compound_parts_info.h"
#include "logic/game/game.h"

namespace zarno::game::logic {

CompoundObj::CompoundObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder,
                         const CompoundObjData& data)
    : MaterialObj(std::move(placement), std::move(holder)),
      presentation_(data.presentation),
      missing_parts_(data.states) {}

bool CompoundObj::on_click() {
  const bool light_changed = MaterialObj::on_click();
  if (missing_parts_.empty()) return light_changed;
  const CompoundObjData::Part& part = missing_parts_.front();
  // Without the item nothing changes, and the result is just what the base made of the click.
  if (!game()->inventory().remove_item(part.item_obj_name)) return light_changed;
  presentation_ = part.presentation;
  // `part` refers into the vector and is dangling after this, so the picture is copied first.
  missing_parts_.erase(missing_parts_.begin());
  GameActionCompoundObjChanged changed{*this};
  game()->send_action<GameActionId::compound_obj_changed>(changed);
  return true;
}

void CompoundObj::on_update(float dt) {
  MaterialObj::on_update(dt);
  if (missing_parts_.empty() || !is_under_mouse() || !game()->obj_in_active_window(*this)) return;
  const std::string& item = missing_parts_.front().item_obj_name;
  if (!game()->inventory().has_item(item)) return;
  const bool makes_lamp = compound_parts_info(game()->objs_data_manager()).item_name == item;
  game()->set_cursor_kind(makes_lamp ? CursorKind::candle : CursorKind::attach);
}

void CompoundObj::save(io::OStream& out) const {
  MaterialObj::save(out);
  out.write_u8(0) << missing_parts_ << presentation_;
}

void CompoundObj::load(io::IStream& in) {
  MaterialObj::load(in);
  in.read_u8();
  in >> missing_parts_ >> presentation_;
}

}  // namespace zarno::game::logic
