/*
 * Plays voices and music into memory and measures frequency and loudness, so that most tests need
 * no sound card. A Mixer hands out voices for decoded SoundData and music for whole files; time
 * passes in it only as listen or render takes frames, 44,100 to the second. That lets a test stop
 * just before or after the end of a sound. Stopped sounds fade, so silence is measured after a
 * first stretch has been thrown away. The last test alone runs on the real output.
 */
#include "platform/sound.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "platform/files.h"
#include "sounds/measure.h"

namespace platform {
namespace {

using sounds::listen;
using sounds::Measured;
using sounds::tone;
using testing::DoubleNear;

// The path is relative, so the tests have to run from the folder that holds "tests". A missing
// file gives an empty text, which then fails to open.
std::string content(const std::string& name) {
  return read_file("tests/sounds/" + name).value_or("");
}

std::shared_ptr<const SoundData> shared(SoundData sound) {
  return std::make_shared<SoundData>(std::move(sound));
}

// Two patterns of 64 rows, 7.68 seconds in all; a square wave begins with the second.
std::string module_file() {
  // A header of 1084 bytes and two patterns of 1024: 64 rows of four channels with four bytes
  // each.
  std::string file(1084 + 2 * 1024, '\0');
  // 16 words are 32 bytes, just the two halves added at the end.
  file[42 + 1] = 16;  // the first sample's length in words
  file[42 + 3] = 64;  // its volume
  file[42 + 7] = 16;  // the length of its loop
  file[950] = 2;      // patterns played,
  file[953] = 1;      // in this order
  file.replace(1080, 4, "M.K.");
  file.replace(1084 + 1024, 3, "\x01\xAC\x10");  // the middle C on the first channel
  // As signed bytes these are 64 and -64: one period of the square wave, 32 samples long.
  return file + std::string(16, '\x40') + std::string(16, '\xC0');
}

TEST(Sound, VoicesArePannedPitchedAndHeardTogether) {
  const auto mixer = Mixer::open(SoundOutput::memory);
  const auto low = mixer->create_voice(shared(tone(400, 44100, 44100)));
  const auto high = mixer->create_voice(shared(tone(1000, 22050, 22050)));
  low->set_pan(-10000);
  low->play(false);
  high->set_pan(10000);
  // Volumes and pans count hundredths of a decibel, so this takes 6 dB from a tone that has -6
  // already.
  high->set_volume(-600);
  // One and a half times the tone's own rate of 22050, which raises 1000 Hz to 1500.
  high->set_frequency(33075);
  high->play(false);
  const Measured both = listen(*mixer, 8820);
  EXPECT_THAT(both.left.frequency, DoubleNear(400, 0.1));
  EXPECT_THAT(both.left.db, DoubleNear(-6, 0.05));
  EXPECT_THAT(both.right.frequency, DoubleNear(1500, 0.1));
  EXPECT_THAT(both.right.db, DoubleNear(-12, 0.05));

  // A pan of 300 to the right makes the left side 3 dB quieter. Half the master volume takes 6.02
  // dB from both: -6 - 3 - 6.02 = -15.02 on the left and -12.02 on the right.
  low->set_pan(300);
  high->stop();
  mixer->set_master_volume(0.5);
  const Measured one = listen(*mixer, 8820);
  EXPECT_THAT(one.left.db, DoubleNear(-15.02, 0.05));
  EXPECT_THAT(one.right.db, DoubleNear(-12.02, 0.05));
}

TEST(Sound, VoicesEndLoopAndRunOut) {
  const auto mixer = Mixer::open(SoundOutput::memory);
  const auto sound = shared(tone(441, 44100, 4400));
  std::vector<std::unique_ptr<Voice>> voices;
  while (auto voice = mixer->create_voice(sound)) voices.push_back(std::move(voice));
  ASSERT_EQ(voices.size(), std::size_t{voice_count});
  const auto& once = voices[0];
  const auto& looped = voices[1];
  once->play(false);
  looped->play(true);
  // 4300 of the 4400 frames leave the voice playing; 200 more carry it past the end.
  listen(*mixer, 4300);
  EXPECT_TRUE(once->playing());
  listen(*mixer, 200);
  EXPECT_FALSE(once->playing());
  // The loop alone is heard for a second, ten times its length, and a gap at the seam would lower
  // the level.
  EXPECT_THAT(listen(*mixer, 44100).left.db, DoubleNear(-6, 0.1));
  EXPECT_TRUE(looped->playing());

  once->play(false);
  EXPECT_TRUE(once->playing());
  // Destroying a voice frees its place, so another can be created although all were taken.
  voices.pop_back();
  EXPECT_TRUE(mixer->create_voice(sound));
  voices.clear();
  listen(*mixer, 2000);
  // -100 is what listen gives for silence.
  EXPECT_EQ(listen(*mixer, 2000).left.db, -100);
}

TEST(Sound, NothingClicksWhenItIsCutOff) {
  const auto mixer = Mixer::open(SoundOutput::memory);
  // A constant level shows every jump; in a tone the wave itself would hide a small one.
  SoundData level{1, 44100, std::vector<std::int16_t>(10000, 20000)};
  const auto voice = mixer->create_voice(shared(std::move(level)));
  voice->play(false);
  std::vector<std::int16_t> out(400);
  mixer->render(out);
  int last = out.back();
  EXPECT_EQ(last, 20000);
  voice->stop();
  mixer->render(out);
  // The samples alternate between left and right, so this follows the right channel, where last
  // came from. Steps of at most 400 spread the fall from 20000 over 50 frames or more.
  for (std::size_t i = 1; i < out.size(); i += 2) {
    EXPECT_LE(std::abs(out[i] - last), 400);
    last = out[i];
  }
}

TEST(Sound, MusicOfEveryKindIsDecoded) {
  const auto mixer = Mixer::open(SoundOutput::memory);
  for (const char* name : {"tone440.ogg", "tone440.mp3"}) {
    std::string error;
    const auto music = mixer->open_music(content(name), error);
    ASSERT_TRUE(music) << name << error;
    music->play(false);
    const Measured heard = listen(*mixer, 11025);
    EXPECT_THAT(heard.left.frequency, DoubleNear(440, 0.5)) << name;
    EXPECT_THAT(heard.right.db, DoubleNear(-6, 0.3)) << name;
    // Together 22,150 frames, just more than the half second that the files last.
    listen(*mixer, 11125);
    EXPECT_FALSE(music->playing()) << name;
  }

  std::string error;
  const auto music = mixer->open_music(module_file(), error);
  ASSERT_TRUE(music) << error;
  music->play(false);
  EXPECT_EQ(listen(*mixer, 22050).left.db, -100);
  EXPECT_TRUE(music->seek_pattern(1));
  // There are two patterns, 0 and 1. The refused jump leaves the music at the second, which is
  // then heard.
  EXPECT_FALSE(music->seek_pattern(2));
  EXPECT_THAT(listen(*mixer, 22050).left.frequency, DoubleNear(8287.0 / 32, 1));
}

TEST(Sound, MusicSeeksLoopsPausesAndChangesVolume) {
  const auto mixer = Mixer::open(SoundOutput::memory);
  std::string error;
  const auto music = mixer->open_music(content("tone440.ogg"), error);
  ASSERT_TRUE(music) << error;
  // The position counts two for each frame, so 2000 of the 22,050 frames are left: it still plays
  // after 1900 and has ended after 200 more. 23000 lies behind the end.
  EXPECT_TRUE(music->seek(2 * 20050));
  EXPECT_FALSE(music->seek(2 * 23000));
  music->play(false);
  listen(*mixer, 1900);
  EXPECT_TRUE(music->playing());
  listen(*mixer, 200);
  EXPECT_FALSE(music->playing());

  music->set_volume(0.25);
  music->play(true);
  // A quarter of the volume is 12.04 dB less. 100,000 frames are more than four rounds, so the
  // loop is measured too.
  EXPECT_THAT(listen(*mixer, 100'000).left.db, DoubleNear(-18.06, 0.3));
  music->pause();
  listen(*mixer, 2000);
  EXPECT_EQ(listen(*mixer, 2000).left.db, -100);
  EXPECT_FALSE(music->playing());
  music->play(true);
  EXPECT_THAT(listen(*mixer, 8000).left.db, DoubleNear(-18.06, 0.3));
}

TEST(Sound, DamagedFilesGiveAnError) {
  const std::string ogg = content("tone440.ogg");
  // The chunk announces 16 bytes, but seven follow.
  const std::string wav("RIFF\0\0\0\0WAVEdata\x10\0\0\0zu kurz", 27);
  const auto mixer = Mixer::open(SoundOutput::memory);
  for (const std::string& damaged :
       {std::string(), std::string(5000, 'x'), ogg.substr(0, 2000), "OggS" + ogg.substr(100), wav}) {
    std::string error;
    EXPECT_FALSE(mixer->open_music(damaged, error));
    EXPECT_NE(error, "");
  }
}

TEST(Sound, WaveChunksOfOddSizeMayBePadded) {
  // A chunk of three bytes. The format wants an even length, but some files leave out the padding,
  // so the reader must find "data" either way.
  const std::string start("RIFF\0\0\0\0WAVELIST\3\0\0\0abc", 23);
  // Two samples, low byte first: 1, and 2 + 256 = 258.
  const std::string data("data\4\0\0\0\1\0\2\1", 12);
  for (const std::string& padding : {std::string(), std::string(1, '\0')}) {
    std::string error;
    const auto sound = decode_sound(start + padding + data, error);
    ASSERT_TRUE(sound) << error;
    EXPECT_THAT(sound->samples, testing::ElementsAre(1, 258));
  }
}

TEST(Sound, EndsInTimeWithoutASoundCard) {
  const auto mixer = Mixer::open();
  const auto voice = mixer->create_voice(shared(tone(440, 44100, 8820)));
  voice->set_volume(-10000);
  const auto start = std::chrono::steady_clock::now();
  voice->play(false);
  while (voice->playing()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // The sound lasts 200 ms. Less than 100 would mean that it was skipped and not played in real
  // time.
  EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(100));
}

}  // namespace
}  // namespace platform
