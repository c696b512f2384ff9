/*
 * Plays sessions through the window with keys, clicks and drags, then checks which screen follows
 * and what outlives a restart. The tests that need input hand play() a script. In it wait_for()
 * and wait_until() let the program run on until the awaited state is there, so that the next input
 * meets the right screen. The first test runs two games one after the other over the same data, so
 * the second half depends on the players, options and picture that the first half left behind.
 */
#include <csignal>
#include <fstream>

#include "demo_test.h"
#include "framework/app/app_data_folder.h"
#include "gui/config.h"
#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/options/options_screen.h"
#include "gui/painting/painter.h"
#include "gui/played_game.h"
#include "gui/players/confirm_remove_player_screen.h"
#include "gui/players/new_player_screen.h"
#include "gui/players/select_player_screen.h"
#include "platform/keys.h"

namespace zarno::game::gui {
namespace {

TEST_F(PlayedGameTest, NewPlayersComeAndFindEverythingAgain) {
  const std::string demo = folder_ / "run.dmo";
  const std::string demo_file = "-demofile=" + demo;
  ::testing::internal::CaptureStdout();
  {
    // The inner block ends this game before its captured output is fetched and its demo is handed
    // to ExpectSameRun, and before the second game starts.
    PlayedGame game(screen_, {"-record", demo_file.c_str()});
    core::Session& session = game.screen_system()->session();
    // logged_in() has to be asked first, because profile() is dereferenced right after it.
    const auto is_there = [&](const std::string& name) {
      return session.logged_in() && session.profile()->name() == name;
    };
    game.play([&] {
      game.wait_for<NewPlayerScreen>();
      // With no name typed, Return creates no profile and Escape doesn't leave the screen; the
      // typing below still reaches it.
      game.key("Return Escape");
      EXPECT_EQ(session.profiles().size(), 0u);
      game.type("Anna");
      game.key("Return");
      game.wait_for<MainMenuScreen>();
      EXPECT_TRUE(is_there("Anna"));

      game.click("menu/main/options");
      game.wait_for<OptionsScreen>();
      game.click("menu/options-screen/full-screen");
      game.wait_until([&] { return game.Window().IsWindowed(); }, "a window");
      game.click("menu/options-screen/custom-cursors");
      EXPECT_FALSE(game.screen_system()->cursor_manager().custom_cursors());
      game.click("menu/options-screen/sound", {190, 19});
      // The second run checks the same bound, so the level has to come from what was saved.
      EXPECT_GT(game.Levels().GetEffectsLevel(), 0.4);
      game.key("Escape");
      game.wait_for<MainMenuScreen>();
      // This stroke is what gives Anna a picture file, which the second run looks for.
      game.drag("menu/main/Painter", {50, 50}, {200, 100});

      // A name can't be taken twice, however it is written.
      game.click("menu/main/logoff");
      game.wait_for<SelectPlayerScreen>();
      game.click("menu/select-player/new-player");
      game.wait_for<NewPlayerScreen>();
      game.type("anna");
      game.key("Return");
      EXPECT_EQ(session.profiles().size(), 1u);
      // The refused name stays in the field: "anna" and "bel" make "annabel", and BackSpace turns
      // that into "annabe", which is free.
      game.type("bel");
      game.key("BackSpace Return");
      game.wait_for<MainMenuScreen>();
      EXPECT_TRUE(is_there("annabe"));

      // However quickly the player wants to leave, there is one question.
      game.key("alt+F4 alt+F4");
      game.wait_for<ConfirmScreen>();
      // One Escape has to be enough. A second question left on the screen would keep the main menu
      // from coming up.
      game.key("Escape");
      game.wait_for<MainMenuScreen>();
      game.click("menu/main/exit");
      game.wait_for<ConfirmScreen>();
      game.key("Return");
      game.wait_until([&] { return game.IsClosed(); }, "the end");
    });
  }
  ExpectSameRun({demo, LastWords(::testing::internal::GetCapturedStdout()), Plim::GetAppDataFolder()},
                install_program(), screen_, "The Lantern Attic");

  PlayedGame game(screen_);
  core::Session& session = game.screen_system()->session();
  EXPECT_TRUE(game.Window().IsWindowed());
  game.play([&] {
    // No player is asked for this time: the last one to play, annabe, is logged in from the start.
    game.wait_for<MainMenuScreen>();
    EXPECT_FALSE(game.screen_system()->cursor_manager().custom_cursors());
    EXPECT_GT(game.Levels().GetEffectsLevel(), 0.4);
    // The next check dereferences the profile, so a failure must stop here. ASSERT leaves just
    // this lambda, not the whole test.
    ASSERT_TRUE(session.logged_in());
    EXPECT_EQ(session.profile()->name(), "annabe");
    EXPECT_TRUE(platform::exists(painter_image_path("Anna")));

    game.click("menu/main/logoff");
    game.wait_for<SelectPlayerScreen>();
    game.click("menu/select-player/remove-player");
    game.wait_for<ConfirmRemovePlayerScreen>();
    // Return confirms the removal of annabe. Nobody is logged in afterwards, and Anna is the one
    // profile left for the Return further down to choose.
    game.key("Return");
    game.wait_for<SelectPlayerScreen>();
    EXPECT_FALSE(session.logged_in());
    // The menu wants to know who is there.
    game.key("Escape");
    game.wait_for<SelectPlayerScreen>();
    game.key("Return");
    game.wait_for<MainMenuScreen>();
    EXPECT_EQ(session.profile()->name(), "Anna");
    // When the desktop's session ends, nobody is asked, neither about leaving nor about the new way to draw.
    game.click("menu/main/options");
    game.wait_for<OptionsScreen>();
    game.click("menu/options-screen/acceleration");
    // raise() comes back only after the signal's handler has run, and the closing itself is then
    // awaited. If the program had no handler installed, SIGTERM would end the test process.
    raise(SIGTERM);
    game.wait_until([&] { return game.IsClosed(); }, "the end");
  });
}

TEST_F(PlayedGameTest, TheProgramsSettingsSayHowLoudItIsAtFirst) {
  // The settings have to be in place before the game is built. They name the music alone, so music
  // starts at 70 while sound stays at 30.
  platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><music volume_default="70"/></root>)");
  const PlayedGame game(screen_);
  EXPECT_EQ(config::music_volume.value(), 70);
  EXPECT_EQ(config::sound_volume.value(), 30);
}

TEST_F(PlayedGameTest, APauseEndsWithAClickOrTheSpaceBar) {
  PlayedGame game(screen_);
  int ended = 0;
  game.play([&] {
    game.wait_for<NewPlayerScreen>();
    // The std::string copy makes the comparison with "click" below compare text instead of
    // pointers.
    for (const std::string end : {"space", "click"}) {
      const auto pause = std::make_shared<GamePauseScreen>(*game.screen_system());
      // Counts the removals: one for each way to end a pause, so 2 after both rounds.
      pause->set_on_removed([&] { ++ended; });
      game.screen_system()->push_modal_screen(pause);
      game.wait_for<GamePauseScreen>();
      // None of these keys may end the pause, though Return and Escape close other dialogs.
      game.key("Return Escape a");
      EXPECT_TRUE(pause->is_top());
      end == "click" ? game.click("menu/game-pause") : game.key(end);
      game.wait_for<NewPlayerScreen>();
    }
    game.CloseApp();
  });
  EXPECT_EQ(ended, 2);
}

TEST_F(PlayedGameTest, WhoCantBeSavedHearsOfItOnceBeforeHeLeaves) {
  PlayedGame game(screen_);
  game.play([&] {
    game.enter_new_player();
    const std::filesystem::path saves = Plim::GetAppDataFolder() + "saves";
    std::filesystem::remove_all(saves);
    // A plain file now has the folder's name, so nothing can be created below it and saving fails.
    // The temporary stream is closed at the end of the statement.
    std::ofstream(saves) << "no folder";
    const auto leave = [&] {
      game.key("alt+F4");
      game.wait_for<ConfirmScreen>();
      game.key("Return");
    };
    // The first attempt ends at the message and, once that is confirmed, back in the main menu.
    // The second closes the program without another message, although saving is still impossible.
    leave();
    game.wait_for<ChoiceScreen>();
    game.click("menu/saving-failed/ok");
    game.wait_for<MainMenuScreen>();
    leave();
    game.wait_until([&] { return game.IsClosed(); }, "the end");
  });
}

TEST_F(PlayedGameTest, AMissingFileIsNamed) {
  // remove() takes away a single entry, a link itself and not its target, and throws for a folder
  // that has content.
  std::filesystem::remove(folder_ / "data");
  try {
    PlayedGame game(screen_);
    // Reached only if the constructor doesn't throw, which would otherwise let the test pass
    // without checking the message.
    ADD_FAILURE() << "It started without its data";
  } catch (const std::exception& error) {
    EXPECT_STREQ(error.what(), "Cannot open data/properties.xml");
  }
}

}  // namespace
}  // namespace zarno::game::gui
