#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/app/plim_app_base.h"
#include "lib/config/config_files.h"
#include "lib/properties/property_manager.h"
#include "vantel/screens/screen_system.h"

namespace zarno::vantel {

// The program with its configuration and its screens, which go on in steps of one length however fast the
// machine is. A game derives its own from it and owns the screens.
class App : public Plim::PlimAppBase {
 public:
  // The player's configuration lies in the folder of Plim::GetAppDataFolder, the program's in the current
  // one; both are named after `config_name`.
  App(Plim::AppOptions options, std::string config_name);
  ~App() override;

  // First the configuration, then the base's.
  void SetUpApp() override;

  // How long a step of the screens is.
  std::uint64_t step_ms() const { return step_ms_; }

  // Also done at the end.
  void save_user_config() const;

  // Values that the game's data gives, the second those of the player's language. Each goes back to its file
  // when the program has changed it.
  properties::PropertyManager& app_properties() { return app_properties_; }
  properties::PropertyManager& user_properties() { return user_properties_; }

  // None before they are made.
  virtual ScreenSystem* screen_system() = 0;

 protected:
  // Asked after the steps.
  virtual bool should_quit() = 0;
  // Asked when the player closes the window; false keeps it open.
  virtual bool may_close() { return true; }

  void StepUntilUpdate() override;
  bool FilterEvent(const platform::Event& event) override;

 private:
  void run_steps();

  std::string config_name_;
  std::optional<ConfigFiles> config_;
  properties::PropertyManager app_properties_{properties::xml_form};
  properties::PropertyManager user_properties_{properties::xml_form};
  std::uint64_t step_ms_ = 10;
  std::uint32_t last_step_ = 0;
};

}  // namespace zarno::vantel
