/*
 * Plays the game's campaign by clicks and keys, from a new player to the best results.
 * CampaignTest copies the level data to a folder of its own, replaces the dialogs and lets the
 * tests write a short campaign and a config before their PlayedGame starts. Inside play(), a test
 * waits for a screen, acts on it and waits for the next, and it checks the session and the
 * player's progress directly. The one test on PlayedGameTest goes through the shipped story and
 * then runs it again from its recording.
 */
#include <algorithm>
#include <optional>

#include "demo_test.h"
#include "framework/app/app_data_folder.h"
#include "gui/campaign/campaign_screen.h"
#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/level_end/level_complete_screen.h"
#include "gui/level_end/scaling_game_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/mini_games/mini_game_screen.h"
#include "gui/options/options_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/played_game.h"
#include "gui/players/new_player_screen.h"
#include "gui/players/select_player_screen.h"
#include "gui/results/best_results_screen.h"
#include "gui/results/level_records_screen.h"
#include "gui/start/level_loading_screen.h"
#include "gui/stories/comics_screen.h"
#include "gui/stories/quest_dialog_screen.h"
#include "gui/stories/scenario_action_screen.h"
#include "gui/tutor/listening.h"

namespace zarno::game::gui {
namespace {

using core::ScoreKind;

// The house has been left to somebody else: the same rooms, a shorter story.
class CampaignTest : public PlayedGameTest {
 protected:
  CampaignTest() {
    // Copied, so that dialogs.xml can be replaced. Each talk serves a case: talk has a hidden
    // answer, a nested question and an answer with an action; mute has no answer that can be
    // given; later has one more answer once q is done; empty has nothing at all.
    std::filesystem::copy(old_folder_ / "data/logic/levels", folder_ / "levels");
    platform::replace_file(folder_ / "levels/dialogs.xml", R"(<quests><q><sub_quests>
      <talk><dialog>
        <phrase talker="pip" text="One."/>
        <question talker="pip" text="Two?">
          <answer text="hidden"><active_if><quest_status name="q" status="done"/></active_if></answer>
          <answer text="more"><dialog><question talker="pip" text="Sure?"><answer text="yes"/></question></dialog></answer>
          <answer text="enough"><actions><set_quest_status status="done"/></actions></answer>
        </question>
      </dialog></talk>
      <mute><dialog><question talker="pip" text="?">
        <answer text="?"><active_if><unknown/></active_if></answer>
      </question></dialog></mute>
      <later><dialog><question talker="pip" text="?">
        <answer text="remembered"><active_if><quest_status name="q" status="done"/></active_if></answer>
        <answer text="new"/>
      </question></dialog></later>
      <empty/>
    </sub_quests></q></quests>)");
    set_up(R"(levels dir="levels")", "");
  }

  // levels is the XML inside the only chapter. Its level0 is known elsewhere as "0;0" and its
  // level1 as "0;1", chapter first.
  void write_campaign(const std::string& type, const std::string& levels) {
    platform::replace_file(folder_ / "levels/campaign.xml",
                           R"(<root><campaign num_fouls_for_level="3" type=")" + type +
                               R"("><chapter0 background="house-dusk">)" + levels +
                               "</chapter0></campaign></root>");
  }
  void set_up(const std::string& element, const std::string& debug) {
    // Replaces the whole config, so a later call undoes an earlier one, including the
    // constructor's. element is a tag's name together with its attributes, while debug adds
    // attributes to the debug tag.
    platform::replace_file(
        folder_ / "config/config.cfg.xml",
        R"(<root><debug skip_logo="true" fast_game_loading="true" fast_level_loading="true" )" + debug +
            "/><" + element + "/></root>");
  }

  // From the menu to the map, past the comic.
  static CampaignScreen& go_to_map(PlayedGame& game) {
    game.wait_for<MainMenuScreen>();
    game.click("menu/main/play");
    game.wait_for<ComicsScreen>();
    // The eighth click completes the page, and the ninth leaves the comic.
    for (int i = 0; i < 9; ++i) game.click("menu/comics/next");
    return game.wait_for<CampaignScreen>();
  }
  static void answer(PlayedGame& game, int line) {
    game.wait_for<QuestDialogScreen>();
    game.click("menu/quest_dialog/answers",
               {30, 20 + line * vantel::skin().offset("menu/quest_dialog/answers").y});
  }
  // After the program has failed it doesn't know who was there.
  static void come_in(PlayedGame& game) {
    game.wait_for<SelectPlayerScreen>();
    game.key("Return");
    game.wait_for<MainMenuScreen>();
    teach_everything(*game.screen_system()->session().player());
  }
  static void enter_new_player(PlayedGame& game) {
    game.wait_for<NewPlayerScreen>();
    game.type("Anna");
    game.key("Return");
    const core::Session& session = game.screen_system()->session();
    // The player is made some time after the key. Until then player() is null and can't be taught.
    game.wait_until([&] { return session.player() != nullptr; }, "a new player");
    teach_everything(*session.player());
  }
};

const std::string level_button = "menu/campaign/level-button/";
const std::string attic = level_button + "attic";
const std::string kitchen = level_button + "kitchen";
constexpr math::Point2<int> pane{90, 70};

TEST_F(CampaignTest, GoesOnAfterEveryActionAndEndsInTheBestResults) {
  // Three of the seven actions have nothing to show and are passed over: 0 is empty, 3 has no
  // pictures and 5 has no image. The others stop for the player, so the index checked below goes
  // 1, 2, 4.
  write_campaign("random_level", R"(<level0 level_button_id="attic">
      <action0 type="dialog" id="empty"/><action1 type="dialog" id="talk"/>
      <action2 type="dialog" id="mute"/><action3 type="comics" images_folder="none" fragments_skin_path="none"/>
      <action4 type="dialog" id="later"/><action5 type="scenario_action" id="none" image="none"/>
      <action6 type="scenario_action" id="talk" image="data/gui/story/shore"/></level0>)");
  const std::filesystem::path saves = folder_ / "XDG_DATA_HOME";
  // What is on the disk when the power fails.
  const auto fail = [&] {
    // Taken before CloseApp, so whatever is saved on closing isn't in the copy. What counts is
    // what was already on the disk.
    std::filesystem::copy(saves, folder_ / "kept", std::filesystem::copy_options::recursive);
  };
  const auto start_again = [&] {
    // Called after the game has left its scope. The rename also clears away kept, into which the
    // next fail() copies.
    std::filesystem::remove_all(saves);
    std::filesystem::rename(folder_ / "kept", saves);
  };
  {
    PlayedGame game(screen_);
    core::Session& session = game.screen_system()->session();
    game.play([&] {
      enter_new_player(game);
      go_to_map(game);
      game.click(attic, pane);
      game.wait_for<QuestDialogScreen>();
      game.click("menu/quest_dialog/ok");  // not yet there
      game.click("menu/quest_dialog/next");
      answer(game, 0);  // "more"
      answer(game, 0);  // "yes", back to the question
      // Going back and forth, or coming back from the nested question, mustn't finish the talk:
      // the index stays at 1.
      game.click("menu/quest_dialog/prev");
      game.click("menu/quest_dialog/next");
      EXPECT_EQ(session.player()->progress().level_action_index(InternedString("0;0")), 1);
      answer(game, 1);  // "enough"
      game.wait_until(
          [&] { return session.player()->progress().level_action_index(InternedString("0;0")) == 2; },
          "the next talk");
      EXPECT_EQ(session.player()->seen(), (std::set<std::string>{"q done", "talk-0", "talk-1", "talk-2"}));
      fail();
      game.CloseApp();
    });
  }
  start_again();
  {
    PlayedGame game(screen_);
    core::Session& session = game.screen_system()->session();
    game.play([&] {
      come_in(game);
      go_to_map(game);
      game.click(attic, pane);
      game.wait_for<QuestDialogScreen>();
      // The one answer of mute has an unknown condition, so none is shown and ok must lead on.
      // Action 3 is passed over as well, which takes the index from 2 to 4.
      game.click("menu/quest_dialog/ok");  // nobody has an answer
      game.wait_until(
          [&] { return session.player()->progress().level_action_index(InternedString("0;0")) == 4; },
          "the last talk");
      answer(game, 0);
      game.wait_for<ScenarioActionScreen>();
      EXPECT_TRUE(session.player()->seen().contains("later-0"));
      session.player()->progress().inc_score(7000, core::ScoreEvent::coin);
      game.click("menu/scenario-action/next");
      game.wait_for<BestResultsScreen>();
      // The result must be on the disk as soon as its screen is there, not just after closing.
      fail();
      game.CloseApp();
    });
  }
  start_again();
  PlayedGame game(screen_);
  core::Session& session = game.screen_system()->session();
  game.play([&] {
    come_in(game);
    const auto results = session.best_results(10);
    // An ASSERT, since the lines below index into the list. Another name in second place shows
    // that the result wasn't entered twice.
    ASSERT_EQ(results.size(), 10u);
    EXPECT_EQ(results[0].name, "Anna");
    EXPECT_NE(results[1].name, "Anna");

    game.click("menu/main/results");
    game.wait_for<BestResultsScreen>();
    game.click("menu/best-results/clear");
    game.wait_for<ConfirmScreen>();
    game.key("Return");
    game.wait_for<BestResultsScreen>();
    EXPECT_NE(session.best_results(10)[0].name, "Anna");
    game.key("Escape");
    go_to_map(game);
    EXPECT_FALSE(session.player()->seen().contains("q done"));
    game.CloseApp();
  });
}

TEST_F(CampaignTest, LevelsAreLeftAndFoundAgain) {
  write_campaign("graph", R"(<level0 level_button_id="attic"><action0 type="dialog" id="later"/></level0>
    <level1 level_button_id="kitchen" level_for_activation_0="0"><action0 type="game" fname="kitchen"/></level1>)");
  set_up(R"(levels dir="levels")", R"(cheating="true")");
  PlayedGame game(screen_);
  core::Session& session = game.screen_system()->session();
  game.play([&] {
    enter_new_player(game);
    go_to_map(game);
    game.click(kitchen, pane);  // not yet open
    game.click(attic, pane);
    answer(game, 0);  // leads straight on
    game.wait_for<GameScreen>();
    // Compares the play time with its value at the call, so it shows that the level runs again
    // after a break, not merely that it once ran.
    const auto wait_for_play = [&] {
      const float before = session.player()->progress().play_time();
      game.wait_until([&] { return session.player()->progress().play_time() > before; }, "play");
    };
    wait_for_play();
    game.key("Escape");
    game.wait_for<ChoiceScreen>();
    game.click("menu/game-break/options");
    game.wait_for<OptionsScreen>();
    game.key("Escape");
    game.wait_for<GameScreen>();
    wait_for_play();
    game.key("Escape");
    game.wait_for<ChoiceScreen>();
    game.click("menu/game-break/exit");
    game.wait_for<MainMenuScreen>();

    game.click("menu/main/play");
    // With a game to continue, play leads to a choice instead of the comic.
    game.wait_for<ChoiceScreen>();
    game.click("menu/continue-saved-game/load-saved-game");
    game.wait_for<GamePauseScreen>();
    game.key("space");
    game.wait_for<GameScreen>();
    // Won, and on past what the level has brought.
    game.key("c");
    game.wait_for<LevelCompleteScreen>();
    game.click("menu/LevelCompleteScreen/records");
    game.wait_for<LevelRecordsScreen>();
    game.key("Escape");
    game.wait_for<LevelCompleteScreen>();
    game.CloseApp();
  });
}

TEST_F(CampaignTest, NothingGoesOnBeneathAQuestion) {
  write_campaign("graph", R"(<level0 level_button_id="kitchen"><action0 type="game" fname="kitchen"/>
      <action1 type="dialog" id="later"/></level0>
    <level1 level_button_id="attic" level_for_activation_0="0"><action0 type="game" fname="attic"/></level1>)");
  // Levels take their time to load.
  platform::replace_file(folder_ / "config/config.cfg.xml",
                         R"(<root><debug skip_logo="true" fast_game_loading="true" cheating="true"/>
                            <levels dir="levels"/></root>)");
  // The config above doesn't come from set_up, which would ask for fast loading:
  // LevelLoadingScreen must last long enough for alt+F4 to reach it.
  PlayedGame game(screen_);
  ScreenSystem& screens = *game.screen_system();
  // Asks to quit on Screen, lets the question stand for more than 4000 ticks and then declines.
  // NextScreen is what should follow, by default the same screen. The unsigned difference stays
  // right even if the tick counter wraps round. The template arguments can't be deduced, hence the
  // calls through operator().
  const auto nearly_leave = [&]<class Screen, class NextScreen = Screen>() {
    game.wait_for<Screen>();
    game.key("alt+F4");
    const ConfirmScreen& question = game.wait_for<ConfirmScreen>();
    const std::uint32_t start = platform::machine_ticks();
    game.wait_until([&] { return platform::machine_ticks() - start > 4000; }, "a long thought");
    EXPECT_TRUE(question.is_top());
    game.key("Escape");
    game.wait_for<NextScreen>();
  };
  game.play([&] {
    enter_new_player(game);
    game.wait_for<MainMenuScreen>();
    game.click("menu/main/play");
    game.wait_for<ComicsScreen>();
    for (int i = 0; i < 8; ++i) game.click("menu/comics/next");
    nearly_leave.operator()<ComicsScreen>();  // its page is complete
    game.click("menu/comics/next");
    game.wait_for<CampaignScreen>();
    game.click(kitchen, pane);
    nearly_leave.operator()<LevelLoadingScreen, GameScreen>();
    const auto play_time = [&] { return screens.session().player()->progress().play_time(); };
    game.wait_until([&] { return play_time() > 0; }, "play");
    const float before = play_time();
    nearly_leave.operator()<GameScreen>();
    // More than 4000 ticks have passed beneath the question. The small growth allowed here is for
    // the play before and after it.
    EXPECT_LT(play_time(), before + 2);
    game.key("c");
    game.wait_for<LevelCompleteScreen>();
    game.click("menu/LevelCompleteScreen/continue");
    nearly_leave.operator()<ScalingGameScreen>();
    answer(game, 0);  // leads straight on
    game.wait_for<GameScreen>();
    game.key("c");
    game.wait_for<LevelCompleteScreen>();
    game.click("menu/LevelCompleteScreen/continue");
    // Here nothing follows. The finished page waits for a click.
    game.wait_for<ScalingGameScreen>();
    // Neither Escape nor the question may carry the finished page on; it must still be on top
    // before the click.
    game.key("Escape");
    nearly_leave.operator()<ScalingGameScreen>();
    EXPECT_TRUE(dynamic_cast<ScalingGameScreen*>(screens.top_screen()));
    game.click(math::Point2<int>{500, 400});
    game.wait_for<BestResultsScreen>();
    game.CloseApp();
  });
}

TEST_F(CampaignTest, ADesignerMayCloseTheWindowOverALevelThatHeMarks) {
  write_campaign("graph", R"(<level0 level_button_id="attic"><action0 type="game" fname="attic"/></level0>)");
  set_up(R"(levels dir="levels")", R"(cheating="true")");
  PlayedGame game(screen_);
  game.play([&] {
    enter_new_player(game);
    go_to_map(game);
    game.click(attic, pane);
    const logic::Game& level = game.wait_for<GameScreen>().game_desktop().game();
    // Closing while a level is being marked must leave no save of it. The wait for IsClosed comes
    // before the check, so that a save made on the way out would be found.
    game.key("F4");
    ASSERT_EQ(level.editor_mode(), logic::Game::EditorMode::marking);
    game.key("alt+F4");
    game.wait_for<ConfirmScreen>();
    game.key("Return");
    game.wait_until([&] { return game.IsClosed(); }, "the end");
    EXPECT_FALSE(game.screen_system()->session().level_save_exists(InternedString("0;0")));
  });
}

TEST_F(CampaignTest, TheMapIsSeenBehindATalk) {
  PlayedGame game(screen_);
  game.play([&] {
    enter_new_player(game);
    ScreenSystem& screens = *game.screen_system();
    const auto map = std::make_shared<CampaignScreen>(screens, CampaignScreen::Ways{});
    screens.push_screen(map);
    screens.push_modal_screen(std::make_shared<ConfirmScreen>(screens, "menu/confirm-close-game"));
    game.wait_for<ConfirmScreen>();
    const auto picture = map->create_screen_image();
    constexpr std::uint32_t color_bits = 0xFFFFFF;
    // The pixel at x 512, y 384. The mask leaves out the top byte, so a picture that is opaque but
    // black fails too.
    EXPECT_NE(std::as_const(*picture).PixelBits()[384 * picture->PixelWidth() + 512] & color_bits, 0u);
    game.CloseApp();
  });
}

// The shipped story, by real clicks, and then once more from its recording. Only the searching is done by the
// designer's key.
TEST_F(PlayedGameTest, TheWholeStoryLeadsToItsEndAndKeepsEveryStep) {
  platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><debug skip_logo="true"
      fast_game_loading="true" fast_level_loading="true" cheating="true"/></root>)");
  const std::string demo = folder_ / "run.dmo";
  const std::string demo_file = "-demofile=" + demo;
  ::testing::internal::CaptureStdout();
  // Held in an optional so that the game can be destroyed in the middle of the test, ahead of the
  // second run.
  std::optional<PlayedGame> played(std::in_place, screen_, std::vector{"-record", demo_file.c_str()});
  PlayedGame& game = *played;
  core::Session& session = game.screen_system()->session();
  // True if the top screen is of one of the given types. With no screen at all, dynamic_cast gives
  // null and the answer is false.
  const auto on_top = [&]<class... Screens>() {
    const auto* const top = game.screen_system()->top_screen();
    return (dynamic_cast<const Screens*>(top) || ...);
  };
  // Makes the move that suits the top screen. On a screen that isn't listed, or a map with no
  // available level, it does nothing and the loop below comes round again.
  const auto go_on = [&] {
    if (on_top.operator()<CampaignScreen>()) {
      const auto levels = session.player()->progress().available_levels();
      if (!levels.empty())
        game.click(level_button + session.campaign().level(levels.back()).level_button_id, pane);
    } else if (on_top.operator()<QuestDialogScreen>()) {
      game.click("menu/quest_dialog/next");
      // A click may end the talk, so the top screen is looked at again before each one.
      for (const char* const answer : {"answers", "ok"}) {
        if (on_top.operator()<QuestDialogScreen>())
          game.click(std::string("menu/quest_dialog/") + answer, {30, 20});
      }
    } else if (on_top.operator()<GameScreen, MiniGameScreen>()) {
      game.key("c");
    } else if (on_top.operator()<ComicsScreen>()) {
      game.click("menu/comics/next");
    } else if (on_top.operator()<TutorScreen>()) {
      listen_to_tutor(game);
    } else if (on_top.operator()<ScenarioActionScreen>()) {
      game.click("menu/scenario-action/next");
    } else if (on_top.operator()<LevelCompleteScreen>()) {
      game.click("menu/LevelCompleteScreen/continue");
    } else if (on_top.operator()<ScalingGameScreen>()) {
      game.click(math::Point2<int>{500, 400});
    } else if (on_top.operator()<ChoiceScreen>()) {
      game.click("menu/MiniGameCompleteScreen/continue");
    }
  };
  game.play([&] {
    game.enter_new_player();
    game.click("menu/main/play");
    game.wait_for<ComicsScreen>();
    std::size_t actions = 0;
    while (!on_top.operator()<BestResultsScreen>()) {
      game.wait_until([&] { return !game.screen_system()->is_changing(); }, "a screen that answers");
      go_on();
      const auto& progress = session.player()->progress();
      // exchange stores the new count and returns the old. With 3 known and 4 done, 4 is compared
      // with 3 and the check follows, with actions now 4. Without a new action the turn ends here.
      if (progress.level_actions_done().size() ==
          std::exchange(actions, progress.level_actions_done().size()))
        continue;
      // Read anew from the disk each time: a finished action must be saved at once, while the game
      // still runs.
      const core::ProfilesList saved(Plim::GetAppDataFolder() + "saves/profiles.dat");
      const auto player = saved.at(0)->property<core::CampaignPlayer>();
      EXPECT_EQ(player->progress().level_actions_done().size(), actions);
      EXPECT_EQ(player->progress().score(ScoreKind::total), progress.score(ScoreKind::total));
    }
    const int score = session.player()->progress().score(ScoreKind::total);
    EXPECT_GT(score, 0);
    const auto results = session.best_results(10);
    const auto mine = std::ranges::find(results, "Anna", &core::ResultEntry::name);
    ASSERT_NE(mine, results.end());
    EXPECT_EQ(dynamic_cast<const core::GameScoreResult&>(*mine->result).score(), score);
    EXPECT_EQ(std::ranges::count(results, "Anna", &core::ResultEntry::name), 1);
    game.key("alt+F4");
    game.wait_for<ConfirmScreen>();
    game.key("Return");
    game.wait_until([&] { return game.IsClosed(); }, "the end");
  });
  // The game goes first, so that whatever it prints or writes on its way out is there. The
  // recording, the last words and the data folder are what the second run is given to match.
  played.reset();
  ExpectSameRun({demo, LastWords(::testing::internal::GetCapturedStdout()), Plim::GetAppDataFolder()},
                install_program(), screen_, "The Lantern Attic");
}

TEST_F(CampaignTest, ADesignerStartsInALevel) {
  write_campaign("graph", R"(<level0 level_button_id="attic"><action0 type="game" fname="attic"/></level0>
    <level1 level_button_id="kitchen" level_for_activation_0="0"><action0 type="dialog" id="later"/></level1>)");
  // Level 1 depends on level 0, which hasn't been played, yet start_level_id goes straight to it:
  // its talk comes right after the new player, with no click on menu or map.
  set_up(R"(levels dir="levels")", R"(cheating="true" start_level_id="0;1")");
  PlayedGame game(screen_);
  game.play([&] {
    enter_new_player(game);
    game.wait_for<QuestDialogScreen>();
    game.CloseApp();
  });
}

}  // namespace
}  // namespace zarno::game::gui
