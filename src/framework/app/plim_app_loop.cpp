// The main loop. What the player does comes first, one event a step; then time decides.

#include <cstdio>

#include "framework/app/plim_app_base.h"
#include "framework/developer/section_profiler.h"
#include "lib/exception.h"
#include "platform/clock.h"

namespace Plim {

namespace {

// In milliseconds, like all the times here. A screen on which nothing changes is still presented
// anew once this long has passed.
constexpr std::uint32_t longest_time_between_frames = 1000;
// While the loading needs the machine.
constexpr std::uint32_t shortest_time_between_frames = 50;
// Caps the sleep after a step while loading. A step of 40 ms sleeps for 80, one of 200 for 250
// rather than 400.
constexpr std::uint32_t longest_pause = 250;
constexpr std::uint32_t time_between_looks = 1000;
constexpr int updates_between_crash_notes = 100;

// For trying out the report.
void CrashOnPurpose() noexcept {
  zarno::throw_runtime_error("A crash was asked for");
}

}  // namespace

// While a step runs, also one that waits for an inner one, removed widgets stay.
struct PlimAppBase::Nesting {
  // Only an outermost step finds the count at zero, so widgets removed in an inner step live on
  // while outer calls that may still use them are on the stack. They go when the next outermost
  // step begins.
  explicit Nesting(PlimAppBase& app) : depth(app.step_depth_) {
    if (depth++ == 0) app.widgets_.FlushDeferredDeletes();
  }
  ~Nesting() { --depth; }

  int& depth;
};

void PlimAppBase::RunApp() {
  if (closed_) return;
  loading_ = std::async(std::launch::async, [this] {
    platform::watch_this_thread();
    RunLoadingWork();
  });
  // The work must not outlive the derived application, however the loop ends.
  const struct Wait {
    // RunUpdate may have taken the result already, which leaves the future invalid, and waiting on
    // an invalid one is undefined. As a destructor this also runs when an exception leaves the
    // loop.
    ~Wait() {
      if (work.valid()) work.wait();
    }
    std::future<void>& work;
  } wait{loading_};

  window_->Native().show(true);
  window_->Native().raise();
  widgets_.InvalidateAll();
  timing_.Restart(platform::machine_ticks());
  PrepareForCrash();
  if (crash_wanted_) CrashOnPurpose();
  const std::uint32_t start = platform::machine_ticks();
  while (!closed_) StepUntilUpdate();
  OnMainLoopExit();
  ReportRun(start);
  ReportDemo();
}

void PlimAppBase::ReportRun(std::uint32_t start) const {
  if (!developer_keys_ && !platform::debugger_attached()) return;
  // The frame rate counts only the time spent drawing and presenting, not the waits: 300 frames in
  // 1500 busy ms give 200, however long the run was.
  const std::uint32_t busy = run_.drawing + run_.showing;
  char text[200];
  std::snprintf(text, sizeof text,
                "Seconds       = %g\nSleep Count   = %d\nUpdate Count  = %d\nDraw Count    = %d\n"
                "Draw Time     = %u\nScreen Blt    = %u\nAvg FPS       = %u\n",
                (platform::machine_ticks() - start) * 0.001, run_.waits, run_.updates, run_.frames,
                run_.drawing, run_.showing, busy > 0 ? static_cast<unsigned>(run_.frames) * 1000 / busy : 0);
  platform::debug_output(text);
}

void PlimAppBase::StepUntilUpdate() {
  while (!closed_ && !UpdateStep()) {
  }
}

int PlimAppBase::RunUntilAnswered(Dialog& dialog, bool close_afterwards) {
  // Held for the whole wait, so that no inner step flushes the deferred deletes between the loop
  // and the last look at the dialog. If the program closes first, the result may still be
  // unanswered.
  const Nesting nesting(*this);
  while (!closed_ && dialog.Manager() && dialog.Result() == Dialog::unanswered) UpdateStep();
  if (close_afterwards) dialogs_.CloseDialog(dialog.Id());
  return dialog.Result();
}

// Handles one event at most and returns true only if an update ran, which is what StepUntilUpdate
// waits for.
bool PlimAppBase::UpdateStep() {
  const Nesting nesting(*this);
  if (close_requested_) CloseApp();
  auto live = window_->Native().poll();
  // A key taken here is dropped before the demo is asked for its next event, so the demo never
  // gets to see it.
  if (live && TakeDeveloperKey(*live)) live.reset();
  if (live && demo_.IsPlaying()) HandleWatcher(*live);
  if (const auto event = demo_.NextEvent(live)) {
    if (!FilterEvent(*event)) HandleEvent(*event);
    // Motion comes only when nothing else waits. A quick hand must not hold up the updates.
    if (event->kind != platform::EventKind::mouse_move || demo_.IsPlaying()) return false;
  }
  // Handling the event may have closed the program, hence the second look before a frame is begun.
  return !closed_ && ProcessFrame();
}

bool PlimAppBase::ProcessFrame() {
  if (playback_.IsFast()) return PlayFast();
  // A hidden window neither updates nor draws; it just waits until the next look is due.
  if (IsHidden()) {
    window_->Native().wait(time_between_looks);
    return false;
  }
  const std::uint32_t start = platform::machine_ticks();
  bool updated = false;
  switch (timing_.Next(start)) {
    case FrameTiming::Action::update:
      updated = RunUpdate();
      break;
    case FrameTiming::Action::draw:
      if (options_.smooth_updates && !minimised_) widgets_.TickAllFraction(timing_.UpdatesInFrame());
      DrawIfDirty();
      break;
    case FrameTiming::Action::wait:
      ++run_.waits;
      window_->Native().wait(timing_.TimeToWait());
      // Leaves at once, past the pause for the loading, since this step has rested already.
      return false;
  }
  // The loading gets twice as much time as the rest.
  if (IsLoading()) platform::sleep_ms(std::min(2 * (platform::machine_ticks() - start), longest_pause));
  return updated;
}

bool PlimAppBase::IsHidden() {
  const std::uint32_t now = platform::machine_ticks();
  if (now - last_look_ < time_between_looks) return hidden_;
  last_look_ = now;
  const bool rests = windowed_ && !screen_saver_ && !demo_.IsPlaying();
  // The exchange stores the new answer and yields the old one, so the block runs only on the step
  // from hidden to visible. Timing then starts afresh from now, and the whole window is painted
  // again.
  if (std::exchange(hidden_, rests && !window_->Native().can_be_seen()) && !hidden_) {
    timing_.Restart(now);
    widgets_.InvalidateAll();
  }
  return hidden_;
}

// False when a demo lets none run now.
bool PlimAppBase::RunUpdate() {
  const auto is_ready = [&] {
    return loading_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  };
  // The demo has the last word on when loading counts as done. If it says so before the thread has
  // finished, get() blocks until it has.
  if (loading_.valid() && demo_.IsLoadingDone(is_ready())) {
    // Rethrows here what the loading threw. It also makes the future invalid, so OnLoadingDone is
    // called just once.
    loading_.get();
    loading_done_ = true;
    OnLoadingDone();
  }
  if (!demo_.IsUpdateNext()) return false;
  demo_.BeginUpdate();
  AdvanceUpdate();
  return true;
}

void PlimAppBase::AdvanceUpdate() {
  const ProfiledSection section("Update");
  if (instance_ && instance_->was_asked()) window_->Native().raise();
  // Widgets stand still while minimised, but fades, the image purge, the counter and the web link
  // go on.
  if (!minimised_) widgets_.TickAll();
  music_.AdvanceFades();
  Images().PurgeStale();
  ++run_.updates;
  EndWebLink(link_.NoticeTime(platform::ticks(), active_));
  if (demo_.Time() % updates_between_crash_notes == 0) PrepareForCrash();
}

void PlimAppBase::DrawIfDirty() {
  if (minimised_) return;
  const ProfiledSection section("Draw frame");
  const std::uint32_t now = platform::machine_ticks();
  if (IsLoading() && now - last_present_ < shortest_time_between_frames) return;
  if (window_->IsLost()) {
    // Without a recovered surface there is nothing to paint on; a later draw tries again. After a
    // recovery its old contents don't count, so everything is marked dirty.
    if (!window_->Recover(now)) return;
    widgets_.InvalidateAll();
  }
  const bool drawn = widgets_.PaintDirty(window_->ScreenImage(), !UsesDirect3D());
  if (drawn || now - last_present_ >= longest_time_between_frames) {
    last_present_ = now;
    DrawNotes();
    // Parts the two sums of the report: painting and notes before this moment, presenting after
    // it.
    const std::uint32_t drawn_at = platform::machine_ticks();
    PresentFrame();
    ++run_.frames;
    run_.drawing += drawn_at - now;
    run_.showing += platform::machine_ticks() - drawn_at;
  }
}

void PlimAppBase::PresentFrame() {
  const ProfiledSection section("Show frame");
  window_->Present();
}

double PlimAppBase::GetLoadingFraction() const {
  // Once loading is done the item counts no longer matter. Before that, 30 of 40 give 0.75, 50 of
  // 40 are held at 1, and a total of zero gives 0 instead of a division.
  if (loading_done_) return 1;
  if (loading_items_total_ == 0) return 0;
  return std::min(static_cast<double>(loading_items_done_) / loading_items_total_, 1.0);
}

}  // namespace Plim
