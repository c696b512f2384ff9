#pragma once

#include <memory>
#include <optional>
#include <string>

#include "gui/play_field/basic_renderer.h"
#include "gui/play_field/objs/obj_drawer.h"
#include "logic/objs/material_obj.h"

namespace zarno::game::gui {

class LevelRenderers;
class TipLights;

// Shows a level's object in its current state, with its shadow, and with its flame while it is a lamp that is
// lit.
class ObjRenderer : public BasicGameRenderer, public std::enable_shared_from_this<ObjRenderer> {
 public:
  // The reader and the cache must live longer.
  ObjRenderer(const std::shared_ptr<logic::MaterialObj>& obj, const logic::ObjsDataReader& objs_data,
              ImageCache& images);

  std::weak_ptr<logic::Obj> obj() const override { return obj_; }
  std::shared_ptr<const logic::MaterialObj> material_obj() const { return obj_.lock(); }
  bool expired() const override { return obj_.expired(); }
  void update(float dt) override;
  void draw(const Plim::Graphics& graphics) override;
  void draw_shadow(const Plim::Graphics& graphics) override;

  // What is seen of it, and where: see ObjDrawer::current.
  const ObjDrawer& drawer() const { return *drawer_; }
  // Stars spread from it for a while, as one of the effects. They wait until it is seen in that part of the
  // screen.
  void start_tip_lights(LevelRenderers& effects, const math::Rect2<int>& view);

  // For the rules.
  std::shared_ptr<logic::Shape> shape();
  // Makes every picture ready that the object can show. Another thread may do this before the first drawing.
  void create_image_cache();

 private:
  void light_fire(const logic::MaterialObj& obj);
  void draw_fire(const Plim::Graphics& graphics, const logic::MaterialObj& obj);

  std::weak_ptr<logic::MaterialObj> obj_;
  ImageCache& images_;
  std::shared_ptr<ObjDrawer> drawer_;
  std::weak_ptr<TipLights> tip_lights_;

  std::string presentation_;  // for which the fire was made
  std::optional<vantel::AnimationSpot> fire_;
};

}  // namespace zarno::game::gui
