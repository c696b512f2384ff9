#pragma once

// Everything that is drawn in memory ends here: one row of pixels laid onto another, or several mixed into
// one.

#include <cstdint>

#include "framework/color.h"
#include "framework/draw_mode.h"

namespace Plim::blit {

// Rows of ARGB words, `width` of them each.
template <class Word>
struct Pixels {
  Word* bits;
  int width;
  Word* At(int x, int y) const { return bits + static_cast<std::ptrdiff_t>(width) * y + x; }
};
using Target = Pixels<std::uint32_t>;
using Source = Pixels<const std::uint32_t>;

enum class Weighing {
  straight,       // colours as they look; alpha still has to weigh them
  premultiplied,  // colours already weighed by their alpha, as mixed pixels are
};

// Lays rows of one kind onto a target, each multiplied by a colour whose alpha fades it.
class RowPen {
 public:
  RowPen(DrawMode mode, Weighing weighing, const Color& tint);

  // False when nothing would be drawn, since the colour is transparent.
  explicit operator bool() const { return draw_ != nullptr; }
  void operator()(std::uint32_t* target, const std::uint32_t* source, int count) const {
    draw_(target, source, count, tint_);
  }

  using Draw = void (*)(std::uint32_t* target, const std::uint32_t* source, int count, std::uint32_t tint);

 private:
  Draw draw_ = nullptr;
  std::uint32_t tint_;
};

// Weighs colours by their alpha.
void Premultiply(std::uint32_t* target, const std::uint32_t* source, int count);

// Mixed rows are worked on in whole vectors: everything that goes with their pixels ends with this much room.
inline constexpr int row_room = 8;

// Mixes premultiplied rows. The weights are in 256ths and make 256 together.
void MixRows(std::uint32_t* target, const std::uint32_t* const* rows, const std::uint16_t* weights,
             int row_count, int count);

// Mixes pairs of neighbours from premultiplied rows, for each pixel other ones: `places` tells where in the
// rows they begin, and a weight stands in both halves of the word that belongs to its pixel.
struct PairWeights {
  std::uint32_t first, second;
};
void MixPairs(std::uint32_t* target, const std::uint32_t* const* rows, const PairWeights* const* weights,
              int row_count, const int* places, int count);

}  // namespace Plim::blit
