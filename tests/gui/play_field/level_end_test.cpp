/*
 * Plays the campaign's first level in a running game and checks what is kept when it stops: after
 * a kill in the middle of saving, after a save file without the player's part, after a win and
 * after a loss. A test hands its script to play(), which logs the player in and runs the script
 * inside the main loop once the main menu is on top. The helpers reach the session through game_,
 * so they work only during that call. The tests about saves call play() twice over one folder, and
 * the second run reads what lies on disk.
 */
#include "framework/app/app_data_folder.h"
#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/level_end/level_complete_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/played_game.h"
#include "lib/io/file_streams.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::gui {
namespace {

using core::ScoreKind;

// A player in the first level of the campaign.
class LevelEndTest : public PlayedGameTest {
 protected:
  // Runs after PlayedGameTest has written its own config and replaces that file, adding
  // fast_level_loading. The app is built later, in play().
  LevelEndTest() {
    platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><debug skip_logo="true"
        fast_game_loading="true" fast_level_loading="true"/></root>)");
  }

  // A profile is added only if none was loaded, so a second run goes on with the one that the
  // first run saved. The script has to call CloseApp() itself, because nothing here does it.
  void play(const std::function<void()>& script) {
    game_.emplace(screen_);
    core::Session& session = game_->screen_system()->session();
    if (session.profiles().empty()) session.profiles().add(std::make_shared<core::Profile>("Anna"));
    session.log_in(session.profiles().at(0));
    teach_everything(*session.player());
    game_->play([&] {
      game_->wait_for<MainMenuScreen>();
      script();
    });
    // Destroying the app here, not at the next emplace(), means that a test can exchange files on
    // disk after play() without a live game writing over them.
    game_.reset();
  }
  // Pushes the level's screen directly, without the campaign map. It waits for the desktop and not
  // for GameScreen to be on top, since a resumed level has GamePauseScreen above it.
  GameDesktop& open_level() {
    const InternedString id = session().campaign().level_ids().front();
    player().progress().set_level_id_curr(id);
    const auto screen = std::make_shared<GameScreen>(*game_->screen_system(), LevelInfo(id, "attic"));
    game_->screen_system()->push_screen(screen);
    game_->wait_until(
        [&] { return screen->game_desktop().enabled() && screen->game_desktop().is_prepared(); }, "a level");
    return screen->game_desktop();
  }
  core::Session& session() { return game_->screen_system()->session(); }
  core::CampaignPlayer& player() { return *session().player(); }
  std::size_t results() {
    return session().results_manager().level_scores(player().progress().level_id_curr(), 100).size();
  }

  std::optional<PlayedGame> game_;
};

// What is still to be found, and where everything lies.
std::vector<std::string> sight(const logic::Game& game) {
  // Holds name and x as text, in the order of objs(). Two sights are therefore equal only if the
  // same things come in the same order; y isn't compared.
  std::vector<std::string> things;
  for (const auto& obj : game.objs()) {
    if (const auto* const thing = dynamic_cast<const logic::MaterialObj*>(obj.get()))
      things.push_back(thing->name() + " " + std::to_string(thing->position().position.x));
  }
  return things;
}

// Takes the first thing that the tasks ask for, straight through the game and without a click. A
// failed ASSERT leaves just this function, which keeps front() from an empty list, and the calling
// test runs on.
void find_something(GameDesktop& desktop) {
  logic::Game& game = desktop.game();
  game.tasks_list()->mark_dirty();
  game.tasks_list()->output_group_0_cur();
  const auto found = game.tasks_list()->tip_objs(game.objs());
  ASSERT_FALSE(found.empty());
  game.take_obj(*found.front());
}

// The kill is staged: the data folder is copied while the game still runs, and after an orderly
// exit the copy takes the place of whatever that exit left.
TEST_F(LevelEndTest, ALevelGoesOnAfterTheProgramWasKilled) {
  const std::filesystem::path files = folder_ / "XDG_DATA_HOME", killed = folder_ / "killed";
  std::vector<std::string> seen;
  float tip = 0;
  play([&] {
    GameDesktop& desktop = open_level();
    find_something(desktop);
    desktop.game().use_tip();
    game_->wait_until([&] { return desktop.game().play_time() > 0.3f; }, "some play");
    player().add_to_inventory("key");
    // Paused before the sight and the tip are noted, so that both still hold when save() writes
    // them further down.
    desktop.game().pause();
    seen = sight(desktop.game());
    tip = desktop.game().tip_progress();
    // Killed when the level is written and the player's own file isn't yet.
    const std::string profiles = Plim::GetAppDataFolder() + "saves/profiles.dat";
    const std::string before = platform::read_file(profiles).value();
    // Putting the old bytes back leaves a level file that is newer than profiles.dat, the state
    // between the two writes.
    desktop.saving().save();
    platform::replace_file(profiles, before);
    std::filesystem::copy(files, killed, std::filesystem::copy_options::recursive);
    game_->CloseApp();
  });
  // The folder has to be gone first, because rename() doesn't replace a directory that has
  // something in it.
  std::filesystem::remove_all(files);
  std::filesystem::rename(killed, files);
  play([&] {
    GameDesktop& desktop = open_level();
    game_->wait_for<GamePauseScreen>();
    EXPECT_EQ(sight(desktop.game()), seen);
    // Compared exactly: the float must come back from the file unchanged, and must not move while
    // the pause screen is up.
    EXPECT_EQ(desktop.game().tip_progress(), tip);
    EXPECT_TRUE(desktop.game().inventory().has_item("key"));
    game_->CloseApp();
  });
}

TEST_F(LevelEndTest, ALevelGoesOnFromAFileWithoutThePlayer) {
  std::string file, bytes;
  std::vector<std::string> seen;
  play([&] {
    GameDesktop& desktop = open_level();
    find_something(desktop);
    player().add_to_inventory("key");
    const LevelInfo& level = desktop.level_info();
    file = session().level_save_path(level.id);
    io::OFStream out(file);
    // The head is written by hand: two zero bytes, then the level's id, path and name. The game
    // follows through its own save(), and nothing of the player is added.
    out.write_u8(0).write_u8(0) << level.id << level.path << level.name;
    desktop.game().save(out);
    // Closed before read_file(), so that no bytes are still waiting in the stream.
    out.close();
    seen = sight(desktop.game());
    bytes = platform::read_file(file).value();
    game_->CloseApp();
  });
  // Put back once the app is gone, whatever closing it did to the file.
  platform::replace_file(file, bytes);
  play([&] {
    GameDesktop& desktop = open_level();
    game_->wait_for<GamePauseScreen>();
    EXPECT_EQ(sight(desktop.game()), seen);
    EXPECT_TRUE(desktop.game().inventory().has_item("key"));
    game_->CloseApp();
  });
}

TEST_F(LevelEndTest, AVictoryPaysAndCanBeTakenBack) {
  play([&] {
    GameDesktop& desktop = open_level();
    // Counted beforehand, as the level may already have results; the win must add one and the
    // restart must take that one away.
    const std::size_t others = results();
    int completed = 0;
    desktop.level_end().set_on_level_complete([&] { ++completed; });
    player().progress().inc_score(7, core::ScoreEvent::coin);
    desktop.game().mission().complete(desktop.game());
    game_->wait_for<LevelCompleteScreen>();
    const int total = player().progress().score(ScoreKind::level);
    // A lower bound: the 7 from the coin and the level's prize are both in, and other bonuses may
    // come on top.
    EXPECT_GE(total, 7 + desktop.game().marking().description().prize);
    EXPECT_EQ(results(), others + 1);
    EXPECT_EQ(completed, 1);

    game_->click("menu/LevelCompleteScreen/restart");
    game_->wait_for<ConfirmScreen>();
    game_->key("Return");
    game_->wait_for<GameScreen>();
    // The same desktop is used again after the restart, so the reference taken at the start still
    // holds.
    game_->wait_until([&] { return desktop.enabled(); }, "the level again");
    EXPECT_EQ(player().progress().score(ScoreKind::level), 0);
    EXPECT_EQ(results(), others);
    EXPECT_EQ(desktop.game().mission().state(), logic::Mission::State::running);
    game_->CloseApp();
  });
}

TEST_F(LevelEndTest, ALostLevelCostsNothing) {
  play([&] {
    GameDesktop& desktop = open_level();
    player().progress().inc_score(50, core::ScoreEvent::coin);
    player().add_to_inventory("key");
    desktop.game().mission().set_failed();
    game_->wait_for<ChoiceScreen>();
    // The score and the inventory are already reset while the choice is still open, before restart
    // is clicked.
    EXPECT_EQ(player().progress().score(ScoreKind::level), 0);
    EXPECT_FALSE(desktop.game().inventory().has_item("key"));
    EXPECT_TRUE(player().lesson_taught(3)) << "what he has learned";
    game_->click("menu/mission-failed/restart");
    game_->wait_for<MainMenuScreen>();
    // A save left behind would be resumed at the next start, as the tests above do on purpose.
    EXPECT_FALSE(session().level_save_exists(session().campaign().level_ids().front()));
    game_->CloseApp();
  });
}

}  // namespace
}  // namespace zarno::game::gui
