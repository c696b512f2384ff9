/*
 * Plays the life of one element as a small state machine with an animation for each state and a
 * separate one for the hint. The owner sets the highlight and hint flags, and update() turns them
 * into what is shown as time passes, while disappear() acts at once. Drawing reads the same state
 * and lays the twinkle or the hint as light over the resting picture.
 */
#include "gui/mini_games/rotamo/rotamo_element.h"

#include "lib/random.h"
#include "vantel/sound/sounds.h"
#include "vantel/spots/paste_about_middle.h"

namespace zarno::rotamo {

using enum RotamoState;
using vantel::AnimationSpot;

RotamoElement::RotamoElement(const RotamoSettings& settings, int kind, const Images& images)
    : settings_(settings), kind_(kind) {
  const RotamoKind& looks = settings.kinds[static_cast<std::size_t>(kind)];
  const auto load = [&](AnimationSpot& spot, const char* name, const RotamoKind::Animation& animation) {
    const auto image = images(settings.cells_images_dir + "/" + looks.id + "_" + name);
    if (image) image->SetGrid(animation.rows, 1);
    spot.set_animation(image);
    spot.set_duration(animation.time);
  };
  // In the order of RotamoState, since spot() uses the state as an index.
  static constexpr std::array names{"normal0", "normal1", "active", "disappear"};
  for (std::size_t i = 0; i < names.size(); ++i) load(spots_[i], names[i], looks.states[i]);
  load(hint_spot_, "hint", looks.hint);
  spot(normal0).play_from_start();
  wait_for_twinkle();
}

void RotamoElement::wait_for_twinkle() {
  idle_time_ = random_between(settings_.twinkle_interval.x, settings_.twinkle_interval.y);
}

void RotamoElement::set_state(RotamoState state) {
  state_ = state;
  spot(state).play_from_start();
  if (state == normal1) vantel::play_sound("data/sound/game/rotamo/normal1");
  if (state == active) vantel::play_sound("data/sound/game/rotamo/active");
}

// Only at rest: while the element is active or disappearing, the flag is kept but nothing is
// shown.
bool RotamoElement::shows_hint() const {
  return hinted_ && (state_ == normal0 || state_ == normal1);
}

void RotamoElement::update(float dt) {
  const auto go_on = [dt](AnimationSpot& spot) {
    if (!spot.playing()) spot.play_from_start();
    spot.update(dt);
  };
  spot(state_).update(dt);
  if (state_ == normal1) go_on(spot(normal0));
  if (shows_hint()) {
    go_on(hint_spot_);
  } else {
    hint_spot_.stop_at_start();
  }
  // The last animation must run out and stay stopped, or has_disappeared() would never turn true.
  if (disappearing()) return;

  if (!spot(state_).playing()) {
    // The twinkle waits for the resting animation to end, so it may come a little after idle_time_
    // has run out.
    if (state_ == normal0 && idle_time_ <= 0) {
      set_state(normal1);
      spot(normal0).play_from_start();
    } else if (state_ == normal1) {
      set_state(normal0);
      wait_for_twinkle();
    }
  }
  if (!spot(state_).playing()) spot(state_).play_from_start();
  // Unlike the twinkle, a change of the highlight cuts the running animation short.
  if (highlighted_ != (state_ == active)) set_state(highlighted_ ? active : normal0);
  if (state_ == normal0) idle_time_ -= dt;
}

void RotamoElement::draw(const Plim::Graphics& graphics, Point2<int> corner) const {
  const bool is_lit = shows_hint() || state_ == normal1;
  draw_spot(graphics, spot(is_lit ? normal0 : state_), corner);
  if (is_lit) draw_spot(graphics, shows_hint() ? hint_spot_ : spot(normal1), corner, true);
}

void RotamoElement::draw_spot(const Plim::Graphics& graphics, const AnimationSpot& spot, Point2<int> corner,
                              bool additive) const {
  if (!spot.image()) return;
  const auto [cell_width, cell_height] = cell_size();
  const auto [width, height] = spot.dimensions();
  // Centred on the cell: a picture 80 wide in a cell 60 wide begins at (60 - 80) / 2 = -10, ten
  // pixels left of the corner.
  const Point2<float> place{static_cast<float>(corner.x + (cell_width - width) / 2),
                            static_cast<float>(corner.y + (cell_height - height) / 2)};
  vantel::paste_about_middle(graphics, *spot.image(), spot.image()->CellRect(spot.current_frame()), place,
                             {.additive = additive});
}

}  // namespace zarno::rotamo
