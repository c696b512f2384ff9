#pragma once

#include <memory>

#include "framework/graphics.h"
#include "logic/objs/obj.h"

namespace zarno::game::gui {

// Whatever moves or shows on the play field beside its interface and its light: an object, a coin, a star.
// It lives on in the steps of the level until it has expired. Drawing only paints: a frame may be left out,
// or painted twice, and nothing changes by it.
class BasicRenderer {
 public:
  virtual ~BasicRenderer() = default;

  // The planes of the scene are 0 and above, the farther away the higher. Below 0 is what lies above the
  // interface; the lower, the nearer to the eye.
  int plane() const { return plane_; }
  // Orders those of one plane; the highest is the nearest.
  int level() const { return level_; }

  virtual bool expired() const = 0;
  // `dt` in seconds of play.
  virtual void update(float dt) = 0;
  virtual void draw(const Plim::Graphics& graphics) = 0;
  // Falls on everything behind its plane and level, and on nothing else.
  virtual void draw_shadow(const Plim::Graphics& /*graphics*/) {}

 protected:
  explicit BasicRenderer(int level, int plane = -1) : plane_(plane), level_(level) {}
  void move_to(int plane, int level) {
    plane_ = plane;
    level_ = level;
  }

 private:
  int plane_;
  int level_;
};

// One that the play field keeps in its list.
class BasicGameRenderer : public BasicRenderer {
 public:
  // The object that it shows, if any.
  virtual std::weak_ptr<logic::Obj> obj() const { return {}; }
  // Effects hide while the level is paused.
  virtual bool visible_in_pause() const { return true; }
  // It has expired and isn't kept any more; what follows from it may begin. Not called when the level ends
  // before.
  virtual void on_finished() {}

 protected:
  using BasicRenderer::BasicRenderer;
};

}  // namespace zarno::game::gui
