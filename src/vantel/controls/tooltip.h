#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "vantel/controls/control.h"
#include "vantel/controls/static_text.h"

namespace zarno::vantel {

struct Margins {
  int left = 0, top = 0, right = 0, bottom = 0;
};

// A framed box that pops up. The frame is one picture, "/frame", whose outer parts, as wide as "/border"
// says, stay as they are; the rest of it fills the box. A pointer in its lower right corner can be turned to
// the other sides.
class Tooltip : public Control {
 public:
  explicit Tooltip(const std::string& skin_path);

  // What is inside keeps this distance from the edges. It turns with the frame.
  const Margins& padding() const { return padding_; }

  void flip_horizontally();
  void flip_vertically();
  bool flipped_horizontally() const { return flipped_horizontally_; }
  bool flipped_vertically() const { return flipped_vertically_; }

 protected:
  // Places what is inside; called after every flip.
  virtual void relayout() {}
  void draw(Plim::Graphics& graphics) override;
  void on_resized() override { picture_.reset(); }

 private:
  void turn();

  std::shared_ptr<const Plim::Image> frame_;
  std::unique_ptr<Plim::MemoryImage> picture_;  // of the frame at its size, once it was drawn
  Margins border_;
  Margins padding_;
  bool flipped_horizontally_ = false;
  bool flipped_vertically_ = false;
};

// A tooltip as large as its text.
class TextTooltip : public Tooltip {
 public:
  TextTooltip(const std::string& skin_path, std::u16string text);

  const std::u16string& text() const { return text_.text(); }
  // Breaks the text to this width, in place of the skin's.
  void set_text_width(int width);

 protected:
  void relayout() override;

 private:
  StaticText text_;
};

}  // namespace zarno::vantel
