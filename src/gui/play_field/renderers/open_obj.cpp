/*
 * Shows stars for an opened object: some fly off its picture's outline, others stand still inside
 * the picture's rectangle. OpenedObj creates them all in its constructor, and a negative age is
 * what lets a star appear later. Each play ages both groups and shifts them by the movement the
 * anchor measures. The effect is over when both groups have run out, and on_finished hands that on
 * to the caller's callback.
 */
#include <cmath>
#include <numbers>
#include <utility>

#include "gui/play_field/objs/obj_renderer.h"
#include "gui/play_field/renderers/effect.h"
#include "gui/play_field/renderers/effects.h"
#include "gui/play_field/renderers/scene_anchor.h"
#include "gui/play_field/renderers/stars.h"
#include "lib/config/config_value.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using Setting = vantel::ConfigValueReadOnly<float>;

// Those that fly off the outline. A spread of 0.1 is a tenth more or less.
const Setting interval("effect_open_obj/@stars_interval", 1);
const vantel::ConfigValueReadOnly<unsigned> most("effect_open_obj/@stars_num_max", 200);
const Setting flying_life("effect_open_obj/@star_life_time", 1);
const Setting flying_life_spread("effect_open_obj/@star_life_time_dispersion", 0.1f);
const Setting flying_scale_spread("effect_open_obj/@star_scale_dispersion", 0.1f);
const Setting flying_speed("effect_open_obj/@star_speed", 50);
const Setting speed_spread("effect_open_obj/@speed_dispersion", 0.4f);
const Setting friction("effect_open_obj/@friction", 0);
const Setting gravitation("effect_open_obj/@gravitation", 0);
const Setting way_around_time("effect_open_obj/@stars_contour_time_creation", 0);

// Those that stand still inside the picture.
const Setting inside_rate("effect_open_obj/@stars_inside_rate", 0.01f);  // a pixel
const Setting inside_time("effect_open_obj/@stars_inside_time_creation", 0);
const Setting inside_life("effect_open_obj/@star_inside_life_time", 1);
const Setting inside_life_spread("effect_open_obj/@star_inside_life_time_dispersion", 0.1f);
const Setting inside_scale_spread("effect_open_obj/@star_inside_scale_dispersion", 0.1f);

constexpr float first_flying_star = 0.01f;  // seconds

// With a value of 50 and a spread of 0.4 the result lies between 30 and 70.
float spread(float value, float by) {
  return value * random_between(1 - by, 1 + by);
}

Stars make_flying_stars(const PlacedPicture& picture, math::Point2<float> top_left) {
  Stars stars(vantel::skin().image("effect_open_obj__star_moving"));
  for (const OutlinePlace& place :
       places_on_outlines(*picture.image(), picture.visible_alpha(), interval.value(), most.value())) {
    Star star{.middle = top_left + place.offset};
    star.angle = random_angle();
    // Angles from 0 to minus half a turn have a sine of 0 or less, and y grows downwards on the
    // screen, so the stars start sideways or up.
    const float upwards = random_between(0, -std::numbers::pi_v<float>);
    const math::Vector2<float> direction{std::cos(upwards), std::sin(upwards)};
    star.velocity = direction * spread(flying_speed.value(), speed_spread.value());
    star.acceleration = math::Vector2<float>{0, gravitation.value()} - direction * friction.value();
    star.life = spread(flying_life.value(), flying_life_spread.value());
    star.scale = spread(1, flying_scale_spread.value());
    // They come from the outline's first point on both ways around.
    const float way = std::min(place.way, place.outline_length - place.way);
    // The shorter way is at most half the outline, so the quotient runs from 0 to 1. On an outline
    // of 200, a place at 150 is only 50 away the other way around: 50 / 100 is 0.5, and with a
    // way_around_time of 2 the star starts at an age of -1.01.
    star.age = -(way_around_time.value() * way / (place.outline_length / 2) + first_flying_star);
    stars.add(star);
  }
  return stars;
}

Stars make_inside_stars(const Plim::Image& picture, math::Point2<float> top_left) {
  Stars stars(vantel::skin().image("effect_open_obj__star_inside"));
  const auto width = static_cast<float>(picture.PixelWidth()),
             height = static_cast<float>(picture.PixelHeight());
  // A picture of 100 by 80 gets 80 stars at the default rate. The fraction is cut off, so a
  // picture of fewer than 100 pixels gets none.
  const int count = static_cast<int>(width * height * inside_rate.value());
  for (int i = 0; i < count; ++i) {
    Star star;
    star.age = -random_between(0, inside_time.value());
    const float y = random_between(0, height);
    const float x = random_between(0, width);
    star.middle = top_left + math::Vector2<float>{x, y};
    star.angle = random_angle();
    star.life = spread(inside_life.value(), inside_life_spread.value());
    star.scale = spread(1, inside_scale_spread.value());
    stars.add(star);
  }
  return stars;
}

// Reads the drawer only while it is built and keeps no reference to it. The game is kept by the
// anchor and must outlive the effect.
class OpenedObj final : public Effect {
 public:
  OpenedObj(const logic::Game& game, const logic::PlacePosition& position, const ObjDrawer& drawer,
            std::function<void()> on_opened)
      : Effect(5300),
        flying_(make_flying_stars(*drawer.current(), drawer.top_left())),
        inside_(make_inside_stars(*drawer.current()->image(), drawer.top_left())),
        anchor_(game, position),
        on_opened_(std::move(on_opened)) {}

  void draw(const Plim::Graphics& graphics) override {
    flying_.draw(graphics);
    inside_.draw(graphics);
  }
  void on_finished() override {
    if (on_opened_) on_opened_();
  }

 private:
  void play(float dt) override {
    // Asked once, before the loop: movement() counts from its last call, so a second call would
    // leave the inside stars behind.
    const math::Vector2<float> movement = anchor_.movement();
    for (Stars* const stars : {&flying_, &inside_}) {
      stars->update(dt);
      stars->move_by(movement);
    }
  }
  bool is_over() const override { return flying_.empty() && inside_.empty(); }

  Stars flying_;
  Stars inside_;
  SceneAnchor anchor_;
  std::function<void()> on_opened_;
};

}  // namespace

// Gives null if there is no object or no picture to take stars from; on_opened is then dropped
// without a call.
std::shared_ptr<BasicGameRenderer> make_open_obj_renderer(const logic::Game& game, const ObjRenderer& opened,
                                                          std::function<void()> on_opened) {
  const auto obj = opened.material_obj();
  if (!obj || !opened.drawer().has_picture()) return nullptr;
  return std::make_shared<OpenedObj>(game, obj->position(), opened.drawer(), std::move(on_opened));
}

}  // namespace zarno::game::gui
