/*
 * Lets a taken object fade out where it was while stars sparkle along its outline. The effect
 * shares ownership of the picture, so it can go on drawing it without the object's drawer, and
 * moves picture and stars together by what the anchor reports. It is over when the picture has
 * faded and the last star is gone.
 */
#include <algorithm>

#include "gui/play_field/objs/obj_renderer.h"
#include "gui/play_field/renderers/effect.h"
#include "gui/play_field/renderers/effects.h"
#include "gui/play_field/renderers/scene_anchor.h"
#include "gui/play_field/renderers/stars.h"
#include "lib/config/config_value.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> alpha_speed("effect_take_obj/@alpha_speed", 255);  // a second

class TakenObj final : public Effect {
 public:
  // picture_ and top_left_ must stay declared before stars_, whose initializer reads both.
  TakenObj(const logic::Game& game, const logic::PlacePosition& position, const ObjDrawer& drawer)
      : Effect(5200),
        picture_(drawer.current()->image()),
        top_left_(drawer.top_left()),
        stars_(make_taken_stars(*picture_, drawer.current()->visible_alpha(), top_left_)),
        anchor_(game, position) {}

  void draw(const Plim::Graphics& graphics) override {
    stars_.draw(graphics);
    Plim::Graphics pen = graphics;
    pen.UseImageTint(true);
    pen.UseColor({255, 255, 255, static_cast<int>(alpha_)});
    paste_on_scene(pen, *picture_, top_left_);
  }

 private:
  void play(float dt) override {
    stars_.update(dt);
    // At the default speed a step of 0.1 seconds takes alpha_ from 255 to 229.5. It stops at 0
    // because the stars may outlast the picture, and draw goes on using it as a colour value.
    alpha_ = std::max(alpha_ - alpha_speed.value() * dt, 0.0f);
    const math::Vector2<float> movement = anchor_.movement();
    stars_.move_by(movement);
    top_left_ = top_left_ + movement;
  }
  bool is_over() const override { return alpha_ <= 0 && stars_.empty(); }

  std::shared_ptr<const Plim::MemoryImage> picture_;
  math::Point2<float> top_left_;
  Stars stars_;
  SceneAnchor anchor_;
  float alpha_ = 255;
};

}  // namespace

std::shared_ptr<BasicGameRenderer> make_take_obj_renderer(const logic::Game& game, const ObjRenderer& taken) {
  const auto obj = taken.material_obj();
  if (!obj || !taken.drawer().has_picture()) return nullptr;
  const auto effect = std::make_shared<TakenObj>(game, obj->position(), taken.drawer());
  effect->hold_level_end(game);
  return effect;
}

}  // namespace zarno::game::gui
