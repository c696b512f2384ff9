#pragma once

#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "vantel/spots/basic_spot.h"

namespace zarno::vantel {

// A text in lines that fit the spot's width; without a width it is broken only where it says so.
class TextSpot : public BasicSpot {
 public:
  struct Line {
    std::u16string text;
    int width;
    int height;
  };

  const std::u16string& text() const { return text_; }
  void set_text(const std::u16string& text);
  const Plim::FontPtr& font() const { return font_; }
  void set_font(Plim::FontPtr font);
  void set_color(const Plim::Color& color) { color_ = color; }
  // Every line stands in the middle of the spot's width.
  void set_center_lines(bool centered) { center_lines_ = centered; }

  const std::vector<Line>& lines() const { return lines_; }
  // The widest line by the height of all.
  Dimensions2<int> text_dimensions() const;
  // Breaks the text to the width, any when 0, and takes its size.
  void fit(int width);

  // No more than so many characters are seen.
  void set_shown_characters(std::size_t count) { shown_characters_ = count; }

 protected:
  void paint(const Plim::Graphics& graphics) const override;
  void on_resized() override { break_lines(dimensions().width); }

 private:
  void break_lines(int width);

  std::u16string text_;
  Plim::FontPtr font_;
  Plim::Color color_;
  bool center_lines_ = false;
  std::vector<Line> lines_;
  std::size_t shown_characters_ = std::numeric_limits<std::size_t>::max();
};

// The text as a picture, to fade it or to put it between two pixels. It stands in the middle, with room
// around it for letters that reach out.
std::shared_ptr<Plim::MemoryImage> text_picture(const TextSpot& text);

}  // namespace zarno::vantel
