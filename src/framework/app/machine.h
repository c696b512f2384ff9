#pragma once

#include <functional>
#include <string>

namespace Plim {

// What `ask` gives, such as a random number or a moment's answer of another thread. A demo that is being
// played gives what it was in the recording, without asking. For the main thread, and never while drawing.
std::string AskMachine(const std::function<std::string()>& ask);

// The desktop's clipboard. A played demo doesn't touch it.
std::string GetClipboardText();
void SetClipboardText(const std::string& text);

}  // namespace Plim
