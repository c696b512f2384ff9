/*
 * Plays the trophy room and the album of finished scenes through a running game: buying treasures,
 * a campaign that is played from the room, and leafing through pictures. play() logs the player
 * in, waits for the main menu, runs the script and closes the app, so a second call shows what was
 * saved. What has no value to ask for is checked by the colour of a pixel, compared with the same
 * pixel noted earlier.
 */
#include "gui/dialogs/choice_screen.h"
#include "gui/gallery/finished_scenes.h"
#include "gui/gallery/gallery_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/played_game.h"
#include "gui/stories/comics_screen.h"
#include "gui/trophies/trophy_buy_screen.h"
#include "gui/trophies/trophy_screen.h"
#include "gui/tutor/listening.h"

namespace zarno::game::gui {
namespace {

using core::ScoreKind;
using math::Point2;

class TrophyRoomTest : public PlayedGameTest {
 protected:
  // Unlike a test that teaches everything first, this leaves the lessons untaught, so scripts have
  // to call listen_to_tutor() where the tutor speaks. CloseApp() is called here, and a script
  // needn't do it.
  void play(const std::function<void()>& script) {
    game_.emplace(screen_);
    core::Session& session = game_->screen_system()->session();
    if (session.profiles().empty()) session.profiles().add(std::make_shared<core::Profile>("Anna"));
    session.log_in(session.profiles().at(0));
    game_->play([&] {
      game_->wait_for<MainMenuScreen>();
      script();
      game_->CloseApp();
    });
    game_.reset();
  }
  core::Session& session() { return game_->screen_system()->session(); }
  core::CampaignPlayer& player() { return *session().player(); }
  int balance() { return player().progress().score(ScoreKind::balance); }
  // Has the top screen painted into a new picture and reads from that, not from the window. Pixels
  // lie row by row, and the place isn't checked against the size.
  std::uint32_t frame_pixel(Point2<int> place) {
    const auto picture = game_->screen_system()->top_screen()->create_screen_image();
    return std::as_const(*picture).PixelBits()[place.y * picture->PixelWidth() + place.x];
  }
  void listen_to_tutor() {
    gui::listen_to_tutor(*game_);
    game_->wait_for<TrophyScreen>();
  }
  // Waits by the machine's clock while the game goes on stepping, so animations and timers
  // advance.
  void let_pass(std::uint32_t milliseconds) {
    const std::uint32_t start = platform::machine_ticks();
    game_->wait_until([&] { return platform::machine_ticks() - start > milliseconds; }, "a while");
  }

  std::optional<PlayedGame> game_;
};

// Both are points on the game's picture of 1024 by 768, as click() and frame_pixel() take them.
constexpr Point2<int> first_shelf{100, 75};
constexpr Point2<int> lamp{860, 160};

TEST_F(TrophyRoomTest, TreasuresAreBoughtOneAfterTheOtherAndStay) {
  const std::set<core::TrophyId> bought{{0, 0}, {0, 1}, {4, 0}};  // and one that was there
  play([&] {
    player().progress().inc_score(250, core::ScoreEvent::coin);
    game_->click("menu/main/trophy_room");
    listen_to_tutor();
    // The empty wall, noted before the first purchase, is what later frames are compared with.
    const std::uint32_t wall = frame_pixel(lamp);
    int previews = 0;
    // Listens beside the screen's own code. It is declared after previews and so is destroyed
    // before the counter that its handler changes.
    logic::GamePacketClient client;
    client.set_sender(&session().packets_sender());
    client.subscribe<logic::GameActionId::trophy_preview>([&](const GameActionData_Trophy&) { ++previews; });
    // The balance left after each purchase: the second treasure costs 200 - 20 = 180. The same
    // shelf is clicked both times, since the next treasure moves up to it.
    for (const int left : {200, 20}) {
      game_->click(first_shelf);
      game_->wait_for<TrophyBuyScreen>();
      game_->key("Return");
      game_->wait_for<TrophyScreen>();
      EXPECT_EQ(balance(), left);
      // The pointer is still there, but the next one doesn't hide the new one.
      previews = 0;
      // Counting starts again once the room is back, so previews from the click itself don't
      // matter.
      let_pass(200);
      EXPECT_EQ(previews, 0);
      EXPECT_NE(frame_pixel(lamp), wall);
    }
    EXPECT_EQ(player().trophies(), bought);

    // The third one is too dear.
    game_->click(first_shelf);
    game_->wait_for<TrophyBuyScreen>();
    game_->key("Return");
    // Neither Return nor the button may buy with 20 left. The screen stays open until Escape
    // closes it.
    game_->click("menu/TrophyBuyScreen/ok");
    game_->key("Escape");
    game_->wait_for<TrophyScreen>();
    EXPECT_EQ(balance(), 20);

    // Nothing is sold where the panel was.
    game_->click("menu/trophy-room/show_buy_interface");
    // Time for the panel to slide away before its old place is clicked.
    let_pass(4000);
    game_->click(first_shelf);
    // click() has already let more than 100 ms pass, enough for a buying screen to be on top if
    // one was opened.
    game_->wait_for<TrophyScreen>();
  });
  // A new app on the same folder: the balance and the treasures must come from the saved profile.
  play([&] {
    EXPECT_EQ(balance(), 20);
    EXPECT_EQ(player().trophies(), bought);
  });
}

TEST_F(TrophyRoomTest, ACampaignWithoutAMapIsPlayedFromTheRoom) {
  // The same data with a value of its own.
  std::filesystem::remove(folder_ / "data");
  // Here data was a symbolic link, and remove() took away just the link. A real folder with a link
  // for each entry lets one file differ while the rest is shared.
  std::filesystem::create_directory(folder_ / "data");
  for (const auto& entry : std::filesystem::directory_iterator(old_folder_ / "data")) {
    // properties.xml gets no link, so that writing it below makes a new file and can't reach the
    // shared one.
    if (entry.path().filename() != "properties.xml")
      std::filesystem::create_symlink(entry.path(), folder_ / "data" / entry.path().filename());
  }
  platform::replace_file(folder_ / "data/properties.xml", R"(<properties>
      <app ProdName="The Lantern Attic" ProductVersion="1"/>
      <menu><campaign enable="false"/></menu></properties>)");
  platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><debug skip_logo="true"
      fast_game_loading="true" fast_level_loading="true" skip_dialogs="true"/></root>)");
  play([&] {
    // From the menu it can only be looked at.
    game_->click("menu/main/trophy_room");
    game_->wait_for<TrophyScreen>();
    game_->click(first_shelf);
    // Still the room and not TrophyBuyScreen, though the shelf was clicked.
    game_->wait_for<TrophyScreen>();
    game_->click("menu/trophy-room/back");
    game_->wait_for<MainMenuScreen>();

    game_->click("menu/main/play");
    game_->wait_for<ComicsScreen>();
    // Clicks on until another screen is on top, so the number of pages doesn't matter.
    while (dynamic_cast<ComicsScreen*>(game_->screen_system()->top_screen()))
      game_->click("menu/comics/next");
    listen_to_tutor();
    game_->click("menu/trophy-room/play");
    // Closing the level by hand leads back to the room, which stands in for the map here.
    game_->wait_for<GameScreen>().close();
    game_->wait_for<TrophyScreen>();
    game_->click("menu/trophy-room/menu");
    game_->wait_for<ChoiceScreen>();
    game_->click("menu/game-break/exit");
    game_->wait_for<MainMenuScreen>();
  });
}

TEST_F(TrophyRoomTest, FinishedScenesHangInTheAlbum) {
  play([&] {
    core::CampaignProgressBase& progress = player().progress();
    EXPECT_TRUE(finished_scenes(session()).empty());
    game_->click("menu/main/gallery");
    // With no finished scene the button opens nothing, and the menu stays on top.
    game_->wait_for<MainMenuScreen>();
    for (const InternedString level : session().campaign().level_ids()) {
      progress.set_level_id_curr(level);
      // A level's actions are marked done one by one, from 0 to count - 1, with that level set as
      // the current one.
      const int count = static_cast<int>(session().campaign().level(level).actions.size());
      for (int i = 0; i < count; ++i) progress.level_action_done(level, i);
    }
    // The cabinet is seen twice, side by side.
    EXPECT_EQ(finished_scenes(session()),
              (std::vector<std::string>{"attic", "kitchen", "hall", "shed", "tower", "attic_lit"}));
    game_->screen_system()->push_screen(std::make_shared<GalleryScreen>(*game_->screen_system()));
    game_->wait_for<GalleryScreen>();

    constexpr Point2<int> corner{4, 4};  // of the table, or of the scene
    // With the pages open this corner shows the table; once a picture is enlarged it shows the
    // scene. One pixel thus tells the two states apart.
    const std::uint32_t table = frame_pixel(corner);
    game_->click(corner);
    EXPECT_EQ(frame_pixel(corner), table);
    // It comes near, and goes back; neither needs to be waited for.
    constexpr Point2<int> picture{500, 300};
    // The first click starts the movement and the second ends it at once, so each change of state
    // takes a pair.
    game_->click(picture);
    game_->click(picture);
    EXPECT_NE(frame_pixel(corner), table);
    game_->click(picture);
    game_->click(picture);
    EXPECT_EQ(frame_pixel(corner), table);

    // The next page has its bookmark at the other side.
    constexpr Point2<int> bookmark{912, 60};
    const std::uint32_t ribbon = frame_pixel(bookmark);
    game_->click("menu/GalleryScreen/next");
    // The page needs time to turn before the bookmark's old place is looked at again.
    let_pass(2000);
    EXPECT_NE(frame_pixel(bookmark), ribbon);
    game_->click("menu/GalleryScreen/back");
    game_->wait_for<MainMenuScreen>();
  });
}

}  // namespace
}  // namespace zarno::game::gui
