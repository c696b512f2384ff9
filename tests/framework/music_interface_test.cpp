/*
 * Fades, halts, holds and joins music tracks on a mixer that plays into memory, then measures the
 * level and pitch of what comes out. Time passes as frames are pulled with listen, and fades move
 * in AdvanceFades, so the tests drive both by hand.
 */
#include "framework/sound/music_interface.h"

#include <gmock/gmock.h>

#include "sounds/measure.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

using sounds::listen;
using testing::DoubleNear;

class MusicTest : public testing::Test {
 protected:
  MusicTest() { EXPECT_TRUE(music_.OpenTrack(1, "tests/sounds/TONE440.OGG")); }

  // Loudness below that of the recording, after some updates of 10 ms.
  double Loudness(int updates) {
    for (int i = 0; i < updates; ++i) {
      music_.AdvanceFades();
      listen(*mixer_, 441);
    }
    // Measures 200 ms without advancing the fades, so the level stands still meanwhile. The added
    // 6 dB bring the tone at full volume to 0.
    return listen(*mixer_, 8820).left.db + 6;
  }

  // Must stand before music_, which is built with its pointer and destroyed first.
  std::unique_ptr<platform::Mixer> mixer_ = platform::Mixer::open(platform::SoundOutput::memory);
  MusicInterface music_{mixer_.get()};
};

TEST_F(MusicTest, FadesAdvanceWithTheUpdates) {
  // Each update adds 0.01: ten reach 0.1, which is -20 dB, and fifty reach 0.5, or -6.02 dB. From
  // 1 on the level stays.
  music_.FadeTrackUp(1, 0, 0.01, false);
  EXPECT_THAT(Loudness(10), DoubleNear(-20, 0.3));
  EXPECT_THAT(Loudness(40), DoubleNear(-6.02, 0.3));
  EXPECT_THAT(Loudness(50), DoubleNear(0, 0.3));
  EXPECT_THAT(Loudness(50), DoubleNear(0, 0.3));
  music_.SetMusicMasterLevel(0.5);
  EXPECT_THAT(Loudness(0), DoubleNear(-6.02, 0.3));

  music_.FadeTrackDown(1, true, 0.02);
  EXPECT_THAT(Loudness(25), DoubleNear(-12.04, 0.3));
  EXPECT_TRUE(music_.IsTrackRunning(1));
  // With the 25 before, 51 steps of 0.02 pass the whole way from 1 to 0, and the track stops.
  Loudness(26);
  EXPECT_FALSE(music_.IsTrackRunning(1));
}

TEST_F(MusicTest, AHaltEndsTheFade) {
  music_.FadeTrackUp(1, 0, 0.1, false);
  Loudness(5);
  music_.HaltTrack(1);
  Loudness(5);
  music_.FadeTrackUp(1, 0, 0.1, false);
  EXPECT_THAT(Loudness(1), DoubleNear(-20, 0.3));
}

TEST_F(MusicTest, OnlyHeldTracksContinue) {
  EXPECT_TRUE(music_.OpenTrack(2, "tests/sounds/tone880.ogg"));
  // Succeeds but keeps the first recording, as the 440 Hz measured below show.
  EXPECT_TRUE(music_.OpenTrack(1, "tests/sounds/tone880.ogg"));
  EXPECT_FALSE(music_.OpenTrack(3, "tests/sounds/missing.ogg"));
  EXPECT_FALSE(music_.OpenTrack(3, "tests/sounds/measure.h"));
  music_.SetTrackCeiling(1, 0.5);
  music_.StartTrack(1, 0, false);
  music_.StartTrack(2, 0, false);
  music_.HaltTrack(2);
  music_.HoldAllTracks();
  EXPECT_FALSE(music_.IsTrackRunning(1));
  music_.ContinueAllTracks();
  EXPECT_TRUE(music_.IsTrackRunning(1));
  EXPECT_FALSE(music_.IsTrackRunning(2));
  EXPECT_THAT(Loudness(0), DoubleNear(-6.02, 0.3));
  EXPECT_THAT(listen(*mixer_, 8820).left.frequency, DoubleNear(440, 0.5));

  music_.HoldTrack(1);
  music_.FadeTrackDown(1, true, 1);
  music_.AdvanceFades();
  music_.ContinueAllTracks();
  EXPECT_FALSE(music_.IsTrackRunning(1)) << "it was told to stop";
}

TEST_F(MusicTest, OnlyWhatFollowsTheBeginningIsRepeated) {
  const TemporaryFolder folder;
  MusicInterface music(mixer_.get(), folder.path());
  EXPECT_FALSE(music.OpenJoinedTrack(1, "tests/sounds/tone440", "tests/sounds/missing"));
  EXPECT_TRUE(music.OpenJoinedTrack(1, "tests/sounds/tone440", "tests/sounds/tone880"));
  EXPECT_TRUE(music.OpenSampleTrack(2, "tests/sounds/tone440"));
  music.StartTrack(1, 0, false);
  for (const double frequency : {440.0, 880.0, 880.0, 880.0}) {
    EXPECT_THAT(listen(*mixer_, 20000).left.frequency, DoubleNear(frequency, 2));
    // Completes a turn of 22050 frames, the half second one tone lasts, so that the next turn
    // measures the next pass.
    listen(*mixer_, 2050);
  }
}

TEST_F(MusicTest, ATrackStartsAtItsOffsetAndEnds) {
  // Two units of the offset make one frame, so about 2000 of the tone's frames remain. Restarted
  // by ContinueTrack, it would outlast the 200 frames that follow.
  music_.StartTrack(1, 2 * 20050, true);
  listen(*mixer_, 1900);
  music_.HoldTrack(1);
  music_.ContinueTrack(1);
  EXPECT_TRUE(music_.IsTrackRunning(1));
  listen(*mixer_, 200);
  EXPECT_FALSE(music_.IsTrackRunning(1));
  music_.CloseTrack(1);
  music_.StartTrack(1, 0, false);
  EXPECT_FALSE(music_.IsTrackRunning(1));
}

}  // namespace
}  // namespace Plim
