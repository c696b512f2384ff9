/*
 * Puts the public sound interfaces on top of one shared Mix. The mixer, its voices and its music
 * each hold the Mix by shared_ptr, so it lasts until the last of them is gone. Changes to a Player
 * go through MixedPlayer::locked, because the sound card's thread may be rendering. The count of
 * voices has no lock and is for the game's thread alone.
 */
#include <algorithm>
#include <cmath>

#include "platform/sound.h"
#include "platform/sound/device.h"

namespace platform {
namespace {

constexpr int silence = -10000;

// Turns hundredths of a decibel into a factor: -2000 gives 10^-1, or 0.1. Values above 0 count as
// 0, and -10000 or less gives true silence instead of 0.00001.
float gain(int hundredths_db) {
  return hundredths_db <= silence ? 0 : static_cast<float>(std::pow(10, std::min(hundredths_db, 0) / 2000.0));
}

class MixerVoice : public Voice {
 public:
  // frequency_ is declared before player_, so it is read from the sound before the pointer is
  // moved away.
  MixerVoice(std::shared_ptr<Mix> mix, std::shared_ptr<const SoundData> sound)
      : mix_(std::move(mix)), frequency_(sound->frequency), player_(mix_, read_sound_data(std::move(sound))) {
    ++mix_->voices;
  }
  ~MixerVoice() override { --mix_->voices; }

  void play(bool loop) override {
    // All three steps share one lock, so no rendering falls between them. stop comes first because
    // Player::play returns early on a playing player, and because it hands the old sound's last
    // frame to the tail.
    player_.locked([&](Player& player) {
      player.stop();
      player.seek(0);
      player.play(loop);
    });
  }
  void stop() override {
    player_.locked([](Player& player) { player.stop(); });
  }
  bool playing() const override { return player_.playing(); }
  void set_volume(int hundredths_db) override {
    volume_ = hundredths_db;
    apply_gain();
  }
  void set_pan(int hundredths_db) override {
    pan_ = hundredths_db;
    apply_gain();
  }
  void set_frequency(int hertz) override {
    // 0 brings back the sound's own rate; other values are kept in range, so 50 becomes 100.
    const int frequency = hertz == 0 ? frequency_ : std::clamp(hertz, 100, 100'000);
    player_.locked([&](Player& player) { player.set_frequency(frequency); });
  }

 private:
  // A pan to one side is the other side's loss.
  void apply_gain() {
    // gain never exceeds 1, so a pan only weakens. At 600 the left side gets gain(-600), about
    // 0.5, and the right side gain(600), which is 1.
    const Frame sides{gain(volume_) * gain(-pan_), gain(volume_) * gain(pan_)};
    player_.locked([&](Player& player) { player.set_gain(sides); });
  }

  std::shared_ptr<Mix> mix_;
  int frequency_;
  MixedPlayer player_;
  int volume_ = 0;
  int pan_ = 0;
};

class MixerMusic : public MusicStream {
 public:
  MixerMusic(std::shared_ptr<Mix> mix, std::unique_ptr<FrameReader> reader)
      : player_(std::move(mix), std::move(reader)) {}

  void play(bool loop) override {
    player_.locked([&](Player& player) { player.play(loop); });
  }
  void pause() override {
    // Player::stop leaves the reader and the buffered input where they are, so the next play goes
    // on from there.
    player_.locked([](Player& player) { player.stop(); });
  }
  bool playing() const override { return player_.playing(); }
  void set_volume(double volume) override {
    // Negative volumes become silence; those above 1 amplify.
    const float side = static_cast<float>(std::max(volume, 0.0));
    player_.locked([&](Player& player) { player.set_gain({side, side}); });
  }
  bool seek(std::int64_t position) override {
    // A frame takes two bytes for each channel: in stereo, position 400 is frame 100. A position
    // within a frame goes to that frame's start.
    const std::int64_t frame = position / (2 * player_.reader().channels());
    return player_.locked([&](Player& player) { return player.seek(frame); });
  }
  bool is_module() const override { return player_.reader().is_module(); }
  bool seek_pattern(int order) override {
    return player_.locked([&](Player& player) { return player.seek_pattern(order); });
  }

 private:
  MixedPlayer player_;
};

class TheMixer : public Mixer {
 public:
  explicit TheMixer(SoundOutput output) {
    if (output == SoundOutput::device) device_ = std::make_unique<SoundDevice>(*mix_);
  }

  // Rendering into memory has no device and counts as audible.
  bool audible() const override { return !device_ || device_->audible(); }

  std::unique_ptr<Voice> create_voice(std::shared_ptr<const SoundData> sound) override {
    // SoundDataReader divides by the channel count and a Frame has two sides, so other counts are
    // refused here.
    if (mix_->voices == voice_count || !sound || sound->channels < 1 || sound->channels > 2) return nullptr;
    return std::make_unique<MixerVoice>(mix_, std::move(sound));
  }

  std::unique_ptr<MusicStream> open_music(std::string content, std::string& error) override {
    std::unique_ptr<FrameReader> reader = open_frame_reader(std::move(content), error);
    if (!reader) return nullptr;
    return std::make_unique<MixerMusic>(mix_, std::move(reader));
  }

  std::unique_ptr<MusicStream> open_music(std::shared_ptr<const SoundData> sound) override {
    return std::make_unique<MixerMusic>(mix_, read_sound_data(std::move(sound)));
  }

  void set_master_volume(double volume) override {
    const float side = static_cast<float>(std::clamp(volume, 0.0, 1.0));
    const std::lock_guard lock(mix_->mutex);
    mix_->master.set({side, side});
  }

  void render(std::span<std::int16_t> out) override {
    // With a device its callback does the rendering; a second caller would take frames out of what
    // is heard.
    if (!device_) mix_->render(out);
  }

 private:
  std::shared_ptr<Mix> mix_ = std::make_shared<Mix>();
  // Declared after mix_ so that it is destroyed first: its callback uses the Mix by address and
  // doesn't own it.
  std::unique_ptr<SoundDevice> device_;
};

}  // namespace

std::unique_ptr<Mixer> Mixer::open(SoundOutput output) {
  return std::make_unique<TheMixer>(output);
}

}  // namespace platform
