/*
 * Ages, moves and draws groups of stars, and finds the places along a picture's outlines where
 * they can start. A Stars object is filled with add and then lives on calls of update and draw;
 * the age of a star decides when it appears, which frame is drawn and when update removes it.
 * places_on_outlines gives offsets within the picture, which make_taken_stars turns into points on
 * the screen.
 */
#include "gui/play_field/renderers/stars.h"

#include <algorithm>
#include <numbers>

#include "lib/config/config_value.h"
#include "lib/random.h"
#include "logic/objs_data/outlines.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> taken_interval("effect_take_obj/@stars_interval", 1);
const vantel::ConfigValueReadOnly<unsigned> taken_most("effect_take_obj/@stars_num_max", 200);
const vantel::ConfigValueReadOnly<float> taken_life("effect_take_obj/@star_life_time", 1);

constexpr float smallest_interval = 0.1f;

// Most of a star's cell is empty, and there are many stars.
Plim::Rect visible_part(const Plim::Image& image, const Plim::Rect& cell) {
  // The box starts inside out, so the first visible pixel sets all four sides. In a cell without
  // any, the differences stay negative and become 0, and draw skips such a part. Right and bottom
  // lie one past the last visible pixel.
  int left = cell.x + cell.width, right = cell.x, top = cell.y + cell.height, bottom = cell.y;
  for (int y = cell.y; y < cell.y + cell.height; ++y) {
    for (int x = cell.x; x < cell.x + cell.width; ++x) {
      if (image.PixelBits()[y * image.PixelWidth() + x] >> 24 == 0) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = std::max(bottom, y + 1);
    }
  }
  return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

}  // namespace

// Without a picture frames_ stays empty. Nothing is drawn then, but the stars still age and go, so
// an effect that waits for them can end.
Stars::Stars(Plim::SharedImageRef picture) : picture_(std::move(picture)) {
  if (!picture_) return;
  for (int i = 0; i < picture_->Rows() * picture_->Columns(); ++i)
    frames_.push_back(visible_part(*picture_, picture_->CellRect(i)));
}

void Stars::update(float dt) {
  for (Star& star : stars_) {
    star.age += dt;
    if (star.age < 0) continue;
    star.velocity = star.velocity + star.acceleration * dt;
    star.middle = star.middle + star.velocity * dt;
  }
  std::erase_if(stars_, [](const Star& star) { return star.age >= star.life; });
}

void Stars::draw(const Plim::Graphics& graphics) const {
  if (frames_.empty()) return;
  Plim::Graphics pen = graphics;
  pen.UseDrawMode(Plim::DrawMode::additive);
  const int half_width = picture_->CellWidth() / 2, half_height = picture_->CellHeight() / 2;
  for (const Star& star : stars_) {
    // Besides hiding stars, this keeps a life of 0 away from the division below.
    if (star.age < 0 || star.age >= star.life) continue;
    const auto frame = static_cast<std::size_t>(star.age / star.life * static_cast<float>(frames_.size()));
    const Plim::Rect& part = frames_[std::min(frame, frames_.size() - 1)];
    if (part.IsEmpty()) continue;
    // From the part's corner to the cell's middle.
    const int x = half_width - part.x % picture_->CellWidth(),
              y = half_height - part.y % picture_->CellHeight();
    // A part is measured in the whole picture, and the remainder makes it relative to its cell.
    // With cells 32 wide, a part at 42 begins 10 into its cell, so x is 6 and the part is drawn
    // from 6 pixels left of the star's middle.
    const int left = static_cast<int>(star.middle.x) - x, top = static_cast<int>(star.middle.y) - y;
    if (star.angle == 0 && star.scale == 1) {
      pen.PasteImagePart(*picture_, left, top, part);
    } else {
      pen.PasteImageRotated(*picture_, static_cast<float>(left), static_cast<float>(top), star.angle,
                            static_cast<float>(x), static_cast<float>(y), part, star.scale);
    }
  }
}

void Stars::move_by(math::Vector2<float> offset) {
  for (Star& star : stars_) star.middle = star.middle + offset;
}

void Stars::set_scale(float scale) {
  for (Star& star : stars_) star.scale = scale;
}

std::vector<OutlinePlace> places_on_outlines(const Plim::Image& picture, float visible_alpha, float interval,
                                             unsigned most) {
  const std::vector<logic::Outline> outlines = logic::trace_outlines(picture, visible_alpha);
  float total = 0;
  for (const logic::Outline& outline : outlines) total += outline.length();
  // All outlines share the limit. Lengths of 100 and 50 with a most of 10 and a small interval
  // give a step of 15, and so 7 and 4 places: each outline starts again at 0, which can take the
  // sum a little over most. smallest_interval keeps the step above 0, or the loop below wouldn't
  // end.
  const float step = std::max({interval, total / static_cast<float>(std::max(most, 1u)), smallest_interval});
  std::vector<OutlinePlace> places;
  for (const logic::Outline& outline : outlines) {
    const float length = outline.length();
    for (float way = 0; way < length; way += step)
      places.push_back({outline.point_at(way) - math::Point2<float>{}, way, length});
  }
  return places;
}

float random_angle() {
  return random_between(0, 2 * std::numbers::pi_v<float>);
}

Stars make_taken_stars(const Plim::Image& picture, float visible_alpha, math::Point2<float> top_left) {
  Stars stars(vantel::skin().image("effect_take_obj"));
  for (const OutlinePlace& place :
       places_on_outlines(picture, visible_alpha, taken_interval.value(), taken_most.value()))
    stars.add({.middle = top_left + place.offset, .life = taken_life.value(), .angle = random_angle()});
  return stars;
}

}  // namespace zarno::game::gui
