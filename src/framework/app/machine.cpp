/*
 * Puts questions to the outside through the demo when there is an app, and otherwise asks
 * directly.
 */
#include "framework/app/machine.h"

#include "framework/app/plim_app_base.h"
#include "platform/window.h"

namespace Plim {

std::string AskMachine(const std::function<std::string()>& ask) {
  return gPlimAppBase ? gPlimAppBase->GetDemo().Answer(ask) : ask();
}

std::string GetClipboardText() {
  return AskMachine(platform::clipboard_text);
}

void SetClipboardText(const std::string& text) {
  // Without an app there is no demo, so the text goes straight to the desktop.
  if (!gPlimAppBase || !gPlimAppBase->GetDemo().IsPlaying()) platform::set_clipboard_text(text);
}

}  // namespace Plim
