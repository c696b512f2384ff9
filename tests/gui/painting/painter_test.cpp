/*
 * Runs the painter on a bare screen, with a skin and data folder of the test's own, and checks
 * what is shown and what lies on disk. Pointer input goes to the window and takes effect as the
 * window is stepped, which is when the screen calls the painter's step(). A change of player is
 * made in the session alone; the painter has to notice it and swap the pictures. The board covers
 * 100 to 299 across and 100 to 199 down, which the coordinates in the tests rely on.
 */
#include "gui/painting/painter.h"

#include <gtest/gtest.h>

#include "core/small_campaign.h"
#include "framework/app/app_data_folder.h"
#include "framework/image_lib.h"
#include "vantel/screen_window.h"

namespace zarno::game::gui {
namespace {

// A screen with nothing but a board, and a red tube and an eraser beside it.
class PaintingScreen final : public vantel::BasicScreen {
 public:
  PaintingScreen(vantel::ScreenSystem& screens, core::Session& session)
      : BasicScreen(screens, {}), painter(*this, session, "menu/board") {}

  Painter painter;

 private:
  void on_calculate(float dt) override {
    BasicScreen::on_calculate(dt);
    painter.step();
  }
  void on_screen_control_draw(Plim::Graphics& graphics) override { painter.draw(graphics); }
};

class PainterTest : public ::testing::Test {
 protected:
  PainterTest() {
    // Set before any path is asked for, so that pictures go to the temporary folder and not to the
    // user's own data.
    setenv("XDG_DATA_HOME", game.folder.path().c_str(), 1);
    Plim::SetAppDataFolderName("player");
    for (const char* name : {"mask", "tube"}) {
      Plim::MemoryImage image(200, 100);
      image.FillArea(image.Bounds(), Plim::white);
      ImageLib::SavePng(game.folder / (std::string(name) + ".png"), image);
    }
    // The skin names the mask by its path without the ending, and gives the places that the tests
    // click: the eraser at (510, 160) and the clear button at (510, 510).
    game.write("common_skin.xml", R"(<menu>
      <board position="100;100" dimensions="200;100" board_mask_fname=")" +
                                      game.folder.path() + R"(/mask">
        <button_clear position="500;500" dimensions="50;20"/>
        <Brush_BrushParams size="10" smooth_len="0"/>
        <Eraser_BrushParams size="10" smooth_len="0"/>
        <ColoursTubes>
          <ColourTube_0 color="255;0;0" position="500;100" dimensions="50;20"/>
          <ColourTube_1 color="0;0;0" eraser="true" position="500;150" dimensions="50;20"/>
        </ColoursTubes>
      </board></menu>)");
    vantel::common_skin().follow_files();
    vantel::skin().set_fallback(game.folder / "common_skin.xml");
    for (const char* name : {"Ann", "Ben"}) profiles.add(std::make_shared<core::Profile>(name));
    log_in("Ann");
    window.screens().push_screen(std::make_shared<PaintingScreen>(window.screens(), session));
    window.step();
  }

  void log_in(const std::string& name) { session.log_in(profiles.find(name)); }
  void click(int x, int y) {
    window.click(x, y);
    window.step();
  }
  // Steps after the press and again after the move, so the painter sees both ends of the stroke
  // while the button is down.
  void paint(int from_x, int to_x, int y) {
    window.move(from_x, y);
    window.press();
    window.step();
    window.move(to_x, y);
    window.step();
    window.release();
    window.step(2);
  }
  bool is_red(int x, int y) const { return window.pixel(x, y) == 0xFF0000; }

  // The order matters: profiles and session are built from the campaign's files, and the window
  // goes first at the end, while the session that its screen refers to still exists.
  core::SmallCampaign game;
  core::ProfilesList profiles{game.profiles_file};
  core::Session session{profiles, game.user_folder};
  vantel::ScreenWindow window;
};

TEST_F(PainterTest, KeepsEveryPlayersPicture) {
  // However far the pointer has come in a step, nothing is painted before the press.
  window.move(110, 190);
  window.step();
  paint(150, 250, 130);
  EXPECT_TRUE(is_red(200, 130));
  // Halfway between the earlier pointer at (110, 190) and the press at (150, 130), where a line
  // drawn too early would pass.
  EXPECT_FALSE(is_red(130, 160));
  log_in("Ben");
  window.step();
  EXPECT_FALSE(is_red(200, 130));
  // Looking at an empty board writes no file.
  EXPECT_FALSE(platform::exists(painter_image_path("Ben")));

  log_in("Ann");
  window.step();
  EXPECT_TRUE(is_red(200, 130));
  click(510, 160);
  // With the eraser chosen, this clears the middle of the line and leaves (160, 130) red.
  paint(190, 210, 130);
  EXPECT_FALSE(is_red(200, 130));
  EXPECT_TRUE(is_red(160, 130));
  click(510, 510);
  EXPECT_FALSE(is_red(160, 130));
}

TEST_F(PainterTest, EndsAStrokeUnderADialog) {
  window.move(150, 150);
  window.press();
  window.step();
  // The dialog opens in mid-stroke, so the release happens while the painter's screen is covered.
  window.screens().push_modal_screen(std::make_shared<vantel::BasicScreen>(window.screens(), ""));
  window.step();
  window.release();
  window.step();
  window.screens().top_screen()->close();
  window.move(250, 150);
  window.step(2);
  EXPECT_TRUE(is_red(150, 150));
  // The pointer's way after the dialog has closed must not be joined to the old stroke; only the
  // spot painted at the press remains.
  EXPECT_FALSE(is_red(220, 150));
}

TEST_F(PainterTest, SetsADamagedPictureAside) {
  const std::string path = painter_image_path("Ben");
  // Has to be there before Ben logs in, as that is when his picture is loaded.
  ASSERT_TRUE(platform::replace_file(path, "no picture"));
  log_in("Ben");
  paint(150, 250, 130);
  log_in("Ann");
  EXPECT_EQ(ImageLib::LoadPicture(path)->PixelWidth(), 200);
  // The unreadable content is kept under another name, while the new picture, as wide as the
  // board, takes its place.
  EXPECT_EQ(platform::read_file(path + ".bad"), "no picture");
}

TEST_F(PainterTest, StaysInItsFolderWhateverThePlayersName) {
  // A name becomes exactly one folder. Separators are escaped, and so are the dots of "..", which
  // would lead upwards; within "a/../b" the dots may stay, as the escaped slashes make them part
  // of a longer name. Escaping "%" as well keeps a name that already looks escaped apart from the
  // one it resembles.
  const struct {
    std::string name, folder;
  } cases[] = {{"Zoë B.", "Zoë B."}, {"..", "%2E%2E"}, {"a/../b", "a%2F..%2Fb"}, {"a\\b%", "a%5Cb%25"}};
  for (const auto& [name, folder] : cases)
    EXPECT_EQ(painter_image_path(name), Plim::GetAppDataFolder() + "Painter/" + folder + "/image.png");
}

}  // namespace
}  // namespace zarno::game::gui
