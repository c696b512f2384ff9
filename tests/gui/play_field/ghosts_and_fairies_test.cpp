/*
 * Plays the visits of ghosts and fairies in a real game screen. play() logs a new player in, opens
 * the level "attic" and hands the game and its desktop to the script of the test. Clicks go either
 * through the game or straight to a renderer, and time passes through update() or calculate().
 * Messages of the game tell the tests when a ghost or a fairy has appeared.
 */
#include <cmath>

#include "gui/play_field/fairies/fairy.h"
#include "gui/play_field/game_screen.h"
#include "gui/play_field/ghosts/ghost_renderer.h"
#include "gui/played_game.h"
#include "gui/players/new_player_screen.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::gui {
namespace {

using math::Point2;

constexpr float step = 0.033f;

class GhostsAndFairiesTest : public PlayedGameTest {
 protected:
  // In a level that has just begun.
  void play(const std::function<void(PlayedGame&, GameDesktop&)>& script) {
    PlayedGame game(screen_);
    game.play([&] {
      game.wait_for<NewPlayerScreen>();
      ScreenSystem& screens = *game.screen_system();
      const auto player = std::make_shared<core::Profile>("Anna");
      screens.session().profiles().add(player);
      // The player has to be logged in before the next line, which takes the session's player.
      screens.session().log_in(player);
      teach_everything(*screens.session().player());
      screens.push_screen(std::make_shared<GameScreen>(screens, LevelInfo(InternedString("0;0"), "attic")));
      script(game, game.wait_for<GameScreen>().game_desktop());
      game.CloseApp();
    });
  }
};

Point2<int> place_of(const Ghost& ghost) {
  return {static_cast<int>(ghost.position().x), static_cast<int>(ghost.position().y)};
}

TEST_F(GhostsAndFairiesTest, WildClicksBringAGhostThatTenHitsDriveAway) {
  play([](PlayedGame& game, GameDesktop& desktop) {
    const int fouls = desktop.game().fouls_left();
    const Point2<int> ceiling{600, 6};
    while (!desktop.ghosts().present()) game.click(ceiling);
    // All the clicks that it took to bring the ghost cost one foul together.
    EXPECT_EQ(desktop.game().fouls_left(), fouls - 1);
    const float bad_clicks = desktop.game().bad_clicks();
    game.click(ceiling);
    // The count of bad clicks sinks by itself as time passes. A click that got through to the
    // scene would raise it instead.
    EXPECT_LT(desktop.game().bad_clicks(), bad_clicks) << "the click has reached the scene";

    int appeared = 0;
    logic::GamePacketClient client;
    client.connect(desktop.game());
    client.subscribe<logic::GameActionId::ghost_appeared>([&] { ++appeared; });
    // From here on the test owns the ghost and moves it with a renderer of its own, step by step.
    const auto ghost = desktop.interface().take_ghost();
    GhostRenderer renderer(desktop, ghost);
    // This click comes before the ghost is alive and must not count as a hit; with the nine hits
    // below it would make ten.
    renderer.on_click(place_of(*ghost));
    while (!renderer.alive()) renderer.update(step);
    EXPECT_EQ(appeared, 1);

    const auto way = [&] {
      const Point2<float> before = ghost->position();
      renderer.update(step);
      return std::hypot(ghost->position().x - before.x, ghost->position().y - before.y);
    };
    // The way of one calm step, to compare with the speed after the hits.
    const float calm = way();
    const auto [x, y] = place_of(*ghost);
    // Two misses, one near and one far. If either counted, the ninth hit below would already drive
    // the ghost away.
    for (const Point2<int> beside : {Point2<int>{x + 115, y + 130}, Point2<int>{x, y - 500}})
      renderer.on_click(beside);
    for (int hit = 0; hit < 9; ++hit) renderer.on_click(place_of(*ghost));
    EXPECT_TRUE(renderer.alive());
    // The ghost needs some time to gain speed, so it is measured again only after 20 steps, about
    // 0.66 seconds.
    for (int i = 0; i < 20; ++i) renderer.update(step);
    EXPECT_GT(way(), 1.5f * calm);
    renderer.on_click(place_of(*ghost));
    EXPECT_FALSE(renderer.alive());
    EXPECT_FALSE(renderer.expired()) << "it fades first";
    // 31 steps of 0.033 make 1.02 seconds, by which time the fading must be over.
    for (int i = 0; i < 31; ++i) renderer.update(step);
    EXPECT_TRUE(renderer.expired());
  });
}

TEST_F(GhostsAndFairiesTest, AFairyComesWhileTheTipIsUsedUpAndBringsSomeOfItBack) {
  play([](PlayedGame& game, GameDesktop& desktop) {
    // A weak pointer, so that the test sees the fairy vanish instead of keeping her alive.
    std::weak_ptr<const Fairy> fairy;
    logic::GamePacketClient client;
    client.connect(desktop.game());
    client.subscribe<logic::GameActionId::fairy_appeared>(
        [&](const GameActionData_Fairy& appeared) { fairy = appeared.fairy; });
    const auto pass = [&](float seconds) {
      // Counts the game's own time and not the steps, so it would never end while the game is
      // paused.
      for (const float end = desktop.game().play_time() + seconds; desktop.game().play_time() < end;)
        desktop.calculate(step);
    };
    // While the tip is full no fairy comes, however long one waits.
    pass(16);
    EXPECT_TRUE(fairy.expired());
    desktop.game().tasks_list()->output_group_0_cur();
    EXPECT_FALSE(desktop.game().use_tip().empty());
    // After the tip is used up the first 9.9 seconds must still pass without her.
    pass(9.9f);
    EXPECT_TRUE(fairy.expired());
    while (fairy.expired()) pass(step);
    pass(3);

    const float charge = desktop.game().tip_progress(), bad_clicks = desktop.game().bad_clicks();
    const auto catch_her = [&] {
      // The fairy must be there when this is called, since lock() gives null once she has gone.
      const Point2<float> place = fairy.lock()->position();
      game.click(Point2<int>{static_cast<int>(place.x), static_cast<int>(place.y)});
    };
    catch_her();
    game.wait_until([&] { return fairy.expired(); }, "the fairy reaches the tip");
    // She brings 0.25, and the tip charges a little by itself while she flies: 0.25 to 0.35 will
    // do.
    EXPECT_NEAR(desktop.game().tip_progress(), charge + 0.3f, 0.05f);
    EXPECT_EQ(desktop.game().bad_clicks(), bad_clicks);

    // She has brought it, too, when the player leaves while she is on her way.
    desktop.game().add_tip_charge(-desktop.game().tip_progress());
    // Caught near the tip she might arrive at once; she has to be still on her way when the
    // effects are cleared.
    const math::Rect2<float> far_from_the_tip{500, 100, 950, 700};
    while (fairy.expired() || !far_from_the_tip.contains(fairy.lock()->position())) pass(step);
    catch_her();
    ASSERT_FALSE(fairy.expired());
    // The charge is set to zero right before, and no time passes until the check. So the result is
    // exactly her 0.25.
    desktop.game().add_tip_charge(-desktop.game().tip_progress());
    desktop.renderers().clear_effects();
    EXPECT_EQ(desktop.game().tip_progress(), 0.25f);
  });
}

}  // namespace
}  // namespace zarno::game::gui
