/*
 * Checks that a prize shown as flying coins reaches the score exactly once, whether the coins
 * land, the level is won or the renderers are cleared. The script steps the game and its renderers
 * by hand and notes each rise of the score. Questions and events go to the purse as packets
 * through the session's sender.
 */
#include <gmock/gmock.h>

#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/play_field/renderers/effects.h"
#include "gui/played_game.h"

namespace zarno::game::gui {
namespace {

using logic::GameActionId;

// A new player in his first level, who gets a prize of 10 in three coins.
TEST_F(PlayedGameTest, EachCoinOfAPrizeIsPaidOnceWhenItLands) {
  PlayedGame game(screen_);
  core::Session& session = game.screen_system()->session();
  const auto player = std::make_shared<core::Profile>("Anna");
  session.profiles().add(player);
  session.log_in(player);
  teach_everything(*session.player());
  game.play([&] {
    game.wait_for<MainMenuScreen>();
    core::CampaignProgressBase& progress = session.player()->progress();
    const InternedString level = progress.available_levels().front();
    progress.set_level_id_curr(level);
    game.screen_system()->push_screen(
        std::make_shared<GameScreen>(*game.screen_system(), LevelInfo(level, "attic")));
    GameDesktop& desktop = game.wait_for<GameScreen>().game_desktop();
    game.wait_until([&] { return desktop.enabled(); }, "a level");

    const auto open_purse = [&] { desktop.add_renderer(make_purse_renderer(desktop, 10)); };
    // What the score rises by in each step.
    const auto payments = [&](int steps) {
      // A step is 0.033, so 400 steps make 13.2. Steps without a payment leave no entry, and two
      // coins landing in one step would show as a single sum.
      std::vector<int> payments;
      for (int i = 0; i < steps; ++i) {
        const int before = progress.score(core::ScoreKind::level);
        desktop.game().update(0.033f);
        desktop.renderers().update(desktop.game());
        if (const int paid = progress.score(core::ScoreKind::level) - before) payments.push_back(paid);
      }
      return payments;
    };
    // The packet starts as true, so false means that some receiver objected.
    const auto may_end = [&] {
      logic::GameActionData_Bool may_end{true};
      session.packets_sender().send<GameActionId::level_may_end>(may_end);
      return may_end.value;
    };

    open_purse();
    EXPECT_FALSE(may_end());
    // 10 doesn't divide by three: 3 + 3 + 4. The order of landing is left open.
    EXPECT_THAT(payments(400), testing::UnorderedElementsAre(3, 3, 4));
    EXPECT_TRUE(may_end());

    // An open purse takes what else is found.
    open_purse();
    logic::GameActionData_TakeObjScorePrize prize{.score = 5};
    session.packets_sender().send<GameActionId::take_obj_score_prize>(prize);
    EXPECT_FALSE(prize.show);
    // The 5 joins the 10 before a coin has landed, and 15 is shared out as 5 + 5 + 5.
    EXPECT_THAT(payments(400), testing::ElementsAre(5, 5, 5));

    // Whoever has won, or leaves, has it all at once.
    for (const bool won : {true, false}) {
      open_purse();
      payments(20);
      // Read after 20 steps, yet the full 10 is still expected on top, so no coin may have landed
      // by then.
      const int before = progress.score(core::ScoreKind::level);
      if (won) session.packets_sender().send<GameActionId::level_complete>();
      if (!won) desktop.renderers().clear();
      EXPECT_EQ(progress.score(core::ScoreKind::level), before + 10);
      // The coins that were in the air must not pay a second time.
      EXPECT_THAT(payments(400), testing::IsEmpty());
    }
    game.CloseApp();
  });
}

}  // namespace
}  // namespace zarno::game::gui
