#pragma once

#include <memory>
#include <vector>

#include "framework/graphics.h"
#include "gui/play_field/motion/flight_area.h"

namespace zarno::game::gui {

class GameDesktop;
class Ghost;

// The ghosts that wait in the interface, one for each foul that the player may still make. The more he clicks
// wrongly, the wilder they get. There are none where the skin has no node for them.
class FoulsPanel {
 public:
  explicit FoulsPanel(GameDesktop& desktop);

  void update(float play_dt);
  void draw(const Plim::Graphics& graphics) const;
  // Where they float; empty when there are none.
  math::Rect2<int> rect() const { return rect_; }
  // The last of them, which isn't the panel's any more; null when there is none.
  std::shared_ptr<Ghost> take_ghost();

 private:
  std::shared_ptr<Ghost> make_ghost() const;

  GameDesktop& desktop_;
  bool enabled_;
  math::Rect2<int> rect_;
  FlightArea area_;
  std::vector<std::shared_ptr<Ghost>> ghosts_;
  float bad_clicks_ = 0;  // as the ghosts know it
};

}  // namespace zarno::game::gui
