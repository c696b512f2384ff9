/*
 * Tests the glow around a picture by comparing rows of alpha values on tiny images. The result is
 * larger than the picture by the contour's width on each side, so the picture's first pixel lies
 * that far in.
 */
#include "logic/objs_data/contour.h"

#include <gmock/gmock.h>

#include <vector>

namespace zarno::game::logic {
namespace {

using testing::Each;
using testing::ElementsAre;

std::vector<int> alphas(const Plim::Image& image, int row) {
  const std::uint32_t* const pixels = image.PixelBits() + row * image.PixelWidth();
  std::vector<int> alphas;
  for (int x = 0; x < image.PixelWidth(); ++x) alphas.push_back(static_cast<int>(pixels[x] >> 24));
  return alphas;
}

TEST(Contour, FadesWithTheDistance) {
  const Plim::MemoryImage dot({0xFFFFFFFF}, 1, 1);
  const auto contour = create_contour(dot, {.color = {1, 2, 3}}, 128);
  EXPECT_EQ(contour->PixelHeight(), 9);
  // With a width of 4 the alpha is 255 * (1 - distance / 4), rounded down: 191 at one pixel, 164
  // at the diagonal's 1.41 in the row above.
  EXPECT_THAT(alphas(*contour, 4), ElementsAre(0, 63, 127, 191, 0, 191, 127, 63, 0));
  EXPECT_THAT(alphas(*contour, 3), ElementsAre(0, 53, 112, 164, 191, 164, 112, 53, 0));
  EXPECT_EQ(contour->PixelBits()[4 * 9 + 3], 0xBF010203);
}

TEST(Contour, StandsAroundWhatIsSeen) {
  const Plim::MemoryImage image({0xFF000000, 0x7F000000, 0, 0x80000000}, 4, 1);
  const ContourStyle style{.width = 1, .edge_alpha = 0, .outer_alpha = 200};
  // An alpha of 128 reaches the threshold and 127 doesn't. A threshold of 300 acts as 255, so the
  // opaque pixel still counts.
  EXPECT_THAT(alphas(*create_contour(image, style, 128), 1), ElementsAre(200, 0, 200, 200, 0, 200));
  EXPECT_THAT(alphas(*create_contour(image, style, 300), 1), ElementsAre(200, 0, 200, 0, 0, 0));
  EXPECT_THAT(alphas(*create_contour(Plim::MemoryImage(4, 1), style, 128), 1), Each(0));
}

TEST(Contour, OfWeakPixelsIsNarrowerAndShowsThrough) {
  // The weak pixel, column 4 of the result, lets 127 of the glow through: 255 less its own 128.
  const Plim::MemoryImage image({0xFF000000, 0x80000000}, 2, 1);
  // The right pixel's own glow reaches one pixel; behind that the left one's is the nearer.
  EXPECT_THAT(alphas(*create_weighted_contour(image, {.width = 3}), 3),
              ElementsAre(0, 127, 255, 0, 127, 128, 0, 0));
}

}  // namespace
}  // namespace zarno::game::logic
