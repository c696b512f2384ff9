/*
 * Plays a one-level campaign from the menu to the victory with real clicks while the game records
 * a demo, then hands that recording to the installed program to compare the two runs. A first,
 * unrecorded run creates the player, so the recording starts with a known profile. The clicks are
 * found by asking the tasks list what is wanted and the click zones where it can be hit.
 */
#include "demo_test.h"
#include "framework/app/app_data_folder.h"
#include "gui/campaign/campaign_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/level_end/level_complete_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/played_game.h"
#include "gui/stories/comics_screen.h"
#include "lib/random.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::gui {
namespace {

// Where one of the things lies that the player still looks for.
math::Point2<int> place_to_click(const logic::Game& game) {
  // Whoever only looks doesn't change what comes.
  const std::uint32_t dice = game_random().state();
  const auto wanted = game.tasks_list()->tip_objs(game.objs());
  game_random().seed(dice);
  // With nothing wanted the answer is (0, 0), and the caller then waits for the next task.
  if (wanted.empty()) return {};
  const auto [left, top, right, bottom] = wanted.front()->shape()->visible_rect();
  // Tries points 5 apart, starting 3 inside the edge: from left = 100 these are 103, 108, 113.
  // Other things may cover part of the wanted one, so the point must hit that very object.
  for (float y = top + 3; y < bottom; y += 5) {
    for (float x = left + 3; x < right; x += 5) {
      if (game.click_zones().obj_at(game, {x, y}) == wanted.front())
        return {static_cast<int>(x), static_cast<int>(y)};
    }
  }
  throw std::runtime_error(wanted.front()->name() + " is hidden");
}

TEST_F(PlayedGameTest, AWonLevelIsRepeatedFromItsDemo) {
  // Copied, not linked, because campaign.xml is replaced next and the original must stay as it is.
  // The config's levels dir then points to the copy.
  std::filesystem::copy(old_folder_ / "data/logic/levels", folder_ / "levels");
  platform::replace_file(folder_ / "levels/campaign.xml",
                         R"(<root><campaign type="graph" num_fouls_for_level="3" score_group_0="10;30"
      score_group_1="40;60"><chapter0 background="house-dusk"><level0 level_button_id="attic">
      <action0 type="game" fname="cabinet"/></level0></chapter0></campaign></root>)");
  platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><debug skip_logo="true"
      fast_game_loading="true" fast_level_loading="true"/><levels dir="levels"/></root>)");
  {
    // The lessons are taught in this run, since doing it from the script of the recorded one would
    // not be part of its input.
    PlayedGame app(screen_);
    core::Session& session = app.screen_system()->session();
    session.profiles().add(std::make_shared<core::Profile>("Anna"));
    session.log_in(session.profiles().at(0));
    teach_everything(*session.player());
    app.play([&] {
      app.wait_for<MainMenuScreen>();
      app.CloseApp();
    });
  }
  const std::string demo = folder_ / "run.dmo", demo_file = "-demofile=" + demo;
  ::testing::internal::CaptureStdout();
  {
    // The app gets bare pointers, so demo_file is declared outside this block and outlives it.
    PlayedGame app(screen_, {"-record", demo_file.c_str()});
    app.play([&] {
      app.wait_for<MainMenuScreen>();
      app.click("menu/main/play");
      app.wait_for<ComicsScreen>();
      for (int page = 0; page < 9; ++page) app.click("menu/comics/next");
      app.wait_for<CampaignScreen>();
      app.click("menu/campaign/level-button/attic", {90, 70});
      const GameDesktop& desktop = app.wait_for<GameScreen>().game_desktop();
      app.wait_until([&] { return desktop.enabled() && desktop.is_prepared(); }, "the level");
      app.wait_for<GameScreen>();
      const logic::Game& game = desktop.game();
      while (game.tasks_list()->num_left() > 0) {
        // Noted before the click: if the number fell, the next thing is due at once. Otherwise
        // play time has to advance by 0.5 before another try.
        const int left = game.tasks_list()->num_left();
        app.click(place_to_click(game));
        if (game.tasks_list()->num_left() < left) continue;
        app.wait_until([&, time = game.play_time()] { return game.play_time() > time + 0.5f; }, "a new task");
      }
      app.wait_for<LevelCompleteScreen>();
      EXPECT_EQ(game.bad_clicks(), 0);
      // Left as a player would, by key and confirmation and not by CloseApp(), so the way out is
      // recorded too.
      app.key("alt+F4");
      app.wait_for<ConfirmScreen>();
      app.key("Return");
      app.wait_until([&] { return app.IsClosed(); }, "the end");
    });
  }
  // The recording app is already destroyed here, so its last output has been captured and its
  // files are written.
  ExpectSameRun({demo, LastWords(::testing::internal::GetCapturedStdout()), Plim::GetAppDataFolder()},
                install_program(), screen_, "The Lantern Attic");
}

}  // namespace
}  // namespace zarno::game::gui
