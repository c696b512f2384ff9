#pragma once

#include <memory>

#include "platform/sound.h"

namespace Plim {

// One playback of a loaded sound. It can be started again and again until it is discarded; one that was
// started with `auto_release` is discarded once it has ended. Without a voice it is silent and ends at once.
class SoundInstance {
 public:
  SoundInstance(std::unique_ptr<platform::Voice> voice, int frequency);

  bool Start(bool loop, bool auto_release);
  // Ends automatic release, too, so that the sound can be started again later.
  void Halt();
  // The same for a pause of everything: what released itself still does.
  void HaltKeepingRelease();
  void Discard();

  // Gains: 1 is full volume. Those of the program, the sound and the playback are multiplied.
  void SetEffectsGain(double gain);
  void SetBaseGain(double gain);
  void SetGain(double gain);
  double GetGain() const { return gain_; }
  // Hundredths of a decibel, -10000 (left) to 10000 (right). Those of sound and playback are added.
  void SetBaseBalance(int balance);
  void SetBalance(int balance);
  void ShiftPitch(double semitones);

  bool IsSounding() const;
  // Discards a playback that is to be released and has ended.
  bool IsFinished();

 private:
  void ApplyGain();
  void ApplyBalance();

  std::unique_ptr<platform::Voice> voice_;
  int frequency_;
  double effects_gain_ = 1;
  double base_gain_ = 1;
  double gain_ = 1;
  int base_balance_ = 0;
  int balance_ = 0;
  bool started_ = false;
  bool auto_release_ = false;
  bool released_ = false;
};

}  // namespace Plim
