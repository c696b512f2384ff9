/*
 * Tests the panel beside the scene: the list of tasks, the bonus task, the lantern that gives and
 * sells tips, and the button that begins the level again. LevelWithInterface::play() starts a real
 * game with fixed random numbers, and the scripts then either click as a player does or call the
 * desktop's calculate() to let time pass. The last test needs no game screen: it makes the task
 * pictures from a small scene and measures them.
 */
#include "gui/play_field/interface/interface.h"

#include <numbers>

#include "gui/dialogs/confirm_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/play_field/interface/task_picture.h"
#include "gui/played_game.h"
#include "gui/players/new_player_screen.h"
#include "lib/random.h"
#include "logic/tasks/tasks_list.h"
#include "small_scene.h"

namespace zarno::game::gui {
namespace {

using testing::ElementsAre;

const std::string node = "menu/game/interface/";

// Plays the steps of the level by itself, so that nothing depends on the machine's speed.
class LevelWithInterface : public PlayedGameTest {
 protected:
  void play(const std::string& level, const std::function<void(PlayedGame&, GameDesktop&)>& script) {
    PlayedGame game(screen_);
    game.play([&] {
      game.enter_new_player();
      ScreenSystem& screens = *game.screen_system();
      teach_everything(*screens.session().player());
      core::CampaignProgressBase& progress = screens.session().player()->progress();
      const InternedString id = progress.available_levels().front();
      progress.set_level_id_curr(id);
      // The seed must be set before the screen is made, so that the level draws the same tasks in
      // each run.
      game_random().seed(1);
      screens.push_screen(std::make_shared<GameScreen>(screens, LevelInfo(id, level)));
      GameDesktop& desktop = game.wait_for<GameScreen>().game_desktop();
      game.wait_until([&] { return desktop.enabled(); }, "the level");
      script(game, desktop);
      game.CloseApp();
    });
  }

  // How many elements the list has one after the other, until `seconds` are over.
  static std::vector<int> counts_during(GameDesktop& desktop, float seconds) {
    std::vector<int> counts;
    for (float time = 0; time < seconds; time += 0.033f) {
      desktop.calculate(0.033f);
      const int count = desktop.interface().elements_count();
      // Only changes are written down. (6, 5, 6) therefore means that the list lost one element
      // and got another, however long each state lasted.
      if (counts.empty() || counts.back() != count) counts.push_back(count);
    }
    return counts;
  }
  static void take_task(GameDesktop& desktop, int task) {
    logic::Game& game = desktop.game();
    // The loop runs over a copy of the list, because taking an object may change the game's own
    // one.
    for (const auto& obj : logic::ObjList(game.objs())) {
      auto* const thing = dynamic_cast<logic::MaterialObj*>(obj.get());
      if (thing && game.tasks_list()->index_of(*thing) == task) return game.before_take_obj(*thing);
    }
    FAIL() << "Nothing is task " << task;
  }
  // Stars, which hide while the level is paused.
  static bool something_shines(GameDesktop& desktop) {
    // Both snapshots show the same moment, as no time passes between them, so a single differing
    // pixel is enough to tell that stars are there. The level must be running when this is called,
    // and it runs again afterwards.
    const std::shared_ptr<const Plim::MemoryImage> scene = desktop.snapshot();
    desktop.game().pause();
    const std::shared_ptr<const Plim::MemoryImage> paused = desktop.snapshot();
    desktop.game().resume();
    const int count = scene->PixelWidth() * scene->PixelHeight();
    return !std::equal(scene->PixelBits(), scene->PixelBits() + count, paused->PixelBits());
  }
};

TEST_F(LevelWithInterface, ShowsTasksAndBonusTasks) {
  play("attic", [](PlayedGame&, GameDesktop& desktop) {
    const Interface& interface = desktop.interface();
    logic::TasksList& tasks = *desktop.game().tasks_list();
    counts_during(desktop, 1);
    EXPECT_EQ(interface.elements_count(), 6);
    // The sixth and last element has index 5. After a second it must have become fully opaque.
    EXPECT_EQ(interface.element_alpha(5), 255);
    // The next one waits until the others have closed the gap.
    take_task(desktop, *std::next(tasks.output_group_0_cur().begin(), 2));
    // For the first 0.3 seconds the taken task still has its place in the list. Only then does the
    // count go down to 5, until the next one moves in.
    EXPECT_THAT(counts_during(desktop, 0.3f), ElementsAre(6));
    EXPECT_THAT(counts_during(desktop, 2), ElementsAre(6, 5, 6));
    desktop.game().pause();
    take_task(desktop, *tasks.output_group_0_cur().begin());
    // In a pause the list stands still, even with a task taken. The same change follows after
    // resume().
    EXPECT_THAT(counts_during(desktop, 2), ElementsAre(6));
    desktop.game().resume();
    EXPECT_THAT(counts_during(desktop, 2), ElementsAre(6, 5, 6));

    EXPECT_FALSE(interface.bonus_task_shown());
    // This is the third task taken, and after it the bonus task is to appear.
    take_task(desktop, *tasks.output_group_0_cur().begin());
    counts_during(desktop, 4);
    EXPECT_TRUE(interface.bonus_task_shown());
    while (!tasks.output_group_1_cur().empty()) take_task(desktop, *tasks.output_group_1_cur().begin());
    counts_during(desktop, 0.1f);
    EXPECT_FALSE(interface.bonus_task_shown());

    // The panel takes the clicks that the scene would get.
    EXPECT_TRUE(interface.is_over({100, 300}));
    // The panel is 200 pixels wide, as its image below shows: x = 100 is on it, x = 500 is on the
    // scene, and x = -1 is outside the window.
    EXPECT_FALSE(interface.is_over({500, 300}));
    EXPECT_FALSE(interface.is_over({-1, 300}));
    EXPECT_EQ(interface.render_to_image()->PixelWidth(), 200);
  });
}

TEST_F(LevelWithInterface, SellsTipsAndBeginsAgain) {
  play("attic", [](PlayedGame& game, GameDesktop& desktop) {
    core::CampaignProgressBase& progress = desktop.player().progress();
    const auto score = [&] { return progress.score(core::ScoreKind::level); };
    const auto click_on_lantern = [&] { game.click(node + "tip", {50, 90}); };
    click_on_lantern();
    // The first click uses up the free tip. Only a lantern that isn't full offers one for sale.
    game.wait_until([&] { return desktop.game().tip_progress() < 1; }, "a tip");

    const int cost = desktop.game().tips_buy_cost();
    // One coin too few: Return brings up a second question instead of a tip, and the score must
    // stay as it is.
    progress.inc_score(cost - 1, core::ScoreEvent::coin);
    click_on_lantern();
    game.wait_for<ConfirmScreen>();
    EXPECT_TRUE(desktop.game().is_paused());
    game.key("Return");
    game.wait_for<ConfirmScreen>();
    game.key("Escape");
    game.wait_for<GameScreen>();
    EXPECT_EQ(score(), cost - 1);
    // Now the player has exactly the price, which must be enough and leave 0.
    progress.inc_score(1, core::ScoreEvent::coin);
    click_on_lantern();
    game.wait_for<ConfirmScreen>();
    game.key("Return");
    game.wait_for<GameScreen>();
    EXPECT_EQ(score(), 0);
    EXPECT_EQ(desktop.game().tip_progress(), 1);

    // With one task taken, 12 can be left again only after a new beginning; otherwise the wait
    // below would end at once.
    take_task(desktop, *desktop.game().tasks_list()->output_group_0_cur().begin());
    game.click(node + "restart");
    game.wait_for<ConfirmScreen>();
    game.key("Return");
    game.wait_until([&] { return desktop.game().tasks_list()->num_left() == 12; }, "a new beginning");
    game.wait_for<GameScreen>();
    game.wait_until([&] { return desktop.enabled(); }, "the level");
    // The question paused the old game, and the pause must not carry over to the new one.
    EXPECT_FALSE(desktop.game().is_paused());

    // The view turns to what a tip shows, which shines when it is there. A pause on the way changes nothing.
    logic::MaterialObj* farthest = nullptr;
    const auto end = [](const logic::MaterialObj& thing) { return thing.shape()->visible_rect().right; };
    // Goes to the left end of the scene, so that things to the right lie out of sight. The step
    // after it brings the shapes up to date.
    desktop.game().scroll_planes(-2000);
    desktop.calculate(0.033f);
    for (const auto& obj : desktop.game().objs()) {
      auto* const thing = dynamic_cast<logic::MaterialObj*>(obj.get());
      if (!thing || !thing->shape()->ready()) continue;
      // Looks for a thing that begins beyond the right edge of the screen at 1024 and ends by
      // 1600.
      const bool is_hidden = thing->shape()->visible_rect().left > 1024 && end(*thing) <= 1600;
      if (is_hidden && (!farthest || end(*thing) > end(*farthest))) farthest = thing;
    }
    ASSERT_TRUE(farthest);
    // At least 450 pixels to go make sure that the view is still turning when the pause comes.
    ASSERT_GT(end(*farthest), 1024 + 450);
    desktop.show_tip({farthest});
    desktop.game().pause();
    desktop.calculate(0.033f);
    desktop.game().resume();
    // The limit of 600 steps, almost 20 seconds, ends the loop if the view never gets there.
    for (int i = 0; i < 600 && end(*farthest) > 1025; ++i) desktop.calculate(0.033f);
    EXPECT_TRUE(something_shines(desktop));
    counts_during(desktop, 4);
    // The view must stop as soon as the thing is seen in full, with its right end at the edge of
    // the screen.
    EXPECT_NEAR(end(*farthest), 1024, 1);
    EXPECT_FALSE(something_shines(desktop));
  });
}

TEST_F(LevelWithInterface, TheLanternSellsNoLightWhenNothingIsLost) {
  play("attic", [this](PlayedGame& game, GameDesktop& desktop) {
    logic::TasksList& tasks = *desktop.game().tasks_list();
    while (tasks.num_left() != 0) {
      tasks.mark_dirty();
      tasks.output_group_0_cur();
      // at(0) throws if the tips show nothing although tasks are left, so the loop can't run on
      // without an end.
      desktop.game().take_obj(*tasks.tip_objs(desktop.game().objs()).at(0));
      desktop.calculate(0.033f);
    }
    // Nothing is left to find, but the level still waits for an action. This is the state that the
    // test is about.
    ASSERT_TRUE(tasks.necessary_action().exists());
    desktop.player().progress().inc_score(100, core::ScoreEvent::coin);
    const auto beside_the_lantern = [&] { return screen_.look(220, 655, 100, 40); };
    for (const float charge : {1.0f, 0.5f}) {
      // Five seconds let the answer to the click before fade, so that the picture taken next shows
      // the plain scene.
      counts_during(desktop, 5);
      game.point_at({600, 300});
      const auto scene = beside_the_lantern();
      // Adding the difference sets the charge to exactly the wanted value: once full and once half
      // used.
      desktop.game().add_tip_charge(charge - desktop.game().tip_progress());
      game.click(node + "tip", {50, 90});
      // A question about buying would lie on top, and the cast would give null.
      ASSERT_TRUE(dynamic_cast<GameScreen*>(game.screen_system()->top_screen())) << "it is for sale";
      EXPECT_NE(beside_the_lantern(), scene) << "no answer";
    }
  });
}

TEST_F(SmallScene, TasksShowPicturesThatFitTheList) {
  add_thing("small", plain_picture(10, 5, {255, 0, 0}), {});
  add_thing("high", plain_picture(30, 120, {255, 0, 0}), {});
  start();
  struct Case {
    const char* presentation;
    float angle;
    math::Dimensions2<int> size;
  };
  // The ink takes 4 pixels on each side, so 168 by 80 of the 176 by 88 are left. The picture of 10
  // by 5 grows 16 times to 160 by 80, the one of 30 by 120 shrinks to 20 by 80, and turned it is
  // 168 wide and 42 high, plus the one pixel.
  const Case cases[] = {
      {"small.png", 0, {160, 80}},
      {"high.png", 0, {20, 80}},
      // A turned picture has a pixel more.
      {"high.png", std::numbers::pi_v<float> / 2, {168, 43}},
      {"missing.png", 0, {}},
  };
  logic::ContourStyle ink{.color = {0, 0, 0}, .width = 4};
  for (const auto& [presentation, angle, size] : cases) {
    const auto picture = make_task_picture(scene.objs_data, {presentation, angle, false, false},
                                           logic::ImageType::contour, {176, 88}, ink);
    // An empty size marks the case where no picture may come out, so there is nothing to measure.
    if (size == math::Dimensions2<int>{}) {
      EXPECT_FALSE(picture.image) << presentation;
      continue;
    }
    ASSERT_TRUE(picture.image && picture.found) << presentation;
    EXPECT_EQ(picture.found->PixelWidth(), size.width) << presentation;
    EXPECT_EQ(picture.found->PixelHeight(), size.height) << presentation;
    // The picture with the outline has room for the ink on both sides: 4 + 4 = 8.
    EXPECT_EQ(picture.image->PixelWidth(), size.width + 8) << presentation;
  }
}

}  // namespace
}  // namespace zarno::game::gui
