#pragma once

#include <atomic>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <thread>

#include "framework/app/dialog_list.h"
#include "framework/app/frame_timing.h"
#include "framework/app/kept_settings.h"
#include "framework/app/main_window.h"
#include "framework/app/program_texts.h"
#include "framework/app/screen_saver.h"
#include "framework/app/sound_levels.h"
#include "framework/app/web_link.h"
#include "framework/demo/demo.h"
#include "framework/demo/playback.h"
#include "framework/developer/overlay.h"
#include "framework/resource_manager.h"
#include "framework/shared_images.h"
#include "framework/widgets/button_listener.h"
#include "framework/widgets/widget_manager.h"
#include "platform/system.h"

namespace Plim {

struct AppOptions {
  std::string company_name = {};
  std::string product_name = "Product";
  std::string product_version = {};
  std::string window_title = "PlimApp";
  std::string registry_key = {};  // where the settings are kept; empty: nowhere
  int width = 640;
  int height = 480;
  bool sound = true;
  bool single_instance = true;  // a second copy brings the first one forward and ends
  // Updates go with the display's frames, and widgets also move between two updates.
  bool smooth_updates = false;
  bool maximise_box = false;  // to maximise the window means full screen
  // Has the accelerated device tested at every start; it is used from the first one on if it does well.
  bool choose_acceleration = false;
};

// The program as a whole: its window with the widgets in it, its sound, its settings and the main loop, which
// updates the widgets a hundred times a second and draws what has changed. There is one; a game derives its
// own from it. What isn't said to be for any thread is for the main thread.
class PlimAppBase : public ButtonListener, public DialogMaker {
 public:
  explicit PlimAppBase(AppOptions options);
  PlimAppBase(const PlimAppBase&) = delete;
  PlimAppBase& operator=(const PlimAppBase&) = delete;
  ~PlimAppBase() override;

  // "-name" or "-name=value" each, without the program's own name. Throws at one that means nothing. Called
  // before the set-up, and before anything of the player's is read: a demo has files of its own. When another
  // copy of the program runs, that one comes forward and this process ends.
  void ReadCommandLine(std::span<const char* const> parameters);
  // Makes everything ready and opens the window, still hidden. Without a command line it looks for the other
  // copy, too.
  virtual void SetUpApp();
  // Returns when the program has closed.
  void RunApp();
  // Stops the sound, hides the window and saves the settings; the main loop then ends. For any thread.
  virtual void CloseApp();
  bool IsClosed() const { return closed_; }

  const AppOptions& Options() const { return options_; }
  // From the set-up on.
  MainWindow& Window() { return *window_; }
  WidgetManager& Widgets() { return widgets_; }
  Cursor& GetCursor() { return cursor_; }
  DialogList& Dialogs() { return dialogs_; }
  SoundManager& Sounds() { return sounds_; }
  MusicInterface& Music() { return music_; }
  SoundLevels& Levels() { return levels_; }
  ResourceManager& Resources() { return resources_; }
  SharedImages& Images() { return resources_.Files(); }  // for any thread
  KeptSettings& Settings() { return settings_; }
  // See AskMachine.
  Demo& GetDemo() { return demo_; }
  bool PreviousRunEndedCleanly() const { return previous_run_ended_cleanly_; }

  void ChangeScreenMode(bool windowed, bool accelerated);
  // Whether frames in a window wait for the display's refresh; kept with the settings.
  void SetWaitForVSync(bool wait);
  bool WaitsForVSync() const { return vertical_sync_; }
  bool UsesDirect3D() const { return window_ && window_->UsesDirect3D(); }
  // False when there was no test.
  bool PassedDirect3DTest() const;

  void PlayEffect(int id) { PlayEffectPanned(id, 0); }
  void PlayEffectPanned(int id, int pan);

  // Runs the main loop until the dialog has an answer, which is Dialog::unanswered when it went without one.
  int RunUntilAnswered(Dialog& dialog, bool close_afterwards);
  // The program stands still meanwhile.
  platform::MessageAnswer ShowMessageBox(const std::string& text, const std::string& caption,
                                         platform::MessageButtons buttons = platform::MessageButtons::ok);

  // What the program says by itself, in its dialogs and message boxes. The default is for keys without a
  // text.
  std::string GetString(const std::string& key, const std::string& default_text = "") const;
  void SetString(const std::string& key, std::string text);
  const std::map<std::string, std::string>& Strings() const { return strings_; }

  // In the player's browser. False when it can't be opened.
  bool LaunchUrl(const std::string& address, bool close_afterwards);

  // Has a crash report tell what the hooks say now. The program does so every second by itself.
  void PrepareForCrash();

  // What of the loading work is done, 0 to 1.
  double GetLoadingFraction() const;

 protected:
  // One round of the main loop: goes on until an update has run.
  virtual void StepUntilUpdate();
  // Sees what the player does before anybody else; true when it goes no further.
  virtual bool FilterEvent([[maybe_unused]] const platform::Event& event) { return false; }
  // Shows the frame.
  virtual void PresentFrame();
  // "host" or "host:port": where crash reports may be sent. Set before the set-up; empty: nowhere.
  std::string report_server_;
  // In a window, after the end of the program. The report is written in any case.
  bool shows_crashes_ = true;

  // False for a parameter that means nothing.
  virtual bool ApplyCommandLineParam(std::string_view name, std::string_view value);
  // True when the program has found its working folder by itself.
  virtual bool OverrideChangeDir([[maybe_unused]] const std::string& folder) { return false; }
  // Before anything is saved or hidden.
  virtual void OnClosing() {}
  virtual void OnMainLoopExit() {}
  // The browser has come to the front, or hasn't for so long that the player should be told.
  virtual void OnUrlOpened() {}
  virtual void OnUrlOpenFailed() {}
  virtual void OnAppActivated() {}
  virtual void OnAppDeactivated() {}

  // What a crash report tells about the program, in lines. These are asked while all is well, from the set-up
  // on, and must not change anything.
  virtual std::string DescribeStateForCrash() const;
  // For the form in which a report is sent, by their names.
  virtual void AddCrashReportFields([[maybe_unused]] std::map<std::string, std::string>& fields) const {}
  // A file to send in place of the run's recording; empty: none.
  virtual std::string GetCrashAttachmentPath() const { return ""; }

  // Runs on a thread of its own from the start of the main loop on, and tells how far it is.
  virtual void RunLoadingWork() {}
  virtual void OnLoadingDone() {}
  std::atomic<int> loading_items_total_ = 0;
  std::atomic<int> loading_items_done_ = 0;

 private:
  struct Nesting;
  enum class DemoChoice { none, record, play };

  void OnDialogButtonDown(int dialog_id, int button_id) override;
  void OnDialogButtonClick(int dialog_id, int button_id) override;

  void BeTheOnlyCopy();
  void LoadSettings();
  void SaveSettings();
  void OpenWindow();
  void RememberPosition();
  void AskAboutAcceleration();

  // True when an update ran.
  bool UpdateStep();
  bool ProcessFrame();
  bool RunUpdate();
  void AdvanceUpdate();
  void DrawIfDirty();
  // Nobody can see the program, so it rests.
  bool IsHidden();
  bool IsLoading() const { return loading_.valid(); }
  void EndWebLink(WebLink::End end);
  void PaceUpdates();
  void ReportRun(std::uint32_t start) const;

  bool ApplyDemoParam(std::string_view name, std::string_view value);
  void StartDemo();
  void ChooseNumberedDemo();
  // What the person does who watches a demo.
  void HandleWatcher(const platform::Event& event);
  bool PlayFast();
  void ReportDemo();

  void HandleEvent(const platform::Event& event);
  void HandleKeyDown(const platform::Event& event);
  void SetMinimised(bool minimised);
  void SetActive(bool active);

  // True when it goes no further.
  bool TakeDeveloperKey(const platform::Event& event);
  void ShowToDeveloper(const std::string& title, const std::string& text);
  std::string DescribePictures();
  void Beep();
  // What stands over the frame for developers.
  void DrawNotes();

  // Where the program keeps files that it could do without.
  std::string DataFolder() const;

  AppOptions options_;
  Demo demo_;
  Playback playback_{demo_};
  bool playing_fast_ = false;
  bool crash_wanted_ = false;
  DemoChoice demo_choice_ = DemoChoice::none;
  std::string demo_file_ = "plimapp.dmo";
  int demo_number_ = 0;  // 0: the file was named
  KeptSettings settings_;
  std::unique_ptr<platform::SingleInstance> instance_;
  std::optional<ScreenSaver> screen_saver_;
  std::string start_folder_;
  std::map<std::string, std::string> strings_ = DefaultTexts();
  WebLink link_;

  std::unique_ptr<platform::Mixer> mixer_;
  SoundManager sounds_;
  MusicInterface music_;
  SoundLevels levels_;

  Cursor cursor_;
  std::unique_ptr<MainWindow> window_;
  ResourceManager resources_;
  WidgetManager widgets_;
  DialogList dialogs_;

  FrameTiming timing_;
  int step_depth_ = 0;
  std::uint32_t last_present_ = 0;
  std::uint32_t last_look_ = 0;  // for the desktop's screen saver
  bool hidden_ = false;
  struct {
    int waits = 0, updates = 0, frames = 0;
    std::uint32_t drawing = 0, showing = 0;  // milliseconds
  } run_;
  std::future<void> loading_;
  bool loading_done_ = false;

  bool developer_keys_ = false;
  // By the player himself, whatever a demo says.
  bool control_held_ = false;
  bool alt_held_ = false;
  bool shift_held_ = false;
  Overlay overlay_;
  std::unique_ptr<platform::Voice> beep_;

  const std::thread::id main_thread_ = std::this_thread::get_id();
  std::atomic<bool> close_requested_ = false;
  std::atomic<bool> closed_ = false;

  // The player's choices.
  bool windowed_ = true;
  bool vertical_sync_ = false;
  std::optional<platform::Point> position_;
  bool acceleration_changed_ = false;
  bool session_ended_ = false;  // the desktop's: nobody is there to be asked
  bool previous_run_ended_cleanly_ = true;

  bool active_ = true;  // the window has the focus
  bool minimised_ = false;
};

// The one application; none before it is made.
inline PlimAppBase* gPlimAppBase = nullptr;

}  // namespace Plim
