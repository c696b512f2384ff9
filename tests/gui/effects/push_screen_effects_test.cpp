/*
 * Opens dialogs whose skins name different effects for coming in, and counts the steps until the
 * effect has ended. The constructor records a stroke and writes the skins that refer to it. open()
 * then builds a dialog with the effect for a skin path, pushes it and keeps a picture from midway
 * for the pixel checks.
 */
#include <gtest/gtest.h>

#include "gui/effects/brush_effect.h"
#include "gui/effects/create_push_screen_effect.h"
#include "vantel/screen_window.h"
#include "vantel/test_screens.h"

namespace zarno::game::gui {
namespace {

using vantel::DialogScreen;

class PushScreenEffectsTest : public ::testing::Test {
 protected:
  PushScreenEffectsTest() {
    // From left to right, as broad as the dialog is high.
    BrushEffect stroke;
    stroke.set_image(std::make_shared<Plim::MemoryImage>(400, 300));
    // The brush has a radius of 200, so it starts wholly left of the picture, with its rim at -250
    // + 200 = -50, and ends past the right edge at 400.
    stroke.start_record({-250, 150}, {400, 255, 0});
    stroke.record_step(1, {450, 150});
    stroke.save(game.folder / "stroke.dat");
    game.write("common.xml", R"(<menu>
      <wave_push_screen_effect fade_time="0.33" segment_height="0" wave_speed="5" wave_amplitude_max="20" wave_stretching="0.1"/>
      <BrushPushScreenEffect time="0.33" brush_data_fname=")" +
                                 game.folder.path() + R"(/stroke.dat"/>
      <lost time="0.33" brush_data_fname="nowhere"/>
      <dialogs><question push_screen_effect_type="WavePushScreenEffect"/></dialogs>
      <brush push_screen_effect_type="BrushPushScreenEffect"/>
      <lost-brush push_screen_effect_type="BrushPushScreenEffect" BrushPushScreenEffect_skin_path="menu/lost"/>
      <other push_screen_effect_type="Other"/>
    </menu>)");
    // The closing tag is cut off and put back after the added entry, so that the file stays well
    // formed.
    game.write("skin.xml", game.skin_text.substr(0, game.skin_text.rfind("</menu>")) +
                               R"(<ask type="question"/></menu>)");
    vantel::skin().follow_files();
    vantel::create_common_skin(game.resources, {.values = game.folder / "common.xml"});
  }

  // How many steps the dialog takes to come in.
  int open(const std::string& skin_path) {
    dialog = std::make_shared<DialogScreen>(window.screens());
    dialog->set_push_effect(create_push_screen_effect(*dialog, skin_path));
    window.screens().push_screen(dialog);
    window.step();
    int steps = 0;
    // The limit ends the loop if an effect doesn't finish. The picture is taken at about the
    // middle, as 0.33 seconds take some ten steps.
    for (; dialog->push_effect_runs() && steps < 100; ++steps) {
      if (steps == 5) halfway = window.picture();
      window.step();
    }
    EXPECT_EQ(window.pixel(320, 300), 0x806040u) << skin_path;
    return steps;
  }
  std::uint32_t halfway_pixel(int x, int y) const { return halfway.PixelBits()[y * 1024 + x] & 0xFFFFFF; }

  vantel::SmallGame game;
  vantel::ScreenWindow window;
  std::shared_ptr<DialogScreen> dialog;
  Plim::MemoryImage halfway;
};

TEST_F(PushScreenEffectsTest, AreChosenByTheSkin) {
  // Without a known effect the dialog is there at once.
  EXPECT_EQ(open("menu/dialog"), 0);
  EXPECT_EQ(open("menu/other"), 0);
  EXPECT_NEAR(open("menu/ask"), 10, 1);
  EXPECT_NE(halfway_pixel(320, 300), 0x806040u);
  EXPECT_NEAR(open("menu/brush"), 10, 1);
  // The brush has painted the button on the left, and not yet the box on the right.
  EXPECT_EQ(halfway_pixel(312 + 45, 234 + 225), 0x808080u);
  EXPECT_EQ(halfway_pixel(312 + 310, 234 + 50), 0x806040u);
}

TEST_F(PushScreenEffectsTest, EndWithoutTheirFiles) {
  // A stroke file that isn't there must not keep the dialog waiting.
  EXPECT_LE(open("menu/lost-brush"), 1);
}

}  // namespace
}  // namespace zarno::game::gui
