/*
 * Flies a coin from the mouse to the score in an arc while sparks fall off it at random moments.
 * The constructor plans the flight first and the sparks second, because they are spread over the
 * duration of the flight. Each step then advances the coin picture, the flight and the sparks.
 * When the coin has finished, its worth is paid and a text and an explosion take its place.
 */
#include "gui/play_field/renderers/coin.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/motion/flight_area.h"
#include "gui/play_field/renderers/explosion.h"
#include "gui/play_field/renderers/floating_text.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;
using Vector = math::Vector2<float>;

const std::string node = "menu/game/CoinRenderer";
const std::string stars_node = node + "/stars";
const std::string sounds = "data/sound/game/Purse/";

// Also keeps the division by the first speed sound and the flight from running backwards under a
// negative acceleration.
constexpr float slowest = 50;  // so that it arrives

// A quarter more or less.
float about(float value) {
  return value * random_between(0.75f, 1.25f);
}

float length(Vector way) {
  return std::hypot(way.x, way.y);
}

}  // namespace

// speed_ starts from first_speed_, so that member must stay declared before it.
Coin::Coin(GameDesktop& desktop, int worth)
    : Effect(6100, -20000),
      desktop_(desktop),
      earnings_(desktop.session(), worth),
      first_speed_(std::max(about(common_skin().float_value(node, "speed")), slowest)),
      speed_(first_speed_),
      acceleration_(about(common_skin().float_value(node, "acceleration"))),
      sparks_(desktop.image_cache().animation(common_skin().string(stars_node, "fname"),
                                              common_skin().int_value(stars_node, "num_rows"))) {
  hold_level_end(desktop.game());
  plan_flight();
  plan_sparks();
  coin_.set_animation(desktop.image_cache().animation("data/gui/images/coin",
                                                      common_skin().int_value(node, "coin_num_rows")));
  coin_.set_duration(common_skin().float_value(node, "animation_time"));
  coin_.set_looped(true);
  coin_.play_from_start();
  vantel::play_sound(sounds + "coin_start");
}

void Coin::plan_flight() {
  const auto [x, y] = desktop_.mouse_position();
  const Vector start{static_cast<float>(x), static_cast<float>(y)};
  const Vector end = desktop_.interface().coins_area().random_point({}) - math::Point2<float>{};
  // In an arc, past a point about half way that lies aside.
  const Vector way = end - start;
  const float aside = random_between(-0.25f, 0.25f);
  const float along = random_between(0.4f, 0.6f);
  // The second vector stands square to the way. From 0, 0 to 400, 300 with along 0.5 and aside
  // 0.2, the middle is 200, 150 plus 60, -80, hence 260, 70.
  const Vector middle = start + way * along + Vector{way.y, -way.x} * aside;
  // Each leg is timed by its straight length: 300 pixels at 200 a second take 1.5 seconds.
  const float middle_time = length(middle - start) / first_speed_;
  const float end_time = middle_time + length(end - middle) / first_speed_;
  logic::MovementData flight;
  flight.positions = {{0, start}, {middle_time, middle}, {end_time, end}};
  flight_.set_movement(flight);
}

void Coin::plan_sparks() {
  const float duration = flight_.movement().positions.back().time;
  // The fraction is dropped: 2.5 seconds at 10 a second give 25 sparks.
  const int count = static_cast<int>(duration * common_skin().float_value(stars_node, "stars_per_sec"));
  for (int i = 0; i < count; ++i) spark_times_.push_back(random_between(0, duration));
  // Latest first, so that the next one can be popped off the back.
  std::ranges::sort(spark_times_, std::greater());
}

void Coin::play(float dt) {
  speed_ = std::max(speed_ + acceleration_ * dt, slowest);
  coin_.update(dt);
  // The flight was timed at the first speed, so a faster coin spends that time faster: at 300
  // instead of 200, 0.1 seconds count as 0.15.
  flight_.update(dt * speed_ / first_speed_);
  const auto [width, height] = coin_.dimensions();
  const auto [x, y] = middle();
  coin_.set_position({static_cast<int>(x) - width / 2, static_cast<int>(y) - height / 2});

  time_ += dt;
  sparks_.update(dt);
  // These moments are in real seconds, unlike the flight, so a coin that speeds up may land with
  // sparks left over. A long step can strew several at once.
  while (!spark_times_.empty() && spark_times_.back() <= time_) {
    spark_times_.pop_back();
    strew_spark();
  }
}

void Coin::strew_spark() {
  const float flight = random_angle();
  const Vector direction{std::cos(flight), std::sin(flight)};
  Star spark{.middle = middle(), .life = common_skin().float_value(stars_node, "play_time")};
  // Velocity and acceleration share one direction, so a spark flies straight; a negative
  // acceleration brakes it.
  spark.velocity = direction * common_skin().float_value(stars_node, "speed_abs");
  spark.acceleration = direction * common_skin().float_value(stars_node, "accel");
  spark.angle = random_angle();
  sparks_.add(spark);
}

void Coin::on_finished() {
  const int worth = earnings_.pay();
  // Already paid, as when the level was completed during the flight: nothing more is shown.
  if (worth == 0) return;
  const auto [x, y] = middle();
  const auto text = make_score_text(worth, {static_cast<int>(x), static_cast<int>(y)});
  // The text and the explosion need holds of their own, since the coin's ends with the coin.
  text->hold_level_end(desktop_.game());
  desktop_.add_renderer(text);
  const auto explosion = make_explosion(desktop_.image_cache(), middle(), node + "/explosion");
  explosion->hold_level_end(desktop_.game());
  desktop_.add_renderer(explosion);
  vantel::play_sound(sounds + "coin_finish");
}

}  // namespace zarno::game::gui
