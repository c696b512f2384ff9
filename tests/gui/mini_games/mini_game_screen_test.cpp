/*
 * Plays mini games on their real screen, with the mouse, inside the running program. The fixture
 * logs a player in first, and open() then puts a game's screen above the main menu and has its
 * handlers write the outcome into one string. MousePlayer turns the moves of MiniGamePlayer into
 * pointer input, so the same solver that plays bare games can win here.
 */
#include "gui/mini_games/mini_game_screen.h"

#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/played_game.h"
#include "lib/random.h"
#include "mini_game_player.h"

namespace zarno::game::gui {
namespace {

// Plays on the screen, with the mouse.
class MousePlayer final : public MiniGamePlayer {
 public:
  explicit MousePlayer(PlayedGame& app) : app_(app) {}

  void point_at(vantel::MiniGameBase&, Point point) override { app_.point_at(point); }
  void press(vantel::MiniGameBase&) override { app_.hold_button(); }
  void release(vantel::MiniGameBase&) override { app_.release_button(); }
  // The program's own loop moves the game on, so a step means waiting until the game's clock has
  // passed its value at the call. While the game is paused this wouldn't come true.
  void step(vantel::MiniGameBase& game) override {
    app_.wait_until([&game, time = game.time()] { return game.time() > time; }, "a step of the game");
  }

 private:
  PlayedGame& app_;
};

class MiniGameScreenTest : public PlayedGameTest {
 protected:
  // A logged-in profile makes the program open with the main menu, which open() waits for, instead
  // of asking for a new player.
  MiniGameScreenTest() {
    core::Session& session = app.screen_system()->session();
    session.profiles().add(std::make_shared<core::Profile>("Ann"));
    session.log_in(session.profiles().find("Ann"));
    teach_everything(*session.player());
  }

  // As others do who want to know how it ends.
  vantel::MiniGameBase& open(const std::string& type, const std::string& id) {
    app.wait_for<MainMenuScreen>();
    // Seeded before the screen is created, so that whatever the game draws is the same in every
    // run.
    game_random().seed(2);
    const auto screen = create_minigame_screen(*app.screen_system(), type, id);
    screen->set_complete_handler([this] { end = "won"; });
    screen->set_close_handler([this] { end = "left"; });
    // Appends where the other two assign, so "won, gone" also proves that the outcome was reported
    // before the removal.
    screen->set_on_removed([this] { end += ", gone"; });
    app.screen_system()->push_modal_screen(screen);
    return const_cast<vantel::MiniGameBase&>(app.wait_for<MiniGameScreen>().game());
  }

  PlayedGame app{screen_};
  std::string end;
};

TEST_F(MiniGameScreenTest, IsLeftInVictoryOrByItsButton) {
  app.play([this] {
    vantel::MiniGameBase& game = open("gears", "gears_clock");
    // Looks the wheel up anew at each call, so it gives the current position. The cast throws if
    // the game is of another type.
    const auto wheel = [&game] { return dynamic_cast<gears::Gears&>(game).gears().back()->position; };
    const auto [x, y] = wheel();
    app.point_at({static_cast<int>(x), static_cast<int>(y)});
    app.hold_button();
    app.point_at({600, 200});
    app.key("space");
    app.wait_for<GamePauseScreen>();
    const float time = game.time();
    // The button goes up while the pause covers the game, so the game has to notice later that the
    // wheel was let go. The pointer then moves to 300, but the wheel must stay near 600.
    app.release_button();
    EXPECT_EQ(game.time(), time);
    app.click(math::Point2{100, 700});
    app.wait_for<MiniGameScreen>();
    app.point_at({300, 300});
    EXPECT_GT(game.time(), time);
    EXPECT_NEAR(wheel().x, 600, 2);  // and not in the hand any more

    EXPECT_TRUE(MousePlayer(app).win(game));
    app.wait_for<ChoiceScreen>();
    app.click("menu/MiniGameCompleteScreen/continue");
    app.wait_for<MainMenuScreen>();
    EXPECT_EQ(end, "won, gone");

    open("puzzle", "puzzle_portrait");
    app.click(math::Point2{990, 34});
    app.wait_for<MainMenuScreen>();
    EXPECT_EQ(end, "left, gone");
    app.CloseApp();
  });
}

}  // namespace
}  // namespace zarno::game::gui
