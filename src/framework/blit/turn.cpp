#include "framework/blit/turn.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Plim::blit {

namespace {

// A position in the source that moves by the same step from pixel to pixel, in 2^-32 pixels.
struct Track {
  std::int64_t start;
  std::int64_t step;

  static std::int64_t Fixed(double value) { return std::llround(value * 4294967296.0); }

  std::int64_t At(int i) const { return start + step * i; }

  // Narrows a run of pixels to those that lie from 0 to below the limit.
  void Narrow(int& begin, int& end, int limit) const {
    const auto inside = [&](int i) { return At(i) >= 0 && At(i) >> 32 < limit; };
    if (step != 0) {
      // Near enough; the exact ends are found below.
      const double zero = -static_cast<double>(start) / static_cast<double>(step);
      const double full = (static_cast<double>(limit) * 4294967296.0 - static_cast<double>(start)) /
                          static_cast<double>(step);
      const auto within = [&](double pixel) {
        return static_cast<int>(std::clamp(pixel, static_cast<double>(begin), static_cast<double>(end)));
      };
      const int first = within(std::min(zero, full) - 1);
      const int last = within(std::max(zero, full) + 2);
      begin = first;
      end = last;
    }
    while (begin < end && !inside(begin)) ++begin;
    while (begin < end && !inside(end - 1)) --end;
  }
};

// The part weighed by its alpha, with a transparent pixel on each side.
std::vector<std::uint32_t> WithMargin(const Source& source, const Rect& part) {
  const int width = part.width + 2;
  std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width) * (part.height + 2));
  for (int y = 0; y < part.height; ++y) {
    Premultiply(&pixels[static_cast<std::size_t>(width) * (y + 1) + 1], source.At(part.x, part.y + y),
                part.width);
  }
  return pixels;
}

}  // namespace

void DrawTurned(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                const Turn& turn, DrawMode mode, const Color& tint) {
  const RowPen draw(mode, Weighing::premultiplied, tint);
  if (!draw || part.IsEmpty() || clip.IsEmpty()) return;
  const double cosine = std::cos(turn.angle);
  const double sine = std::sin(turn.angle);

  // Only rows that the turned corners reach are looked at, the fading edge with them.
  double top = clip.y + clip.height;
  double bottom = clip.y;
  for (const int corner : {0, 1, 2, 3}) {
    const double dx = (corner & 1 ? part.width + 1 : -1) - turn.center_x;
    const double dy = (corner & 2 ? part.height + 1 : -1) - turn.center_y;
    const double y = turn.y + (cosine * dy - sine * dx) * turn.scale;
    top = std::min(top, y - 1);
    bottom = std::max(bottom, y + 2);
  }
  const int first_row = static_cast<int>(std::max<double>(top, clip.y));
  const int last_row = static_cast<int>(std::min<double>(bottom, clip.y + clip.height));
  if (first_row >= last_row) return;

  const std::vector<std::uint32_t> pixels = WithMargin(source, part);
  const int width = part.width + 2;
  // For each pixel of a row, the first of the four texels that are mixed into it, and their weights.
  const std::size_t room = clip.width + row_room;
  std::vector<int> places(room);
  std::vector<PairWeights> weights(room * 2);
  PairWeights* const upper = weights.data();
  PairWeights* const lower = upper + room;
  const PairWeights* const row_weights[] = {upper, lower};
  const std::uint32_t* const texels[] = {&pixels[0], &pixels[width]};
  std::vector<std::uint32_t> line(room);

  for (int y = first_row; y < last_row; ++y) {
    const double dx = (clip.x + 0.5 - turn.x) / turn.scale;
    const double dy = (y + 0.5 - turn.y) / turn.scale;
    // From the middle of a pixel to the corner between the four that are mixed, and over the margin.
    const Track u{Track::Fixed(cosine * dx - sine * dy + turn.center_x + 0.5),
                  Track::Fixed(cosine / turn.scale)};
    const Track v{Track::Fixed(sine * dx + cosine * dy + turn.center_y + 0.5),
                  Track::Fixed(sine / turn.scale)};
    int begin = 0;
    int end = clip.width;
    u.Narrow(begin, end, width - 1);
    v.Narrow(begin, end, part.height + 1);
    if (begin >= end) continue;
    for (int i = begin; i < end; ++i) {
      const std::int64_t across = u.At(i);
      const std::int64_t down = v.At(i);
      const std::uint32_t right = across >> 24 & 255;
      const std::uint32_t below = down >> 24 & 255;
      const std::uint32_t both = right * below >> 8;
      const int at = i - begin;
      places[at] = static_cast<int>(width * (down >> 32) + (across >> 32));
      upper[at] = {(256 - right - below + both) * 0x10001, (right - both) * 0x10001};
      lower[at] = {(below - both) * 0x10001, both * 0x10001};
    }
    MixPairs(line.data(), texels, row_weights, 2, places.data(), end - begin);
    draw(target.At(clip.x + begin, y), line.data(), end - begin);
  }
}

}  // namespace Plim::blit
