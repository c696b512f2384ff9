#pragma once

#include <string>

#include "vantel/controls/control.h"
#include "vantel/spots/text_spot.h"

namespace zarno::vantel {

// A text in lines that fit the control's width. Unless the skin gives "dimensions", the control takes the
// size of every text that it gets. It can type its text letter by letter.
class StaticText : public Control {
 public:
  // Font, colour and text as the skin has them for the path.
  StaticText(Control& parent, const std::string& skin_path);
  // Everything is set by the program.
  explicit StaticText(Control& parent);

  const std::u16string& text() const { return spot_.text(); }
  void set_text(std::u16string text);
  void set_font(Plim::FontPtr font);
  void set_color(const Plim::Color& color);

  // Breaks the text to this width, any when 0, and takes its size.
  void fit(int width);

  // From the start of every text on, so many more characters are seen each time the interval (seconds) has
  // passed; with an interval of 0 the whole text is.
  void set_typewriter(int characters, float interval);
  void advance_typewriter(float dt);

 protected:
  void draw(Plim::Graphics& graphics) override;
  void on_resized() override;

 private:
  void show_typed();

  std::optional<SkinProperties> color_;
  TextSpot spot_;
  bool auto_size_ = true;
  int characters_ = 0;
  float interval_ = 0;
  float typing_time_ = 0;
};

}  // namespace zarno::vantel
