/*
 * Checks how a skin looks up values, texts, fonts and pictures by path, and what it does when they
 * are absent. SmallGame supplies the files; tests rewrite some of them and call follow_files() to
 * have the changes read. The last two add a common skin, once to lay property files over its
 * values and once to serve as a fallback for the game's own skin.
 */
#include "vantel/skin/skin.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "lib/log.h"
#include "vantel/skin/skin_properties.h"
#include "vantel/small_game.h"

namespace zarno::vantel {
namespace {

class SkinTest : public ::testing::Test {
 protected:
  // How many of the log's last lines tell that something is missing.
  static int count_reports(const std::string& file, const std::string& key) {
    // Both the quoted file and the quoted key at the end of the line must match, so a report about
    // texts.xml does not count for skin.xml, nor one key for a longer one.
    return static_cast<int>(std::ranges::count_if(recent_log_lines(), [&](const std::string& line) {
      return line.find("\"" + file + "\"") != line.npos && line.ends_with("\"" + key + "\"");
    }));
  }

  SmallGame game;
};

TEST_F(SkinTest, GivesValuesByPath) {
  EXPECT_EQ(skin().float_value("menu/game", "speed"), 2.5f);
  // The file says 3.9; an int is cut off, not rounded.
  EXPECT_EQ(skin().int_value("menu/game", "lives"), 3);
  EXPECT_EQ(skin().position("menu/main/title"), (math::Point2<int>{300, 60}));
  EXPECT_EQ(skin().color("menu/main/title"), Plim::Color(240, 220, 160));
  EXPECT_EQ(skin().string("menu/main/play", "type"), "plain");
  EXPECT_TRUE(skin().value_exist("menu/main", "fade"));
  EXPECT_FALSE(skin().value_exist("menu/main", "position"));
}

TEST_F(SkinTest, ReportsWhatIsMissingOnce) {
  // Asked twice throughout, while the log may gain one line. Numbers throw when they are absent
  // or, like "many", unreadable; a position falls back to {0, 0} and a text to its own path.
  for (int i = 0; i < 2; ++i) EXPECT_THROW(skin().float_value("menu/game", "none"), std::exception);
  EXPECT_EQ(count_reports(game.folder / "skin.xml", "menu/game/@none"), 1);
  for (int i = 0; i < 2; ++i) EXPECT_THROW(skin().int_value("menu/game", "wrong"), std::exception);
  EXPECT_EQ(count_reports(game.folder / "skin.xml", "menu/game/@wrong"), 1);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(skin().position("menu/game"), (math::Point2<int>{0, 0}));
  EXPECT_EQ(count_reports(game.folder / "skin.xml", "menu/game/@position"), 1);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(skin().text("menu/unknown"), u"menu/unknown");
  EXPECT_EQ(count_reports(game.folder / "texts.xml", "menu/unknown"), 1);
  EXPECT_EQ(skin().number_or("menu/game", "none", 7), 7);
  EXPECT_THROW(skin().font("nobody"), std::exception);
  EXPECT_THROW(skin().image("nobody"), std::exception);

  // These nodes exist but name a picture and a font that do not. Asked through the node the answer
  // is null, where image() and font() above throw for an unknown name.
  game.write("skin.xml", R"(<menu><lost path="nowhere/lost"/><mute id="no font"/></menu>)");
  skin().follow_files();
  EXPECT_EQ(skin().node_image("menu/lost"), nullptr);
  EXPECT_EQ(skin().node_font("menu/mute"), nullptr);
  EXPECT_EQ(count_reports(game.folder / "skin.xml", "menu/lost/@path"), 1);
  EXPECT_EQ(count_reports(game.folder / "skin.xml", "menu/mute/@id"), 1);
}

TEST_F(SkinTest, SpeaksInTexts) {
  EXPECT_EQ(skin().text("menu/window_name"), u"A very small game");
  EXPECT_EQ(skin().text("menu/main/quit_question/@title"), u"Leave?");
  // The value put in for %name% looks like a placeholder itself, but stays as it is: what has been
  // inserted is not searched again.
  EXPECT_EQ(skin().formatted_text("menu/hello", {{u"%name%", u"%cost%"}, {u"%cost%", u"5"}}),
            u"Hello, %cost%! 5");
}

TEST_F(SkinTest, PrefersPicturesOfItsLanguage) {
  // The backslash and the capital must still lead to dialog.png.
  const std::string name = game.folder.path() + "\\Dialog";
  EXPECT_EQ(skin().image_ptr(name, true)->PixelWidth(), 400);
  // With true, two calls give two separate pictures; without it, as checked below, they share one.
  EXPECT_NE(skin().image_ptr(name, true), skin().image_ptr(name, true));
  ASSERT_TRUE(platform::create_folders(game.folder / "en"));
  // A picture in the folder named after the skin's language wins over the one beside it, so the
  // width goes from 400 to 10.
  game.paint("en/dialog", 10, 10, 0xFFFFFFFF);
  EXPECT_EQ(skin().image_ptr(name)->PixelWidth(), 10);
  EXPECT_EQ(skin().image_ptr(name), skin().image_ptr(name));
  EXPECT_EQ(skin().image_ptr("nothing"), nullptr);
}

TEST_F(SkinTest, TellsItsFollowersOfChangesInTheFile) {
  // Declared before properties, whose callback writes into it, so that it is destroyed later.
  std::vector<int> lives;
  SkinProperties properties(skin(), "menu/game");
  properties.follow<int>("lives", [&](int value) { lives.push_back(value); });
  game.write("skin.xml", R"(<menu><game lives="12"/></menu>)");
  skin().follow_files();
  // Nothing has changed since the call before, so the follower must not hear 12 again. The 3 came
  // from follow() itself, which reports the current value.
  skin().follow_files();
  EXPECT_THAT(lives, ::testing::ElementsAre(3, 12));
  // Half a file, as some editors write it, takes nothing away.
  EXPECT_EQ(skin().float_value("menu/game", "speed"), 2.5f);
}

TEST_F(SkinTest, LetsPropertyFilesTakeThePlaceOfItsValues) {
  // The outer properties element is not part of the path: the speed is still found under menu/game
  // and replaces 2.5. The file "none" does not exist and must not get in the way.
  game.write("properties.xml", R"(<properties><menu><game speed="9"/></menu></properties>)");
  create_common_skin(game.resources, {.values = game.folder / "skin.xml",
                                      .properties = {game.folder / "properties.xml", "none"}});
  EXPECT_EQ(common_skin().int_value("menu/game", "speed"), 9);
  EXPECT_EQ(common_skin().int_value("menu/game", "lives"), 3);
}

TEST_F(SkinTest, TakesTheRestFromTheCommonOne) {
  game.write("common.xml", R"(<menu><game speed="9" shared="4"/></menu>)");
  create_common_skin(game.resources, {.values = game.folder / "common.xml"});
  // The game's own value wins over the common 9, and "shared" is found only in the common skin.
  // The search does not go the other way, so "lives" stays unknown there.
  EXPECT_EQ(skin().float_value("menu/game", "speed"), 2.5f);
  EXPECT_EQ(skin().int_value("menu/game", "shared"), 4);
  EXPECT_FALSE(common_skin().value_exist("menu/game", "lives"));
}

}  // namespace
}  // namespace zarno::vantel
