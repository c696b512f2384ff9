/*
 * Exchanges text with the clipboard through SDL, whose returned string must be given back with
 * SDL_free.
 */
#include <SDL.h>

#include <memory>

#include "platform/window.h"

namespace platform {

std::string clipboard_text() {
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

bool set_clipboard_text(const std::string& text) {
  return SDL_SetClipboardText(text.c_str()) == 0;
}

}  // namespace platform
