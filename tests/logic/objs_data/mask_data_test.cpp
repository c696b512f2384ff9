/*
 * Tests masks painted over a catalogue picture: their names, painting and erasing, cropping,
 * saving and reading back. A mask is added to a reader and expanded to the picture's full size for
 * painting; saving writes just the painted part, and another reader keeps it that small until
 * expand_masks. Saved bytes are compared whole, so equal masks have to give equal files.
 */
#include "logic/objs_data/mask_data.h"

#include <gmock/gmock.h>

#include "logic/objs_data/catalogue_folder.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/saved_classes.h"
#include "platform/files.h"

namespace zarno::game::logic {
namespace {

using Stroke = MaskData::Stroke;

const std::string file = "data/logic/objects/mask_data.dat";

class MaskDataTest : public testing::Test {
 protected:
  MaskDataTest() {
    register_saved_classes();
    folder_.write_image("apple.png", 10, 8);
  }

  // An apple that lies at 100;50 has one red cheek, 3 x 2 pixels.
  static std::shared_ptr<MaskData> paint_cheek(ObjsDataReader& reader) {
    // The junction point is the mask's position less the picture's: 104;53 - 100;50 = 4;3.
    const auto mask =
        std::make_shared<MaskData>(reader.unique_mask_name("apple.png"), math::Point2<float>{104, 53},
                                   "apple.png", math::Point2<float>{100, 50});
    reader.add_mask(mask);
    mask->expand();
    for (const int x : {102, 103, 104}) {
      // Points are given in the scene, so these are columns 2 to 4 and rows 1 and 2 of the
      // picture. 180 is B4 in hex.
      for (const int y : {51, 52}) mask->paint({x, y}, 180, Stroke::paint);
    }
    return mask;
  }
  static const PresentationData& cheek(const ObjsDataReader& reader) {
    return *reader.data().presentation_data("mask_apple.png_0");
  }

  CatalogueFolder folder_;
};

TEST_F(MaskDataTest, IsAnObjectThatIsTheSameAfterSaving) {
  std::string bytes;
  {
    ObjsDataReader reader;
    reader.read(true);
    const auto mask = paint_cheek(reader);
    EXPECT_EQ(mask->name(), "mask_apple.png_0");
    EXPECT_EQ(reader.unique_mask_name("apple.png"), "mask_apple.png_1");
    EXPECT_EQ(cheek(reader).junction_point, (math::Point2<float>{4, 3}));
    reader.save_mask_data();
    // Saving crops what is written, while the mask in memory keeps its 10 columns.
    EXPECT_EQ(mask->image()->PixelWidth(), 10);
    bytes = platform::read_file(file).value();
    // The file says core although the class is used from logic here. The text is part of the
    // format, so moving the class must not change it.
    EXPECT_THAT(bytes, testing::HasSubstr("class zarno::game::core::MaskData"));
  }
  ObjsDataReader reader;
  reader.read(true);
  EXPECT_EQ(reader.data().presentation_name("mask_apple.png_0"), "mask_apple.png_0");
  // Cropping cut off two columns and one row, which takes the junction point from 4;3 to 2;2.
  EXPECT_EQ(cheek(reader).junction_point, (math::Point2<float>{2, 2}));
  const auto image = reader.load_image("mask_apple.png_0");
  EXPECT_EQ(image->Bounds(), (Plim::Rect{0, 0, 3, 2}));
  EXPECT_EQ(image->PixelBits()[5], 0xB4C8281E);
  reader.save_mask_data();
  EXPECT_EQ(platform::read_file(file), bytes);

  reader.expand_masks();
  EXPECT_EQ(cheek(reader).junction_point, (math::Point2<float>{4, 3}));
  EXPECT_EQ(reader.load_image("mask_apple.png_0")->PixelBits()[2 * 10 + 4], 0xB4C8281E);
  // An unpainted pixel has the picture's colour with an alpha of 0.
  EXPECT_EQ(reader.load_image("mask_apple.png_0")->PixelBits()[2 * 10 + 5], 0x00C8281Eu);
}

TEST_F(MaskDataTest, StrokesOnlyAddOrOnlyTake) {
  ObjsDataReader reader;
  const auto mask = paint_cheek(reader);
  // The cases build on each other: the alpha of one pixel goes from 180 to 200 to 90. The last two
  // points are columns 10 and -1, outside the picture.
  const struct {
    math::Point2<int> point;
    int alpha;
    Stroke stroke;
    int result;  // -1: nothing changes
  } cases[] = {
      {{102, 51}, 90, Stroke::paint, -1},  {{102, 51}, 200, Stroke::paint, 200},
      {{102, 51}, 255, Stroke::erase, -1}, {{102, 51}, 90, Stroke::erase, 90},
      {{110, 51}, 200, Stroke::paint, -1}, {{99, 51}, 200, Stroke::paint, -1},
  };
  for (const auto& [point, alpha, stroke, result] : cases) {
    const std::uint32_t revision = *mask->image()->PixelRevision();
    mask->paint(point, static_cast<std::uint8_t>(alpha), stroke);
    EXPECT_EQ(*mask->image()->PixelRevision() == revision, result < 0);
    if (result < 0) continue;
    EXPECT_EQ(mask->image()->PixelBits()[10 + 2] >> 24, static_cast<unsigned>(result));
  }

  for (const int x : {102, 103, 104}) {
    for (const int y : {51, 52}) mask->paint({x, y}, 0, Stroke::erase);
  }
  reader.crop_masks();
  EXPECT_TRUE(mask->image()->Bounds().IsEmpty());
  reader.expand_masks();
  EXPECT_EQ(mask->image()->Bounds(), (Plim::Rect{0, 0, 10, 8}));
}

TEST_F(MaskDataTest, SurvivesWithoutItsPicture) {
  ObjsDataReader designer;
  designer.read(true);
  paint_cheek(designer);
  designer.save_mask_data();
  const auto bytes = platform::read_file(file);

  // The painted part reaches column 4, which a picture three pixels wide doesn't have.
  folder_.write_image("apple.png", 3, 3);  // smaller than the mask
  ObjsDataReader reader;
  reader.read(true);
  EXPECT_EQ(reader.load_image("mask_apple.png_0"), nullptr);
  reader.expand_masks();
  // With no fitting picture, neither painting nor saving may alter the stored mask.
  reader.mask("mask_apple.png_0")->paint({102, 51}, 255, Stroke::paint);
  reader.save_mask_data();
  EXPECT_EQ(platform::read_file(file), bytes);
}

TEST_F(MaskDataTest, ADamagedFileIsKept) {
  ObjsDataReader designer;
  designer.read(true);
  paint_cheek(designer);
  designer.save_mask_data();
  const std::string bytes = platform::read_file(file).value();

  // Nothing is expected of the masks here, as a changed byte may go unnoticed; reading and
  // expanding just have to return without an exception.
  for (std::size_t i = 0; i < bytes.size(); i += 5) {
    std::string changed = bytes;
    changed[i] = static_cast<char>(~changed[i]);
    folder_.write("logic/objects/mask_data.dat", changed);
    ObjsDataReader reader;
    reader.read(true);
    reader.expand_masks();  // whatever is left of them
  }
  // A file cut short gives no mask, and saving with none added leaves it as it was.
  for (std::size_t size = 0; size < bytes.size(); size += 5) {
    folder_.write("logic/objects/mask_data.dat", bytes.substr(0, size));
    ObjsDataReader reader;
    reader.read(true);
    EXPECT_EQ(reader.mask("mask_apple.png_0"), nullptr) << size;
    reader.save_mask_data();
    EXPECT_EQ(platform::read_file(file), bytes.substr(0, size));
  }

  folder_.write("logic/objects/mask_data.dat", "damaged");
  ObjsDataReader reader;
  reader.read(true);
  // The unreadable file gave no masks, so the new one gets number 0 again and the saved bytes
  // equal the earlier ones. Now there is something to save, and the old file is put aside as
  // ".bad".
  paint_cheek(reader);
  reader.save_mask_data();
  EXPECT_EQ(platform::read_file(file), bytes);
  EXPECT_EQ(platform::read_file(file + ".bad"), "damaged");
}

}  // namespace
}  // namespace zarno::game::logic
