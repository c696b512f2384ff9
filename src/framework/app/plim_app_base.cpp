/*
 * Carries the program from construction to its end, apart from the main loop itself.
 * ReadCommandLine, when it is used, comes first: it settles whether this is the only copy and
 * starts a demo before SetUpApp loads the settings and opens the window. CloseApp does its work
 * once, guarded by closed_, and the destructor calls it again for a program that never closed.
 * Questions to the machine, such as message boxes, pass through demo_.Answer as text.
 */
#include "framework/app/plim_app_base.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "framework/crash/crash_reporter.h"
#include "framework/random.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/random.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/text.h"

namespace Plim {

namespace {

std::string SettingsFile(const std::string& registry_key) {
  return registry_key.empty() ? "" : platform::user_config_folder() + "/" + registry_key + "/settings";
}

// A negative id goes back to the caller as it is, with neither gain nor balance set.
int LoadSound(SoundManager& sounds, const SoundResource& sound) {
  const int id = sounds.LoadSoundByName(sound.path);
  if (id < 0) return id;
  sounds.SetIdGain(id, sound.volume);
  // The far side keeps the rest of its loudness, in hundredths of a decibel.
  const double far_side = std::max(1 - std::abs(sound.pan), 1e-5);
  // A pan of 0.5 leaves 0.5 for the far side, and -2000 * log10(0.5) gives 602, about 6 dB; a pan
  // of -0.5 gives -602. At full pan the floor of 1e-5 gives 10000, where the logarithm of 0 would
  // be infinite and couldn't become an int.
  sounds.SetIdBalance(id, static_cast<int>(std::copysign(-2000 * std::log10(far_side), sound.pan)));
  return id;
}

}  // namespace

// Members are made in the order in which the header declares them, whatever the order here. So
// options_ must stay ahead of all that reads it, DataFolder included, and mixer_ ahead of sounds_
// and music_, which get its pointer. That pointer is null when the options want no sound.
PlimAppBase::PlimAppBase(AppOptions options)
    : options_(std::move(options)),
      settings_(SettingsFile(options_.registry_key), demo_),
      start_folder_(platform::program_folder()),
      mixer_(options_.sound ? platform::Mixer::open() : nullptr),
      sounds_(mixer_.get(), DataFolder()),
      music_(mixer_.get(), DataFolder()),
      levels_(sounds_, music_),
      resources_([this](const SoundResource& sound) { return LoadSound(sounds_, sound); }),
      widgets_(cursor_),
      dialogs_(widgets_, *this),
      timing_(platform::machine_ticks()) {
  widgets_.SetSize(options_.width, options_.height);
  gPlimAppBase = this;
}

std::string PlimAppBase::DataFolder() const {
  return platform::user_data_folder() + "/" + options_.company_name + "/" + options_.product_name + "/";
}

PlimAppBase::~PlimAppBase() {
  // Read before the next call sets closed_: a program that is destroyed without having closed, for
  // example after an exception, asks nothing.
  const bool played = closed_ && window_;
  // The derived class is gone by now, so if this call is the one that closes, the OnClosing that
  // runs is the empty one of this class.
  PlimAppBase::CloseApp();
  // By now everything is saved, so the answer may take its time.
  if (played && !session_ended_ && !demo_.IsPlaying()) AskAboutAcceleration();
  gPlimAppBase = nullptr;
}

void PlimAppBase::ReadCommandLine(std::span<const char* const> parameters) {
  for (const std::string_view parameter : parameters) {
    // In "-recnum=3" the sign is at 7, so the name is "-recnum" and the value starts at 8. Without
    // a sign, end is the parameter's length, and the inner min keeps substr from starting beyond
    // it, which would throw.
    const std::size_t end = std::min(parameter.find('='), parameter.size());
    const std::string_view name = parameter.substr(0, end);
    if (!ApplyCommandLineParam(name, parameter.substr(std::min(end + 1, parameter.size()))))
      zarno::throw_runtime_error(GetString("INVALID_COMMANDLINE_PARAM") + std::string(name));
  }
  // Only after all parameters are read, because -screensaver exempts the program from the check,
  // and before StartDemo, which writes files.
  BeTheOnlyCopy();
  StartDemo();
}

bool PlimAppBase::ApplyCommandLineParam(std::string_view name, std::string_view value) {
  if (name == "-screensaver") {
    screen_saver_.emplace();
    platform::create_folders(DataFolder());
    platform::write_messages_to(DataFolder() + "ScrError.txt");
    cursor_.SetCursorNumber(CursorNumber::none);
  } else if (name == "-changedir") {
    start_folder_ = value;
  } else if (name == "-crash") {
    crash_wanted_ = true;
  } else {
    return ApplyDemoParam(name, value);
  }
  return true;
}

// Before any file is touched: they belong to the other copy, if there is one.
void PlimAppBase::BeTheOnlyCopy() {
  // Both ReadCommandLine and SetUpApp come here; once instance_ exists, the second call does
  // nothing.
  if (instance_ || screen_saver_ || !options_.single_instance) return;
  instance_ = std::make_unique<platform::SingleInstance>(options_.product_name);
  if (instance_->is_first()) return;
  instance_->hand_over();
  std::exit(EXIT_SUCCESS);  // without the destructor, which would save
}

void PlimAppBase::SetUpApp() {
  BeTheOnlyCopy();
  LoadSettings();
  // A folder that can't be entered is only logged, and the set-up goes on.
  if (!OverrideChangeDir(start_folder_) && !platform::set_current_folder(start_folder_))
    zarno::log_error("The folder \"" + start_folder_ + "\" can't be entered");
  zarno::game_random().seed(platform::ticks());
  SeedRandom(platform::ticks());
  OpenWindow();
  PrepareForCrash();
}

void PlimAppBase::PrepareForCrash() {
  std::map<std::string, std::string> fields;
  AddCrashReportFields(fields);
  PrepareCrashReport({.product = options_.product_name,
                      .version = options_.product_version,
                      .state = DescribeStateForCrash(),
                      .log_file = zarno::log_file_name(),
                      .demo = demo_.IsRecording() ? demo_file_ : "",
                      .attachment = GetCrashAttachmentPath(),
                      .server = report_server_,
                      .fields = std::move(fields),
                      .strings = shows_crashes_ ? strings_ : std::map<std::string, std::string>()},
                     DataFolder());
}

std::string PlimAppBase::DescribeStateForCrash() const {
  return std::string("Fullscreen: ") + (windowed_ ? "No" : "Yes") + "\n";
}

void PlimAppBase::CloseApp() {
  // Another thread only leaves a request; nothing is stopped, hidden or saved in that call.
  if (std::this_thread::get_id() != main_thread_) {
    close_requested_ = true;
    return;
  }
  // The exchange lets one call through, so OnClosing may itself call CloseApp. Without a window
  // closed_ is still set, but there is nothing to save.
  if (closed_.exchange(true) || !window_) return;
  OnClosing();
  demo_.Finish();
  music_.HaltAllTracks();
  RememberPosition();  // the desktop may have framed the window anew since it was moved
  window_->Native().show(false);
  SaveSettings();
}

std::string PlimAppBase::GetString(const std::string& key, const std::string& default_text) const {
  // A key that is there with an empty text gives that empty text, not the default.
  const auto found = strings_.find(key);
  return found == strings_.end() ? default_text : found->second;
}

void PlimAppBase::SetString(const std::string& key, std::string text) {
  // Has to come first, since the next line moves the text away.
  NameMessageButton(key, text);
  strings_[key] = std::move(text);
}

void PlimAppBase::PlayEffectPanned(int id, int pan) {
  const auto playback = sounds_.CreatePlayback(id);
  if (!playback) return;
  playback->SetBalance(pan);
  playback->Start(false, true);
}

bool PlimAppBase::LaunchUrl(const std::string& address, bool close_afterwards) {
  // Asking again for an address on its way opens nothing, and the new close_afterwards is ignored.
  if (link_.IsOnItsWay(address)) return true;
  if (demo_.Answer([&] { return platform::open_address(address) ? "opened" : ""; }).empty()) {
    OnUrlOpenFailed();
    return false;
  }
  link_.Launch(address, close_afterwards, platform::ticks());
  return true;
}

// Only given_up and arrived have an effect. SetActive passes on whatever the link says at each
// loss of focus, so other values must go by quietly.
void PlimAppBase::EndWebLink(WebLink::End end) {
  if (end == WebLink::End::given_up) OnUrlOpenFailed();
  if (end != WebLink::End::arrived) return;
  OnUrlOpened();
  if (link_.ClosesProgram()) CloseApp();
}

platform::MessageAnswer PlimAppBase::ShowMessageBox(const std::string& text, const std::string& caption,
                                                    platform::MessageButtons buttons) {
  const std::string answer = demo_.Answer(
      [&] { return std::to_string(static_cast<int>(platform::show_message(caption, text, buttons))); });
  // What was released meanwhile went to the box.
  timing_.Restart(platform::machine_ticks());
  widgets_.ClearKeyStates();
  widgets_.DropMouseCapture();
  // An answer that isn't a number counts as 1.
  return static_cast<platform::MessageAnswer>(platform::parse_number<int>(answer).value_or(1));
}

// Dialog 5 reports 2005 for yes and 3005 for its other button. Ids have to stay below 1000, or the
// yes of one dialog would equal the no of another.
void PlimAppBase::OnDialogButtonDown(int dialog_id, int button_id) {
  OnButtonDown((button_id == Dialog::yes_button ? 2000 : 3000) + dialog_id, 1);
}

void PlimAppBase::OnDialogButtonClick(int dialog_id, int button_id) {
  OnButtonClick((button_id == Dialog::yes_button ? 2000 : 3000) + dialog_id);
}

}  // namespace Plim
