/*
 * Asks the X server directly, over the display and window that SDL already uses. Both entry points
 * get these from SDL first and give up, doing nothing or answering false, when SDL runs on another
 * window system.
 */
#include "platform/x_desktop.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xatom.h>
#include <X11/extensions/scrnsaver.h>

#include <memory>
#include <optional>

namespace platform {

namespace {

struct XWindow {
  Display* display;
  Window window;
};

std::optional<XWindow> x_window(SDL_Window* window) {
  SDL_SysWMinfo info;
  // SDL reads the version before it fills in the rest, so this has to come before the query.
  SDL_VERSION(&info.version)
  if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return std::nullopt;
  return XWindow{info.info.x11.display, info.info.x11.window};
}

bool has_window_manager(Display* display) {
  const Atom check = XInternAtom(display, "_NET_SUPPORTING_WM_CHECK", False);
  Atom type = 0;
  int format = 0;
  unsigned long count = 0, left = 0;
  unsigned char* value = nullptr;
  // One item is enough to know that a manager has announced itself on the root window. Without the
  // property the count is 0.
  XGetWindowProperty(display, DefaultRootWindow(display), check, 0, 1, False, XA_WINDOW, &type, &format,
                     &count, &left, &value);
  if (value) XFree(value);
  return count > 0;
}

}  // namespace

void place_without_window_manager(SDL_Window* window) {
  const auto x = x_window(window);
  if (!x || has_window_manager(x->display)) return;
  SDL_Rect place;
  SDL_GetWindowPosition(window, &place.x, &place.y);
  SDL_GetWindowSize(window, &place.w, &place.h);
  XMoveResizeWindow(x->display, x->window, place.x, place.y, static_cast<unsigned>(place.w),
                    static_cast<unsigned>(place.h));
  // Xlib collects its requests, so without the flush the move could wait for later traffic.
  XFlush(x->display);
}

bool screen_saver_runs(SDL_Window* window) {
  const auto x = x_window(window);
  int event = 0, error = 0;
  if (!x || !XScreenSaverQueryExtension(x->display, &event, &error)) return false;
  const std::unique_ptr<XScreenSaverInfo, int (*)(void*)> info(XScreenSaverAllocInfo(), XFree);
  // The allocation may have given null, hence the test before the query writes into it.
  return info && XScreenSaverQueryInfo(x->display, DefaultRootWindow(x->display), info.get()) &&
         info->state == ScreenSaverOn;
}

}  // namespace platform
