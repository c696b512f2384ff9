#pragma once

#include <string>

#include "framework/crash/crash_reporter.h"

namespace Plim {

// Shows the player the report, and sends it if there is a server for it and the player wants to.
void ShowCrashWindow(const CrashNotes& notes, const std::string& report);

}  // namespace Plim
