/*
 * Turns pointer events into the states, sounds and click of a button, and finds its parts in the
 * skin. Two flags, whether the pointer is over it and whether it is held, decide together with the
 * enabled state which face is drawn. Changes to them go through on_event, set_cursor_over and
 * on_input_lost, which ask for a redraw.
 */
#include "vantel/controls/basic_button.h"

#include <utility>

#include "framework/widgets/widget.h"
#include "lib/log.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::vantel {

BasicButton::BasicButton(Control& parent, const std::string& skin_path)
    : Control(parent, skin_path), type_path_("menu/buttons/" + skin().string(skin_path, "type")) {
  const std::string mask = part_value("/input_mask", "path");
  if (!mask.empty()) input_mask_ = skin().image_ptr(mask);
  sound_path_ = part_value("/sound", "path");
}

// Parts

std::shared_ptr<const Plim::Image> BasicButton::part_image(const std::string& part) const {
  if (auto own = skin().node_image(skin_path() + part)) return own;
  return skin().node_image(type_path_ + part);
}

Plim::FontPtr BasicButton::part_font(const std::string& part) const {
  if (auto own = skin().node_font(skin_path() + part)) return own;
  return skin().node_font(type_path_ + part);
}

// An empty attribute counts as missing, so a button's own node can't blank out what its type
// gives.
std::string BasicButton::part_value(const std::string& part, const std::string& attribute) const {
  const std::string own = skin().string(skin_path() + part, attribute);
  return own.empty() ? skin().string(type_path_ + part, attribute) : own;
}

std::u16string BasicButton::part_text(const std::string& part) const {
  for (const std::string& key : {skin_path() + part, type_path_ + part}) {
    if (skin().text_exist(key)) return skin().text(key);
  }
  return {};
}

BasicButton::Faces BasicButton::load_faces(const std::string& prefix) {
  Faces faces;
  for (std::size_t i = 0; i < faces.size(); ++i) faces[i] = part_image("/" + prefix + face_names[i]);
  if (!faces[0]) log_error("No picture \"" + prefix + "normal\" for " + skin_path());
  // Only a button without a size takes one from the picture, so a second set of faces doesn't
  // resize it.
  if (faces[0] && dimensions() == Dimensions2<int>{})
    set_dimensions({faces[0]->CellWidth(), faces[0]->CellHeight()});
  return faces;
}

void BasicButton::draw_face(const Plim::Graphics& graphics, const Faces& faces) const {
  const auto& wanted = faces[static_cast<std::size_t>(state_kind())];
  const auto& face = wanted ? wanted : faces[0];
  if (face) graphics.PasteImage(*face, 0, 0);
}

// Behaviour

ButtonFace BasicButton::state_kind() const {
  if (!enabled()) return ButtonFace::disabled;
  if (!cursor_over_) return ButtonFace::normal;
  return pressed_ ? ButtonFace::selected : ButtonFace::active;
}

bool BasicButton::is_hit(Point2<int> point) const {
  if (!contains(point)) return false;
  if (!input_mask_) return true;
  const Plim::Rect bounds = widget().GetScreenBounds();
  const int x = point.x - bounds.x;
  const int y = point.y - bounds.y;
  return input_mask_->Bounds().Contains(x, y) &&
         input_mask_->PixelBits()[static_cast<std::ptrdiff_t>(y) * input_mask_->PixelWidth() + x] >> 24 != 0;
}

bool BasicButton::filter_event(const Event& event) const {
  return event.kind == EventKind::position || event.kind == EventKind::select_press ||
         event.kind == EventKind::select_release;
}

bool BasicButton::on_event(const Event& event) {
  // An event that was already handled counts as a miss, so the button also loses its hover when
  // something else has answered the position.
  const bool hit = !event.handled && is_hit(event.position);
  if (event.kind == EventKind::position) {
    set_cursor_over(hit);
    return hit;
  }
  // Another press while it is held lets go first.
  const bool was_pressed = std::exchange(pressed_, hit && event.kind == EventKind::select_press);
  if (was_pressed) on_deselected();
  if (pressed_) on_selected();
  if (was_pressed || pressed_) update_widget();
  if (event.kind == EventKind::select_press) return hit;
  if (was_pressed && hit) {
    // The copy keeps the function alive if it destroys the button or sets another callback. No
    // member may be touched after the call.
    if (const auto callback = callback_) callback();
  }
  return was_pressed;
}

// Resets both flags without the handlers, so no sound is played.
void BasicButton::on_input_lost() {
  pressed_ = false;
  cursor_over_ = false;
  update_widget();
}

void BasicButton::set_cursor_over(bool over) {
  if (over == cursor_over_) return;
  cursor_over_ = over;
  if (over) {
    on_activated();
  } else {
    on_deactivated();
  }
  update_widget();
}

// Sounds

void BasicButton::on_selected() {
  play_state_sound("selected");
}

void BasicButton::on_deselected() {
  play_state_sound("deselected");
}

void BasicButton::on_activated() {
  play_state_sound("activated");
}

void BasicButton::on_deactivated() {
  play_state_sound("deactivated");
}

void BasicButton::play_state_sound(const std::string& state) const {
  if (sound_path_.empty()) return;
  constexpr std::string_view placeholder = "%state%";
  std::string name = sound_path_;
  // Only the first placeholder is replaced: "a/%state%" gives "a/selected". A path without one
  // plays the same sound for every state.
  if (const std::size_t place = name.find(placeholder); place != name.npos)
    name.replace(place, placeholder.size(), state);
  play_sound(name);
}

}  // namespace zarno::vantel
