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

// Vectors of pixels are mixed whole, so that rows end with some room.
constexpr int row_room = 8;

// Which pixels of the source a line of target pixels takes, and how much of each. They may lie beyond the
// source's edge, which then stands for them.
struct Taps {
  int count;                 // for each target pixel
  bool consecutive;          // neighbours in the target begin at neighbours in the source
  std::vector<int> first;    // where each target pixel begins in the source
  std::vector<int> weights;  // `count` for each, in 256ths

  Taps(int begin, int end, double position, double size, int source_size) {
    const double scale = source_size / size;
    const double width = std::max(scale, 1.0);
    count = static_cast<int>(std::ceil(width)) + 1;
    consecutive = scale == 1;
    first.reserve(end - begin);
    weights.reserve(static_cast<std::size_t>(end - begin) * count);
    for (int i = begin; i < end; ++i) {
      const double start = (i + 0.5 - position) * scale - width / 2;
      const int from = static_cast<int>(std::floor(start));
      first.push_back(from);
      int given = 0;
      for (int tap = 1; tap <= count; ++tap) {
        const int sum = static_cast<int>(std::min((from + tap - start) / width, 1.0) * 256 + 0.5);
        weights.push_back(sum - given);
        given = sum;
      }
    }
  }
};

// Rows of the source, mixed to the target's columns. The last ones are kept, since neighbouring rows of the
// target share them.
class MixedColumns {
 public:
  MixedColumns(const Source& source, const Rect& part, const Taps& columns, int rows_kept)
      : source_(source),
        part_(part),
        columns_(columns),
        width_(static_cast<int>(columns.first.size())),
        stride_(width_ + row_room),
        line_(columns.first.back() + columns.count - columns.first.front() + row_room),
        gathered_(columns.consecutive ? 0 : columns.count * stride_),
        weights_(columns.count * stride_),
        kept_(rows_kept * stride_),
        kept_rows_(rows_kept, -1) {
    for (int tap = 0; tap < columns.count; ++tap) {
      std::uint32_t* weights = &weights_[tap * stride_];
      for (int i = 0; i < width_; ++i) weights[i] = columns.weights[i * columns.count + tap] * 0x10001u;
      tap_weights_.push_back(weights);
      taps_.push_back(columns.consecutive ? &line_[tap] : &gathered_[tap * stride_]);
    }
  }

  const std::uint32_t* Row(int row) {
    row = std::clamp(row, 0, part_.height - 1);
    const std::size_t slot = row % kept_rows_.size();
    std::uint32_t* mixed = &kept_[slot * stride_];
    if (kept_rows_[slot] != row) {
      ReadLine(row);
      if (!columns_.consecutive) Gather();
      MixPixels(mixed, taps_.data(), tap_weights_.data(), columns_.count, width_);
      kept_rows_[slot] = row;
    }
    return mixed;
  }

 private:
  void ReadLine(int row) {
    const int begin = columns_.first.front();
    const int end = columns_.first.back() + columns_.count;
    const int inner_begin = std::clamp(begin, 0, part_.width - 1);
    const int inner_end = std::clamp(end, inner_begin + 1, part_.width);
    std::uint32_t* inner = line_.data() + inner_begin - begin;
    Premultiply(inner, source_.At(part_.x + inner_begin, part_.y + row), inner_end - inner_begin);
    std::fill(line_.data(), inner, *inner);
    std::fill(inner + inner_end - inner_begin, line_.data() + end - begin,
              inner[inner_end - inner_begin - 1]);
  }

  void Gather() {
    const int begin = columns_.first.front();
    for (int tap = 0; tap < columns_.count; ++tap) {
      std::uint32_t* gathered = &gathered_[tap * stride_];
      for (int i = 0; i < width_; ++i) gathered[i] = line_[columns_.first[i] - begin + tap];
    }
  }

  const Source& source_;
  const Rect& part_;
  const Taps& columns_;
  int width_;
  std::size_t stride_;
  std::vector<std::uint32_t> line_;  // one row of the source, weighed by its alpha
  std::vector<std::uint32_t> gathered_;
  std::vector<std::uint32_t> weights_;
  std::vector<std::uint32_t> kept_;
  std::vector<int> kept_rows_;
  std::vector<const std::uint32_t*> taps_;
  std::vector<const std::uint32_t*> tap_weights_;
};

}  // namespace

void StretchQuick(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                  const Area& area, DrawMode mode, const Color& tint) {
  const RowPen draw(mode, Weighing::straight, tint);
  const Rect box = Cover(area, clip);
  if (!draw || box.IsEmpty() || part.IsEmpty()) return;
  const auto nearest = [](int pixel, double position, double size, int source_size) {
    return std::clamp(static_cast<int>((pixel + 0.5 - position) * source_size / size), 0, source_size - 1);
  };
  std::vector<int> columns(box.width);
  for (int i = 0; i < box.width; ++i) columns[i] = nearest(box.x + i, area.x, area.width, part.width);
  std::vector<std::uint32_t> line(box.width);
  int line_row = -1;
  for (int y = box.y; y < box.y + box.height; ++y) {
    const int row = nearest(y, area.y, area.height, part.height);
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
  MixedColumns mixed(source, part, columns, rows.count);
  std::vector<std::uint32_t> line(box.width + row_room);
  std::vector<const std::uint32_t*> taken(rows.count);
  std::vector<std::uint16_t> weights(rows.count);
  for (int i = 0; i < box.height; ++i) {
    int used = 0;
    for (int tap = 0; tap < rows.count; ++tap) {
      const int weight = rows.weights[i * rows.count + tap];
      if (weight == 0) continue;
      taken[used] = mixed.Row(rows.first[i] + tap);
      weights[used++] = static_cast<std::uint16_t>(weight);
    }
    const std::uint32_t* row = taken[0];
    if (used > 1) {
      MixRows(line.data(), taken.data(), weights.data(), used, box.width);
      row = line.data();
    }
    draw(target.At(box.x, box.y + i), row, box.width);
  }
}

}  // namespace Plim::blit
