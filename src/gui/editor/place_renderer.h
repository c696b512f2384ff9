#pragma once

#include <memory>
#include <string>

#include "gui/editor/edited_marking.h"
#include "gui/play_field/basic_renderer.h"
#include "gui/play_field/objs/obj_shape.h"
#include "logic/game/game.h"

namespace zarno::game::gui {

// Shows a place that is being marked with the object that always stands there, as a play would, and keeps the
// place fitted to that object's picture. It goes with the place or when the marking ends.
class PlaceRenderer final : public BasicGameRenderer {
 public:
  // All but the place must live longer.
  PlaceRenderer(const logic::Game& game, const PlacePtr& place, const logic::ObjsDataReader& objs_data,
                ImageCache& images);

  // Null when it has gone.
  PlacePtr place() const { return place_.lock(); }
  // Shows it no longer.
  void detach() { place_.reset(); }
  // Whether something is seen of it there.
  bool is_at(math::Point2<float> point) const { return shape_.contains(point); }

  bool expired() const override;
  void update(float dt) override;
  void draw(const Plim::Graphics& graphics) override;
  void draw_shadow(const Plim::Graphics& graphics) override;

 private:
  const logic::Game& game_;
  std::weak_ptr<logic::Place> place_;
  const logic::ObjsDataReader& objs_data_;
  std::shared_ptr<ObjDrawer> drawer_;
  ObjShape shape_;
  std::string presentation_;
  bool has_picture_ = false;
};

// Where the upper left corner of the place's shadow is on the screen; the catalogue must have the shadow.
math::Point2<float> shadow_corner(const logic::Game& game, const logic::Place& place);

}  // namespace zarno::game::gui
