/*
 * Moves, scales, fades and draws one ghost. update() advances its flight, its scale towards 1, its
 * frames, its wave and, after leave(), its fading; draw() only reads the results. set_motion() and
 * set_speed() both clear the haste, so a haste has to be set after them.
 */
#include "gui/play_field/ghosts/ghost.h"

#include <algorithm>
#include <cmath>

#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "lib/random.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> disappearing_time("game/@ghost_disappearing_time", 1);  // seconds

using Picture = std::shared_ptr<const Plim::Image>;
using Size = math::Dimensions2<float>;

Size cell_size(const Plim::Image& picture) {
  return {static_cast<float>(picture.CellWidth()), static_cast<float>(picture.CellHeight())};
}

// One of its frames, or all of them one below the other.
std::shared_ptr<Plim::MemoryImage> scaled(const Plim::Image& picture, const Plim::Rect& part, int frames,
                                          float scale) {
  // Each frame's height is rounded by itself and then multiplied, so that the grid divides evenly.
  // Three frames of 50 rows at scale 0.25 become 13 rows each, 39 in all; rounding the whole 150
  // would give 38. No side falls below 1 pixel.
  const auto scaled_length = [&](int length) {
    return std::max(static_cast<int>(std::lround(static_cast<float>(length) * scale)), 1);
  };
  const Plim::Rect whole{0, 0, scaled_length(part.width), scaled_length(part.height / frames) * frames};
  auto result = std::make_shared<Plim::MemoryImage>(whole.width, whole.height);
  result->CopyStretched(picture, whole, part, whole);
  result->SetGrid(frames, 1);
  return result;
}

// Half as large as the area if it is too large for it.
Picture fitted(Picture picture, Size area) {
  const Size size = cell_size(*picture);
  if (size.width < area.width && size.height < area.height) return picture;
  // The tighter side decides: a cell of 400 x 300 in an area of 200 x 200 gives min(0.5, 0.67) / 2
  // = 0.25, so 100 x 75.
  const float scale = std::min(area.width / size.width, area.height / size.height) / 2;
  return scaled(*picture, picture->Bounds(), picture->Rows(), scale);
}

}  // namespace

void Ghost::set_picture(Picture picture, float animation_time, const FlightArea& area) {
  if (!picture) return body_.set_animation(nullptr);
  picture = fitted(std::move(picture), area.dimensions());
  const Size size = cell_size(*picture);
  if (const Picture& old = body_.image()) {
    const Size old_size = cell_size(*old);
    // Compares areas, so pictures of different proportions still match in size. From 40 x 40 to 80
    // x 80 the scale begins at 0.5, and with a growing time of 2 seconds it gains 0.25 a second.
    // The old picture must be read before set_animation() replaces it.
    scale_ = std::sqrt(old_size.width * old_size.height / (size.width * size.height));
    growth_ = (1 - scale_) / growing_time_;
  } else {
    movement_.set_position(area.random_point(size));
  }
  movement_.set_area(area, size);
  body_.set_animation(std::move(picture));
  body_.set_looped(true);
  body_.set_duration(animation_time);
  body_.play_from_start();
  // No two of them do the same at once.
  body_.set_time(random_between(0, animation_time));
}

void Ghost::set_motion(const Motion& motion) {
  motion_ = motion;
  movement_.set_points(motion.points);
  set_haste(0);
}

void Ghost::set_speed(float speed) {
  motion_.speed = speed;
  set_haste(0);
}

void Ghost::set_haste(float haste) {
  haste_ = haste;
  // Ends a rest at once, so that a new haste shows without delay.
  rest_left_ = 0;
}

void Ghost::update(float dt) {
  const ProfileTimeMeasure section("Ghost::update()");
  move(dt);
  const float growth = growth_ * dt;
  // Lands on exactly 1 when the rest of the way is no longer than this step, since is_grown() and
  // draw() compare with 1. At 0.98 with a step of 0.025 it becomes 1 instead of 1.005; shrinking
  // works the same way.
  scale_ = std::abs(scale_ - 1) <= std::abs(growth) ? 1 : scale_ + growth;
  body_.update(dt);
  wave_phase_ += wave_.speed * dt;
  // Without the test of dt, a fading time of 0 would give 0 / 0 in a step of no length. With a
  // longer step it makes the ghost vanish at once.
  if (leaving_ && dt > 0) alpha_ = std::max(alpha_ - 255 * dt / disappearing_time.value(), 0.0f);
}

void Ghost::move(float dt) {
  if (rest_left_ > 0) {
    rest_left_ -= dt;
    if (rest_left_ <= 0) movement_.start_curve();
    return;
  }
  const float way = motion_.speed * (1 + haste_) * dt;
  // The rest begins where the ghost is, without flying the last bit of the curve. Any haste, or a
  // longest rest of 0, keeps it flying.
  if (haste_ == 0 && motion_.longest_rest > 0 && movement_.ends_within(way)) {
    rest_left_ = random_between(motion_.shortest_rest, motion_.longest_rest);
  } else {
    movement_.fly(way);
  }
}

void Ghost::draw(const Plim::Graphics& graphics) const {
  const ProfileTimeMeasure section("Ghost::draw()");
  if (gone()) return;
  Picture picture = body_.image();
  Plim::Rect frame = picture->CellRect(body_.current_frame());
  // Only the current frame is scaled, into a new image at each draw until the ghost is grown;
  // frame then has to refer to that image.
  if (scale_ != 1) {
    picture = scaled(*picture, frame, 1, scale_);
    frame = picture->Bounds();
  }
  // A copy, so that tint and colour don't stay set in the caller's graphics.
  Plim::Graphics pen = graphics;
  pen.UseImageTint(true);
  pen.UseColor({255, 255, 255, static_cast<int>(alpha_)});
  const math::Point2<float> corner = position() - math::Vector2<float>{static_cast<float>(frame.width) / 2,
                                                                       static_cast<float>(frame.height) / 2};
  if (wave_.amplitude == 0) return pen.PasteImagePartAt(*picture, corner.x, corner.y, frame);

  // The bands must meet on whole rows.
  const float top = std::floor(corner.y);
  for (int row = 0; row < frame.height; row += wave_.segment_height) {
    // Dividing by the scale keeps the same part of the body at the same angle: row 10 at scale 0.5
    // waves like row 20 at full size.
    const float angle = wave_phase_ + static_cast<float>(row) * wave_.stretching / scale_;
    // The last band may be shorter: 100 rows in bands of 8 end with one of 4.
    const int height = std::min(wave_.segment_height, frame.height - row);
    pen.PasteImagePartAt(*picture, corner.x + std::sin(angle) * wave_.amplitude * scale_,
                         top + static_cast<float>(row), {frame.x, frame.y + row, frame.width, height});
  }
}

}  // namespace zarno::game::gui
