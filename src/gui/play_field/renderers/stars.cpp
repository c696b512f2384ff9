#include "gui/play_field/renderers/stars.h"

#include <algorithm>
#include <numbers>

#include "lib/config/config_value.h"
#include "lib/random.h"
#include "logic/objs_data/outlines.h"
#include "vantel/skin/skin.h"
#include "vantel/spots/paste_about_middle.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> taken_interval("effect_take_obj/@stars_interval", 1);
const vantel::ConfigValueReadOnly<unsigned> taken_most("effect_take_obj/@stars_num_max", 200);
const vantel::ConfigValueReadOnly<float> taken_life("effect_take_obj/@star_life_time", 1);

constexpr float smallest_interval = 0.1f;

}  // namespace

void Stars::update(float dt) {
  for (Star& star : stars_) {
    star.age += dt;
    if (star.age < 0) continue;
    star.velocity = star.velocity + star.acceleration * dt;
    star.middle = star.middle + star.velocity * dt;
  }
  std::erase_if(stars_, [](const Star& star) { return star.age >= star.life; });
}

void Stars::draw(const Plim::Graphics& graphics) const {
  if (!picture_) return;
  const int frames = picture_->Rows() * picture_->Columns();
  const int half_width = picture_->CellWidth() / 2, half_height = picture_->CellHeight() / 2;
  for (const Star& star : stars_) {
    if (star.age < 0 || star.age >= star.life) continue;
    const int frame =
        std::min(static_cast<int>(star.age / star.life * static_cast<float>(frames)), frames - 1);
    const math::Point2<float> corner{static_cast<float>(static_cast<int>(star.middle.x) - half_width),
                                     static_cast<float>(static_cast<int>(star.middle.y) - half_height)};
    vantel::paste_about_middle(graphics, *picture_, picture_->CellRect(frame), corner,
                               {.scale = star.scale, .angle = star.angle, .additive = true});
  }
}

void Stars::move_by(math::Vector2<float> offset) {
  for (Star& star : stars_) star.middle = star.middle + offset;
}

void Stars::set_scale(float scale) {
  for (Star& star : stars_) star.scale = scale;
}

std::vector<OutlinePlace> places_on_outlines(const Plim::Image& picture, float visible_alpha, float interval,
                                             unsigned most) {
  const std::vector<logic::Outline> outlines = logic::trace_outlines(picture, visible_alpha);
  float total = 0;
  for (const logic::Outline& outline : outlines) total += outline.length();
  const float step = std::max({interval, total / static_cast<float>(std::max(most, 1u)), smallest_interval});
  std::vector<OutlinePlace> places;
  for (const logic::Outline& outline : outlines) {
    const float length = outline.length();
    for (float way = 0; way < length; way += step)
      places.push_back({outline.point_at(way) - math::Point2<float>{}, way, length});
  }
  return places;
}

float random_angle() {
  return random_between(0, 2 * std::numbers::pi_v<float>);
}

Stars make_taken_stars(const Plim::Image& picture, float visible_alpha, math::Point2<float> top_left) {
  Stars stars(vantel::skin().image("effect_take_obj"));
  for (const OutlinePlace& place :
       places_on_outlines(picture, visible_alpha, taken_interval.value(), taken_most.value()))
    stars.add({.middle = top_left + place.offset, .life = taken_life.value(), .angle = random_angle()});
  return stars;
}

}  // namespace zarno::game::gui
