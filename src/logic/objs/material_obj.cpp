/*
 * Keeps an object's position and light up to date and finds its entries in the game's catalogue.
 * Each update takes the position from the holder's state, and then, if the mouse is on the object,
 * picks a cursor that tells what a click would do. A click switches the light, perhaps at the cost
 * of an item, and announces the change to the game.
 */
#include "logic/objs/material_obj.h"

#include "lib/io/ostream.h"
#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs_data/objs_data_manager.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

// The position and the light are read from `placement_`, not from the parameter, which has been
// moved from by then. So `placement_` must stay declared before them.
MaterialObj::MaterialObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder)
    : placement_(std::move(placement)),
      position_(placement_.position),
      lit_(placement_.light),
      holder_(std::move(holder)) {}

std::vector<PlacePosition> MaterialObj::positions() const {
  return has_positions_in_states() ? placement_.positions : std::vector{position_};
}

std::shared_ptr<const ObjData> MaterialObj::obj_data() const {
  return game() ? game()->objs_data_manager().obj_data(name()) : nullptr;
}

std::shared_ptr<const PresentationData> MaterialObj::presentation_data() const {
  return game() ? game()->objs_data_manager().presentation_data(presentation_curr_name()) : nullptr;
}

bool MaterialObj::is_item() const {
  const auto data = obj_data();
  return data && data->item;
}

// The shape knows only the screen, so its corner goes through the window to the plane. Both steps
// only shift, which is why the size is kept. With left at 500, a window at 400 and a plane offset
// of -100, x becomes 100 and then 200.
math::Rect2<float> MaterialObj::bounding_rect() const {
  const LevelWindow* window = game() ? game()->windows().at(position_.window_index) : nullptr;
  const Plane* plane = game() ? game()->planes().at(position_.plane_index) : nullptr;
  if (!shape_ || !window || !plane) return {};
  const math::Rect2<float> on_screen = shape_->bounding_rect();
  const auto [width, height] = on_screen.dimensions();
  const auto [x, y] = plane->to_plane(window->to_local({on_screen.left, on_screen.top}));
  return {x, y, x + width, y + height};
}

bool MaterialObj::on_click() {
  const auto presentation = presentation_data();
  // There is presentation data only while there is a game, so `game()` needs no check of its own
  // below.
  if (!presentation || !presentation->light_source) return false;
  const PresentationData::LightSource& light = *presentation->light_source;
  if (lit_) {
    if (!light.turn_off_available) return false;
  } else if (!light.turn_on_obj_key.empty()) {
    // Reached only for an unlit source that names a key. If the inventory doesn't take it, the
    // click counts as not done and the light stays as it was.
    if (!game()->inventory().use_item_on({light.turn_on_obj_key})) return false;
  }
  lit_ = !lit_;
  GameActionLightSourceChange change{std::static_pointer_cast<MaterialObj>(shared_from_this())};
  game()->send_action<GameActionId::light_source_change>(change);
  return true;
}

void MaterialObj::on_update(float /*dt*/) {
  const auto holder = holder_.lock();
  // Without a living holder the last position stays.
  if (holder && has_positions_in_states()) {
    position_ = position_in_state(placement_.positions, holder->state_index());
  }
  if (!is_under_mouse() || !game()->obj_in_active_window(*this)) return;
  const CursorKind cursor = light_cursor();
  // A plain pointer is not passed on, so this object never overrides another cursor with it.
  if (cursor != CursorKind::pointer) game()->set_cursor_kind(cursor);
}

// Goes through the same cases as `on_click()`, but only asks for the item instead of using it.
// Change both together, or the cursor will promise what a click doesn't do.
CursorKind MaterialObj::light_cursor() const {
  const auto presentation = presentation_data();
  if (!presentation || !presentation->light_source) return CursorKind::pointer;
  const PresentationData::LightSource& light = *presentation->light_source;
  if (lit_) return light.turn_off_available ? CursorKind::turn_off : CursorKind::pointer;
  if (light.turn_on_obj_key.empty()) return CursorKind::turn_on;
  return game()->inventory().has_item_for({light.turn_on_obj_key}) ? CursorKind::match : CursorKind::pointer;
}

void MaterialObj::update_shape() {
  shape_ = game()->obj_shape(*this);
}

bool MaterialObj::is_under_mouse() const {
  return game()->obj_under_mouse() == this;
}

void MaterialObj::save(io::OStream& out) const {
  Obj::save(out);
  out.write_u8(0) << placement_.obj_name << placement_.shadow_name << placement_.shadow_offset << position_
                  << lit_ << holder_
                  << (has_positions_in_states() ? placement_.positions : std::vector<PlacePosition>())
                  << placement_;
}

void MaterialObj::load(io::IStream& in) {
  Obj::load(in);
  in.read_u8();
  // The placement has these again. Only that of a dynamic object may lack even the name.
  std::string name, shadow_name;
  // This offset, the shadow's name and the positions are read only to get past them in the stream;
  // the placement brings its own.
  math::Vector2<float> shadow_offset;
  std::vector<PlacePosition> positions;
  in >> name >> shadow_name;
  read_number(in, shadow_offset);
  in >> position_ >> lit_ >> holder_ >> positions >> placement_;
  // Must come after the placement is read, which would overwrite the name.
  placement_.obj_name = std::move(name);
}

}  // namespace zarno::game::logic
