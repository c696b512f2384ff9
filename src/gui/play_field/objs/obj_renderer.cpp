/*
 * Carries the state of an object over to its drawing. update() follows its plane and level, hands
 * presentation and place to the drawer and makes a flame when the presentation changes; the draw
 * methods then paint what was set there. The object is held weakly, so these methods lock it first
 * and do nothing once it is gone. The drawer is shared with the shapes given out here, which
 * therefore answer from the same picture and corner.
 */
#include "gui/play_field/objs/obj_renderer.h"

#include "gui/play_field/level_renderers.h"
#include "gui/play_field/objs/obj_shape.h"
#include "gui/play_field/renderers/tip_lights.h"
#include "lib/config/config_value.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "logic/game/game.h"
#include "logic/game/scene.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/objs_data/outlines.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<bool> outlines_all("debug/@draw_contours", false);
const vantel::ConfigValueReadOnly<bool> draws_outlines("debug/@draw_images_contours", false);
const vantel::ConfigValueReadOnly<bool> shows_title_keys("debug/@draw_titles_keys", false);

// The test for a game matters beyond visibility: the draw methods go on to use game() without
// another check.
bool is_seen(const logic::MaterialObj& obj) {
  return obj.game() && obj.position().visible && !obj.presentation_curr_name().empty();
}

void write_title_key(const Plim::Graphics& graphics, const logic::MaterialObj& obj,
                     math::Point2<float> point) {
  const auto presentation = obj.presentation_data();
  if (!presentation) return;
  Plim::Graphics pen = graphics;
  pen.UseColor(Plim::white);
  pen.UseFont(vantel::skin().text_font("DebugFont"));
  pen.WriteText(platform::to_wide(presentation->title_key), static_cast<int>(point.x),
                static_cast<int>(point.y));
}

void draw_outlines(const Plim::Graphics& graphics, const ObjDrawer& drawer) {
  if (!drawer.has_picture()) return;
  const PlacedPicture& picture = *drawer.current();
  const auto [left, top] = drawer.top_left();
  Plim::Graphics pen = graphics;
  pen.UseColor(Plim::white);
  // The outlines are traced anew on each call, unlike the drawer's own outline, which is kept.
  for (const logic::Outline& outline : logic::trace_outlines(*picture.image(), picture.visible_alpha())) {
    for (const auto [x, y] : outline.points())
      pen.FillBox({static_cast<int>(left) + x, static_cast<int>(top) + y, 1, 1});
  }
}

}  // namespace

ObjRenderer::ObjRenderer(const std::shared_ptr<logic::MaterialObj>& obj,
                         const logic::ObjsDataReader& objs_data, ImageCache& images)
    : BasicGameRenderer(obj->position().level, obj->position().plane_index),
      obj_(obj),
      images_(images),
      drawer_(std::make_shared<ObjDrawer>(objs_data, images)) {}

void ObjRenderer::update(float dt) {
  const auto obj = obj_.lock();
  if (!obj || !obj->game()) return;
  move_to(obj->position().plane_index, obj->position().level);
  // The name is compared so that the flame is made once per presentation and doesn't start from
  // its first picture in every frame.
  if (std::string name = obj->presentation_curr_name(); name != presentation_) {
    presentation_ = std::move(name);
    light_fire(*obj);
  }
  // While the object is hidden or has no presentation, the drawer keeps its last picture and
  // corner.
  if (obj->position().visible && !presentation_.empty())
    drawer_->put(presentation_, logic::scene_point(*obj->game(), obj->position()), obj->position().image);
  // The flame's time only runs while the object is lit, so a lamp that is lit again goes on from
  // where its flame stopped.
  if (fire_ && obj->is_lit()) fire_->update(dt);
}

void ObjRenderer::light_fire(const logic::MaterialObj& obj) {
  // The old flame goes before any of the returns below, so a presentation without a light source,
  // or with an unknown fire, is left without one.
  fire_.reset();
  const auto presentation = obj.presentation_data();
  if (!presentation || !presentation->light_source) return;
  const auto fire =
      obj.game()->objs_data_manager().presentation_data(presentation->light_source->fire_presentation);
  if (!ZARNO_EXPECT(fire)) return;
  static LogChannel channel("Vardel.ObjRenderer");
  channel.record() << presentation_ << " can burn.";
  fire_.emplace();
  fire_->set_animation(images_.obj_image(fire->file_name));
  fire_->set_duration(fire->play_time);
  fire_->set_additive(fire->additive);
  fire_->set_looped(true);
  fire_->play_from_start();
}

void ObjRenderer::draw(const Plim::Graphics& graphics) {
  const ProfileTimeMeasure measure("ObjRenderer::draw");
  const auto obj = obj_.lock();
  if (!obj || !is_seen(*obj)) return;
  // Outlined is either every object, by the debug setting, or the selected one while pairs are
  // searched.
  const bool outlined =
      outlines_all.value() || (obj->game()->play_params().play_mode == logic::PlayMode::search_pairs &&
                               obj->game()->selected_obj() == obj);
  drawer_->draw(graphics, outlined);
  // Comes after the object's picture, so that the flame lies over it.
  if (fire_ && obj->is_lit()) draw_fire(graphics, *obj);
  if (draws_outlines.value()) draw_outlines(graphics, *drawer_);
  if (shows_title_keys.value())
    write_title_key(graphics, *obj, logic::scene_point(*obj->game(), obj->position()));
}

void ObjRenderer::draw_fire(const Plim::Graphics& graphics, const logic::MaterialObj& obj) {
  const auto presentation = obj.presentation_data();
  // Needs the presentation that light_fire() saw: fire_ exists only after both the light source
  // and its fire were found for that one.
  const logic::PresentationData::LightSource& light = *presentation->light_source;
  const auto fire = obj.game()->objs_data_manager().presentation_data(light.fire_presentation);
  const float scale = obj.position().image.scale;
  // The spot is scaled about its middle.
  const auto [width, height] = fire_->dimensions();
  // What the scaling leaves free on each side of the spot. At width 100 and scale 0.5 the flame is
  // 50 wide and begins 25 inside the spot, so the spot has to be set 25 further left.
  const math::Vector2<float> margin{static_cast<float>(width) * (1 - scale) / 2,
                                    static_cast<float>(height) * (1 - scale) / 2};
  // Puts the fire's junction point on the lamp's fire point. The junction point is measured in the
  // unscaled fire picture, so it shrinks with the scale before it is subtracted.
  const auto [x, y] = ObjShape(drawer_).image_point_to_desktop(light.fire_point) -
                      (fire->junction_point - math::Point2<float>{}) * scale - margin;
  fire_->set_scale(scale);
  fire_->set_position({static_cast<int>(x), static_cast<int>(y)});
  fire_->draw(graphics);
}

void ObjRenderer::draw_shadow(const Plim::Graphics& graphics) {
  const auto obj = obj_.lock();
  if (!obj || !is_seen(*obj)) return;
  const logic::ObjPlacement& placement = obj->placement();
  const auto shadow = obj->game()->objs_data_manager().shadow_data(placement.shadow_name);
  if (!shadow) return;
  const math::Vector2<float> junction = shadow->junction_point - math::Point2<float>{};
  // The shadow's junction point goes to where the object stands, and the placement's offset is
  // added: with the object at x 200, the junction at 30 and an offset of 5, the shadow's corner is
  // at 175.
  drawer_->draw_shadow(graphics, placement.shadow_name,
                       logic::scene_point(*obj->game(), obj->position()) - junction + placement.shadow_offset,
                       obj->position().shadow);
}

void ObjRenderer::start_tip_lights(LevelRenderers& effects, const math::Rect2<int>& view) {
  // The pointer here is weak, so it doesn't keep the lights alive. As long as they exist they are
  // started again, and no second set is added.
  if (const auto lights = tip_lights_.lock()) return lights->start_again();
  // weak_from_this() is only of use when a shared_ptr owns this renderer, so it mustn't be created
  // on the stack or called for from the constructor.
  const auto lights = std::make_shared<TipLights>(weak_from_this(), view);
  tip_lights_ = lights;
  effects.add(lights);
}

std::shared_ptr<logic::Shape> ObjRenderer::shape() {
  // Shares the drawer instead of copying its state, so a shape follows later calls of put() and
  // may outlive the renderer.
  return std::make_shared<ObjShape>(drawer_);
}

void ObjRenderer::create_image_cache() {
  const auto obj = obj_.lock();
  const auto data = obj ? obj->obj_data() : nullptr;
  if (!data) return;
  const std::vector<logic::PlacePosition> positions = obj->positions();
  for (const std::string& name : data->presentation_names()) {
    for (const logic::PlacePosition& position : positions) {
      // Each presentation is prepared for each visible position: 3 names and 4 such positions make
      // 12 calls. Hidden positions are left out, as update() doesn't put the object there.
      if (position.visible) drawer_->prepare(name, position.image);
    }
  }
}

}  // namespace zarno::game::gui
