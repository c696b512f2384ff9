/*
 * Writes resource manifests into a temporary folder, loads groups from them step by step or at
 * once, and checks the errors reported for bad ones. Sounds go to a callback that records them
 * instead of playing. The last test asks SharedImages for one picture from several threads and
 * follows how long it is kept.
 */
#include <gmock/gmock.h>

#include <thread>

#include "framework/image_lib.h"
#include "framework/resource_manager.h"
#include "framework/shared_images.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

class ResourcesTest : public ::testing::Test {
 protected:
  ResourcesTest() { ImageLib::SavePng(folder_ / "Gui/button.png", MemoryImage(12, 40)); }

  bool Read(const std::string& text) {
    platform::replace_file(folder_ / "resources.xml", text);
    return resources_.ReadManifest(folder_ / "resources.xml");
  }

  TemporaryFolder folder_;
  std::vector<std::string> sounds_;
  // Returns the count so far as the sound's id, so the first is 1, or -1 for a path ending in
  // "none".
  ResourceManager resources_{[this](const SoundResource& sound) {
    sounds_.push_back(sound.path.substr(folder_.path().size()) + (sound.volume < 0.5 ? " soft" : " loud"));
    return sound.path.ends_with("none") ? -1 : static_cast<int>(sounds_.size());
  }};
};

TEST_F(ResourcesTest, LoadsAGroupOneByOne) {
  // The image path differs from Gui/button.png in case, slash and ending and must still find it.
  // Reading succeeds although the folder has no file named pot, which matters on loading.
  ASSERT_TRUE(Read(R"(<resources>
      <group id="Init">
        <image id="button" path="gui\Button" rows="4"/>
        <font id="title" face="Tahoma" size="14" bold="true"/>
        <sound id="click" path="Sound/click" volume="0.25"/>
      </group>
      <group id="Broken"><image id="pot" path="pot"/></group>
    </resources>)"))
      << resources_.ErrorText();
  EXPECT_FALSE(resources_.FindImage("button"));
  EXPECT_EQ(resources_.StartLoading("Init"), 3);
  for (int i = 1; i <= 3; ++i) {
    EXPECT_TRUE(resources_.LoadNext());
    EXPECT_EQ(resources_.LoadedCount(), i);
  }
  // False also stands for the end of the group; the empty error text tells it from a failure.
  EXPECT_FALSE(resources_.LoadNext());
  EXPECT_EQ(resources_.ErrorText(), "");
  EXPECT_EQ(resources_.FindImage("button")->CellHeight(), 10);
  EXPECT_GT(resources_.FindFont("title")->HeightPixels(), 14);
  EXPECT_EQ(resources_.FindSound("click"), 1);
  EXPECT_EQ(resources_.FindSound("clack"), -1);

  EXPECT_TRUE(resources_.LoadGroup("Init"));
  // One entry after two loads: a loaded sound is not asked for again.
  EXPECT_THAT(sounds_, ::testing::ElementsAre("/Sound/click soft"));
  EXPECT_FALSE(resources_.LoadGroup("Broken"));
  EXPECT_THAT(resources_.ErrorText(), ::testing::EndsWith("/pot"));
  EXPECT_FALSE(resources_.LoadGroup("Missing"));
}

TEST_F(ResourcesTest, NamesThePlaceOfAMistake) {
  for (const char* wrong :
       {"<image id='a' path='b'/>", "<group id='g'><image id='a'/>",
        "<group id='g'><image id='a' path='b' rows='0'/>", "<group id='g'><movie id='a'/>",
        "<group id='g'><font id='a' face='b'/><font id='a' face='b'/>"}) {
    std::string text = std::string("<resources>\n") + wrong;
    std::ranges::replace(text, '\'', '"');
    EXPECT_FALSE(Read(text)) << wrong;
    EXPECT_THAT(resources_.ErrorText(), ::testing::HasSubstr(" on Line 2 in File '" + folder_.path()))
        << wrong;
  }
}

TEST_F(ResourcesTest, SharesPicturesWhileTheyAreHeld) {
  SharedImages shared;
  const std::string name = folder_ / "Gui/button";
  std::vector<SharedImageRef> found(8);
  std::vector<std::thread> threads;
  // The vector has its full size beforehand, so the references stay valid, and no two threads
  // write the same element.
  for (SharedImageRef& picture : found) threads.emplace_back([&] { picture = shared.Find(name); });
  for (std::thread& thread : threads) thread.join();
  for (const SharedImageRef& picture : found) EXPECT_EQ(picture, found[0]);

  bool created = false;
  EXPECT_NE(shared.Find(name, "grey", &created), found[0]);
  EXPECT_TRUE(created);
  EXPECT_EQ(shared.Find("!canvas")->PixelWidth(), 0);
  // found still holds the picture here, so it survives; after clear the next purge drops it and
  // Find has to create it anew.
  shared.PurgeStale();
  EXPECT_EQ(shared.Find(name, "", &created), found[0]);
  EXPECT_FALSE(created);
  found.clear();
  shared.PurgeStale();
  shared.Find(name, "", &created);
  EXPECT_TRUE(created);
}

}  // namespace
}  // namespace Plim
