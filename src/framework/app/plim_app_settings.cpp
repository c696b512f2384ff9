// What outlives the program: the player's choices in the settings store.

#include <algorithm>
#include <cmath>

#include "framework/app/plim_app_base.h"

namespace Plim {

namespace {

// Rounds, since a level such as 0.29 times 100 comes out just below 29 and would be cut to 28,
// sinking with each save and load.
std::uint32_t Percent(double level) {
  return static_cast<std::uint32_t>(std::lround(level * 100));
}

double Level(std::uint32_t percent) {
  return std::min(percent, 100u) * 0.01;
}

}  // namespace

void PlimAppBase::LoadSettings() {
  const auto number = [&](const char* name) { return settings_.number("", name); };
  const auto flag = [&](const char* name, bool fallback) { return number(name).value_or(fallback) != 0; };

  levels_.SetMusicLevel(Level(number("MusicVolume").value_or(Percent(levels_.GetMusicLevel()))));
  levels_.SetEffectsLevel(Level(number("SfxVolume").value_or(Percent(levels_.GetEffectsLevel()))));
  // Adds to a count, so loading twice would need two pops to undo.
  if (flag("Muted", false)) levels_.PushSilence(Silence::player);
  windowed_ = !flag("ScreenMode", !windowed_);
  const auto x = number("PreferredX");
  const auto y = number("PreferredY");
  // Both halves must be there. A negative coordinate is stored as a large unsigned number and the
  // cast brings it back: -8 is kept as 4294967288.
  if (x && y) position_ = {static_cast<int>(*x), static_cast<int>(*y)};
  cursor_.SetCustomCursorsEnabled(flag("CustomCursors", false));
  vertical_sync_ = flag("WaitForVSync", vertical_sync_);
  // Must be read before the next line sets it for this run. SaveSettings puts it back to 0, so a 1
  // found here means that a run never got that far.
  previous_run_ended_cleanly_ = !flag("InProgress", false);
  if (!screen_saver_) settings_.set("", "InProgress", 1u);
}

void PlimAppBase::SaveSettings() {
  const auto keep = [&](const char* name, std::uint32_t value) { settings_.set("", name, value); };

  keep("MusicVolume", Percent(levels_.GetMusicLevel()));
  keep("SfxVolume", Percent(levels_.GetEffectsLevel()));
  keep("Muted", levels_.IsSilenced(Silence::player));
  keep("ScreenMode", !windowed_);
  if (position_) {
    keep("PreferredX", static_cast<std::uint32_t>(position_->x));
    keep("PreferredY", static_cast<std::uint32_t>(position_->y));
  }
  keep("CustomCursors", cursor_.CustomCursorsEnabled());
  keep("WaitForVSync", vertical_sync_);
  keep("InProgress", 0);
}

}  // namespace Plim
