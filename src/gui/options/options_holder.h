#pragma once

namespace zarno::game::gui {

class ScreenSystem;

// What the player has chosen for the picture and the sound.
class OptionsHolder {
 public:
  // As it is now.
  explicit OptionsHolder(ScreenSystem& screens);

  // Everything is seen and heard at once, and stays for the next start.
  void apply() const;

  bool full_screen;
  bool acceleration_3d;
  bool custom_cursors;
  int sound_volume;  // percent
  int music_volume;

 private:
  ScreenSystem& screens_;
};

}  // namespace zarno::game::gui
