/*
 * Turns elapsed time into steps of equal length for the screens. The configuration is made first
 * during set-up, then the step length is read from it and the clock started. Events go to the
 * input router as they come, and each step has the router deliver before the screens calculate.
 */
#include "vantel/app/app.h"

#include <algorithm>
#include <utility>

#include "framework/app/app_data_folder.h"
#include "framework/developer/section_profiler.h"
#include "lib/config/config_value.h"
#include "platform/clock.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {
namespace {

const ConfigValueReadOnly<float> step_length("app/@dt", 0.032f);  // seconds

// Who takes crash reports, "host" or "host:port"; empty: nobody.
const ConfigValueReadOnly<std::string> report_server("app/@report_server", "");

// When the program was held up for longer than so many steps, the rest is left out.
constexpr std::uint64_t longest_delay = 4;

}  // namespace

App::App(Plim::AppOptions options, std::string config_name)
    : PlimAppBase(std::move(options)), config_name_(std::move(config_name)) {}

App::~App() {
  save_user_config();
}

// There is nothing to save until SetUpApp has made the configuration.
void App::save_user_config() const {
  if (config_) config_->save_user();
}

void App::SetUpApp() {
  config_.emplace(config_name_, ".", Plim::GetAppDataFolder());
  report_server_ = report_server.value();
  PlimAppBase::SetUpApp();
  // The added 1 keeps the length above zero, since run_steps divides by it. The default of 0.032 s
  // becomes 33 ms.
  step_ms_ = static_cast<std::uint64_t>(std::max(step_length.value(), 0.f) * 1000) + 1;
  last_step_ = platform::ticks();
}

void App::StepUntilUpdate() {
  PlimAppBase::StepUntilUpdate();
  run_steps();
}

void App::run_steps() {
  const std::uint32_t now = platform::ticks();
  // The unsigned difference stays right when the 32-bit tick count wraps round.
  std::uint64_t steps = (now - last_step_) / step_ms_;
  if (steps == 0) return;
  // The remainder is kept: 70 ms make two steps of 33 and leave 4 ms for next time. After 170 ms,
  // which is five steps, four are run and the clock jumps to now.
  last_step_ = steps > longest_delay ? now : last_step_ + static_cast<std::uint32_t>(steps * step_ms_);
  ScreenSystem* const screens = screen_system();
  if (!screens) return;
  follow_skin_files();
  const Plim::ProfiledSection section("Screens");
  for (steps = std::min(steps, longest_delay); steps > 0 && !IsClosed(); --steps) {
    screens->input_router().deliver();
    screens->calculate(static_cast<float>(step_ms_) * 0.001f);
  }
  if (!IsClosed() && should_quit()) CloseApp();
}

bool App::FilterEvent(const platform::Event& event) {
  if (event.kind == platform::EventKind::close_request) return !may_close();
  if (ScreenSystem* const screens = screen_system()) screens->input_router().add(event);
  return false;
}

}  // namespace zarno::vantel
