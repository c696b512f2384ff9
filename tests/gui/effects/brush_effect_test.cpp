/*
 * Records a brush stroke on one picture, saves it, and plays it on others to reveal or erase them.
 * record() writes the file that the tests then load, and play() runs the effect to its end in
 * fixed time steps. A picture is set before recording or playing; the effect changes the alpha of
 * its own image and leaves the given picture alone.
 */
#include "gui/effects/brush_effect.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::game::gui {
namespace {

using Mode = BrushEffect::Mode;

std::shared_ptr<Plim::MemoryImage> plain_picture(int width, int height, std::uint32_t color) {
  return std::make_shared<Plim::MemoryImage>(
      std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height, color), width, height);
}

std::uint32_t pixel(const BrushEffect& effect, int x, int y) {
  return effect.image_curr()->PixelBits()[y * effect.image_curr()->PixelWidth() + x];
}

void play(BrushEffect& effect, Mode mode) {
  effect.start_play(mode, 0.5f);
  int steps = 0;
  // Half a second in steps of 0.033 takes 16 updates. The upper bound also ends the loop if the
  // effect doesn't finish.
  while (!effect.finished()) {
    effect.update_play(0.033f);
    ASSERT_LT(++steps, 20);
  }
  EXPECT_GE(steps, 15);
}

class BrushEffectTest : public ::testing::Test {
 protected:
  // A stroke from left to right through the middle of a picture of 200 x 100 pixels.
  void record(const BrushParams& brush) const {
    BrushEffect effect;
    effect.set_image(plain_picture(200, 100, 0xFFFFFFFF));
    effect.start_record({20, 50}, brush);
    // 16 steps of 0.1 seconds, from x = 30 to 180, give the 1.6 seconds that are checked after
    // loading.
    for (int x = 30; x <= 180; x += 10) effect.record_step(0.1f, {static_cast<float>(x), 50});
    EXPECT_EQ(pixel(effect, 100, 10), 0x00FFFFFFu);
    ASSERT_TRUE(effect.save(file));
  }

  TemporaryFolder folder;
  std::string file = folder / "strokes/across.dat";
};

TEST_F(BrushEffectTest, PlaysARecordedStrokeOnAnyPicture) {
  record({20, 255, 4});
  BrushEffect effect;
  const auto picture = plain_picture(400, 100, 0x64102030);
  effect.set_image(picture);
  ASSERT_TRUE(effect.load(file));
  EXPECT_NEAR(effect.recorded_duration(), 1.6f, 0.001f);
  play(effect, Mode::reveal);
  // No more than the picture has, under a brush that is twice as large.
  EXPECT_EQ(pixel(effect, 360, 50), 0x64102030u);
  // The picture is twice as wide as the recorded one, so the brush's radius grows from 10 to 20.
  // Row 38 is 12 from the line and covered, row 20 is 30 away and not.
  EXPECT_EQ(pixel(effect, 200, 38), 0x64102030u);
  EXPECT_EQ(pixel(effect, 200, 20), 0x00102030u);
  play(effect, Mode::erase);
  EXPECT_EQ(pixel(effect, 360, 50), 0x00102030u);
  EXPECT_EQ(pixel(effect, 200, 20), 0x64102030u);
  EXPECT_EQ(picture->PixelBits()[0], 0x64102030u);
}

TEST_F(BrushEffectTest, ErasesNoMoreThanTheBrushCan) {
  record({20, 100, 0});
  BrushEffect effect;
  effect.set_image(plain_picture(200, 100, 0xFFFFFFFF));
  ASSERT_TRUE(effect.load(file));
  play(effect, Mode::erase);
  // The steps overlap along the line, yet the brush takes off its 100 only once: 255 - 100 = 155.
  EXPECT_EQ(pixel(effect, 100, 50) >> 24, 155u);
}

TEST_F(BrushEffectTest, IsOverAtOnceWithNothingToPlay) {
  record({20, 255, 4});
  const std::string whole = platform::read_file(file).value();
  BrushEffect effect;
  effect.set_image(plain_picture(10, 10, 0xFFFFFFFF));
  // An empty file, half a file and one without its last byte must be refused alike.
  for (const std::size_t size : {std::size_t{0}, whole.size() / 2, whole.size() - 1}) {
    ASSERT_TRUE(platform::replace_file(file, std::string_view(whole).substr(0, size)));
    EXPECT_FALSE(effect.load(file)) << size;
  }
  EXPECT_FALSE(effect.load(folder / "none"));
  // With no stroke to play, the outcome is there at once: the whole picture for reveal, a
  // transparent one for erase.
  effect.start_play(Mode::reveal, 1);
  EXPECT_TRUE(effect.finished());
  EXPECT_EQ(effect.progress(), 1);
  EXPECT_EQ(pixel(effect, 5, 5), 0xFFFFFFFFu);
  effect.start_play(Mode::erase, 1);
  EXPECT_EQ(pixel(effect, 5, 5), 0x00FFFFFFu);
}

}  // namespace
}  // namespace zarno::game::gui
