#pragma once

#include <optional>

#include "platform/window.h"

namespace Plim {

// A program that runs as a screen saver ends as soon as somebody is there.
class ScreenSaver {
 public:
  // Whether the event shows that. A nudge of the mouse does not.
  bool IsEndedBy(const platform::Event& event);

 private:
  std::optional<platform::Point> pointer_;
  int moves_ = 0;
};

}  // namespace Plim
