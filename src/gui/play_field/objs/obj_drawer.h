#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/graphics.h"
#include "gui/play_field/image_cache.h"
#include "gui/play_field/objs/placed_picture.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

// Between pixels on the accelerated display; in memory, which is slow at that, on whole ones.
void paste_on_scene(const Plim::Graphics& graphics, const Plim::Image& picture, math::Point2<float> top_left);

// Draws one object and its shadow. Its pictures are made ready for their places once, best before the level
// begins; afterwards they are only pasted.
class ObjDrawer {
 public:
  // Both must live longer.
  ObjDrawer(const logic::ObjsDataReader& objs_data, ImageCache& images);

  // Another thread may do this before the first drawing.
  void prepare(const std::string& presentation, const logic::PlaceQuad& place);

  // From now on it shows this, with the object standing at the point. There is nothing to draw of what the
  // catalogue doesn't know.
  void put(const std::string& presentation, math::Point2<float> point, const logic::PlaceQuad& place);
  void draw(const Plim::Graphics& graphics, bool outlined);
  // The point is that of the shadow picture's upper left corner, as long as it isn't scaled.
  void draw_shadow(const Plim::Graphics& graphics, const std::string& shadow, math::Point2<float> point,
                   const logic::PlaceQuad& place);

  // What it shows, and where the upper left corner is; null before that and after a reset.
  const PlacedPicture* current() const { return current_.get(); }
  bool has_picture() const { return current_ && current_->image(); }
  math::Point2<float> top_left() const { return top_left_; }
  void reset_current() { current_ = nullptr; }

 private:
  using PicturePtr = std::shared_ptr<const PlacedPicture>;

  PicturePtr find_picture(const std::string& presentation, const logic::PlaceQuad& place);
  void draw_outline(const Plim::Graphics& graphics);
  void draw_visible_box(const Plim::Graphics& graphics) const;

  const logic::ObjsDataReader& objs_data_;
  ImageCache& images_;
  const float visible_alpha_;

  std::vector<PicturePtr> prepared_;
  PicturePtr passing_;  // while the object moves, each frame has another one
  PicturePtr current_;
  math::Point2<float> top_left_;
  Plim::SharedImageRef outline_;
  PicturePtr outlined_;  // what the outline was made for

  std::string shadow_name_;
  logic::PlaceQuad shadow_place_;
  vantel::AnimationSpot shadow_;
};

}  // namespace zarno::game::gui
