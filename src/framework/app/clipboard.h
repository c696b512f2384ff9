#pragma once

#include <string>

namespace Plim {

// The desktop's clipboard, as far as the program that plays a demo may touch it: it finds there what was in
// the recording.
std::string GetClipboardText();
void SetClipboardText(const std::string& text);

}  // namespace Plim
