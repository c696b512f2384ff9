#pragma once

#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <vector>

#include "gui/play_field/basic_renderer.h"

namespace zarno::game::logic {
class Game;
}

namespace zarno::game::gui {

class Lighting;
class ObjRenderer;

// Everything that a level shows, in the order in which it came, and the drawing of it: plane by plane, the
// light above the scene, then the interface and what lies above that.
class LevelRenderers {
 public:
  void add(std::shared_ptr<BasicGameRenderer> renderer) { renderers_.push_back(std::move(renderer)); }
  // The first that shows the object; null for none.
  BasicGameRenderer* find(const logic::Obj& obj) const;
  void remove(const logic::Obj& obj);
  void clear() { renderers_.clear(); }
  // All but the level's own objects.
  void clear_effects();
  // Those of the level's objects.
  std::vector<std::shared_ptr<ObjRenderer>> obj_renderers() const;

  // Planes nearer than this one aren't drawn.
  void show_from_plane(int plane) { first_plane_ = plane; }

  // Once a step, after the game has made its own: they live on by the level's clock, and those that have
  // expired go. Where things are by then, they can be clicked.
  void update(const logic::Game& game);
  // A picture of the scene alone has no interface.
  void draw(const Plim::Graphics& graphics, const logic::Game& game, Lighting& lighting,
            const std::function<void()>& draw_interface = {}) const;

 private:
  std::vector<BasicGameRenderer*> shown_renderers(const logic::Game& game) const;

  std::list<std::shared_ptr<BasicGameRenderer>> renderers_;
  int first_plane_ = 0;
  std::optional<float> last_time_;  // of the level's clock
};

}  // namespace zarno::game::gui
