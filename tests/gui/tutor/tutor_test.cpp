/*
 * Plays the game by script to check when the tutor steps in, what it shows and when it counts a
 * lesson as learned. TutorTest shortens the tutor's waiting times, play runs a script inside the
 * running game, and log_in and open_level bring the script to a player and a level. Most waiting
 * goes through wait_for and wait_until, which let the game go on until a screen or a condition
 * turns up. The last test needs no game and checks only where a tooltip is placed.
 */
#include "gui/mini_games/mini_game_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "gui/played_game.h"
#include "gui/players/new_player_screen.h"
#include "gui/tutor/lessons.h"
#include "gui/tutor/listening.h"
#include "gui/tutor/place_tooltip.h"
#include "logic/objs/dynamic_obj.h"
#include "skins.h"

namespace zarno::game::gui {
namespace {

using math::Point2;

constexpr Point2<int> ceiling{600, 6};

class TutorTest : public PlayedGameTest {
 protected:
  // The game reads this file when play builds it, so it has to be written before. The 0.5 is the
  // shortest play time between two lessons, which AThingIsShownUntilThePlayerUsesIt measures.
  TutorTest() {
    // A short evening.
    platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root>
        <debug skip_logo="true" fast_game_loading="true" fast_level_loading="true"/>
        <tutor teach_time_interval_min="0.5" remind_interval="0.1"/>
        <tutor_lesson_dyn_obj time_to_teach="0.2"/>
        <tutor_lesson_tip time_to_teach="1000"/></root>)");
  }

  // Waits for the first screen, runs the script and then closes the game, which lets the inner
  // play return. A failed ASSERT inside the script leaves only the script, so the game is still
  // closed.
  void play(const std::function<void()>& script) {
    game_.emplace(screen_);
    game_->play([&] {
      game_->wait_for<NewPlayerScreen>();
      script();
      game_->CloseApp();
    });
    game_.reset();
  }
  // Makes a new profile on each call, so Ben's lesson counts start from nothing after Anna's.
  core::CampaignPlayer& log_in(const char* name) {
    core::Session& session = game_->screen_system()->session();
    const auto profile = std::make_shared<core::Profile>(name);
    session.profiles().add(profile);
    session.log_in(profile);
    return *session.player();
  }
  // Closes the level opened before, so don't use a desktop from an earlier call afterwards. It
  // returns only when the new desktop is prepared and enabled, as clicks before that would not be
  // a fair test.
  GameDesktop& open_level() {
    ScreenSystem& screens = *game_->screen_system();
    const auto screen =
        std::make_shared<GameScreen>(screens, LevelInfo(InternedString(std::to_string(++levels_)), "attic"));
    if (level_) level_->close();
    level_ = screen.get();
    screens.push_screen(screen);
    GameDesktop& desktop = screen->game_desktop();
    game_->wait_until([&] { return desktop.is_prepared() && desktop.enabled(); }, "a level");
    return desktop;
  }

  std::optional<PlayedGame> game_;
  // Does not own the screen: open_level hands its shared pointer to the screen system.
  GameScreen* level_ = nullptr;
  // Counts up across players, so each level gets a name of its own: Anna plays 1 and 2, Ben 3 and
  // 4.
  int levels_ = 0;
};

TEST_F(TutorTest, EveryPlayerIsWarnedOnceBeforeHisFirstFoul) {
  play([&] {
    for (const char* const name : {"Anna", "Ben"}) {
      core::CampaignPlayer& player = log_in(name);
      teach_everything(player, 0);
      GameDesktop& desktop = open_level();
      logic::Game& game = desktop.game();
      game_->click(ceiling);
      for (int i = 0; i < 4; ++i) game.on_click();
      game_->wait_for<TutorScreen>();
      EXPECT_EQ(player.lesson_count(0), 1);
      EXPECT_LT(game.bad_clicks(), 5) << "no foul yet";

      // The times are compared exactly, without a tolerance: while the tutor is open not even one
      // step of play may pass.
      const float time = game.play_time();
      game_->click(ceiling);
      EXPECT_EQ(game.play_time(), time) << "the game stands still";
      listen_to_tutor(*game_);
      game_->wait_until([&] { return game.play_time() > time; }, "the game goes on");

      // In the next level he must know.
      GameDesktop& next = open_level();
      // There is no wait between the clicks and the check, so the foul has to be reported from
      // within on_click. The unchanged lesson count shows that no second warning came.
      int fouls = 0;
      logic::GamePacketClient client;
      client.connect(next.game());
      client.subscribe<logic::GameActionId::foul>([&] { ++fouls; });
      for (int i = 0; i < 4; ++i) next.game().on_click();
      EXPECT_GT(fouls, 0);
      EXPECT_EQ(player.lesson_count(0), 1);
    }
  });
}

TEST_F(TutorTest, AThingIsShownUntilThePlayerUsesIt) {
  play([&] {
    core::CampaignPlayer& player = log_in("Anna");
    teach_everything(player, 12);
    GameDesktop& desktop = open_level();
    const auto trunk = desktop.game().dyn_obj_at(0);
    ASSERT_TRUE(trunk);
    trunk->set_enabled(true);

    // The player is looking around.
    game_->wait_until(
        [&, way = 20]() mutable {
          // Turns round at every call, first -20 and then 20, so the view never wanders away. The
          // pause is the sign that a lesson has opened, and scrolling stops with it.
          if (!desktop.game().is_paused()) desktop.game().scroll_planes(way = -way);
          return desktop.game().is_paused();
        },
        "a lesson");
    auto& first = game_->wait_for<TutorScreen>();
    const auto [x, y] = desktop.renderer_of(*trunk)->drawer().top_left();
    EXPECT_EQ(first.tooltip().highlight().position, (Point2<int>{static_cast<int>(x), static_cast<int>(y)}));
    // The thing lies in the light, the rest in the shade.
    const auto shown = trunk->shape()->visible_rect();
    const auto picture = first.create_screen_image();
    const auto shade = [&](float x, float y) {
      // The picture is stored row by row, 1024 pixels wide, so (1020, 764) is pixel 764 * 1024 +
      // 1020 = 783356. The shift leaves the top byte, the alpha: 0 is clear and 128 about half
      // dark.
      return picture->PixelBits()[static_cast<int>(y) * 1024 + static_cast<int>(x)] >> 24;
    };
    EXPECT_EQ(shade((shown.left + shown.right) / 2, (shown.top + shown.bottom) / 2), 0u);
    EXPECT_EQ(shade(1020, 764), 128u);

    // Play time stands still during a lesson, so the difference taken below is just the play
    // between the two lessons.
    const float closed = desktop.game().play_time();
    first.tooltip().close();
    game_->wait_until([&] { return !desktop.game().is_paused(); }, "the game goes on");
    game_->wait_for<TutorScreen>().tooltip().close();
    EXPECT_GE(desktop.game().play_time() - closed, 0.5f);
    // Closing the tooltip teaches nothing, not even twice. Only the change of the trunk's state
    // further down marks the lesson as taught, with the count at the two showings.
    EXPECT_FALSE(player.lesson_taught(12));
    game_->wait_until([&] { return !desktop.game().is_paused(); }, "the game goes on");

    trunk->change_state();
    game_->wait_until([&] { return player.lesson_taught(12); }, "the player has understood");
    EXPECT_EQ(player.lesson_count(12), 2);
  });
}

TEST_F(TutorTest, AMiniGameWaitsWhileItIsExplained) {
  play([&] {
    core::CampaignPlayer& player = log_in("Anna");
    ScreenSystem& screens = *game_->screen_system();
    const auto puzzle = create_minigame_screen(screens, "puzzle", "puzzle_portrait");
    screens.push_modal_screen(puzzle);
    game_->wait_for<TutorScreen>();
    // The lock has to hold while the tutor lies on top and to be gone once the mini-game is the
    // current screen again.
    EXPECT_TRUE(puzzle->game().locked());
    listen_to_tutor(*game_);
    game_->wait_for<MiniGameScreen>();
    EXPECT_FALSE(puzzle->game().locked());
    // The lesson is checked right after the send, so the tutor has to take in this packet without
    // another frame.
    screens.session().packets_sender().send<logic::GameActionId::puzzle_notice>();
    EXPECT_TRUE(player.lesson_taught(8)) << "a piece is in its place";
  });
}

TEST(PlacePointerTooltip, PointsAtItsTargetFromWhereThereIsRoom) {
  const Skins skins;
  vantel::Tooltip tooltip("menu/tutor/tooltip_with_pointer");
  tooltip.set_dimensions({300, 100});
  // The tooltip is 300 by 100 and goes to the upper left of its target, overlapping it by 20: for
  // (500, 400) that is 500 - 300 + 20 = 220 and 400 - 100 = 300. At (100, 50) both would be
  // negative, so it changes sides to 100 - 20 = 80 and 50. At x = 1010 the left edge would be 730
  // and the right one 1030, so it is pushed back to 1024 - 300 = 724 without changing sides.
  struct Case {
    Point2<int> target, corner;
    bool to_the_right, below;
  };
  for (const auto& [target, corner, to_the_right, below] : std::vector<Case>{
           {{500, 400}, {220, 300}, false, false},
           {{100, 50}, {80, 50}, true, true},
           {{1010, 400}, {724, 300}, false, false},
           {{1010, 50}, {724, 50}, false, true},
           {{100, 760}, {80, 660}, true, false},
       }) {
    place_pointer_tooltip(tooltip, target, 20);
    EXPECT_EQ(tooltip.position(), corner) << target.x << ' ' << target.y;
    EXPECT_EQ(tooltip.flipped_horizontally(), to_the_right);
    EXPECT_EQ(tooltip.flipped_vertically(), below);
  }
}

}  // namespace
}  // namespace zarno::game::gui
