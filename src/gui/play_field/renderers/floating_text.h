#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/font.h"
#include "gui/play_field/renderers/effect.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// Words that rise and fade.
class FloatingText final : public Effect {
 public:
  // The last line stands on the point, the others above it, all centred.
  FloatingText(const std::vector<std::u16string>& lines, math::Point2<float> point, const Plim::Font& font,
               const Plim::Color& color);

  bool visible_in_pause() const override { return true; }
  void draw(const Plim::Graphics& graphics) override;

 private:
  void play(float dt) override;
  bool is_over() const override { return time_left_ <= 0; }

  std::shared_ptr<const Plim::MemoryImage> picture_;  // of the words
  math::Point2<float> top_left_;
  float time_left_;
};

// "+10!" in the look of the common skin.
std::shared_ptr<FloatingText> make_score_text(int score, math::Point2<int> point);

}  // namespace zarno::game::gui
