/*
 * Turns a key as SDL reports it into one key code. key_code tries three sources and takes the
 * first that fits: the symbol the layout gives, the number pad's moving keys while Num Lock is
 * off, and the key's physical place. Places in unbroken runs are computed, the others are looked
 * up in a table. 0 means that there is no code.
 */
#include "platform/key_codes.h"

#include <algorithm>
#include <iterator>

#include "platform/keys.h"

namespace platform {

namespace {

struct Key {
  SDL_Scancode place;
  int code;
};

// The places that code_of_place can't compute. SDL puts 0 behind 9, on the number pad too, so both
// zeros stand here rather than in the runs that begin with 1. Left and right modifiers share a
// code, as do both Enter keys, so the result doesn't tell them apart.
constexpr Key keys[] = {
    {SDL_SCANCODE_0, '0'},
    {SDL_SCANCODE_BACKSPACE, key::backspace},
    {SDL_SCANCODE_TAB, key::tab},
    {SDL_SCANCODE_RETURN, key::enter},
    {SDL_SCANCODE_KP_ENTER, key::enter},
    {SDL_SCANCODE_LSHIFT, key::shift},
    {SDL_SCANCODE_RSHIFT, key::shift},
    {SDL_SCANCODE_LCTRL, key::control},
    {SDL_SCANCODE_RCTRL, key::control},
    {SDL_SCANCODE_LALT, key::alt},
    {SDL_SCANCODE_RALT, key::alt},
    {SDL_SCANCODE_PAUSE, key::pause},
    {SDL_SCANCODE_CAPSLOCK, key::caps_lock},
    {SDL_SCANCODE_ESCAPE, key::escape},
    {SDL_SCANCODE_SPACE, key::space},
    {SDL_SCANCODE_PAGEUP, key::page_up},
    {SDL_SCANCODE_PAGEDOWN, key::page_down},
    {SDL_SCANCODE_END, key::end},
    {SDL_SCANCODE_HOME, key::home},
    {SDL_SCANCODE_LEFT, key::left},
    {SDL_SCANCODE_UP, key::up},
    {SDL_SCANCODE_RIGHT, key::right},
    {SDL_SCANCODE_DOWN, key::down},
    {SDL_SCANCODE_PRINTSCREEN, key::print_screen},
    {SDL_SCANCODE_INSERT, key::insert},
    {SDL_SCANCODE_DELETE, key::del},
    {SDL_SCANCODE_KP_0, key::numpad_0},
    {SDL_SCANCODE_KP_MULTIPLY, key::multiply},
    {SDL_SCANCODE_KP_PLUS, key::add},
    {SDL_SCANCODE_KP_MINUS, key::subtract},
    {SDL_SCANCODE_KP_PERIOD, key::decimal},
    {SDL_SCANCODE_KP_DIVIDE, key::divide},
    {SDL_SCANCODE_SEMICOLON, key::semicolon},
    {SDL_SCANCODE_EQUALS, key::equals},
    {SDL_SCANCODE_COMMA, key::comma},
    {SDL_SCANCODE_MINUS, key::minus},
    {SDL_SCANCODE_PERIOD, key::period},
    {SDL_SCANCODE_SLASH, key::slash},
    {SDL_SCANCODE_GRAVE, key::backquote},
    {SDL_SCANCODE_LEFTBRACKET, key::left_bracket},
    {SDL_SCANCODE_BACKSLASH, key::backslash},
    {SDL_SCANCODE_RIGHTBRACKET, key::right_bracket},
    {SDL_SCANCODE_APOSTROPHE, key::quote},
};

// What the number pad's keys do while Num Lock is off.
constexpr Key keys_without_num_lock[] = {
    {SDL_SCANCODE_KP_0, key::insert},    {SDL_SCANCODE_KP_1, key::end},  {SDL_SCANCODE_KP_2, key::down},
    {SDL_SCANCODE_KP_3, key::page_down}, {SDL_SCANCODE_KP_4, key::left}, {SDL_SCANCODE_KP_6, key::right},
    {SDL_SCANCODE_KP_7, key::home},      {SDL_SCANCODE_KP_8, key::up},   {SDL_SCANCODE_KP_9, key::page_up},
    {SDL_SCANCODE_KP_PERIOD, key::del},
};

// Searches from the front, so the first entry for a place counts. As 0 means not found, no entry
// may have the code 0.
template <std::size_t count>
int code_in(const Key (&table)[count], SDL_Scancode place) {
  const auto* const found = std::ranges::find(table, place, &Key::place);
  return found == std::end(table) ? 0 : found->code;
}

int code_of_place(SDL_Scancode place) {
  // SDL numbers these places without gaps: C lies two behind A, which gives 'A' + 2, or 'C'. Keys
  // past F12 fit no run and have no entry in the table, so they give 0.
  if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return 'A' + (place - SDL_SCANCODE_A);
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return '1' + (place - SDL_SCANCODE_1);
  if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12) return key::f1 + (place - SDL_SCANCODE_F1);
  // The 5 of the pad lies four behind its 1 and becomes numpad_0 + 1 + 4.
  if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_9)
    return key::numpad_0 + 1 + (place - SDL_SCANCODE_KP_1);
  return code_in(keys, place);
}

}  // namespace

// On a French layout the key at the place of Q reports 'a' and gives 'A'. On a Russian one it
// reports a Cyrillic letter, which is outside the range, so its place gives 'Q'.
int key_code(const SDL_Keysym& key) {
  // Latin letters go by what the layout makes of the key; on other layouts the key's place decides.
  if (key.sym >= 'a' && key.sym <= 'z') return key.sym - 'a' + 'A';
  // Where the upper row yields other signs without Shift, as on a French keyboard, this doesn't
  // apply and the place gives the digit.
  if (key.sym >= '0' && key.sym <= '9') return key.sym;
  // The 5 of the pad has no moving key, so it keeps its number code even while Num Lock is off.
  const int moving = key.mod & KMOD_NUM ? 0 : code_in(keys_without_num_lock, key.scancode);
  return moving ? moving : code_of_place(key.scancode);
}

}  // namespace platform
