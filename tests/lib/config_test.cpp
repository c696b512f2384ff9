/*
 * Checks how settings travel between the XML files, the two stores and the typed values in the
 * code. A test declares values with their defaults, writes a file, calls start to load it and then
 * looks at the values and at the file left behind. The stores are shared by the whole program, so
 * the fixture empties them after each test.
 */
#include "lib/config/config_value.h"

#include <gmock/gmock.h>

#include <cstdlib>

#include "lib/config/config_files.h"
#include "lib/exception.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::vantel {
namespace {

// The cast picks the attribute's conversion operator for Value, the same one an assignment would
// use.
template <class Value>
Value convert(const char* text) {
  return static_cast<Value>(ConfigAttribute(text));
}

TEST(ConfigAttribute, OnlyWholeTextsAreValues) {
  EXPECT_TRUE(convert<bool>("true") && convert<bool>("1"));
  EXPECT_FALSE(convert<bool>("false") || convert<bool>("0"));
  EXPECT_EQ(convert<int>("-12"), -12);
  EXPECT_EQ(convert<unsigned int>("4000000000"), 4000000000u);
  EXPECT_EQ(convert<float>("0.032"), 0.032f);
  // Written as a short decimal and not with all the digits of the nearest float, so files stay
  // readable.
  EXPECT_EQ(ConfigAttribute(0.032f).text(), "0.032");
  for (const char* text : {"", " 1", "1 ", "1x", "TRUE", "yes"}) {
    EXPECT_THROW(convert<bool>(text), Exception) << text;
    EXPECT_THROW(convert<int>(text), Exception) << text;
    EXPECT_THROW(convert<unsigned int>(text), Exception) << text;
    EXPECT_THROW(convert<float>(text), Exception) << text;
  }
}

class Config : public testing::Test {
 protected:
  ~Config() override {
    // The stores are the program's own: the next test finds them empty.
    app_config().load("");
    user_config().load("");
  }

  // Loads both files into the shared stores, so it can be called again to act out another start of
  // the program. The result is kept only where a test goes on to save.
  ConfigFiles start() { return ConfigFiles("config", folder_ / "program", folder_ / "user"); }

  // Has to stay above the two paths, which are built from it in the order of declaration.
  TemporaryFolder folder_;
  const std::string app_file_ = folder_ / "program/config/config.cfg.xml";
  const std::string user_file_ = folder_ / "user/config/config_user.cfg.xml";
};

TEST_F(Config, MissingSettingsAreWrittenWithTheirDefaults) {
  const ConfigValueReadOnly<int> width("test/@width", 1024);
  const ConfigValueReadOnly<float> step("test/@step", 0.032f);
  const ConfigValueReadOnly<std::string> folder("levels/@dir", "data/logic");
  const UserConfigValue<bool> full_screen("test/@full", true);
  ASSERT_TRUE(platform::replace_file(app_file_, "<root><test width=\"800\"/><a><b c=\"deep\"/></a></root>"));
  // The file already says 800, but until start reads it a value gives its default.
  EXPECT_EQ(width.value(), 1024);

  start();
  EXPECT_EQ(width.value(), 800);
  EXPECT_EQ(step.value(), 0.032f);
  EXPECT_EQ(folder.value(), "data/logic");
  EXPECT_TRUE(full_screen.value());
  // The elements come out sorted by name, while width stays ahead of the added step. The unknown
  // element a is kept, and test/@full is missing because it belongs to the user's file.
  EXPECT_EQ(platform::read_file(app_file_), R"(<?xml version="1.0" encoding="utf-8"?>
<root>
  <a><b
    c="deep"/></a>
  <levels
    dir="data/logic"/>
  <test
    width="800"
    step="0.032"/>
</root>
)");
}

TEST_F(Config, ASettingThatStandsTwiceIsOneSetting) {
  const ConfigValueReadOnly<int> width("test/@width", 1024);
  const ConfigValueReadOnly<int> same_width("test/@width", 640);
  start();
  // The default declared first wins, 1024 over 640.
  EXPECT_EQ(same_width.value(), 1024);
  ASSERT_TRUE(
      platform::replace_file(app_file_, "<root><test width=\"1\" b=\"2\"/><test width=\"3\"/></root>"));
  start();
  // Of the two test elements the first one counts, so width is 1 and not 3. Saving and loading
  // again must not bring the other one back.
  EXPECT_TRUE(app_config().save(app_file_));
  start();
  EXPECT_EQ(width.value(), 1);
  EXPECT_EQ(same_width.value(), 1);
}

TEST_F(Config, SettingsSurviveEveryStart) {
  const UserConfigValue<bool> full_screen("test/@full", true);
  // Letters outside ASCII, quotes, an ampersand and angle brackets all need care in an XML
  // attribute.
  const std::string player = "\u017bo\u00eb \"A&B\" <x=1/>";
  {
    const ConfigFiles files = start();
    user_config().set<std::string>("profiles/@last_logged", player);
    user_config().set("screen/@gamma", 1.5f);
    user_config().set("test/@full", false);
    EXPECT_TRUE(files.save_user());
  }
  const std::optional<std::string> written = platform::read_file(user_file_);
  for (int i = 0; i < 3; ++i) {
    const ConfigFiles files = start();
    EXPECT_EQ(user_config().get<std::string>("profiles/@last_logged"), player);
    EXPECT_EQ(user_config().get<float>("screen/@gamma"), 1.5f);
    EXPECT_FALSE(full_screen.value());
    EXPECT_TRUE(files.save_user());
    // Loading and saving again must give the same bytes, or the file would change with every
    // start.
    EXPECT_EQ(platform::read_file(user_file_), written);
  }
}

TEST_F(Config, ADamagedFileIsKeptAndUsedUpToTheDamage) {
  const UserConfigValueReadOnly<int> volume("test/@volume", 50);
  const UserConfigValueReadOnly<int> speed("test/@speed", 7);
  // The first text breaks off inside a tag, the second lacks its closing root tag. In both, volume
  // stands before the damage and is read as 30, while speed, which is in neither, keeps its
  // default 7.
  for (const std::string damaged :
       {"<root><test volume=\"30\"/><b x=\"1\"</root>", "<root><test volume=\"30\"/>"}) {
    ASSERT_TRUE(platform::replace_file(user_file_, damaged));
    start();
    EXPECT_EQ(volume.value(), 30);
    EXPECT_EQ(speed.value(), 7);
    EXPECT_EQ(platform::read_file(user_file_ + ".bad"), damaged);
    ASSERT_TRUE(platform::delete_file(user_file_ + ".bad"));
    // With the .bad copy deleted, a second start makes no new one. So the first start must have
    // put a whole file in place of the damaged one, with volume still in it.
    start();
    EXPECT_EQ(volume.value(), 30);
    EXPECT_FALSE(platform::exists(user_file_ + ".bad"));
  }
}

TEST_F(Config, ATextThatIsNoSuchValueMakesWayForTheDefault) {
  const UserConfigValueReadOnly<bool> sound("test/@sound", true);
  const UserConfigValue<bool> full_screen("test/@full", true);
  const UserConfigValueReadOnly<int> volume("test/@volume", 50);
  // Neither "no" nor "yes" is a bool here, so both settings fall back to true. The 5 beside them
  // is still read: one bad text does not spoil the rest.
  ASSERT_TRUE(platform::replace_file(user_file_, R"(<root><test sound="no" full="yes" volume="5"/></root>)"));
  start();
  EXPECT_TRUE(sound.value());
  EXPECT_TRUE(full_screen.value());
  EXPECT_EQ(volume.value(), 5);
}

TEST_F(Config, TheFirstStartTakesTheSettingsBesideTheProgram) {
  const ConfigValueReadOnly<int> volume("test/@volume", 50);
  ASSERT_TRUE(
      platform::replace_file(folder_ / "program/config/config_user.cfg.xml", "<root><a b=\"1\"/></root>"));
  start();
  // A default is stored only where nothing stands yet: a/@b keeps its 1, while a/@volume takes the
  // 50.
  store_user_default("a/@b", volume);
  store_user_default("a/@volume", volume);
  EXPECT_EQ(user_config().get<int>("a/@b"), 1);
  EXPECT_EQ(user_config().get<int>("a/@volume"), 50);
  EXPECT_TRUE(platform::exists(user_file_));
}

}  // namespace
}  // namespace zarno::vantel
