/*
 * Loads sounds by name, plays them through a mixer that writes into memory, and measures pitch and
 * level of the result. It also covers decoded copies kept in a folder, failed loads, playbacks
 * that run out or end, a manager without a device, and the decoding of AU files. SoundFolder
 * changes the current folder, so relative names such as kept and sounds lead into a temporary copy
 * that the tests may alter.
 */
#include "framework/sound/sound_manager.h"

#include <gmock/gmock.h>

#include <chrono>

#include "framework/sound/au_sound.h"
#include "sound_folder.h"
#include "sounds/measure.h"

namespace Plim {
namespace {

using sounds::listen;
using sounds::Measured;
using testing::DoubleNear;
using testing::ElementsAre;

class SoundManagerTest : public testing::Test {
 protected:
  // Comes first so that the current folder has changed before manager_ gets the relative name
  // kept.
  SoundFolder folder_;
  std::unique_ptr<platform::Mixer> mixer_ = platform::Mixer::open(platform::SoundOutput::memory);
  SoundManager manager_{mixer_.get(), "kept"};
};

// The pitch of a sound that is loaded anew.
double Pitch(platform::Mixer& mixer, const std::string& name) {
  // A new manager holds no sounds in memory, so two calls have just the mixer and the files in
  // common.
  SoundManager manager(&mixer, "kept");
  const auto playback = manager.CreatePlayback(manager.LoadSoundByName(name));
  if (!playback || !playback->Start(true, false)) return 0;
  return listen(mixer, 8820).left.frequency;
}

TEST_F(SoundManagerTest, AnEffectPlaysTwiceWithPanAndPitch) {
  const int id = manager_.LoadSoundByName("sounds/tone440");
  // The first sound gets the highest id; -1 and 256, on either side of the range, are refused
  // further down.
  EXPECT_EQ(id, 255);
  EXPECT_EQ(manager_.LoadSoundByName("sounds/tone440"), id);
  EXPECT_EQ(manager_.CountLoadedSounds(), 1);
  const auto left = manager_.CreatePlayback(id);
  const auto right = manager_.CreatePlayback(id);
  left->SetBalance(-10000);
  right->SetBalance(10000);
  // Seven semitones up: 440 * 2^(7/12) = 659.26 Hz.
  right->ShiftPitch(7);
  right->SetGain(0.5);
  EXPECT_TRUE(left->Start(true, false));
  EXPECT_TRUE(right->Start(true, false));
  const Measured heard = listen(*mixer_, 17640);
  EXPECT_THAT(heard.left.frequency, DoubleNear(440, 0.5));
  EXPECT_THAT(heard.left.db, DoubleNear(-6, 0.2));
  EXPECT_THAT(heard.right.frequency, DoubleNear(659.26, 0.5));
  EXPECT_THAT(heard.right.db, DoubleNear(-12.05, 0.2));

  manager_.SetEffectsGain(0.1);
  EXPECT_THAT(listen(*mixer_, 17640).left.db, DoubleNear(-22.82, 0.2));
  manager_.SetEffectsGain(0);
  EXPECT_EQ(listen(*mixer_, 17640).left.db, -100);
}

TEST_F(SoundManagerTest, ADecodedSoundIsKeptUntilItsSourceChanges) {
  EXPECT_THAT(Pitch(*mixer_, "sounds\\Tone440"), DoubleNear(440, 0.5));
  const auto time = std::filesystem::last_write_time("sounds/tone440.ogg");
  std::filesystem::copy_file("sounds/tone880.ogg", "sounds/tone440.ogg",
                             std::filesystem::copy_options::overwrite_existing);
  // The content is now 880 Hz but the time is the old one, so the kept 440 Hz are expected; one
  // second later counts as a change.
  std::filesystem::last_write_time("sounds/tone440.ogg", time);
  EXPECT_THAT(Pitch(*mixer_, "sounds/tone440"), DoubleNear(440, 0.5));
  std::filesystem::last_write_time("sounds/tone440.ogg", time + std::chrono::seconds(1));
  EXPECT_THAT(Pitch(*mixer_, "sounds/tone440"), DoubleNear(880, 0.5));

  platform::set_current_folder("kept");
  // Joined to the folder name kept, this name would lead to sounds/tone880.wav outside it, where
  // no copy may appear.
  EXPECT_THAT(Pitch(*mixer_, "../sounds/tone880"), DoubleNear(880, 0.5));
  EXPECT_FALSE(platform::exists("sounds/tone880.wav"));
}

TEST_F(SoundManagerTest, ASoundThatCannotBeLoadedLeavesItsPlaceFree) {
  platform::replace_file("sounds/broken.ogg", "OggS and nothing more");
  for (const char* name : {"sounds/broken", "sounds/missing", ""}) {
    EXPECT_EQ(manager_.LoadSoundByName(name), -1) << name;
    // Asked again, a failed name must fail again rather than pass as loaded.
    EXPECT_EQ(manager_.LoadSoundByName(name), -1) << name;
  }
  std::filesystem::copy_file("sounds/tone440.mp3", "sounds/only.mp3");
  EXPECT_THAT(Pitch(*mixer_, "sounds/only"), DoubleNear(440, 0.5));
  const int id = manager_.LoadSoundByName("sounds/tone440");
  manager_.DropAllSounds();
  EXPECT_EQ(manager_.CreatePlayback(id), nullptr);
  EXPECT_EQ(manager_.LoadSoundByName("sounds/tone440"), id);
  for (const int bad : {-1, 256}) {
    EXPECT_FALSE(manager_.LoadSoundIntoId(bad, "sounds/tone440"));
    EXPECT_FALSE(manager_.SetIdGain(bad, 1));
    EXPECT_EQ(manager_.CreatePlayback(bad), nullptr);
  }
}

TEST_F(SoundManagerTest, PlaybacksAreReleasedWhenTheyEnd) {
  const int id = manager_.LoadSoundByName("sounds/tone440");
  std::vector<std::shared_ptr<SoundInstance>> playbacks;
  for (int i = 0; i < platform::voice_count; ++i) {
    playbacks.push_back(manager_.CreatePlayback(id));
    playbacks.back()->Start(false, true);
  }
  EXPECT_EQ(manager_.CreatePlayback(id), nullptr);

  playbacks[0]->Halt();
  EXPECT_FALSE(playbacks[0]->IsFinished());
  manager_.HaltAllPlaybacks();
  // A playback halted by itself survives HaltAllPlaybacks, while one still running is finished by
  // it and cannot start again.
  EXPECT_FALSE(playbacks[0]->IsFinished());
  EXPECT_TRUE(playbacks[1]->IsFinished());
  EXPECT_FALSE(playbacks[1]->Start(false, true));

  const auto next = manager_.CreatePlayback(id);
  ASSERT_TRUE(next);
  next->Start(false, true);
  // The tone lasts about 22050 frames: 22000 leave it running, 200 more end it.
  listen(*mixer_, 22000);
  EXPECT_FALSE(next->IsFinished());
  listen(*mixer_, 200);
  EXPECT_TRUE(next->IsFinished());
}

TEST(SilentSoundManager, LoadsAndPlaysEverythingWithoutASound) {
  SoundManager manager(nullptr, "");
  EXPECT_FALSE(manager.HasSoundDevice());
  const int id = manager.LoadSoundByName("anything");
  for (int i = 0; i < 2 * platform::voice_count; ++i) {
    const auto playback = manager.CreatePlayback(id);
    ASSERT_TRUE(playback);
    EXPECT_FALSE(playback->Start(false, true));
  }
}

TEST(AuSound, EightBitsBecomeSixteen) {
  const auto file = [](char encoding, char channels, const std::string& data) {
    // Numbers take four bytes with the highest first, so setting the last byte is enough for small
    // values. 0x18 is the 24 bytes before the data, 0x1F40 is 8000 Hz. The explicit length keeps
    // the zero bytes in the string.
    std::string header(".snd\0\0\0\x18\0\0\0\0\0\0\0\0\0\0\x1F\x40\0\0\0\0", 24);
    header[11] = static_cast<char>(data.size());
    header[15] = encoding;
    header[23] = channels;
    return header + data;
  };
  std::string error;
  const auto mu_law = DecodeAu(file(1, 1, "\xFF\xF0\xEF\x80\x7F\x01"), error);
  ASSERT_TRUE(mu_law) << error;
  EXPECT_THAT(mu_law->samples, ElementsAre(0, 120, 128, 31616, 0, -30592));
  const auto linear = DecodeAu(file(2, 2, "\x7F\x80"), error);
  ASSERT_TRUE(linear) << error;
  // A signed byte times 256: 127 gives 32512 and -128 gives -32768.
  EXPECT_THAT(linear->samples, ElementsAre(32512, -32768));
  // An encoding of 3, no channels, and a header that announces two bytes where one is left.
  for (const std::string& bad : {file(3, 1, "x"), file(1, 0, "x"), file(1, 1, "xy").substr(0, 25)}) {
    EXPECT_FALSE(DecodeAu(bad, error));
  }
}

}  // namespace
}  // namespace Plim
