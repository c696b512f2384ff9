/*
 * Controls one voice of the mixer and maps gains, balance and pitch to the voice's units. The
 * setters store their factor and then apply the combined value. Once Discard has dropped the
 * voice, the other calls leave the sound silent.
 */
#include "framework/sound/sound_instance.h"

#include <algorithm>
#include <cmath>

namespace Plim {

SoundInstance::SoundInstance(std::unique_ptr<platform::Voice> voice, int frequency)
    : voice_(std::move(voice)), frequency_(frequency) {}

bool SoundInstance::Start(bool loop, bool auto_release) {
  // Set even without a voice, so that IsFinished can release a silent playback at once.
  started_ = true;
  auto_release_ = auto_release;
  if (!voice_) return false;
  voice_->play(loop);
  return true;
}

void SoundInstance::Halt() {
  HaltKeepingRelease();
  // IsFinished would otherwise discard the stopped voice.
  auto_release_ = false;
}

void SoundInstance::HaltKeepingRelease() {
  if (voice_) voice_->stop();
}

void SoundInstance::Discard() {
  voice_.reset();
  released_ = true;
}

void SoundInstance::SetEffectsGain(double gain) {
  effects_gain_ = gain;
  ApplyGain();
}

void SoundInstance::SetBaseGain(double gain) {
  base_gain_ = gain;
  ApplyGain();
}

void SoundInstance::SetGain(double gain) {
  gain_ = gain;
  ApplyGain();
}

void SoundInstance::SetBaseBalance(int balance) {
  base_balance_ = balance;
  ApplyBalance();
}

void SoundInstance::SetBalance(int balance) {
  balance_ = balance;
  ApplyBalance();
}

void SoundInstance::ShiftPitch(double semitones) {
  // Reckoned from the sound's own frequency, so shifts don't add up: 12 semitones make 44100 of
  // 22050.
  const double frequency = std::pow(2, semitones / 12) * frequency_;
  if (voice_) voice_->set_frequency(static_cast<int>(std::clamp(frequency, 100.0, 100'000.0)));
}

bool SoundInstance::IsSounding() const {
  return voice_ && voice_->playing();
}

bool SoundInstance::IsFinished() {
  if (auto_release_ && started_ && !IsSounding()) Discard();
  return released_;
}

// Half the gain is to sound half as loud.
void SoundInstance::ApplyGain() {
  if (!voice_) return;
  const double gain = std::max(effects_gain_ * gain_ * base_gain_, 0.0);
  // Gain 1 gives 0 and gain 0.5 gives -605. Below about 0.043 the result falls under -2000 and
  // becomes full silence.
  const int volume = static_cast<int>((std::log10(9 * gain + 1) - 1) * 2333);
  voice_->set_volume(volume < -2000 ? -10'000 : std::min(volume, 0));
}

void SoundInstance::ApplyBalance() {
  if (voice_) voice_->set_pan(std::clamp(base_balance_ + balance_, -10'000, 10'000));
}

}  // namespace Plim
