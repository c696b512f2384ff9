/*
 * Draws lines of text once into a picture with a dark rim, then lets it rise and fade. The
 * constructor does all the costly work and finds the place on the screen; after that a step
 * changes only the height and the time left, and drawing turns that time into alpha. The factories
 * below differ in where the words, font and colour come from.
 */
#include "gui/play_field/renderers/floating_text.h"

#include <algorithm>

#include "gui/play_field/renderers/effects.h"
#include "logic/config.h"
#include "logic/objs_data/contour.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

constexpr float life = 3;    // seconds
// Over its whole life the text climbs 45 pixels.
constexpr float speed = 15;  // pixels a second

// The words have a dark rim, to be read on any ground.
const logic::ContourStyle rim{.color = {43, 18, 30}, .width = 3, .edge_alpha = 230, .outer_alpha = 40};
constexpr float rimmed_alpha = 110;

}  // namespace

FloatingText::FloatingText(const std::vector<std::u16string>& lines, math::Point2<float> point,
                           const Plim::Font& font, const Plim::Color& color)
    : Effect(9000), time_left_(life) {
  // Together with the least of one line below, this keeps the picture from being empty when there
  // are no words.
  int width = 1;
  for (const std::u16string& line : lines) width = std::max(width, font.TextWidth(line));
  const int height = font.HeightPixels();
  // Room on all sides for glyphs that reach beyond their measured width or height.
  const int margin = font.Overhang();
  Plim::MemoryImage words(width + 2 * margin,
                          height * std::max(static_cast<int>(lines.size()), 1) + 2 * margin);
  int base_line = margin + font.AscentPixels();
  for (const std::u16string& line : lines) {
    // Centred within the widest line: one of 60 in a width of 100 begins 20 after the margin.
    font.Draw(words, line, margin + (width - font.TextWidth(line)) / 2, base_line, words.Bounds(), color);
    base_line += height;
  }
  const auto picture = logic::create_contour(words, rim, rimmed_alpha);
  // The contour comes first and the words go on top, moved in by the width of the rim.
  picture->CopyAt(words, rim.width, rim.width, words.Bounds());
  picture_ = picture;
  // After the loop base_line is one line too far, hence the height taken off. With margin 2,
  // ascent 16, height 20 and two lines it ends at 58; less 20 and plus the rim of 3, the last line
  // stands 41 below the top.
  top_left_ = point - math::Vector2<float>{static_cast<float>(picture->PixelWidth()) / 2,
                                           static_cast<float>(base_line - height + rim.width)};
  // Keeps the text on the screen sideways only. One wider than the screen starts at the left edge,
  // and the limits of the clamp stay in order.
  const int room = std::max(logic::config::screen_lx.value() - picture->PixelWidth(), 0);
  top_left_.x = std::clamp(top_left_.x, 0.0f, static_cast<float>(room));
}

void FloatingText::play(float dt) {
  time_left_ -= dt;
  top_left_.y -= speed * dt;
}

void FloatingText::draw(const Plim::Graphics& graphics) {
  // A copy, so that the tint doesn't stay on the caller's graphics.
  Plim::Graphics pen = graphics;
  pen.UseImageTint(true);
  // With 1.5 of the 3 seconds left the alpha is 127. The clamp holds it at 0 once the time has run
  // below zero.
  pen.UseColor({255, 255, 255, static_cast<int>(255 * std::clamp(time_left_ / life, 0.0f, 1.0f))});
  pen.PasteImage(*picture_, static_cast<int>(top_left_.x), static_cast<int>(top_left_.y));
}

// Returns the effect's own type, so that a caller such as the coin can make it hold the level's
// end.
std::shared_ptr<FloatingText> make_score_text(int score, math::Point2<int> point) {
  const vantel::Skin& skin = vantel::common_skin();
  const std::u16string words = platform::to_wide("+" + std::to_string(score) + "!");
  return std::make_shared<FloatingText>(
      std::vector{words}, math::Point2<float>{static_cast<float>(point.x), static_cast<float>(point.y)},
      *skin.text_font("pop_up_score"), skin.color("menu/game/text_colors/pop_up_score"));
}

std::shared_ptr<BasicGameRenderer> make_text_renderer(std::vector<std::u16string> lines,
                                                      math::Point2<float> point, const Plim::FontPtr& font,
                                                      const Plim::Color& color) {
  return std::make_shared<FloatingText>(lines, point, *font, color);
}

std::shared_ptr<BasicGameRenderer> make_pop_up_score(int score, math::Point2<int> point) {
  return make_score_text(score, point);
}

}  // namespace zarno::game::gui
