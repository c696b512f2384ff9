#pragma once

#include <memory>
#include <string>

#include "framework/memory_image.h"
#include "vantel/spots/basic_spot.h"

namespace zarno::vantel {

// One line of text, as large as it is written. Its position is its upper left corner; centred, the middle of
// its upper edge.
class StringSpot : public BasicSpot {
 public:
  const std::u16string& text() const { return text_; }
  void set_text(const std::u16string& text);
  void set_font(Plim::FontPtr font);
  void set_color(const Plim::Color& color);
  void set_centered(bool centered) { centered_ = centered; }
  // Turned about its middle, in radians counter-clockwise.
  void set_angle(float angle) { angle_ = angle; }

 protected:
  void paint(const Plim::Graphics& graphics) const override;

 private:
  void measure();

  std::u16string text_;
  Plim::FontPtr font_;
  Plim::Color color_;
  bool centered_ = false;
  float angle_ = 0;
  mutable std::unique_ptr<Plim::MemoryImage> picture_;  // of the text, once it was drawn
};

}  // namespace zarno::vantel
