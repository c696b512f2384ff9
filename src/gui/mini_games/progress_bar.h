#pragma once

#include <memory>
#include <string>

#include "framework/graphics.h"
#include "gui/mini_games/approach_motion.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// Tells how far the player has got: it slides into its slot from the left, with weight. A second picture
// covers what is still outside.
class ProgressBar {
 public:
  // The node of its place and pace.
  explicit ProgressBar(const std::string& skin_path);

  // Towards a share of the whole.
  void update(float dt, float target);
  bool full() const { return progress_ == 1; }
  void draw(const Plim::Graphics& graphics) const;

 private:
  std::shared_ptr<const Plim::Image> image_;
  std::shared_ptr<const Plim::Image> cover_;
  math::Point2<int> right_end_;  // of the full bar, at its bottom
  ApproachMotion motion_;
  float progress_ = 0;
};

}  // namespace zarno::game::gui
