/*
 * Scales a rectangle of source pixels onto an area with fractional sides and hands the result to a
 * RowPen, row by row. Both functions first reduce the area to whole target pixels inside the clip
 * and stop when none are left. The quick one copies one source pixel for each target pixel. The
 * smooth one works out weights for each axis, mixes along the columns first and then across the
 * rows, and keeps mixed rows so that neighbouring target rows can use them again.
 */
#include "framework/blit/stretch.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Plim::blit {

namespace {

// The pixels whose middle lies between two positions.
struct Span {
  int begin, end;
};

Span Cover(double position, double size, int clip_begin, int clip_size) {
  // Gives the first pixel whose middle is at or after the edge: 2.5 gives 2, 2.6 gives 3. Areas
  // that share an edge therefore neither overlap nor leave a gap. The clamp comes before the cast,
  // since a double beyond the range of int can't be converted.
  const auto first_from = [&](double edge) {
    return static_cast<int>(std::clamp(std::ceil(edge - 0.5), static_cast<double>(clip_begin),
                                       static_cast<double>(clip_begin) + clip_size));
  };
  return {first_from(position), first_from(position + size)};
}

Rect Cover(const Area& area, const Rect& clip) {
  const Span x = Cover(area.x, area.width, clip.x, clip.width);
  const Span y = Cover(area.y, area.height, clip.y, clip.height);
  return {x.begin, y.begin, x.end - x.begin, y.end - y.begin};
}

// Which pixels of the source a line of target pixels takes, and how much of each. They may lie beyond the
// source's edge, which then stands for them.
struct Taps {
  int count;                 // for each target pixel
  int begin;                 // the first pixel of the source that is taken
  std::vector<int> first;    // where each target pixel begins, counted from there
  std::vector<int> weights;  // `count` for each, in 256ths

  Taps(int target_begin, int target_end, double position, double size, int source_size) {
    const double scale = source_size / size;
    const double width = std::max(scale, 1.0);
    // The middle of the target pixel is carried into the source and a window is centred on it. It
    // is as wide as the pixel's share of the source, but at least one pixel, which blends
    // neighbours when enlarging.
    const auto start_of = [&](int i) { return (i + 0.5 - position) * scale - width / 2; };
    // A window that starts between two pixels touches one more than its width rounded up: at scale
    // 2 it takes up to 3.
    count = static_cast<int>(std::ceil(width)) + 1;
    // Starts grow with i, so the first target pixel has the lowest one and no entry of `first` is
    // negative. It can be -1 or less here, before the source's edge.
    begin = static_cast<int>(std::floor(start_of(target_begin)));
    first.reserve(target_end - target_begin + row_room);
    weights.reserve(static_cast<std::size_t>(target_end - target_begin) * count);
    for (int i = target_begin; i < target_end; ++i) {
      const double start = start_of(i);
      const double from = std::floor(start);
      first.push_back(static_cast<int>(from) - begin);
      int given = 0;
      for (int tap = 1; tap <= count; ++tap) {
        // The running sum is rounded, not each weight, and the last tap reaches past the window,
        // so the weights make exactly 256. Enlarging 2 pixels to 4, pixel 0 starts at -0.25: the
        // sums are 64 and 256, the weights 64 and 192.
        const int sum = static_cast<int>(std::min((from + tap - start) / width, 1.0) * 256 + 0.5);
        weights.push_back(sum - given);
        given = sum;
      }
    }
  }

  int Width() const { return static_cast<int>(first.size()); }
  // The last entry is the largest. There must be at least one target pixel.
  int SourceWidth() const { return first.back() + count; }
};

// Rows of the source, mixed to the target's columns. The last ones are kept, since neighbouring rows of the
// target share them.
class MixedColumns {
 public:
  // Regroups the weights for MixPairs, from all taps of one pixel to one array for each pair of
  // taps. Three taps make two pairs, 0 with 1 and 2 with nothing.
  MixedColumns(const Source& source, const Rect& part, const Taps& columns, int rows_kept)
      : source_(source),
        part_(part),
        columns_(columns),
        places_(columns.first),
        stride_(columns.Width() + row_room),
        line_(columns.SourceWidth() + 1),
        weights_((columns.count + 1) / 2 * stride_),
        kept_(rows_kept * stride_),
        kept_rows_(rows_kept, -1) {
    // Fills up with zeros, so that whole vectors can be read past the last pixel.
    places_.resize(stride_);
    for (int tap = 0; tap < columns.count; tap += 2) {
      PairWeights* weights = &weights_[tap / 2 * stride_];
      for (int i = 0; i < columns.Width(); ++i) {
        const int* of_pixel = &columns.weights[i * columns.count + tap];
        // The multiplication puts the weight into both halves of the word: 64 becomes 0x00400040.
        weights[i].first = of_pixel[0] * 0x10001u;
        // An odd count leaves the last pair without a partner. It gets weight 0, and line_ is one
        // pixel longer so that it can still be read.
        weights[i].second = tap + 1 < columns.count ? of_pixel[1] * 0x10001u : 0;
      }
      tap_weights_.push_back(weights);
      taps_.push_back(&line_[tap]);
    }
  }

  // The returned row stays valid until another row takes its slot. As many consecutive rows as are
  // kept never collide: with 3 kept, rows 4, 5 and 6 use slots 1, 2 and 0.
  const std::uint32_t* Row(int row) {
    row = std::clamp(row, 0, part_.height - 1);
    const std::size_t slot = row % kept_rows_.size();
    std::uint32_t* mixed = &kept_[slot * stride_];
    if (kept_rows_[slot] != row) {
      ReadLine(row);
      MixPairs(mixed, taps_.data(), tap_weights_.data(), static_cast<int>(taps_.size()), places_.data(),
               columns_.Width());
      kept_rows_[slot] = row;
    }
    return mixed;
  }

 private:
  // Fills line_ from the pixels that exist and repeats the outermost ones beyond them. With a part
  // 2 wide, begin -1 and 5 places, the line becomes p0 p0 p1 p1 p1. At least one real pixel is
  // read, so there is one to repeat.
  void ReadLine(int row) {
    const int inner_begin = std::clamp(columns_.begin, 0, part_.width - 1);
    const int inner_end = std::clamp(columns_.begin + columns_.SourceWidth(), inner_begin + 1, part_.width);
    const auto inner = line_.begin() + (inner_begin - columns_.begin);
    const auto rest = inner + (inner_end - inner_begin);
    Premultiply(&*inner, source_.At(part_.x + inner_begin, part_.y + row), inner_end - inner_begin);
    std::fill(line_.begin(), inner, *inner);
    std::fill(rest, line_.end(), rest[-1]);
  }

  // These three are references; what they refer to must outlive this object.
  const Source& source_;
  const Rect& part_;
  const Taps& columns_;
  std::vector<int> places_;
  std::size_t stride_;
  std::vector<std::uint32_t> line_;  // one row of the source, weighed by its alpha
  std::vector<PairWeights> weights_;
  std::vector<std::uint32_t> kept_;
  std::vector<int> kept_rows_;
  // These point into line_ and weights_, which must not be resized once they are filled.
  std::vector<const std::uint32_t*> taps_;
  std::vector<const PairWeights*> tap_weights_;
};

}  // namespace

void StretchQuick(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                  const Area& area, DrawMode mode, const Color& tint) {
  const RowPen draw(mode, Weighing::straight, tint);
  const Rect box = Cover(area, clip);
  if (!draw || box.IsEmpty() || part.IsEmpty()) return;
  // Two source pixels over a width of 4 give 0.25, 0.75, 1.25 and 1.75, so 0, 0, 1, 1. The clamp
  // catches rounding at the edges.
  const auto nearest = [](int pixel, double position, double size, int source_size) {
    return std::clamp(static_cast<int>((pixel + 0.5 - position) * source_size / size), 0, source_size - 1);
  };
  std::vector<int> columns(box.width);
  for (int i = 0; i < box.width; ++i) columns[i] = nearest(box.x + i, area.x, area.width, part.width);
  std::vector<std::uint32_t> line(box.width);
  int line_row = -1;
  for (int y = box.y; y < box.y + box.height; ++y) {
    const int row = nearest(y, area.y, area.height, part.height);
    // When enlarging, several target rows come from the same source row, and the gathered line
    // serves them all.
    if (row != line_row) {
      const std::uint32_t* pixels = source.At(part.x, part.y + row);
      for (int i = 0; i < box.width; ++i) line[i] = pixels[columns[i]];
      line_row = row;
    }
    draw(target.At(box.x, y), line.data(), box.width);
  }
}

void StretchSmooth(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                   const Area& area, DrawMode mode, const Color& tint) {
  const RowPen draw(mode, Weighing::premultiplied, tint);
  const Rect box = Cover(area, clip);
  if (!draw || box.IsEmpty() || part.IsEmpty()) return;
  const Taps columns(box.x, box.x + box.width, area.x, area.width, part.width);
  const Taps rows(box.y, box.y + box.height, area.y, area.height, part.height);
  // Keeps as many rows as one target row can take, so the pointers in `taken` stay good until they
  // are mixed.
  MixedColumns mixed(source, part, columns, rows.count);
  std::vector<std::uint32_t> line(box.width + row_room);
  std::vector<const std::uint32_t*> taken(rows.count);
  std::vector<std::uint16_t> weights(rows.count);
  for (int i = 0; i < box.height; ++i) {
    int used = 0;
    for (int tap = 0; tap < rows.count; ++tap) {
      const int weight = rows.weights[i * rows.count + tap];
      // Rows without weight are neither read nor mixed. The weights make 256 together, so at least
      // one row remains and taken[0] is set.
      if (weight == 0) continue;
      taken[used] = mixed.Row(rows.begin + rows.first[i] + tap);
      weights[used++] = static_cast<std::uint16_t>(weight);
    }
    const std::uint32_t* row = taken[0];
    // A single row has the whole weight of 256 and can be drawn as it is.
    if (used > 1) {
      MixRows(line.data(), taken.data(), weights.data(), used, box.width);
      row = line.data();
    }
    draw(target.At(box.x, box.y + i), row, box.width);
  }
}

}  // namespace Plim::blit
