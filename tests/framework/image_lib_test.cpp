#include "framework/image_lib.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <random>

#include "lib/log.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace ImageLib {
namespace {

using Plim::MemoryImage;
using ::testing::ElementsAre;

std::string Bytes(std::string_view hex) {
  std::string bytes;
  for (; hex.size() > 1; hex.remove_prefix(2)) {
    bytes += static_cast<char>(std::stoi(std::string(hex.substr(0, 2)), nullptr, 16));
  }
  return bytes;
}

// 3 by 2, red growing by 50 from pixel to pixel, green shrinking; the first pixel is half transparent.
const std::string j2k = Bytes(
    "ff4fff51003200000000000300000002000000000000000000000003000000020000000000000000000407010107010107010107"
    "0101ff52"
    "000c00000001000004040001ff5c00044040ff90000a0000000000330001ff93df804007c53efc9f96fbf3cfb41c03680282f923"
    "dbcfb418"
    "0890585e9001cfb4100a936a07ffd9");
// 7 by 11 with an interlaced picture of 5 by 9 inside, whose rows are red, green and blue in turn and whose
// first column is transparent.
const std::string gif = Bytes(
    "47494638396107000b00910000ff000000ff000000ff09090921f90401000003002c010001000500090040020f1c0e232b131f14"
    "33c8417ae4"
    "b2af00003b");
// 3 by 2 from the bottom up, packed: three half clear blue pixels, then red, green and blue.
const std::string tga = Bytes(
    "00000a0000000000000000000300020020088"
    "2ff0000800"
    "20000ffff00ff00ffff0000ff");

std::string PngOf(const MemoryImage& image) {
  const TemporaryFolder folder;
  EXPECT_TRUE(SavePng(folder / "x.png", image));
  return platform::read_file(folder / "x.png").value();
}

MemoryImage Slope(int width, int height) {
  MemoryImage image(width, height);
  for (int i = 0; i < width * height; ++i) {
    image.PixelBits()[i] =
        0xFF000000u | (i % width * 255 / width) << 16 | (i / width * 255 / height) << 8 | 60;
  }
  return image;
}

class ImageLibTest : public ::testing::Test {
 protected:
  std::unique_ptr<MemoryImage> Load(const std::string& name, const std::string& content) {
    platform::replace_file(folder_ / name, content);
    return LoadPicture(folder_ / name);
  }

  TemporaryFolder folder_;
};

TEST_F(ImageLibTest, ReadsEveryKind) {
  const auto from_tga = Load("a.tga", tga);
  ASSERT_TRUE(from_tga);
  EXPECT_THAT(std::vector(from_tga->PixelBits(), from_tga->PixelBits() + 6),
              ElementsAre(0xFFFF0000, 0xFF00FF00, 0xFF0000FF, 0x800000FF, 0x800000FF, 0x800000FF));

  const auto from_j2k = Load("a.J2K", j2k);
  ASSERT_TRUE(from_j2k);
  EXPECT_THAT(std::vector(from_j2k->PixelBits(), from_j2k->PixelBits() + 6),
              ElementsAre(0x8000FF07, 0xFF32CD07, 0xFF649B07, 0xFF966907, 0xFFC83707, 0xFFFA0507));

  const auto from_gif = Load("a.gif", gif);
  ASSERT_TRUE(from_gif);
  ASSERT_EQ(from_gif->PixelWidth(), 7);
  for (int y = 0; y < 11; ++y) {
    const std::uint32_t row[] = {0xFFFF0000, 0xFF00FF00, 0xFF0000FF};
    EXPECT_EQ(from_gif->PixelBits()[7 * y + 2], y == 0 || y == 10 ? 0 : row[(y - 1) % 3]) << y;
    EXPECT_EQ(from_gif->PixelBits()[7 * y + 1], 0u) << y;
  }
}

TEST_F(ImageLibTest, WritesWhatItReads) {
  MemoryImage slope = Slope(70, 50);
  ASSERT_TRUE(SaveJpeg(folder_ / "new/a.jpg", slope));
  const auto jpeg = LoadPicture(folder_ / "new/a.jpg");
  ASSERT_TRUE(jpeg);
  ASSERT_EQ(jpeg->Bounds(), slope.Bounds());
  for (int i = 0; i < 70 * 50; ++i) {
    for (int shift = 0; shift < 32; shift += 8) {
      EXPECT_NEAR(jpeg->PixelBits()[i] >> shift & 255, slope.PixelBits()[i] >> shift & 255, 12);
    }
  }

  slope.PixelBits()[7] = 0x40FF8030;
  ASSERT_TRUE(SavePng(folder_ / "new/a.png", slope));
  const auto png = LoadPicture(folder_ / "new\\A.PNG");
  ASSERT_TRUE(png);
  EXPECT_TRUE(std::equal(slope.PixelBits(), slope.PixelBits() + 70 * 50, png->PixelBits()));
  EXPECT_EQ(png->FilePath(), folder_ / "new\\A.PNG");

  platform::replace_file(folder_ / "file", "");
  EXPECT_FALSE(SavePng(folder_ / "file/a.png", slope));
  EXPECT_FALSE(SaveJpeg(folder_ / "b.jpg", MemoryImage()));
}

TEST_F(ImageLibTest, FindsTheExtensionItself) {
  SavePng(folder_ / "v1.5/pot.png", Slope(5, 5));
  EXPECT_TRUE(LoadPicture(folder_ / "v1.5/pot"));
  platform::replace_file(folder_ / "v1.5/pot.gif", gif);
  EXPECT_EQ(LoadPicture(folder_ / "v1.5/pot")->PixelWidth(), 7);
  EXPECT_FALSE(LoadPicture(folder_ / "v1.5/pan"));
  EXPECT_FALSE(LoadPicture(folder_ / "v1.5/pot.bmp"));
}

// Each gives no picture and one line in the log.
TEST_F(ImageLibTest, RefusesDamagedAndAbsurdFiles) {
  const std::string png = PngOf(Slope(300, 200));
  SaveJpeg(folder_ / "good.jpg", Slope(300, 200));
  const std::string jpeg = platform::read_file(folder_ / "good.jpg").value();
  std::string huge_png = png;
  huge_png.replace(16, 8, Bytes("0000ffff0000ffff"));
  std::string huge_jpeg = jpeg;
  huge_jpeg.replace(huge_jpeg.find("\xFF\xC0") + 5, 4, Bytes("fff0fff0"));
  std::string huge_tga = tga;
  huge_tga.replace(12, 4, Bytes("00400040"));
  struct Case {
    const char* name;
    std::string content;
  };
  for (const Case& c :
       {Case{"empty.png", ""}, Case{"empty.tga", ""}, Case{"cut.png", png.substr(0, png.size() / 2)},
        Case{"cut.jpg", jpeg.substr(0, jpeg.size() / 2)}, Case{"cut.gif", gif.substr(0, gif.size() - 9)},
        Case{"cut.tga", tga.substr(0, tga.size() - 1)}, Case{"cut.j2k", j2k.substr(0, 90)},
        Case{"png.jpg", png}, Case{"jpg.png", jpeg}, Case{"png.tga", png}, Case{"png.gif", png},
        Case{"png.jp2", png}, Case{"huge.png", huge_png}, Case{"huge.jpg", huge_jpeg},
        Case{"huge.tga", huge_tga}}) {
    EXPECT_FALSE(Load(c.name, c.content)) << c.name;
    const std::vector<std::string> lines = zarno::recent_log_lines();
    EXPECT_EQ(
        std::ranges::count_if(lines, [&](const std::string& line) { return line.find(c.name) != line.npos; }),
        1)
        << c.name;
  }
}

TEST_F(ImageLibTest, SurvivesAnyDamage) {
  SaveJpeg(folder_ / "good.jpg", Slope(40, 30));
  struct Case {
    const char* name;
    std::string content;
  };
  std::mt19937 random(1);
  for (const Case& c :
       {Case{"a.png", PngOf(Slope(40, 30))}, Case{"a.jpg", platform::read_file(folder_ / "good.jpg").value()},
        Case{"a.gif", gif}, Case{"a.tga", tga}, Case{"a.j2k", j2k}}) {
    for (int i = 0; i < 200; ++i) {
      std::string damaged = c.content;
      for (int j = 0; j <= i % 3; ++j) damaged[random() % damaged.size()] = static_cast<char>(random());
      Load(c.name, damaged);
    }
  }
}

}  // namespace
}  // namespace ImageLib
