#pragma once

namespace Plim {

// What happens to a widget; all of it but `redraw` is on at first.
namespace widget_flag {
inline constexpr unsigned update = 1;  // it hears Tick and TickFraction
inline constexpr unsigned redraw = 2;  // it is drawn anew after every update
inline constexpr unsigned draw = 4;
inline constexpr unsigned clip = 8;    // nothing of it is drawn outside of its rectangle
inline constexpr unsigned mouse = 16;  // the mouse can hit it
inline constexpr unsigned focus = 32;  // it can have the focus
inline constexpr unsigned usual = update | draw | clip | mouse | focus;
}  // namespace widget_flag

// Switches some of the flags.
struct FlagChange {
  unsigned add = 0;
  unsigned remove = 0;

  unsigned Apply(unsigned flags) const { return (flags | add) & ~remove; }
};

}  // namespace Plim
