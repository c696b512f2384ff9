/*
 * Replaces Xlib's error handler, one for the whole process, with an empty one.
 */
#include "platform/x_errors.h"

#include <X11/Xlib.h>

namespace platform {

void survive_x_errors() {
  XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
}

}  // namespace platform
