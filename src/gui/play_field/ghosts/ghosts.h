#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs/cursor_kind.h"

namespace zarno::game::gui {

class GameDesktop;
class GhostRenderer;

// The ghosts that a foul has brought. As long as one is there, clicks go to them and not to the scene.
class Ghosts {
 public:
  explicit Ghosts(GameDesktop& desktop) : desktop_(desktop) {}

  // The ghost leaves the interface's panel and comes over the scene. Nothing without one.
  void release_one();
  void clear() { ghosts_.clear(); }

  bool present() const;
  void click(math::Point2<int> point);
  // A fist for a while after each hit.
  void note_hit();
  std::optional<logic::CursorKind> cursor_kind() const;

 private:
  GameDesktop& desktop_;
  std::vector<std::weak_ptr<GhostRenderer>> ghosts_;
  std::optional<float> last_hit_;  // the level's play time
};

}  // namespace zarno::game::gui
