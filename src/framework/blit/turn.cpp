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

// The rows of the clip that the turned corners reach, the fading edge with them.
struct Rows {
  int begin, end;

  Rows(const Rect& clip, const Rect& part, const Turn& turn) {
    double top = clip.y + clip.height;
    double bottom = clip.y;
    for (const int corner : {0, 1, 2, 3}) {
      const double dx = (corner & 1 ? part.width + 1 : -1) - turn.center_x;
      const double dy = (corner & 2 ? part.height + 1 : -1) - turn.center_y;
      const double y = turn.y + (std::cos(turn.angle) * dy - std::sin(turn.angle) * dx) * turn.scale;
      top = std::min(top, y - 1);
      bottom = std::max(bottom, y + 2);
    }
    begin = static_cast<int>(std::max<double>(top, clip.y));
    end = static_cast<int>(std::min<double>(bottom, clip.y + clip.height));
  }
};

// The part weighed by its alpha, with a transparent pixel on each side; gives rows of it along any line.
class TurnedPart {
 public:
  TurnedPart(const Source& source, const Rect& part, int longest_row)
      : width_(part.width + 2),
        height_(part.height + 2),
        pixels_(static_cast<std::size_t>(width_) * height_),
        places_(longest_row + row_room),
        upper_(places_.size()),
        lower_(places_.size()),
        row_(places_.size()) {
    for (int y = 0; y < part.height; ++y) {
      Premultiply(&pixels_[static_cast<std::size_t>(width_) * (y + 1) + 1], source.At(part.x, part.y + y),
                  part.width);
    }
  }

  // Narrows a run of pixels to those that lie on the part.
  void Narrow(const Track& u, const Track& v, int& begin, int& end) const {
    u.Narrow(begin, end, width_ - 1);
    v.Narrow(begin, end, height_ - 1);
  }

  // The run must have been narrowed.
  const std::uint32_t* Mix(const Track& u, const Track& v, int begin, int end) {
    for (int i = begin; i < end; ++i) {
      const std::int64_t across = u.At(i);
      const std::int64_t down = v.At(i);
      const std::uint32_t right = across >> 24 & 255;
      const std::uint32_t below = down >> 24 & 255;
      const std::uint32_t both = right * below >> 8;
      const int at = i - begin;
      places_[at] = static_cast<int>(width_ * (down >> 32) + (across >> 32));
      upper_[at] = {(256 - right - below + both) * 0x10001, (right - both) * 0x10001};
      lower_[at] = {(below - both) * 0x10001, both * 0x10001};
    }
    const std::uint32_t* const rows[] = {&pixels_[0], &pixels_[width_]};
    const PairWeights* const weights[] = {upper_.data(), lower_.data()};
    MixPairs(row_.data(), rows, weights, 2, places_.data(), end - begin);
    return row_.data();
  }

 private:
  int width_, height_;
  std::vector<std::uint32_t> pixels_;
  // For each pixel of a row, the first of the four that are mixed into it, and their weights.
  std::vector<int> places_;
  std::vector<PairWeights> upper_, lower_;
  std::vector<std::uint32_t> row_;
};

}  // namespace

void DrawTurned(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                const Turn& turn, DrawMode mode, const Color& tint) {
  const RowPen draw(mode, Weighing::premultiplied, tint);
  if (!draw || part.IsEmpty() || clip.IsEmpty()) return;
  const Rows rows(clip, part, turn);
  if (rows.begin >= rows.end) return;
  // No row is longer than the way from corner to corner.
  const double diagonal = std::hypot(part.width + 2, part.height + 2) * turn.scale;
  TurnedPart turned(source, part, static_cast<int>(std::min<double>(clip.width, diagonal + 2)));
  const double cosine = std::cos(turn.angle) / turn.scale;
  const double sine = std::sin(turn.angle) / turn.scale;
  for (int y = rows.begin; y < rows.end; ++y) {
    const double dx = clip.x + 0.5 - turn.x;
    const double dy = y + 0.5 - turn.y;
    // From the middle of a pixel to the corner between the four that are mixed, and over the margin.
    const Track u{Track::Fixed(cosine * dx - sine * dy + turn.center_x + 0.5), Track::Fixed(cosine)};
    const Track v{Track::Fixed(sine * dx + cosine * dy + turn.center_y + 0.5), Track::Fixed(sine)};
    int begin = 0;
    int end = clip.width;
    turned.Narrow(u, v, begin, end);
    if (begin < end) draw(target.At(clip.x + begin, y), turned.Mix(u, v, begin, end), end - begin);
  }
}

}  // namespace Plim::blit
