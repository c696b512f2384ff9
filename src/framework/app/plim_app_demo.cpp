// Runs that are written down and repeated.

#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>

#include "framework/app/app_data_folder.h"
#include "framework/app/plim_app_base.h"
#include "framework/demo/packed_folder.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr char base_name[] = "plimapp";
constexpr int demos_kept = 5;
constexpr std::uint32_t time_between_fast_frames = 1000;

}  // namespace

// Parameters work in their order, the later one winning: "-recnum=3 -demofile=a.dmo" still
// records, but into a.dmo, as the number is reset. A -demofile alone starts nothing, because it
// makes no choice between recording and playing. A missing or unreadable number counts as 0, which
// becomes demos_kept for -recnum and 1, the latest demo, for -playnum.
bool PlimAppBase::ApplyDemoParam(std::string_view name, std::string_view value) {
  const int number = platform::parse_number<int>(value).value_or(0);
  if (name == "-play") {
    demo_choice_ = DemoChoice::play;
  } else if (name == "-record") {
    demo_choice_ = DemoChoice::record;
  } else if (name == "-demofile") {
    demo_file_ = value;
    demo_number_ = 0;
  } else if (name == "-recnum") {
    demo_number_ = number > 0 ? number : demos_kept;
    demo_choice_ = DemoChoice::record;
  } else if (name == "-playnum") {
    demo_number_ = std::max(number, 1);
    demo_choice_ = DemoChoice::play;
  } else {
    return false;
  }
  return true;
}

// The number of demos to keep, or how many back the one to play lies, becomes a file.
void PlimAppBase::ChooseNumberedDemo() {
  const std::string base = DataFolder() + base_name;
  const int latest = FindLatestDemo(base);
  const bool recording = demo_choice_ == DemoChoice::record;
  if (recording) DeleteOldestDemo(base, static_cast<std::size_t>(demo_number_));
  // With 7 as the latest, a recording becomes number 8, while -playnum=1 plays 7 and -playnum=3
  // plays 5.
  demo_file_ = base + std::to_string(recording ? latest + 1 : latest + 1 - demo_number_) + ".dmo";
}

void PlimAppBase::StartDemo() {
  if (demo_choice_ == DemoChoice::none) return;
  if (demo_number_ > 0) ChooseNumberedDemo();
  if (!demo_file_.starts_with('/')) demo_file_ = DataFolder() + demo_file_;
  if (demo_choice_ == DemoChoice::record) {
    platform::create_folders(DataFolder());
    demo_.Record(demo_file_, options_.product_version);
    // Has to be the first answer of a recording, since playing takes it first, too. Answers carry
    // no name, so only their order ties them to the questions.
    demo_.Answer([] { return PackFolder(GetAppDataFolder()); });
    return;
  }
  demo_.Play(demo_file_, options_.product_version);
  playback_.jump_time = settings_.Store().text("", "DemoJumpTime").value_or("");
  // Taken even when there is no data folder to replace; otherwise the next question would get this
  // answer.
  const std::string files = demo_.Answer({});
  if (GetAppDataFolder().empty()) return;
  const std::string folder = demo_file_ + ".files/";
  UnpackFolder(files, folder);
  // From here on the program works on the unpacked copy beside the demo, and the player's own
  // files stay as they are.
  UseAppDataFolder(folder);
}

void PlimAppBase::HandleWatcher(const platform::Event& event) {
  switch (event.kind) {
    case platform::EventKind::close_request:
    case platform::EventKind::quit_request:
      CloseApp();
      break;
    case platform::EventKind::character: {
      const bool was_silent = playback_.IsSilent();
      playback_.TakeLetter(event.unit);
      // Silence is pushed or popped only when the state has changed, so that the two stay paired.
      if (playback_.IsSilent() != was_silent)
        was_silent ? levels_.PopSilence(Silence::program) : levels_.PushSilence(Silence::program);
      timing_.SetUpdateMultiplier(playback_.Speed());
      widgets_.InvalidateAll();  // a question may have gone
      DrawIfDirty();
      if (settings_.Store().text("", "DemoJumpTime").value_or("") != playback_.jump_time)
        settings_.Store().set("", "DemoJumpTime", playback_.jump_time);
      break;
    }
    case platform::EventKind::maximised:
    case platform::EventKind::resized:
    case platform::EventKind::exposed:
    case platform::EventKind::display_changed:
      // The frame is shown again without telling the widgets, whose input belongs to the demo.
      PresentFrame();
      break;
    default:
      break;
  }
}

// Updates without waiting for the clock. Now and then the player sees how far it is.
bool PlimAppBase::PlayFast() {
  // A single step runs one update and shows it at once. With smooth updates, widgets also move
  // between updates, so they are given that whole stretch in one go.
  if (playback_.IsStep() && !playing_fast_) {
    const bool updated = RunUpdate();
    if (updated && options_.smooth_updates) widgets_.TickAllFraction(1);
    if (updated) DrawIfDirty();
    return updated;
  }
  // The exchange is false only in the first fast round, so silence is pushed once for the whole
  // stretch.
  if (!std::exchange(playing_fast_, true)) levels_.PushSilence(Silence::program);
  const bool updated = RunUpdate();
  // Asked after the update, which may have been the last fast one. Playbacks are halted before the
  // silence is lifted, or sounds started on the way would suddenly be heard. The clock starts
  // afresh, as the updates didn't follow it.
  if (!playback_.IsFast()) {
    playing_fast_ = false;
    sounds_.HaltAllPlaybacks();
    levels_.PopSilence(Silence::program);
    timing_.Restart(platform::machine_ticks());
  }
  if (!playing_fast_ || platform::machine_ticks() - last_present_ >= time_between_fast_frames) DrawIfDirty();
  return updated;
}

// Two runs that did the same end with the same words.
void PlimAppBase::ReportDemo() {
  if (demo_choice_ == DemoChoice::none) return;
  // Painted in memory and in full, so the sum doesn't depend on the device or on what was dirty.
  MemoryImage frame(widgets_.Width(), widgets_.Height());
  widgets_.InvalidateAll();
  widgets_.PaintDirty(frame, false);
  // The factor 31 makes the order count: pixels 1 and 2 give 33, but 2 and 1 give 63. The top byte
  // is left out, and overflow simply wraps, as unsigned arithmetic does.
  std::uint32_t sum = 0;
  const std::uint32_t* const pixels = frame.PixelBits();
  const std::ptrdiff_t count = static_cast<std::ptrdiff_t>(frame.PixelWidth()) * frame.PixelHeight();
  for (const std::uint32_t* pixel = pixels; pixel != pixels + count; ++pixel)
    sum = sum * 31 + (*pixel & 0xFFFFFF);
  std::printf("The demo ended after %d updates with the frame %08x.\n", demo_.Time(), sum);
  std::fflush(stdout);
}

}  // namespace Plim
