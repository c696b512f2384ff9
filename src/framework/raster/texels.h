#pragma once

#include <cstdint>
#include <cstring>

#include "framework/pixel_texture.h"
#include "framework/raster/pixel_lanes.h"

// How texels are taken from a texture, four neighbouring pixels at a time. Rows follow each other
// without a border: right of a row lies the next one. Outside the texture there is transparent black.
namespace Plim {

// Four values that grow evenly from pixel to pixel.
class LaneRamp {
 public:
  LaneRamp(std::uint32_t start, std::uint32_t step)
      : lanes_(start + step * Lanes{0, 1, 2, 3}), step_(Lanes{} + step * lane_count) {}

  Lanes Next() {
    const Lanes current = lanes_;
    lanes_ += step_;
    return current;
  }

 private:
  Lanes lanes_;
  Lanes step_;
};

class TextureReader {
 public:
  explicit TextureReader(const PixelTexture& texture)
      : texels_(texture.pixels),
        width_(static_cast<std::uint32_t>(texture.width)),
        count_(width_ * static_cast<std::uint32_t>(texture.height)) {}

 protected:
  Lanes IndexOf(Lanes u, Lanes v) const {
    return MultiplyAndAdd((v & 0xFFFF0000) | u >> 16, Lanes{} + (width_ << 16 | 1));
  }

  std::uint32_t At(std::uint32_t index) const { return index < count_ ? texels_[index] : 0; }
  Lanes At(Lanes index) const { return Lanes{At(index[0]), At(index[1]), At(index[2]), At(index[3])}; }

  const std::uint32_t* texels_;
  std::uint32_t width_;
  std::uint32_t count_;
};

class NearestTexels : TextureReader {
 public:
  using TextureReader::TextureReader;

  [[gnu::always_inline]] Lanes Read(Lanes u, Lanes v) const {
    const Lanes index = IndexOf(u, v);
    const Lanes before = IsBelowZero(u | v);
    if (AnyLane(before | IsBelowZero(index) | IsAbove(index, count_ - 1))) return AtBorder(index | before);
    return Lanes{texels_[index[0]], texels_[index[1]], texels_[index[2]], texels_[index[3]]};
  }

 private:
  [[gnu::noinline]] Lanes AtBorder(Lanes index) const { return At(index); }
};

// Mixes the four texels around the position by their distance and their alpha. The colour comes
// multiplied by its alpha.
class BilinearTexels : TextureReader {
 public:
  using TextureReader::TextureReader;

  [[gnu::always_inline]] Lanes Read(Lanes u, Lanes v) const {
    u -= 0x8000;
    v -= 0x8000;
    const Square square = Around(IndexOf(u, v));
    // How near the position is to each side. The numbers stand in the upper halves, as a texel's alpha does.
    const HalfLanes right = AsHalves((u << 16 & 0xFFFE0000) + 0x10000);
    const HalfLanes lower = AsHalves((v << 16 & 0xFFFE0000) + 0x10000);
    const HalfLanes left = -right;
    const HalfLanes upper = -lower;
    Sum sum;
    sum.Add(square.upper_left, MultiplyHigh(left, upper));
    sum.Add(square.upper_right, MultiplyHigh(right, upper));
    sum.Add(square.lower_left, MultiplyHigh(left, lower));
    sum.Add(square.lower_right, MultiplyHigh(right, lower));
    return sum.Color();
  }

 private:
  struct Square {
    Lanes upper_left, upper_right, lower_left, lower_right;
  };

  // The colour in the making, every channel 256 times too large.
  class Sum {
   public:
    [[gnu::always_inline]] void Add(Lanes texels, HalfLanes share) {
      const HalfLanes alpha_green = AsHalves(texels) >> 8;
      const Lanes weight = AsLanes(MultiplyHigh(share, alpha_green));
      const HalfLanes weights = AsHalves(weight | weight >> 16);
      weight_ += weight;
      green_ += alpha_green * weights;
      red_blue_ += AsHalves(texels & 0x00FF00FF) * weights;
    }
    Lanes Color() const { return weight_ << 8 | (AsLanes(green_) & 0xFF00) | AsLanes(red_blue_ >> 8); }

   private:
    Lanes weight_ = {};
    HalfLanes green_ = {};
    HalfLanes red_blue_ = {};
  };

  [[gnu::always_inline]] Square Around(Lanes index) const {
    const auto last = static_cast<std::int32_t>(count_ - width_ - 2);  // the last one with a whole square
    if (AnyLane(IsBelowZero(index) | IsAbove(index, last))) return AroundBorder(index);
    const Lanes upper_first = Pairs(index[0], index[1]);
    const Lanes upper_second = Pairs(index[2], index[3]);
    const Lanes lower_first = Pairs(index[0] + width_, index[1] + width_);
    const Lanes lower_second = Pairs(index[2] + width_, index[3] + width_);
    return {__builtin_shufflevector(upper_first, upper_second, 0, 2, 4, 6),
            __builtin_shufflevector(upper_first, upper_second, 1, 3, 5, 7),
            __builtin_shufflevector(lower_first, lower_second, 0, 2, 4, 6),
            __builtin_shufflevector(lower_first, lower_second, 1, 3, 5, 7)};
  }
  [[gnu::noinline]] Square AroundBorder(Lanes index) const {
    return {At(index), At(index + 1), At(index + width_), At(index + width_ + 1)};
  }

  // Two neighbours at each of two places.
  Lanes Pairs(std::uint32_t first, std::uint32_t second) const {
    using LongLanes = std::uint64_t __attribute__((vector_size(16)));
    std::uint64_t first_pair, second_pair;
    std::memcpy(&first_pair, texels_ + first, sizeof first_pair);
    std::memcpy(&second_pair, texels_ + second, sizeof second_pair);
    return reinterpret_cast<Lanes>(LongLanes{first_pair, second_pair});
  }
};

}  // namespace Plim
