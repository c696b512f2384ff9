/*
 * Checks named groups of text properties, from notices of changes to the file that keeps them. A
 * PropertyHolder attaches to a group of a PropertyManager; its get_string creates a missing
 * property from the default and can register an updater, which hears the present value at once and
 * changes later. A manager with an open file writes it in save_if_modified or at its own end.
 * Holders are declared after their manager and so end before it.
 */
#include <gmock/gmock.h>

#include "lib/properties/property_holder.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::properties {
namespace {

using testing::ElementsAre;

class PropertiesTest : public testing::Test {
 protected:
  PropertyValueUpdater note() {
    return [this](const std::string& value) { heard.push_back(value); };
  }

  TemporaryFolder folder;
  std::string file = folder / "options/controls.dat";
  std::vector<std::string> heard;
};

TEST_F(PropertiesTest, TellTheirHoldersOfChanges) {
  PropertyManager manager;
  PropertyHolder slider(manager, "slider");
  EXPECT_EQ(slider.get_string("color", "red", note()), "red");
  {
    PropertyHolder other(manager, "slider");
    EXPECT_EQ(other.get_string("color", "blue", note()), "red");
    manager.find_group("slider")->set_value("color", "green");
  }
  manager.find_group("slider")->set_value("color", "green");
  manager.find_group("slider")->set_value("color", "white");
  // Both holders hear red, then green. Setting green again changes nothing, and white reaches
  // slider alone because other has ended.
  EXPECT_THAT(heard, ElementsAre("red", "red", "green", "green", "white"));

  manager.remove_group("slider");
  EXPECT_EQ(slider.get_string("color", "black"), "black");
  EXPECT_EQ(slider.group_name(), "");
}

TEST_F(PropertiesTest, LetAnUpdaterEndAnotherHolder) {
  PropertyManager manager;
  PropertyHolder first(manager, "panel");
  auto second = std::make_unique<PropertyHolder>(manager, "panel");
  first.get_string("size", "1", [&](const std::string& value) {
    // get_string itself already calls this with "1", which must leave second alive for the next
    // step.
    if (value == "2") second.reset();
  });
  second->get_string("size", "1", note());
  manager.find_group("panel")->set_value("size", "2");
  // second ended while "2" was being handed out, so it must be passed over.
  EXPECT_THAT(heard, ElementsAre("1"));
}

TEST_F(PropertiesTest, AreNumbersWhereTheTextBeginsWithOne) {
  PropertyManager manager;
  PropertyHolder holder(manager, "sound");
  EXPECT_EQ(holder.get_float("volume", 0.1f), 0.1f);
  EXPECT_EQ(holder.get_string("volume", ""), "0.1");
  // A leading blank and a plus are accepted, and text after the number is ignored. Without a
  // number the result is 0, not the default 1.
  for (const auto& [text, number] : {std::pair{"2.5 dB", 2.5f}, {" +2.5", 2.5f}, {"loud", 0.f}}) {
    manager.find_group("sound")->set_value("volume", text);
    EXPECT_EQ(holder.get_float("volume", 1), number);
  }
}

TEST_F(PropertiesTest, ComeBackFromTheirFile) {
  for (const FileForm* form : {&binary_form, &xml_form}) {
    {
      PropertyManager manager(*form);
      manager.open(file);
      PropertyHolder holder(manager, "window/frame");
      for (const char* name : {"depth", "height", "width"}) holder.get_string(name, "<5>");
      // Nothing is saved by hand here: the manager writes the file at the end of this scope.
      manager.create_group("window").set_value("title", "A");
    }
    PropertyManager manager(*form);
    manager.open(file);
    EXPECT_EQ(manager.groups().size(), 2u);
    std::vector<std::string> names;
    for (const Property& property : manager.find_group("window/frame")->all()) names.push_back(property.name);
    EXPECT_THAT(names, ElementsAre("depth", "height", "width"));
    EXPECT_EQ(*manager.find_group("window/frame")->find_property("width"), "<5>");

    // Nothing has changed.
    platform::delete_file(file);
    manager.save_if_modified();
    EXPECT_FALSE(platform::exists(file));
  }
}

TEST_F(PropertiesTest, SetADamagedFileAside) {
  const struct {
    const FileForm& form;
    std::string content;
  } cases[] = {{binary_form, "zarno::io::Stream"}, {xml_form, "<properties><a b=\"1\"/><a"}};
  for (const auto& [form, content] : cases) {
    platform::replace_file(file, content);
    PropertyManager manager(form);
    manager.open(file);
    // Even the complete first element of the cut XML is dropped, so a damaged file gives no groups
    // at all.
    EXPECT_TRUE(manager.groups().empty());
    EXPECT_FALSE(platform::exists(file));
    EXPECT_EQ(platform::read_file(file + ".bad"), content);
    platform::delete_file(file + ".bad");
  }
}

TEST_F(PropertiesTest, AreSavedAgainAfterAFailure) {
  PropertyManager manager;
  manager.open(file);
  manager.create_group("window");
  // A plain file named options stands where the folder should be, so the first save fails. The
  // change must stay pending, as nothing else is modified before the second.
  platform::replace_file(folder / "options", "in the way");
  manager.save_if_modified();
  EXPECT_FALSE(platform::exists(file));
  platform::delete_file(folder / "options");
  manager.save_if_modified();
  EXPECT_TRUE(platform::exists(file));
}

}  // namespace
}  // namespace zarno::properties
