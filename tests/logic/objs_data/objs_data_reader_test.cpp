/*
 * Reads a small catalogue of object files and checks what the reader makes of it. GoogleTest
 * builds the fixture anew for each test, so folder and reader start afresh. The tests call read()
 * for the catalogue before they add a dynamic object or the objects of a level, and they look at
 * the outcome through the manager behind reader_.data(). Some write or remove files between two
 * readings, to see which entries change and which errors are let pass.
 */
#include "logic/objs_data/objs_data_reader.h"

#include <gmock/gmock.h>

#include "lib/io/file_streams.h"
#include "lib/xml/xml_document.h"
#include "lib/xml/xml_reader.h"
#include "logic/objs_data/catalogue_folder.h"

namespace zarno::game::logic {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Representation = PresentationData::Representation;

// Keeps the order of the list, so ElementsAre also checks in what order the manager gives the
// objects out.
std::vector<std::string> names(const ObjsDataManager::ObjDataList& objs) {
  std::vector<std::string> names;
  for (const auto& obj : objs) names.push_back(obj->name);
  return names;
}

class ObjsDataReaderTest : public testing::Test {
 protected:
  template <class Data>
  const Data& obj(const std::string& name) {
    // The cast to a reference throws std::bad_cast for an object of another type, so a lookup
    // checks the kind as well.
    return dynamic_cast<const Data&>(*reader_.data().obj_data(name));
  }
  // As from a level that describes one dynamic object.
  void read_dynamic_obj(const std::string& attributes = {}) {
    folder_.write("level.xml", "<root><level><dyn_obj0 " + attributes + R"(><name value="drawer"/>
      <state0><presentation file_name="shut.png"/></state0>
      <state1><presentation file_name="open.png" key0="fruit"/></state1></dyn_obj0></level></root>)");
    vantel::XmlReader level;
    // ASSERT_TRUE returns from this helper only; the calling test goes on with what was read so
    // far.
    ASSERT_TRUE(level.load("data/level.xml"));
    EXPECT_EQ(reader_.read_dynamic_obj(level, "level/dyn_obj0"), "drawer");
    reader_.add_presentation("drawer", level, "level/dyn_obj0/state0/presentation");
    reader_.add_presentation("drawer", level, "level/dyn_obj0/state1/presentation");
  }

  CatalogueFolder folder_;
  ObjsDataReader reader_;
};

TEST_F(ObjsDataReaderTest, ReadsEveryKindOfObject) {
  reader_.read(true);
  read_dynamic_obj(R"(states_cyclic="false")");
  const ObjsDataManager& data = reader_.data();

  const auto& apple = obj<StaticObjData>("apple");
  EXPECT_EQ(apple.group, "Fruit");
  EXPECT_TRUE(apple.randomable);
  vantel::xml::Document document;
  apple.save_xml(document, "root/obj0");
  EXPECT_EQ(document.get_attribute("root/obj0/group", "value"), "Fruit");
  EXPECT_EQ(document.get_attribute("root/obj0/randomable", "value"), "true");
  EXPECT_EQ(document.get_attribute("root/obj0/presentation", "file_name"), "apple.png");
  EXPECT_EQ(obj<StaticObjData>("small_key").group, "Others");
  EXPECT_TRUE(obj<StaticObjData>("small_key").item);
  const PresentationData& apple_picture = *data.presentation_data("apple.png");
  EXPECT_EQ(apple_picture.junction_point, (math::Point2<float>{3, 2}));
  EXPECT_TRUE(apple_picture.takeable);
  EXPECT_FALSE(apple_picture.light_source);
  EXPECT_EQ(data.presentation_data("small_key.png")->tip_progress, 1);
  EXPECT_FALSE(data.presentation_data("lamp.png")->takeable);
  EXPECT_EQ(data.presentation_data("lamp.png")->light_source->turn_on_obj_key, "match");

  const auto& tree = obj<AnimatedObjData>("tree");
  EXPECT_THAT(tree.presentation_names(), ElementsAre("tree.png", "tree_bare.png"));
  EXPECT_EQ(tree.presentation_name(), "tree.png");
  const AnimatedObjData::State& state = tree.states.list[0];
  EXPECT_EQ(state.animation_time, 1.5f);
  EXPECT_EQ(state.obj_new_position_delta, (math::Vector2<float>{0, -20}));
  EXPECT_EQ(state.obj_new_limitation, AnimatedObjData::State::Limitation::disable_parent);
  EXPECT_EQ(data.presentation_data(state.animation)->num_rows, 4u);

  const auto& clock = obj<CompoundObjData>("clock");
  EXPECT_THAT(clock.presentation_names(), ElementsAre("clock.png", "clock_runs.png"));
  // The compound object goes by the last of its pictures here, while the animated tree above goes
  // by the first.
  EXPECT_EQ(clock.presentation_name(), "clock_runs.png");
  EXPECT_EQ(clock.states[0].item_obj_name, "small_key");

  EXPECT_FALSE(obj<DynamicObjData>("drawer").states_cyclic);
  EXPECT_EQ(data.shadow_data("round.png")->junction_point, (math::Point2<float>{5, 6}));
}

TEST_F(ObjsDataReaderTest, FindsObjects) {
  reader_.read(false);
  read_dynamic_obj();
  const ObjsDataManager& data = reader_.data();
  // The drawer's open.png has the key "fruit" too, but the drawer isn't listed.
  EXPECT_THAT(names(data.objs_with_keys({"fruit"})), ElementsAre("apple", "tree"));
  EXPECT_THAT(names(data.objs_with_keys({"fruit", "red"})), ElementsAre("apple"));
  EXPECT_THAT(names(data.objs_with_keys({"metal"})), ElementsAre("clock", "small_key"));
  EXPECT_THAT(names(data.objs_with_keys({"metal"}, {.without_items = true})), ElementsAre("clock"));
  // No keys means no restriction by key, so the option alone decides.
  EXPECT_THAT(names(data.objs_with_keys({}, {.only_randomable = true})), ElementsAre("apple", "tree"));
  EXPECT_THAT(names(data.objs_with_title_key("apple")), ElementsAre("apple"));
  EXPECT_THAT(names(data.objs_with_title_key("clock")), IsEmpty());  // which it has lost in its last state
  EXPECT_THAT(names(data.objs_with_presentation("open.png")), ElementsAre("drawer"));
  EXPECT_THAT(names(data.objs_of_kind(ObjKind::dynamic_obj)), ElementsAre("drawer"));
  EXPECT_EQ(data.title_key("apple"), "apple");
  EXPECT_EQ(data.title_key("pear"), "");
}

TEST_F(ObjsDataReaderTest, ReadingAgainChangesEntriesInPlace) {
  io::OFStream scalings("data/logic/objects/scalings.dat");
  // One byte 0 comes first, then the table from picture names to factors.
  scalings.write_u8(0) << std::map<std::string, float>{{"apple.png", 0.5f}};
  scalings.close();
  const auto apple = [&] {
    reader_.read(true);
    return reader_.data().presentation_data("apple.png");
  };
  const auto before = apple();
  read_dynamic_obj();
  // The second reading must not add the two pictures again.
  read_dynamic_obj();
  EXPECT_THAT(obj<DynamicObjData>("drawer").presentations, ElementsAre("shut.png", "open.png"));

  // The same address comes back, so a pointer taken before a new reading still leads to the
  // current data.
  EXPECT_EQ(apple(), before);
  // The factor 0.5 turns {3, 2} into {1.5, 1}. Two readings don't apply it twice, which would give
  // {0.75, 0.5}.
  EXPECT_EQ(before->junction_point, (math::Point2<float>{1.5f, 1}));
  EXPECT_THAT(obj<AnimatedObjData>("tree").states.list, testing::SizeIs(2));

  // Text instead of a table doesn't make the reading fail: the factor is dropped and {3, 2} is
  // back.
  folder_.write("logic/objects/scalings.dat", "no table");
  EXPECT_EQ(apple()->junction_point, (math::Point2<float>{3, 2}));
}

TEST_F(ObjsDataReaderTest, LevelsAddObjects) {
  reader_.read(false);
  folder_.write("attic_objs.xml",
                R"(<root><obj0><name value="broom"/><presentation file_name="broom.png"/></obj0>
    <obj1><name value="tree"/><presentation file_name="small_tree.png"/></obj1></root>)");
  reader_.read_level_objs("data/attic");
  // The path gets "_objs.xml" added. This test writes no such file for the cellar, and the call
  // has to go through without it.
  reader_.read_level_objs("data/cellar");
  EXPECT_EQ(obj<StaticObjData>("broom").presentation, "broom.png");
  // In the catalogue the tree is animated; the level's entry of the same name has replaced it with
  // a static object.
  EXPECT_EQ(obj<StaticObjData>("tree").presentation, "small_tree.png");

  vantel::XmlReader level;
  ASSERT_TRUE(level.load("data/attic_objs.xml"));
  // obj1 holds small_tree.png, but the static object keeps the picture it has.
  reader_.add_presentation("broom", level, "obj1/presentation");
  EXPECT_EQ(obj<StaticObjData>("broom").presentation, "broom.png");
}

TEST_F(ObjsDataReaderTest, RefusesFilesWithErrors) {
  folder_.write(
      "logic/objects/static.xml",
      R"(<root><obj0><name value="a"/><presentation file_name="a" tip_progress="0.5"/></obj0></root>)");
  EXPECT_ANY_THROW(reader_.read(false));
  // Unlike the table of scalings, which may be unreadable, this file has to be there.
  std::filesystem::remove("data/logic/objects/static.xml");
  EXPECT_ANY_THROW(reader_.read(false));
}

TEST_F(ObjsDataReaderTest, FindsPictures) {
  reader_.read(false);
  folder_.write_image("apple.png", 12, 8);
  folder_.write_image("representations/icons/apple.png", 4, 4);
  EXPECT_EQ(reader_.load_image("apple.png")->PixelWidth(), 12);
  // The same image is handed out again, whereas passing true gets another one than the shared.
  EXPECT_EQ(reader_.load_image("apple.png"), reader_.load_image("apple.png"));
  EXPECT_NE(reader_.load_image("apple.png", true), reader_.load_image("apple.png"));
  const ImageParams params = reader_.image_params("apple.png");
  EXPECT_EQ(params.size, (math::Dimensions2<float>{12, 8}));
  // The junction point {3, 2} as a share of the size: 3 / 12 and 2 / 8.
  EXPECT_EQ(params.pivot, (math::Point2<float>{0.25f, 0.25f}));
  EXPECT_EQ(reader_.image_params("lamp.png").size, ImageParams().size);

  EXPECT_TRUE(reader_.has_representation("apple.png", Representation::icon));
  EXPECT_FALSE(reader_.has_representation("apple.png", Representation::part));
  const auto contour = reader_.image_representation("apple.png", Representation::contour);
  // No contour file is written here, and the result is 8 pixels wider than the picture's 12.
  EXPECT_EQ(contour->PixelWidth(), 20);
  EXPECT_EQ(reader_.image_representation("apple.png", Representation::contour), contour);
  EXPECT_EQ(reader_.image_representation("lamp.png", Representation::contour), nullptr);
  reader_.read(false);
  // A new reading drops the contour kept so far.
  EXPECT_NE(reader_.image_representation("apple.png", Representation::contour), contour);
}

}  // namespace
}  // namespace zarno::game::logic
