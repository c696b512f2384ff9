#pragma once

#include <optional>

namespace zarno::game::gui {

class GameDesktop;

// While the tip comes back, now and then a fairy flies through the level. Who catches her gets some of it at
// once.
class FairiesController {
 public:
  explicit FairiesController(GameDesktop& desktop);

  void update();

 private:
  void show_fairy();

  GameDesktop& desktop_;
  bool enabled_;
  std::optional<float> next_appearance_;  // the level's play time
};

}  // namespace zarno::game::gui
