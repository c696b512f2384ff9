/*
 * Throws a number of stars from one point in random directions and scales them all together until
 * none is left. The factory reads the settings from the skin node, fills the stars and hands them
 * to the effect, which from then on only steps and draws them.
 */
#include "gui/play_field/renderers/explosion.h"

#include <algorithm>
#include <cmath>

#include "core/skin_vectors.h"
#include "gui/play_field/renderers/stars.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;

class Explosion final : public Effect {
 public:
  Explosion(Stars stars, float growth, float growth_speed)
      : Effect(5000), stars_(std::move(stars)), growth_(growth), growth_speed_(growth_speed) {}

  void draw(const Plim::Graphics& graphics) override { stars_.draw(graphics); }

 private:
  // The growth itself changes before it is applied. With growth 1, growth speed 2 and a step of
  // 0.5, growth becomes 2 and the scale goes from 1 to 2. A shrinking growth can't take the scale
  // below 1.
  void play(float dt) override {
    stars_.update(dt);
    growth_ += growth_speed_ * dt;
    scale_ = std::max(scale_ + growth_ * dt, 1.0f);
    stars_.set_scale(scale_);
  }
  bool is_over() const override { return stars_.empty(); }

  Stars stars_;
  float growth_;        // a second
  float growth_speed_;  // and how much that grows
  float scale_ = 1;
};

}  // namespace

std::shared_ptr<Effect> make_explosion(ImageCache& images, math::Point2<float> point,
                                       const std::string& node) {
  const vantel::Skin& skin = common_skin();
  const auto picture = images.animation(skin.string(node, "star_fname"), skin.int_value(node, "num_rows"));
  const float life = skin.float_value(node, "play_time");
  // Without a picture no star is added, and the effect is over after its first update.
  const int count = picture ? skin.int_value(node, "stars_num") : 0;
  const auto [slowest, fastest] = core::read_skin_vector2f(node, "star_speed_interval");
  const auto [least_push, most_push] = core::read_skin_vector2f(node, "star_accel_interval");
  Stars stars(picture);
  for (int i = 0; i < count; ++i) {
    const float flight = random_angle();
    const math::Vector2<float> direction{std::cos(flight), std::sin(flight)};
    Star star{.middle = point, .life = life};
    star.velocity = direction * random_between(slowest, fastest);
    // Along the same line as the velocity, so the stars fly straight; a negative push slows them
    // down.
    star.acceleration = direction * random_between(least_push, most_push);
    star.angle = random_angle();
    stars.add(star);
  }
  return std::make_shared<Explosion>(std::move(stars), skin.float_value(node, "scaling_speed"),
                                     skin.float_value(node, "scaling_accel"));
}

}  // namespace zarno::game::gui
