/*
 * Turns a ghost handed to it into a big one over the scene that the player has to click away.
 * update() sets its speed, lets it grow, charges extra play time and slides the life bar;
 * on_click() takes life, and each hit but the last adds to a rush that rush() spends over the
 * following steps. When life reaches 0 the ghost fades, and the renderer expires once it can't be
 * seen.
 */
#include "gui/play_field/ghosts/ghost_renderer.h"

#include <algorithm>

#include "gui/play_field/game_desktop.h"
#include "lib/config/config_value.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::ConfigValueReadOnly;
using vantel::skin;

// A little more than a tenth, so that the tenth hit is the last.
const ConfigValueReadOnly<float> click_damage("game/@ghost_click_damage", 0.1001f);
const ConfigValueReadOnly<unsigned> alpha_threshold("game/@ghost_alpha_threshold", 100);
// How fast the level's recorded time runs meanwhile.
const ConfigValueReadOnly<float> time_factor("game/@ghost_time_k", 3);
// The rush after a hit: how many times faster, for how many seconds, and how many it takes to get there.
const ConfigValueReadOnly<float> rush_factor("game/@ghost_damage__speed_k_max", 2);
const ConfigValueReadOnly<float> rush_time("game/@ghost_damage__time_speed_k_max", 1);
const ConfigValueReadOnly<float> rush_start_time("game/@ghost_damage__time_accel", 0.5f);

const std::string node = "menu/game/interface/fouls/ghost_big";
const std::string wave_node = node + "/wave";
constexpr int above_interface = -20000;
constexpr int life_bar_hidden = 150;

Ghost::Wave read_wave() {
  // At least 1, because Ghost::draw() advances by this height and would never finish with 0.
  return {.segment_height = std::max(skin().int_value(wave_node, "segment_height"), 1),
          .speed = skin().float_value(wave_node, "wave_speed"),
          .amplitude = skin().float_value(wave_node, "wave_amplitude_max"),
          .stretching = skin().float_value(wave_node, "wave_stretching")};
}

}  // namespace

GhostRenderer::GhostRenderer(GameDesktop& desktop, std::shared_ptr<Ghost> ghost)
    : BasicGameRenderer(0, above_interface),
      desktop_(desktop),
      ghost_(std::move(ghost)),
      life_bar_(desktop.image_cache().image("data/gui/images/ghost_life")),
      life_bar_background_(desktop.image_cache().image("data/gui/images/ghost_life_background")),
      speed_(skin().float_value(node, "speed_average")) {
  // The ghost still has its earlier picture here, if any, and from that set_picture() works out
  // the scale at which it begins to grow.
  ghost_->set_picture(desktop.image_cache().image("data/gui/images/ghost_big"), 0,
                      FlightArea(desktop.camera().play_area()));
  ghost_->set_wave(read_wave());
  // Rests are left at 0, so it never stops, and a haste from before is cleared.
  ghost_->set_motion({.speed = speed_, .points = skin().int_value(node, "num_points")});
}

void GhostRenderer::update(float dt) {
  rush(dt);
  const bool was_grown = ghost_->is_grown();
  ghost_->set_speed(speed_ * speed_factor_);
  ghost_->update(dt);
  // Compares the state before and after the update, so the action is sent only in the step that
  // completes the growth.
  if (!was_grown && ghost_->is_grown()) desktop_.game().send_action<logic::GameActionId::ghost_appeared>();
  // Only the surplus is added: at a factor of 3, each second brings 2 more. This runs while the
  // ghost still grows, too, and stops with its last hit.
  if (life_ > 0) desktop_.player().progress().add_play_time(dt * (time_factor.value() - 1));
  slide_life_bar();
}

void GhostRenderer::rush(float dt) {
  const float fastest = rush_factor.value();
  // With the defaults the factor changes by 2 a second: one hit gives half a second from 1 to 2,
  // one second at 2, and half a second back. The time at full speed isn't used up during the
  // climb.
  const float change = dt * (fastest - 1) / rush_start_time.value();
  if (rush_time_ <= 0) {
    speed_factor_ = std::max(speed_factor_ - change, 1.0f);
  } else if (speed_factor_ < fastest) {
    speed_factor_ = std::min(speed_factor_ + change, fastest);
  } else {
    rush_time_ -= dt;
  }
}

void GhostRenderer::slide_life_bar() {
  if (life_ > 0) {
    // Whole numbers slow the slide down: 150, 129, 111 and so on, until a seventh is less than 1
    // and it stays at 6. These are steps for each update, whatever dt is.
    life_bar_offset_ -= life_bar_offset_ / 7;
  } else if (life_bar_offset_ < life_bar_hidden) {
    // The added 1 gets it moving when a seventh is 0.
    life_bar_offset_ += life_bar_offset_ / 7 + 1;
  }
}

void GhostRenderer::on_click(math::Point2<int> point) {
  if (!alive()) return;
  const std::string sound = "data/sound/game/ghost_";
  if (!is_hit(point)) {
    vantel::play_sound(sound + "miss");
    return;
  }
  desktop_.ghosts().note_hit();
  // Nine default hits leave 0.0991, and the tenth is held at 0.
  life_ = std::max(life_ - click_damage.value(), 0.0f);
  if (life_ > 0) {
    // Hits add up: two in quick succession give twice the time at full speed.
    rush_time_ += rush_time.value();
    vantel::play_sound(sound + "damage");
  } else {
    ghost_->leave();
    vantel::play_sound(sound + "kill");
  }
}

bool GhostRenderer::is_hit(math::Point2<int> point) const {
  const Plim::Image& picture = *ghost_->picture();
  // From the scene to the picture, whose middle is the ghost's position: with a width of 200 and
  // the ghost at 500, a click at 450 is column 50. The scale needs no part in this, as on_click()
  // lets only a grown ghost be hit.
  const int x = point.x - static_cast<int>(ghost_->position().x) + picture.CellWidth() / 2;
  const int y = point.y - static_cast<int>(ghost_->position().y) + picture.CellHeight() / 2;
  if (x < 0 || y < 0 || x >= picture.CellWidth() || y >= picture.CellHeight()) return false;
  // The top byte is the opacity, so faint edges count as a miss. The bounds must be checked before
  // this index is used.
  return picture.PixelBits()[y * picture.PixelWidth() + x] >> 24 >= alpha_threshold.value();
}

void GhostRenderer::draw(const Plim::Graphics& graphics) {
  ghost_->draw(graphics);
  if (!life_bar_ || !life_bar_background_) return;
  const math::Rect2<int> scene = desktop_.camera().play_area();
  const int width = life_bar_->CellWidth(), height = life_bar_->CellHeight();
  // The offset pushes the bar down: for a scene ending at 700 and a bar 40 high, 150 puts it at
  // 770, out of the scene.
  const int x = scene.center().x - width / 2, y = scene.bottom - 2 * height + life_bar_offset_;
  graphics.PasteImage(*life_bar_background_, x, y);
  graphics.PasteImagePart(*life_bar_, x, y,
                          {0, 0, static_cast<int>(life_ * static_cast<float>(width)), height});
}

}  // namespace zarno::game::gui
