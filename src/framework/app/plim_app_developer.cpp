// Keys for whoever works on the game. Ctrl+Alt+D turns them on; while a demo plays they are on anyway.

#include <string>

#include "framework/app/plim_app_base.h"
#include "framework/developer/mod_value.h"
#include "framework/developer/picture_reports.h"
#include "framework/developer/section_profiler.h"
#include "platform/clock.h"
#include "platform/keys.h"
#include "platform/text.h"

namespace Plim {

namespace {

namespace key = platform::key;

// Rounds down, so 1023 bytes show as 0 KB. The line break is part of the text, and
// DescribePictures relies on it.
std::string Kilobytes(std::size_t bytes) {
  return FormatWithCommas(bytes / 1024) + " KB\n";
}

}  // namespace

// True keeps the key from going further; several keys here do their work and still return false,
// so the program sees them as well. The held keys are noted before any return, releases included,
// because they have to be right at the moment the developer keys are turned on.
bool PlimAppBase::TakeDeveloperKey(const platform::Event& event) {
  const bool pressed = event.kind == platform::EventKind::key_down;
  if (event.key == key::control) control_held_ = pressed;
  if (event.key == key::alt) alt_held_ = pressed;
  if (event.key == key::shift) shift_held_ = pressed;
  if (!pressed || event.repeat) return false;
  const std::uint32_t now = platform::machine_ticks();
  // Stands before the check of developer_keys_, or the keys could never be turned on.
  if (event.key == 'D' && control_held_ && alt_held_) {
    developer_keys_ = !developer_keys_;
    Beep();
    return true;
  }
  if (!developer_keys_ && !demo_.IsPlaying()) return false;
  switch (event.key) {
    case 'R':
      if (!alt_held_) return false;
      // The beep means that the values were read without trouble.
      if (const auto trouble = ReparseModValues())
        ShowToDeveloper(trouble->title, trouble->text);
      else
        Beep();
      return false;
    case key::f2:
      if (Profiler().IsActive()) {
        // Stopped before the box opens, so the time it stands there isn't measured.
        Profiler().Stop();
        ShowToDeveloper("Perf Results", Profiler().Report());
      } else {
        Profiler().Start();
      }
      return false;
    case key::f3:
      shift_held_ ? overlay_.SwitchMode(now) : overlay_.Toggle(now);
      // The overlay lies over the frame, so what was beneath it has to be painted again.
      widgets_.InvalidateAll();
      return false;
    case key::f8:
      if (shift_held_) {
        ChangeScreenMode(windowed_, !UsesDirect3D());
        // Asks the window anew instead of assuming success: without an accelerated device the
        // frame is drawn in memory, and the message then says OFF.
        ShowToDeveloper("Mode Switch", std::string("3D-Mode: ") + (UsesDirect3D() ? "ON" : "OFF"));
      } else {
        ShowToDeveloper("Video Stats", DescribePictures());
      }
      return true;
    case key::f10:
      if (control_held_)
        playback_.ToggleSlowMotion();
      else if (shift_held_)
        playback_.Continue();
      else
        playback_.Step();
      // Each of the three branches may have changed the speed, so the timing is told here once for
      // all.
      timing_.SetUpdateMultiplier(playback_.Speed());
      return true;
    case key::f11:
      if (shift_held_)
        DumpPictures(DataFolder() + "_dump", window_->ScreenImage());
      else
        SaveScreenshot(window_->ScreenImage(), DataFolder() + "_screenshots");
      // Writing pictures takes time that the updates shouldn't try to catch up on.
      timing_.Restart(platform::machine_ticks());
      return true;
    default:
      return false;
  }
}

std::string PlimAppBase::DescribePictures() {
  const PictureUsage pictures = MeasurePictures();
  // Four bytes a pixel: a texture of 256 by 256 counts as 262144 bytes, shown as 256 KB.
  const std::size_t textures = window_->ScreenImage().CountTexturePixels() * 4;
  // The order matters: PassedDirect3DTest is false when there was no test, so TestResult is only
  // dereferenced when it holds one.
  const char* const ability = !PassedDirect3DTest()                     ? "Unsupported"
                              : window_->TestResult()->warnings.empty() ? "Recommended"
                                                                        : "Supported";
  return std::string("3D-Mode is ") + (UsesDirect3D() ? "On" : "Off") + " (3D is " + ability +
         " on this system)\n\nNum Images: " + std::to_string(pictures.count) +
         "\nNum Sounds: " + std::to_string(sounds_.CountLoadedSounds()) +
         "\nImage Memory: " + Kilobytes(pictures.bytes) + "Texture Memory: " + Kilobytes(textures);
}

// The demo knows nothing of it.
void PlimAppBase::ShowToDeveloper(const std::string& title, const std::string& text) {
  platform::show_message(title, text);
  timing_.Restart(platform::machine_ticks());
}

void PlimAppBase::Beep() {
  if (!mixer_) return;
  auto tone = std::make_shared<platform::SoundData>();
  // A tenth of a second of a square wave with a period of 100 samples; at a frequency of 44100
  // that is 4410 samples and a tone of 441 Hz.
  for (int i = 0; i < tone->frequency / 10; ++i)
    tone->samples.push_back(static_cast<std::int16_t>(i % 100 < 50 ? 3000 : -3000));
  // Kept in a member, because a local voice would be destroyed on return, while the tone had
  // hardly begun.
  beep_ = mixer_->create_voice(tone);
  if (beep_) beep_->play(false);
}

void PlimAppBase::DrawNotes() {
  DDImage& screen = window_->ScreenImage();
  if (overlay_.IsOn()) {
    const std::string remaining = demo_.IsPlaying() ? ClockText(demo_.End() - demo_.Time()) : "";
    overlay_.Draw(screen, platform::machine_ticks(), window_->Native().cursor_position(),
                  platform::to_wide(remaining));
  }
  // Drawn whether the overlay is on or not, and after it, so the question lies on top.
  const std::vector<std::u16string> question = playback_.Question();
  if (!question.empty()) DrawNote(screen, question, screen.PixelWidth() / 2, screen.PixelHeight() / 2);
}

}  // namespace Plim
