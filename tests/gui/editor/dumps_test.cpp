/*
 * Checks two dumps that the editor writes to disk: a page that lists titled things with their
 * pictures, and pictures that set an object beside its task image. Each test fills the small scene
 * through add_titled, calls one dump function and reads the written files back. A name with ../ in
 * it would put its picture outside the output folder, so both dumps must leave it out.
 */
#include "gui/editor/dumps.h"

#include "gui/play_field/small_scene.h"

namespace zarno::game::gui {
namespace {

class DumpsTest : public SmallScene {
 protected:
  void add_titled(const std::string& name, const std::string& title_key) {
    add_thing(name, plain_picture(100, 40, {255, 0, 0}), {});
    scene.objs_data.data().presentations.at(name + ".png")->title_key = title_key;
  }
};

TEST_F(DumpsTest, ThePageShowsWhatHasATitle) {
  platform::replace_file("data/en.xml", R"(<menu><objs><cup text="Cup &lt;b&gt; &amp; &quot;saucer&quot;">
      <pair text="Two cups"/></cup><jug text="Jug"/><outsider text="Outsider"/></objs></menu>)");
  vantel::skin().clear_cache();
  platform::replace_file(
      "campaign.xml",
      R"(<root><campaign type="graph" num_fouls_for_level="3"><chapter0 background="b"><level0 level_button_id="a">
      <action0 type="game" fname="kitchen"/></level0></chapter0></campaign></root>)");
  // The jug is known only from the object list of the level that the campaign names, so the page
  // must gather things from there as well as from the scene.
  platform::replace_file("data/logic/levels/kitchen_objs.xml", R"(<root><obj0><name value="jug"/>
      <presentation file_name="jug.png" title_key="jug"/></obj0></root>)");
  save("objects/jug", plain_picture(10, 10, {0, 0, 255}));
  add_titled("cup", "cup");
  // This key has no text in en.xml, so the page must skip the thing.
  add_titled("nameless", "nameless");
  add_titled("../outsider", "outsider");

  dump_items_catalogue(scene.objs_data, *core::read_campaign("campaign.xml"));
  EXPECT_EQ(*platform::read_file("items.html"),
            "\xEF\xBB\xBF<BODY>\n"
            "Language file path: menu/objs/cup<BR>\n"
            "Title: Cup &lt;b&gt; &amp; &quot;saucer&quot;<BR>\n"
            "Pair title: Two cups<BR>\n"
            "<img src=\"./images/cup.jpg\">\n<BR>\n"
            "Language file path: menu/objs/jug<BR>\n"
            "Title: Jug<BR>\n"
            "Pair title: <BR>\n"
            "<img src=\"./images/jug.jpg\">\n<BR>\n"
            "</BODY>\n");
  EXPECT_TRUE(platform::exists("images/cup.jpg") && platform::exists("images/jug.jpg"));
  EXPECT_FALSE(platform::exists("outsider.jpg"));
}

TEST_F(DumpsTest, EachMarkedObjectLiesBesideItsTask) {
  add_titled("cup", "cup");
  add_titled("../outsider", "outsider");
  add_titled("jug", "jug");
  // The jug was added last, so it alone opts out, and the callback must not be asked for its task.
  scene.places.back().contour_dump = false;
  scene.start();
  dump_object_contours(scene.game.marking(), scene.objs_data, [](const logic::TasksListImages::Image& task) {
    EXPECT_NE(task.presentation, "jug.png");
    return std::make_shared<Plim::MemoryImage>(plain_picture(60, 80, {0, 255, 0}));
  });
  const auto both = ImageLib::LoadPicture("!contours/cup.png.png");
  ASSERT_TRUE(both);
  // The 100 x 40 cup and the 60 x 80 task stand 50 pixels apart: 100 + 50 + 60 = 210. The cup is
  // centred in the height of 80, so it fills rows 20 to 59.
  EXPECT_EQ(std::pair(both->PixelWidth(), both->PixelHeight()), std::pair(210, 80));
  const auto pixel = [&](int x, int y) { return both->PixelBits()[y * 210 + x]; };
  EXPECT_EQ(std::tuple(pixel(0, 19), pixel(0, 20), pixel(99, 59), pixel(149, 0), pixel(150, 0)),
            std::tuple(0u, 0xFFFF0000u, 0xFFFF0000u, 0u, 0xFF00FF00u));
  EXPECT_FALSE(platform::exists("outsider.png.png"));
}

}  // namespace
}  // namespace zarno::game::gui
