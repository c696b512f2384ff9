#include "platform/key_codes.h"

#include "platform/keys.h"

namespace platform {

namespace {

int code_of_place(SDL_Scancode place) {
  if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return 'A' + (place - SDL_SCANCODE_A);
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return '1' + (place - SDL_SCANCODE_1);
  if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12) return key::f1 + (place - SDL_SCANCODE_F1);
  if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_9)
    return key::numpad_0 + 1 + (place - SDL_SCANCODE_KP_1);
  switch (place) {
    case SDL_SCANCODE_0:
      return '0';
    case SDL_SCANCODE_BACKSPACE:
      return key::backspace;
    case SDL_SCANCODE_TAB:
      return key::tab;
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER:
      return key::enter;
    case SDL_SCANCODE_LSHIFT:
    case SDL_SCANCODE_RSHIFT:
      return key::shift;
    case SDL_SCANCODE_LCTRL:
    case SDL_SCANCODE_RCTRL:
      return key::control;
    case SDL_SCANCODE_LALT:
    case SDL_SCANCODE_RALT:
      return key::alt;
    case SDL_SCANCODE_PAUSE:
      return key::pause;
    case SDL_SCANCODE_CAPSLOCK:
      return key::caps_lock;
    case SDL_SCANCODE_ESCAPE:
      return key::escape;
    case SDL_SCANCODE_SPACE:
      return key::space;
    case SDL_SCANCODE_PAGEUP:
      return key::page_up;
    case SDL_SCANCODE_PAGEDOWN:
      return key::page_down;
    case SDL_SCANCODE_END:
      return key::end;
    case SDL_SCANCODE_HOME:
      return key::home;
    case SDL_SCANCODE_LEFT:
      return key::left;
    case SDL_SCANCODE_UP:
      return key::up;
    case SDL_SCANCODE_RIGHT:
      return key::right;
    case SDL_SCANCODE_DOWN:
      return key::down;
    case SDL_SCANCODE_PRINTSCREEN:
      return key::print_screen;
    case SDL_SCANCODE_INSERT:
      return key::insert;
    case SDL_SCANCODE_DELETE:
      return key::del;
    case SDL_SCANCODE_KP_0:
      return key::numpad_0;
    case SDL_SCANCODE_KP_MULTIPLY:
      return key::multiply;
    case SDL_SCANCODE_KP_PLUS:
      return key::add;
    case SDL_SCANCODE_KP_MINUS:
      return key::subtract;
    case SDL_SCANCODE_KP_PERIOD:
      return key::decimal;
    case SDL_SCANCODE_KP_DIVIDE:
      return key::divide;
    case SDL_SCANCODE_SEMICOLON:
      return key::semicolon;
    case SDL_SCANCODE_EQUALS:
      return key::equals;
    case SDL_SCANCODE_COMMA:
      return key::comma;
    case SDL_SCANCODE_MINUS:
      return key::minus;
    case SDL_SCANCODE_PERIOD:
      return key::period;
    case SDL_SCANCODE_SLASH:
      return key::slash;
    case SDL_SCANCODE_GRAVE:
      return key::backquote;
    case SDL_SCANCODE_LEFTBRACKET:
      return key::left_bracket;
    case SDL_SCANCODE_BACKSLASH:
      return key::backslash;
    case SDL_SCANCODE_RIGHTBRACKET:
      return key::right_bracket;
    case SDL_SCANCODE_APOSTROPHE:
      return key::quote;
    default:
      return 0;
  }
}

// What the number pad's keys do while Num Lock is off.
SDL_Scancode without_num_lock(SDL_Scancode place) {
  switch (place) {
    case SDL_SCANCODE_KP_0:
      return SDL_SCANCODE_INSERT;
    case SDL_SCANCODE_KP_1:
      return SDL_SCANCODE_END;
    case SDL_SCANCODE_KP_2:
      return SDL_SCANCODE_DOWN;
    case SDL_SCANCODE_KP_3:
      return SDL_SCANCODE_PAGEDOWN;
    case SDL_SCANCODE_KP_4:
      return SDL_SCANCODE_LEFT;
    case SDL_SCANCODE_KP_6:
      return SDL_SCANCODE_RIGHT;
    case SDL_SCANCODE_KP_7:
      return SDL_SCANCODE_HOME;
    case SDL_SCANCODE_KP_8:
      return SDL_SCANCODE_UP;
    case SDL_SCANCODE_KP_9:
      return SDL_SCANCODE_PAGEUP;
    case SDL_SCANCODE_KP_PERIOD:
      return SDL_SCANCODE_DELETE;
    default:
      return place;
  }
}

}  // namespace

int key_code(const SDL_Keysym& key) {
  // Latin letters go by what the layout makes of the key; on other layouts the key's place decides.
  if (key.sym >= 'a' && key.sym <= 'z') return key.sym - 'a' + 'A';
  if (key.sym >= '0' && key.sym <= '9') return key.sym;
  return code_of_place(key.mod & KMOD_NUM ? key.scancode : without_num_lock(key.scancode));
}

}  // namespace platform
