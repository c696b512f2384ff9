/*
 * Draws one marked place as the object standing there would look. Each update looks up the
 * object's picture, fits the place to it and hands it to the drawer with the current position;
 * draw() then paints what the last update left there. The shape that answers is_at() is built on
 * the same drawer. The place is held weakly, so the renderer does not keep a deleted one alive.
 */
#include "gui/editor/place_renderer.h"

#include "logic/game/scene.h"
#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::gui {

PlaceRenderer::PlaceRenderer(const logic::Game& game, const PlacePtr& place,
                             const logic::ObjsDataReader& objs_data, ImageCache& images)
    : BasicGameRenderer(0),
      game_(game),
      place_(place),
      objs_data_(objs_data),
      drawer_(std::make_shared<ObjDrawer>(objs_data, images)),
      shape_(drawer_) {}

bool PlaceRenderer::expired() const {
  return place_.expired() || game_.editor_mode() == logic::Game::EditorMode::play;
}

void PlaceRenderer::update(float /*dt*/) {
  const PlacePtr place = place_.lock();
  if (!place) return;
  // The image is loaded only when the name changes, so a failed load is not repeated at each
  // update.
  if (std::string name = objs_data_.data().presentation_name(place->obj_name); name != presentation_) {
    presentation_ = std::move(name);
    has_picture_ =
        objs_data_.data().presentation_exists(presentation_) && objs_data_.load_image(presentation_);
  }
  // The picture may change its size while a mask is being painted.
  if (has_picture_) logic::fit_picture(place->positions, objs_data_.image_params(presentation_));
  const logic::PlacePosition& position = logic::current_place_position(*place, game_);
  move_to(position.plane_index, position.level);
  if (has_picture_) {
    drawer_->put(presentation_, logic::scene_point(game_, position), position.image);
  } else {
    // Otherwise the picture of the object that stood here before would remain.
    drawer_->reset_current();
  }
}

void PlaceRenderer::draw(const Plim::Graphics& graphics) {
  drawer_->draw(graphics, false);
}

void PlaceRenderer::draw_shadow(const Plim::Graphics& graphics) {
  const PlacePtr place = place_.lock();
  // This check must come first, as shadow_corner() dereferences the shadow's data.
  if (!place || !objs_data_.data().shadow_exists(place->shadow_name)) return;
  drawer_->draw_shadow(graphics, place->shadow_name, shadow_corner(game_, *place),
                       logic::current_place_position(*place, game_).shadow);
}

math::Point2<float> shadow_corner(const logic::Game& game, const logic::Place& place) {
  const math::Point2<float> junction =
      game.objs_data_manager().shadow_data(place.shadow_name)->junction_point;
  // A scene point of (100, 50), an offset of (5, 0) and a junction of (20, 10) give the corner
  // (85, 40).
  return logic::scene_point(game, logic::current_place_position(place, game)) + place.shadow_offset -
         math::Vector2<float>{junction.x, junction.y};
}

}  // namespace zarno::game::gui
