/*
 * Reads the clipboard through the demo's Answer when there is an app, and drops writes while a
 * demo is playing.
 */
#include "framework/app/clipboard.h"

#include "framework/app/plim_app_base.h"
#include "platform/window.h"

namespace Plim {

std::string GetClipboardText() {
  return gPlimAppBase ? gPlimAppBase->GetDemo().Answer(platform::clipboard_text) : platform::clipboard_text();
}

void SetClipboardText(const std::string& text) {
  if (!gPlimAppBase || !gPlimAppBase->GetDemo().IsPlaying()) platform::set_clipboard_text(text);
}

}  // namespace Plim
