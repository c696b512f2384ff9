/*
 * Plays a catalogue animation once at a place in the scene. The factory looks up the presentation
 * and builds the renderer, which starts playing at once, and each update moves it to where its
 * place now lies. It expires when the spot stops playing.
 */
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/renderers/effects.h"
#include "lib/log.h"
#include "logic/game/scene.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {
namespace {

// Keeps a reference to the game, which must outlive it.
class Animation final : public BasicGameRenderer {
 public:
  Animation(const logic::Game& game, const logic::PlacePosition& position, math::Vector2<float> junction,
            Plim::SharedImageRef picture, float time)
      : BasicGameRenderer(position.level, position.plane_index),
        game_(game),
        position_(position),
        junction_(junction) {
    spot_.set_animation(std::move(picture));
    spot_.set_duration(time);
    spot_.play_from_start();
  }

  bool expired() const override { return !spot_.playing(); }
  void update(float dt) override {
    spot_.update(dt);
    // Worked out anew on each update, so the picture follows its place. With the scene point at
    // 300, 200 and a junction of 40, 50 the corner is 260, 150.
    const math::Point2<float> corner = logic::scene_point(game_, position_) - junction_;
    spot_.set_position({static_cast<int>(corner.x), static_cast<int>(corner.y)});
  }
  void draw(const Plim::Graphics& graphics) override { spot_.draw(graphics); }

 private:
  const logic::Game& game_;
  logic::PlacePosition position_;
  math::Vector2<float> junction_;
  vantel::AnimationSpot spot_;
};

}  // namespace

std::shared_ptr<BasicGameRenderer> make_animation_renderer(GameDesktop& desktop, const std::string& animation,
                                                           const logic::PlacePosition& position, float time) {
  const auto data = desktop.game().objs_data_manager().presentation_data(animation);
  // An unknown name is logged and gives null, so the caller must be ready for that.
  if (!data) {
    static LogChannel channel("Vardel.AnimationRenderer");
    channel.record() << "There is no animation " << animation;
    return nullptr;
  }
  return std::make_shared<Animation>(desktop.game(), position, data->junction_point - math::Point2<float>{},
                                     desktop.image_cache().obj_image(animation), time);
}

}  // namespace zarno::game::gui
