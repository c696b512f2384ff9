/*
 * Passes text, font, colour and size on to a TextSpot, which breaks and draws the lines. With
 * auto_size_ the control in turn takes its size from the spot after each new text or font. Typing
 * keeps no position of its own: the number of characters shown is worked out from the time since
 * the text was set.
 */
#include "vantel/controls/static_text.h"

#include <limits>
#include <utility>

#include "vantel/skin/skin.h"

namespace zarno::vantel {

StaticText::StaticText(Control& parent, const std::string& skin_path)
    : Control(parent, skin_path), auto_size_(!skin().value_exist(skin_path, "dimensions")) {
  spot_.set_font(skin().text_font(skin_path + "/font"));
  spot_.set_center_lines(skin().bool_value(skin_path, "centering"));
  spot_.set_dimensions(dimensions());
  color_.emplace(skin(), skin_path);
  color_->follow<Plim::Color>("color", [this](const Plim::Color& color) { set_color(color); });
  if (skin().text_exist(skin_path)) set_text(skin().text(skin_path));
}

StaticText::StaticText(Control& parent) : Control(parent) {}

void StaticText::set_text(std::u16string text) {
  spot_.set_text(text);
  typing_time_ = 0;
  show_typed();
  if (auto_size_) fit(0);
}

void StaticText::set_font(Plim::FontPtr font) {
  spot_.set_font(std::move(font));
  if (auto_size_) fit(0);
}

void StaticText::set_color(const Plim::Color& color) {
  spot_.set_color(color);
  update_widget();
}

void StaticText::fit(int width) {
  // The spot has to be fitted first, as the control then copies the size that came out of it.
  spot_.fit(width);
  set_dimensions(spot_.dimensions());
  update_widget();
}

void StaticText::set_typewriter(int characters, float interval) {
  characters_ = characters;
  interval_ = interval;
  show_typed();
}

void StaticText::advance_typewriter(float dt) {
  typing_time_ += dt;
  show_typed();
}

void StaticText::show_typed() {
  // Only whole intervals count: with 3 characters every 0.5 seconds, 1.2 seconds show 2 * 3 = 6.
  // An interval of 0 is never divided by and shows everything.
  spot_.set_shown_characters(interval_ > 0 ? static_cast<std::size_t>(typing_time_ / interval_) *
                                                 static_cast<std::size_t>(characters_)
                                           : std::numeric_limits<std::size_t>::max());
  update_widget();
}

void StaticText::draw(Plim::Graphics& graphics) {
  spot_.draw(graphics);
}

void StaticText::on_resized() {
  spot_.set_dimensions(dimensions());
}

}  // namespace zarno::vantel
