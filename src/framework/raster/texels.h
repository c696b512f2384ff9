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
      : lanes_(start + step * Lanes{0, 1, 2, 3}), step_(Lanes{} + step * kLanes) {}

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
  std::uint32_t At(std::uint32_t index) const { return index < count_ ? texels_[index] : 0; }

  const std::uint32_t* texels_;
  std::uint32_t width_;
  std::uint32_t count_;
};

class NearestTexels : TextureReader {
 public:
  using TextureReader::TextureReader;

  Lanes Read(Lanes u, Lanes v) const {
    const Lanes index = (v >> 16) * width_ + (u >> 16);
    return Lanes{At(index[0]), At(index[1]), At(index[2]), At(index[3])};
  }
};

// Mixes the four texels around the position by their distance and their alpha. The colour comes
// multiplied by its alpha.
class BilinearTexels : TextureReader {
 public:
  using TextureReader::TextureReader;

  Lanes Read(Lanes u, Lanes v) const {
    u -= 0x8000;
    v -= 0x8000;
    const auto column = reinterpret_cast<Lanes>(reinterpret_cast<SignedLanes>(u) >> 16);
    const auto row = reinterpret_cast<Lanes>(reinterpret_cast<SignedLanes>(v) >> 16);
    const Lanes index = row * width_ + column;
    const Square square = Around(index);

    const auto right = AsHalves((u & 0xFFFE) + 1);
    const auto lower = AsHalves((v & 0xFFFE) + 1);
    const auto left = AsHalves(65536 - AsLanes(right));
    const auto upper = AsHalves(65536 - AsLanes(lower));
    Sum sum;
    sum.Add(square.upper_left, MultiplyHigh(left, upper));
    sum.Add(square.upper_right, MultiplyHigh(right, upper));
    sum.Add(square.lower_left, MultiplyHigh(left, lower));
    sum.Add(square.lower_right, MultiplyHigh(right, lower));
    return AsLanes(sum.red_blue >> 8) | (AsLanes(sum.alpha_green) & 0xFF00FF00);
  }

 private:
  struct Square {
    Lanes upper_left, upper_right, lower_left, lower_right;
  };

  // The channels of four pixels, each 256 times too large.
  struct Sum {
    HalfLanes red_blue = {};
    HalfLanes alpha_green = {};

    void Add(Lanes texels, HalfLanes share) {
      const HalfLanes alpha = AsHalves(texels >> 24);
      const HalfLanes weight = InBothHalves(AsLanes(MultiplyHigh(share, alpha)));
      red_blue += AsHalves(texels & 0x00FF00FF) * weight;
      alpha_green += AsHalves((texels >> 8 & 0xFF) | 0x01000000) * weight;
    }
  };

  Square Around(Lanes index) const {
    const std::uint32_t last = count_ - width_ - 2;  // with a whole square at and after it
    if (count_ >= width_ + 2 && AllLanes(index <= last)) {
      const PairsOfTwo upper_first = Pairs(index[0], index[1]);
      const PairsOfTwo upper_second = Pairs(index[2], index[3]);
      const PairsOfTwo lower_first = Pairs(index[0] + width_, index[1] + width_);
      const PairsOfTwo lower_second = Pairs(index[2] + width_, index[3] + width_);
      return {__builtin_shufflevector(upper_first, upper_second, 0, 2, 4, 6),
              __builtin_shufflevector(upper_first, upper_second, 1, 3, 5, 7),
              __builtin_shufflevector(lower_first, lower_second, 0, 2, 4, 6),
              __builtin_shufflevector(lower_first, lower_second, 1, 3, 5, 7)};
    }
    const auto each = [&](std::uint32_t offset) {
      return Lanes{At(index[0] + offset), At(index[1] + offset), At(index[2] + offset),
                   At(index[3] + offset)};
    };
    return {each(0), each(1), each(width_), each(width_ + 1)};
  }

  // Two neighbours at each of two places.
  using PairsOfTwo = Lanes;
  PairsOfTwo Pairs(std::uint32_t first, std::uint32_t second) const {
    using LongLanes = std::uint64_t __attribute__((vector_size(16)));
    std::uint64_t first_pair, second_pair;
    std::memcpy(&first_pair, texels_ + first, sizeof first_pair);
    std::memcpy(&second_pair, texels_ + second, sizeof second_pair);
    return reinterpret_cast<Lanes>(LongLanes{first_pair, second_pair});
  }
};

}  // namespace Plim
