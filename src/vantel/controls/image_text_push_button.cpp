/*
 * Writes a caption over the pictures, with a font and colour chosen by the button's state. All
 * four letterings are looked up once, at construction.
 */
#include "vantel/controls/image_text_push_button.h"

#include <utility>

#include "lib/log.h"
#include "vantel/skin/value_text.h"

namespace zarno::vantel {

ImageTextPushButton::ImageTextPushButton(Control& parent, const std::string& skin_path)
    : ImagePushButton(parent, skin_path) {
  for (std::size_t i = 0; i < letterings_.size(); ++i) {
    const std::string part = std::string("/") + face_names[i] + "/font";
    const std::string color = part_value(part, "color");
    // Font and colour fall back separately. The type's entry for one state comes before the
    // button's own general "/font".
    letterings_[i] = {part_font(part), parse_color(color.empty() ? part_value("/font", "color") : color)};
    if (!letterings_[i].font) letterings_[i].font = part_font("/font");
  }
  set_caption(part_text(""));
}

void ImageTextPushButton::set_caption(std::u16string caption) {
  caption_ = std::move(caption);
  update_widget();
  if (caption_.empty()) return;
  for (std::size_t i = 0; i < letterings_.size(); ++i) {
    // A missing font matters only when there is something to write.
    if (!letterings_[i].font) log_error(std::string("No ") + face_names[i] + ".font for " + skin_path());
  }
}

void ImageTextPushButton::draw(Plim::Graphics& graphics) {
  ImagePushButton::draw(graphics);
  const auto& [font, color] = letterings_[static_cast<std::size_t>(state_kind())];
  if (!font || caption_.empty()) return;
  const auto [width, height] = dimensions();
  graphics.UseFont(font);
  graphics.UseColor(color);
  // Centres the line and adds the ascent to its top. With a button of 100 by 40, a text 60 wide
  // and a font 20 high with ascent 15, it is written at (20, 25).
  graphics.WriteText(caption_, (width - font->TextWidth(caption_)) / 2,
                     (height - font->HeightPixels()) / 2 + font->AscentPixels());
}

}  // namespace zarno::vantel
