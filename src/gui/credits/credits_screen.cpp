/*
 * Draws the credits background and, over it, slides that cross-fade in an endless round. The
 * constructor loads the slides if the skin has a slide time. on_calculate() then moves two clocks,
 * alpha_ for the fade and time_ for the whole slide, and the drawing reads alpha_, coming_ and
 * going_ to blend two neighbours. Without slides both stop early and the background stays alone.
 */
#include "gui/credits/credits_screen.h"

#include <algorithm>

#include "lib/log.h"
#include "vantel/skin/skin.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/credits";
const std::string slides_path = path + "/slides";

constexpr float opaque = 255;

std::shared_ptr<const Plim::Image> write_words(const std::string& slide) {
  const std::string node = slides_path + "/text";
  vantel::TextSpot text;
  text.set_color(skin().color(node));
  text.set_font(skin().text_font(node));
  text.set_center_lines(skin().bool_value(node, "centering"));
  text.set_text(skin().text(slide));
  text.fit(skin().dimensions(node).width);
  return vantel::text_picture(text);
}

}  // namespace

CreditsScreen::CreditsScreen(ScreenSystem& screens)
    : BasicScreen(screens, path),
      ok_button_(control(), path + "/ok"),
      background_(skin().image_ptr("data/Gui/Backgrounds/credits-background", true)) {
  ok_button_.set_callback([this] { on_back(); });
  ZARNO_EXPECT(background_);
  if (skin().value_exist(slides_path, "slide_time")) load_slides();
}

void CreditsScreen::load_slides() {
  fade_time_ = skin().float_value(slides_path, "alpha_inc_time");
  slide_time_ = skin().float_value(slides_path, "slide_time");
  const std::string folder = skin().string(slides_path, "images_dir");
  // The slides are numbered from 0 without gaps: the first missing picture ends the list, so of
  // slide0, slide1 and slide3 the last isn't shown.
  for (int i = 0;; ++i) {
    const std::string name = "/slide" + std::to_string(i);
    auto picture = skin().image_ptr(folder + name, true);
    if (!picture) return;
    slides_.push_back({std::move(picture), write_words(slides_path + name)});
  }
}

void CreditsScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  if (slides_.empty()) return;
  // With a fade time of 2 s, a step of 0.1 s adds 12.75, so 255 takes about 20 steps. A fade time
  // of 0 can't be divided by and gives 255 at once.
  alpha_ = fade_time_ > 0 ? std::min(alpha_ + opaque / fade_time_ * dt, opaque) : opaque;
  time_ += dt;
  if (time_ <= slide_time_) return;
  // The fade must be over before the slides change, so its time has to be shorter than that of a
  // slide.
  ZARNO_EXPECT(alpha_ == opaque);
  // This pointer stays valid because slides_ doesn't grow after the constructor.
  going_ = &slides_[coming_];
  coming_ = (coming_ + 1) % slides_.size();
  time_ = 0;
  alpha_ = 0;
}

void CreditsScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  if (background_) graphics.PasteImage(*background_, 0, 0);
  if (slides_.empty()) return;
  // The two weights add up to 255, such as 155 for the old slide and 100 for the new. The first
  // slide has none before it and fades in over the background.
  if (going_ && alpha_ < opaque) draw_slide(graphics, *going_, opaque - alpha_);
  draw_slide(graphics, slides_[coming_], alpha_);
}

void CreditsScreen::draw_slide(const Plim::Graphics& graphics, const Slide& slide, float alpha) const {
  Plim::Graphics pen = graphics;
  pen.UseColor({255, 255, 255, static_cast<int>(alpha)});
  pen.UseImageTint(true);
  const auto picture = skin().position(slides_path + "/image");
  const auto [x, y] = skin().position(slides_path + "/text");
  const auto [width, height] = skin().dimensions(slides_path + "/text");
  pen.PasteImage(*slide.picture, picture.x, picture.y);
  pen.PasteImage(*slide.words, x + (width - slide.words->CellWidth()) / 2,
                 y + (height - slide.words->CellHeight()) / 2);
}

}  // namespace zarno::game::gui
