/*
 * Draws little pictures from rows of characters, has trace_outlines go round what is visible in
 * them and compares the points it finds as text. The second test builds outlines by hand and
 * measures distances along them.
 */
#include "logic/objs_data/outlines.h"

#include <gmock/gmock.h>

#include <sstream>

#include "framework/memory_image.h"

namespace zarno::game::logic {
namespace {

// A picture from its rows; "#" is opaque, "+" has half the alpha. All its outlines as text.
std::string outlines_of(const std::vector<std::string>& rows, float visible_alpha = 128) {
  std::vector<std::uint32_t> pixels;
  std::string all;
  for (const std::string& row : rows) all += row;
  for (const char pixel : all) {
    // The half alpha is 0x80, or 128: still visible at the default limit, no longer at 129.
    pixels.push_back(pixel == '#' ? 0xFF000000 : pixel == '+' ? 0x80000000 : 0);
  }
  const Plim::MemoryImage image(pixels, static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
  std::ostringstream text;
  for (const Outline& outline : trace_outlines(image, visible_alpha)) {
    // Coordinates stand side by side, so 21 is x 2, y 1; they must stay below 10 to be readable.
    for (const auto& point : outline.points()) text << point.x << point.y << ' ';
    text << "; ";
  }
  return text.str();
}

TEST(Outlines, GoAroundEachThing) {
  EXPECT_EQ(outlines_of({"###", "###", "###"}), "00 10 20 21 22 12 02 01 ; ");
  EXPECT_EQ(outlines_of({"#..+", "....", ".#.."}), "00 ; 30 ; 12 ; ");
  EXPECT_EQ(outlines_of({"#..+"}, 129), "00 ; ");
  EXPECT_EQ(outlines_of({"#..+"}, 300), "00 ; ") << "what is opaque is always seen";
  EXPECT_EQ(outlines_of({".#.", "#.#"}), "10 21 10 01 ; ") << "both legs of its highest pixel";
  EXPECT_EQ(outlines_of({"..."}), "");
}

TEST(Outlines, AreMeasuredAlongTheWay) {
  const Outline outline({{0, 0}, {1, 0}, {4, 4}});
  EXPECT_EQ(outline.length(), 6);
  EXPECT_EQ(outline.point_at(0.5f), (math::Point2<float>{0.5f, 0}));
  // The first leg is 1 long and the second 5, so 2.5 remain, half of the second.
  EXPECT_EQ(outline.point_at(3.5f), (math::Point2<float>{2.5f, 2}));
  EXPECT_EQ(outline.point_at(100), (math::Point2<float>{4, 4}));
  EXPECT_EQ(Outline({{3, 2}}).point_at(1), (math::Point2<float>{3, 2}));
}

}  // namespace
}  // namespace zarno::game::logic
