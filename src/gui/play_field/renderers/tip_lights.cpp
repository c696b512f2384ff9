/*
 * Points out an object by sending rounds of stars outwards from its outline. play first carries
 * the flying stars along with the object and then, while it is in view, counts down to the next
 * round; out of view the countdown rests. The object is held weakly, so the effect is over as soon
 * as the object is gone.
 */
#include "gui/play_field/renderers/tip_lights.h"

#include "gui/play_field/objs/obj_renderer.h"
#include "lib/config/config_value.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<unsigned> times("game-tips_lights/@tips_lights_num", 3);
const vantel::ConfigValueReadOnly<float> interval("game-tips_lights/@tips_lights_dtime", 1);  // seconds

const vantel::ConfigValueReadOnly<float> stars_interval("effect_tip/@stars_interval", 1);
const vantel::ConfigValueReadOnly<unsigned> most_stars("effect_tip/@stars_num_max", 200);
const vantel::ConfigValueReadOnly<float> star_life("effect_tip/@star_life_time", 1);
// Configuration files have these two; the speed follows from the life.
const vantel::ConfigValueReadOnly<float> unused_speed("effect_tip/@star_speed", 50);
const vantel::ConfigValueReadOnly<float> unused_speed_spread("effect_tip/@speed_dispersion", 0.4f);

// They reach an outline that is so much larger, about the picture's middle.
constexpr float growth = 1.75f;

}  // namespace

TipLights::TipLights(std::weak_ptr<const ObjRenderer> obj, const math::Rect2<int>& view)
    : Effect(5100), obj_(std::move(obj)), view_(view), stars_(vantel::skin().image("effect_tip_star")) {
  start_again();
}

// The first round comes in the next play that finds the object in view, the others at least an
// interval apart. Stars that are already flying go on.
void TipLights::start_again() {
  times_left_ = times.value();
  until_next_ = 0;
  live_on();
}

void TipLights::play(float dt) {
  stars_.update(dt);
  const auto obj = obj_.lock();
  if (!obj || !obj->drawer().has_picture()) return;
  const math::Point2<float> top_left = obj->drawer().top_left();
  // On the first call top_left_ isn't the object's place yet, but there are no stars then that the
  // jump could move.
  stars_.move_by(top_left - top_left_);
  top_left_ = top_left;
  if (!is_in_view(obj->drawer())) return live_on();
  until_next_ -= dt;
  if (times_left_ == 0 || until_next_ > 0) return;
  --times_left_;
  until_next_ = interval.value();
  spread_stars(*obj);
}

bool TipLights::is_over() const {
  return obj_.expired() || (times_left_ == 0 && stars_.empty());
}

bool TipLights::is_in_view(const ObjDrawer& drawer) const {
  const auto [left, top, right, bottom] = drawer.current()->visible_box();
  const int x = static_cast<int>(top_left_.x), y = static_cast<int>(top_left_.y);
  return view_.overlaps({x + left, y + top, x + right, y + bottom});
}

void TipLights::spread_stars(const ObjRenderer& obj) {
  const PlacedPicture& picture = *obj.drawer().current();
  const math::Vector2<float> middle{static_cast<float>(picture.image()->PixelWidth()) / 2,
                                    static_cast<float>(picture.image()->PixelHeight()) / 2};
  for (const OutlinePlace& place : places_on_outlines(*picture.image(), picture.visible_alpha(),
                                                      stars_interval.value(), most_stars.value())) {
    // In a picture 100 wide, a place at x = 90 is 40 from the middle and has 30 to go, so its star
    // ends at 70, which is 1.75 times 40. The velocity spreads this way over the star's life, so
    // it arrives just as it vanishes.
    const math::Vector2<float> way = (place.offset - middle) * (growth - 1);
    stars_.add({.middle = top_left_ + place.offset,
                .life = star_life.value(),
                .velocity = way * (1 / star_life.value())});
  }
}

}  // namespace zarno::game::gui
