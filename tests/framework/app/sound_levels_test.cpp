/*
 * Checks that silences are counted for each reason separately.
 */
#include "framework/app/sound_levels.h"

#include <gtest/gtest.h>

namespace Plim {
namespace {

TEST(SoundLevels, EverySilenceNeedsItsEnd) {
  SoundManager effects(nullptr, "");
  MusicInterface music(nullptr);
  SoundLevels levels(effects, music);
  // An end without a beginning counts for nothing, so the later push still silences.
  levels.PopSilence(Silence::program);
  levels.PushSilence(Silence::player);
  levels.PushSilence(Silence::program);
  levels.PopSilence(Silence::program);
  levels.PopSilence(Silence::program);
  EXPECT_TRUE(levels.IsSilenced(Silence::player));
  // A level set during silence is kept for afterwards.
  levels.SetMusicLevel(0.5);
  levels.PopSilence(Silence::player);
  EXPECT_FALSE(levels.IsSilenced());
  EXPECT_EQ(levels.GetMusicLevel(), 0.5);
}

}  // namespace
}  // namespace Plim
