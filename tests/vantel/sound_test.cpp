/*
 * Listens to what the music player and the sound functions really produce. The music tests mix
 * into memory and measure the tone, so 440 or 880 tells which track is playing and 0 means
 * silence. The sound tests run a whole app with its data folder moved to a temporary one, and go
 * by the returned ids and the number of loaded sounds.
 */
#include <gmock/gmock.h>

#include "framework/app/plim_app_base.h"
#include "platform/files.h"
#include "sounds/measure.h"
#include "temporary_folder.h"
#include "vantel/sound/music_player.h"
#include "vantel/sound/sounds.h"

namespace zarno::vantel {
namespace {

class MusicPlayerTest : public ::testing::Test {
 protected:
  MusicPlayerTest() {
    // Three tracks with the middle one absent. The rest tries the reader: a carriage return, an
    // empty line that does not count, backslashes, a capital and no line end at the close.
    platform::replace_file(folder_ / "two.txt",
                           "tests/sounds/tone440.ogg\r\n\nnowhere.ogg\ntests\\sounds\\Tone880.ogg");
    platform::replace_file(folder_ / "one.txt", "tests/sounds/tone880.ogg\n");
    player.set_fade_in(0.5);
    player.set_fade_out(0.5);
  }

  // Of the tone that plays; 0 when it is silent.
  int frequency() {
    // Ten rounds let fades and track changes move on before anything is measured.
    for (int i = 0; i < 10; ++i) {
      music_.AdvanceFades();
      player.update();
    }
    const sounds::Side side = sounds::listen(*mixer_, 4410).left;
    // Rounded to the nearest ten, so a measured 438 counts as 440.
    return side.db < -60 ? 0 : static_cast<int>(std::lround(side.frequency / 10) * 10);
  }
  // Until the tone is another one.
  int next_frequency() {
    const int before = frequency();
    // Silence between two tracks is skipped. The limit makes a list that never changes its tone
    // return the old one instead of hanging.
    for (int i = 0; i < 100; ++i) {
      if (const int now = frequency(); now != before && now != 0) return now;
    }
    return before;
  }

  TemporaryFolder folder_;
  // Each of the three works on the one before it, so they must be declared in this order and go in
  // reverse.
  std::unique_ptr<platform::Mixer> mixer_ = platform::Mixer::open(platform::SoundOutput::memory);
  Plim::MusicInterface music_{mixer_.get()};
  MusicPlayer player{music_};
};

TEST_F(MusicPlayerTest, PlaysItsListAgainAndAgain) {
  player.set_playlist(folder_ / "two.txt", false);
  EXPECT_EQ(frequency(), 440);
  EXPECT_EQ(next_frequency(), 880);
  // The same list under another spelling: the tone must stay at 880 and then come round to 440,
  // not start over.
  player.set_playlist(folder_ / "/Two.txt", true);
  EXPECT_EQ(frequency(), 880);
  EXPECT_EQ(next_frequency(), 440);
}

TEST_F(MusicPlayerTest, GoesOnWithTheTrackThatIsChosen) {
  player.set_playlist(folder_ / "two.txt", false);
  EXPECT_EQ(player.track(), 0);
  // Track 1 cannot be found, so the player moves on to 2. Numbers count from 0, which makes 3 out
  // of range, and asking for it changes nothing.
  player.set_track(1);
  EXPECT_EQ(player.track(), 2) << "the one before it is missing";
  EXPECT_EQ(frequency(), 880);
  player.set_track(3);
  EXPECT_EQ(player.track(), 2) << "there are three";
  EXPECT_EQ(next_frequency(), 440);
  player.stop_current();
  EXPECT_EQ(player.track(), -1);
}

TEST_F(MusicPlayerTest, ChangesItsListAtOnce) {
  player.set_playlist(folder_ / "two.txt", false);
  // Replaces the first list before it was ever updated, so 440 must not be heard.
  player.set_playlist(folder_ / "one.txt", false);
  EXPECT_EQ(frequency(), 880);
  player.stop_current();
  EXPECT_EQ(frequency(), 0);
  // The same list as before, but after a stop it has to start again.
  player.set_playlist(folder_ / "one.txt", false);
  EXPECT_EQ(frequency(), 880);
  player.set_playlist(folder_ / "missing.txt", false);
  EXPECT_EQ(frequency(), 0);
}

TEST(Sounds, PlayByName) {
  const TemporaryFolder folder;
  // Set before the app is made, so that its user data goes into the temporary folder.
  setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
  Plim::PlimAppBase app({});
  // Found in spite of the doubled slash, the backslash and the absent ending. Playing the file
  // twice gives two different ids.
  const int first = play_sound("tests//sounds\\tone440", true);
  const int second = play_sound("tests/sounds/Tone440.OGG", true);
  EXPECT_NE(first, 0);
  EXPECT_NE(second, 0);
  EXPECT_NE(first, second);
  stop_sound(first);
  // Stopping a sound that has already been stopped must do no harm.
  stop_sound(first);

  EXPECT_NE(play_sound("tests/sounds/tone440.mp3"), 0);
  EXPECT_EQ(play_sound(folder / "sound//game/unmade"), 0);
  EXPECT_FALSE(platform::exists(folder / "sound")) << "nothing stands in for it";
  unsetenv("XDG_DATA_HOME");
}

TEST(Sounds, ComeInVariants) {
  const TemporaryFolder folder;
  setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
  Plim::PlimAppBase app({});
  for (const char* name : {"bell_0.ogg", "bell_1.ogg", "bell_3.ogg", "bell.ogg", "door.ogg"})
    platform::copy_file("tests/sounds/tone440.ogg", folder / name, false);
  // Counts how many sounds eight plays newly load, so files loaded by earlier calls do not show.
  const auto loaded = [&](const char* name) {
    const int before = app.Sounds().CountLoadedSounds();
    for (int i = 0; i < 8; ++i) play_random_variant(folder / name);
    return app.Sounds().CountLoadedSounds() - before;
  };
  // Two of the four bell files are loaded, which fits a run of numbers that ends at the gap before
  // bell_3 and leaves the plain bell.ogg aside. The door has no numbered files and falls back to
  // its plain name.
  EXPECT_EQ(loaded("bell"), 2);
  EXPECT_EQ(loaded("door"), 1);
  EXPECT_EQ(loaded("missing"), 0);
  unsetenv("XDG_DATA_HOME");
}

}  // namespace
}  // namespace zarno::vantel
