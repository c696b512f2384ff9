/*
 * Finds, keeps and pastes the picture of one object, with its outline, its shadow and a box for
 * debugging. put() chooses the picture for a presentation and a place and sets the corner at which
 * draw() pastes it; without a picture draw() does nothing. The search goes through the prepared
 * pictures, then the single passing one, and only then makes a new one. Outline and shadow are
 * also kept from frame to frame.
 */
#include "gui/play_field/objs/obj_drawer.h"

#include <algorithm>

#include "gui/config.h"
#include "gui/play_field/objs/recolor.h"
#include "lib/config/config_value.h"
#include "lib/log.h"
#include "logic/objs_data/contour.h"
#include "logic/objs_data/objs_data_reader.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<bool> shows_visible_box("debug/@draw_image_visible_box", false);

logic::ContourStyle outline_style() {
  const std::string path = "menu/game/ObjDrawer/contour_params";
  const vantel::Skin& skin = vantel::common_skin();
  return {skin.color(path), skin.int_value(path, "width"), skin.int_value(path, "alpha0"),
          skin.int_value(path, "alpha1")};
}

}  // namespace

void paste_on_scene(const Plim::Graphics& graphics, const Plim::Image& picture,
                    math::Point2<float> top_left) {
  if (config::acceleration_3d.value()) {
    graphics.PasteImageAt(picture, top_left.x, top_left.y);
  } else {
    graphics.PasteImage(picture, static_cast<int>(top_left.x), static_cast<int>(top_left.y));
  }
}

ObjDrawer::ObjDrawer(const logic::ObjsDataReader& objs_data, ImageCache& images)
    : objs_data_(objs_data),
      images_(images),
      visible_alpha_(vantel::common_skin().float_value("menu/game", "visible_pixel_alpha")) {}

void ObjDrawer::prepare(const std::string& presentation, const logic::PlaceQuad& place) {
  // find_picture() leaves a picture that it has just made in passing_, and from there it is taken
  // into the list. An unknown presentation gives null and adds nothing.
  if (const PicturePtr picture = find_picture(presentation, place); picture && picture == passing_)
    prepared_.push_back(picture);
}

ObjDrawer::PicturePtr ObjDrawer::find_picture(const std::string& presentation,
                                              const logic::PlaceQuad& place) {
  if (!objs_data_.data().presentation_exists(presentation)) return nullptr;
  // Outdated pictures are removed before the search, so that it can't return one. A picture that
  // current_ still holds lives on through its own pointer.
  std::erase_if(prepared_, [](const PicturePtr& picture) { return !picture->is_up_to_date(); });
  const auto is_meant = [&](const PicturePtr& picture) { return picture->is_of(presentation, place); };
  const auto found = std::ranges::find_if(prepared_, is_meant);
  if (found != prepared_.end()) return *found;
  // A single slot, so that the places of a moving object replace one another instead of making the
  // list grow with each frame.
  if (!passing_ || !is_meant(passing_) || !passing_->is_up_to_date())
    passing_ = std::make_shared<PlacedPicture>(objs_data_, presentation, place, visible_alpha_);
  return passing_;
}

void ObjDrawer::put(const std::string& presentation, math::Point2<float> point,
                    const logic::PlaceQuad& place) {
  // The search is only needed when the shown picture no longer fits, but the corner is set on each
  // call with a picture, as the point may move while the place stays the same.
  if (!current_ || !current_->is_of(presentation, place) || !current_->is_up_to_date())
    current_ = find_picture(presentation, place);
  if (current_) top_left_ = point - current_->offset();
}

void ObjDrawer::draw(const Plim::Graphics& graphics, bool outlined) {
  if (!has_picture()) return;
  paste_on_scene(graphics, *current_->image(), top_left_);
  if (outlined) draw_outline(graphics);
  if (shows_visible_box.value()) draw_visible_box(graphics);
}

void ObjDrawer::draw_outline(const Plim::Graphics& graphics) {
  const logic::ContourStyle style = outline_style();
  // Holding the picture in outlined_, not just its address, matters: a freed address could be
  // given to a new picture, which would then seem to have its outline already.
  if (outlined_ != current_) {
    outline_ = logic::create_contour(*current_->image(), style, current_->visible_alpha());
    outlined_ = current_;
  }
  // The contour starts outside the picture by its own width: at width 3 and a corner at 100 it is
  // pasted at 97.
  const auto margin = static_cast<float>(style.width);
  // A copy, so that the draw mode is set on this pen and not on the caller's const graphics.
  Plim::Graphics pen = graphics;
  pen.UseDrawMode(Plim::DrawMode::additive);
  pen.PasteImageAt(*outline_, top_left_.x - margin, top_left_.y - margin);
}

void ObjDrawer::draw_visible_box(const Plim::Graphics& graphics) const {
  const math::Rect2<int>& box = current_->visible_box();
  Plim::Graphics pen = graphics;
  pen.UseColor(Plim::white);
  pen.OutlineBox({static_cast<int>(top_left_.x) + box.left, static_cast<int>(top_left_.y) + box.top,
                  box.right - box.left, box.bottom - box.top});
}

void ObjDrawer::draw_shadow(const Plim::Graphics& graphics, const std::string& shadow,
                            math::Point2<float> point, const logic::PlaceQuad& place) {
  // Recolouring, angle and scale depend only on the name and the place, so they are set again only
  // when one of these changes. The name is stored before the lookup, so a missing shadow is logged
  // once and not in every frame.
  if (shadow != shadow_name_ || place != shadow_place_) {
    shadow_name_ = shadow;
    shadow_place_ = place;
    const auto picture = images_.shadow_image(shadow);
    static LogChannel channel("Vardel.ObjDrawer");
    if (!picture) channel.record() << "There is no shadow " << shadow;
    shadow_.set_animation(picture ? recolor(picture, place) : nullptr);
    shadow_.set_angle(place.angle);
    shadow_.set_scale(place.scale);
  }
  shadow_.set_position({static_cast<int>(point.x), static_cast<int>(point.y)});
  shadow_.draw(graphics);
}

}  // namespace zarno::game::gui
