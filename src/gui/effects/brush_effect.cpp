/*
 * Reveals or wipes off a picture by changing only the alpha of a working copy, while the original
 * keeps the full values. Recording stores brush positions with their times and paints as they
 * come; playing sends the same positions through an interpolator and paints from where the brush
 * was to where it is now. Both end in paint(), where the mode decides whether alpha grows or
 * shrinks. A picture must be set before either can start.
 */
#include "gui/effects/brush_effect.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <utility>

#include "gui/effects/brush_stroke.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "lib/profiler.h"

namespace zarno::game::gui {
namespace {

using math::Vector2;

// The low 24 bits are the colour and the top 8 the alpha, so masking 0x80FF0000 leaves 0x00FF0000.
constexpr std::uint32_t color_bits = 0xFFFFFF;

std::span<std::uint32_t> pixels_of(Plim::MemoryImage& image) {
  return {image.PixelBits(), static_cast<std::size_t>(image.PixelWidth()) * image.PixelHeight()};
}

math::Point2<int> pixel_at(Vector2<float> position) {
  // Converting a float that doesn't fit into an int is undefined, so far positions are cut off
  // first.
  constexpr float far_away = 1e6f;
  return {static_cast<int>(std::clamp(position.x, -far_away, far_away)),
          static_cast<int>(std::clamp(position.y, -far_away, far_away))};
}

}  // namespace

// The pixels are copied here, so the image must not be null.
void BrushEffect::set_image(std::shared_ptr<const Plim::MemoryImage> image) {
  image_orig_ = std::move(image);
  image_curr_ = std::make_shared<Plim::MemoryImage>(*image_orig_);
}

void BrushEffect::start_record(Vector2<float> position, const BrushParams& params) {
  if (!ZARNO_EXPECT(image_curr_)) return;
  params_ = params;
  mode_ = Mode::reveal;
  state_ = State::recording;
  record_time_ = 0;
  // The first point, at time 0, gives record_step() one to paint from.
  movement_.positions = {{0, position}};
  show_all(false);
}

void BrushEffect::record_step(float dt, Vector2<float> position) {
  if (state_ != State::recording) return;
  record_time_ += dt;
  // Painted before the new point is added, while back() is still the previous one.
  paint(movement_.positions.back().value, position);
  movement_.positions.push_back({record_time_, position});
}

void BrushEffect::start_play(Mode mode, float duration) {
  if (!ZARNO_EXPECT(image_curr_)) return;
  mode_ = mode;
  state_ = State::playing;
  duration_ = duration;
  // A stroke or duration of no length leaves the player without movement, which also keeps
  // update_play() from dividing by 0.
  const bool playable = duration > 0 && recorded_duration() > 0;
  player_.set_movement(playable ? movement_ : logic::MovementData());
  // At the start, or else already at the end.
  show_all((mode == Mode::erase) == playable);
}

void BrushEffect::update_play(float dt) {
  const ProfileTimeMeasure measure("BrushEffect::update_play()");
  if (state_ != State::playing || finished()) return;
  const Vector2<float> before = player_.position();
  // Stretches the time to the wanted duration: a stroke of 2 seconds played in 0.5 turns a step of
  // 0.01 into 0.04.
  player_.update(dt * recorded_duration() / duration_);
  // The finishing step is painted up to the last recorded point.
  paint(before, finished() ? movement_.positions.back().value : player_.position());
}

float BrushEffect::progress() const {
  // An empty stroke is finished, so its duration of 0 is not divided by.
  return finished() ? 1 : player_.time() / recorded_duration();
}

float BrushEffect::recorded_duration() const {
  const auto range = movement_.time_range();
  return range ? range->end - range->start : 0;
}

void BrushEffect::show_all(bool shown) {
  const std::span<const std::uint32_t> whole(image_orig_->PixelBits(), pixels_of(*image_curr_).size());
  // Hidden pixels keep their colour at alpha 0, so painting has only the alpha to set.
  std::ranges::transform(whole, pixels_of(*image_curr_).begin(),
                         [&](std::uint32_t pixel) { return shown ? pixel : pixel & color_bits; });
  image_curr_->MarkPixelsDirty();
}

void BrushEffect::paint(Vector2<float> from, Vector2<float> to) {
  const std::uint32_t* const whole = image_orig_->PixelBits();
  std::uint32_t* const seen = image_curr_->PixelBits();
  // Alpha only rises, and no higher than in the original: where that has 200, a brush of 255 gives
  // 200, and a later 80 changes nothing. Overlapping strokes thus don't add up.
  const auto reveal = [&](std::size_t place, std::uint32_t alpha) {
    alpha = std::min(alpha, whole[place] >> 24);
    if (seen[place] >> 24 < alpha) seen[place] = (seen[place] & color_bits) | alpha << 24;
  };
  // The reverse: a brush of 200 leaves at most 55, and a pixel already at 40 stays so.
  const auto erase = [&](std::size_t place, std::uint32_t alpha) {
    const std::uint32_t left = 255 - alpha;
    if (seen[place] >> 24 > left) seen[place] = (seen[place] & color_bits) | left << 24;
  };
  const math::Dimensions2<int> size{image_curr_->PixelWidth(), image_curr_->PixelHeight()};
  if (mode_ == Mode::reveal) {
    paint_stroke(params_, pixel_at(from), pixel_at(to), size, reveal);
  } else {
    paint_stroke(params_, pixel_at(from), pixel_at(to), size, erase);
  }
  image_curr_->MarkPixelsDirty();
}

// Files

namespace {

constexpr std::uint8_t file_version = 0;

}  // namespace

bool BrushEffect::save(const std::string& file) const try {
  if (!ZARNO_EXPECT(image_orig_)) return false;
  io::OFStream out(file);
  // load() reads these fields in the same order, so the two must be changed together.
  out.write_u8(file_version)
      .write_u32(static_cast<std::uint32_t>(image_orig_->CellWidth()))
      .write_u32(static_cast<std::uint32_t>(image_orig_->CellHeight()));
  out << params_ << movement_;
  out.close();
  return true;
} catch (const io::Failure& failure) {
  log_error(std::string("The brush stroke can't be saved: ") + failure.what());
  return false;
}

bool BrushEffect::load(const std::string& file) try {
  // Cleared first, so that after a failure there is no old stroke left to play.
  movement_ = {};
  io::IArcStream in(file);
  in.read_u8();
  const std::uint32_t width = in.read_u32();
  const std::uint32_t height = in.read_u32();
  BrushParams params;
  logic::MovementData movement;
  in >> params >> movement;
  // The sizes are divisors below.
  if (width == 0 || height == 0) in.set_state(io::Stream::bad | io::Stream::fail, "Its picture has no size.");

  if (ZARNO_EXPECT(image_orig_)) {
    const float across = static_cast<float>(image_orig_->CellWidth()) / static_cast<float>(width);
    const float down = static_cast<float>(image_orig_->CellHeight()) / static_cast<float>(height);
    // The brush grows by the larger factor. From 100 x 100 to 200 x 50 the factors are 2 and 0.5:
    // the point (10, 10) becomes (20, 5) and the brush is scaled by 2.
    params.scale(std::max(across, down));
    for (auto& point : movement.positions) point.value = {point.value.x * across, point.value.y * down};
  }
  params_ = params;
  movement_.positions = std::move(movement.positions);
  return true;
} catch (const io::Failure& failure) {
  log_error(std::string("The brush stroke can't be loaded: ") + failure.what());
  return false;
}

}  // namespace zarno::game::gui
