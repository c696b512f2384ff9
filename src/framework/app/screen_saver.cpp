#include "framework/app/screen_saver.h"

namespace Plim {

bool ScreenSaver::IsEndedBy(const platform::Event& event) {
  switch (event.kind) {
    case platform::EventKind::key_down:
    case platform::EventKind::mouse_down:
    case platform::EventKind::focus_lost:
      return true;
    case platform::EventKind::mouse_move:
      // The first move only tells where the pointer was.
      if (pointer_ && (pointer_->x != event.x || pointer_->y != event.y)) ++moves_;
      pointer_ = {event.x, event.y};
      return moves_ > 3;
    default:
      return false;
  }
}

}  // namespace Plim
