/*
 * Translates between the platform's events and the entries of a demo. In a recording, Simplify
 * first cuts an event down to what the file can hold, and Write then puts each resulting event
 * into the buffer; in a played demo, Read builds the event from the command and the bits behind
 * it. Mouse positions are mostly written as differences, and repeated keys aren't marked in the
 * file. Both are worked out from `mouse_` and `keys_`, which therefore have to change in the same
 * order in both runs.
 */
#include "framework/demo/demo_input.h"

#include <algorithm>
#include <cstdlib>

namespace Plim {

namespace {

using platform::Event;
using platform::EventKind;
using platform::MouseButton;

// As far as the numbers of a demo reach.
constexpr int farthest = 2047;
// With a sign, 6 bits reach from -32 to 31 and 12 bits from -2048 to 2047. Leaving out the lowest
// number lets one limit serve both directions.
constexpr int near = 31;

// Chosen to fit three bits with a sign, -4 to 3: negative is the right button, 3 the middle one,
// and a size of 2 a double click.
int ButtonNumber(const Event& event) {
  switch (event.button) {
    case MouseButton::right:
      return event.double_click ? -2 : -1;
    case MouseButton::middle:
      return 3;
    case MouseButton::left:
      break;
  }
  return event.double_click ? 2 : 1;
}

}  // namespace

// The first bit tells whether one or five more follow. `key_down`, 3, becomes a 0 and then 3 in
// five bits; `mouse_button`, 33, becomes a 1 and then 33 % 32 = 1 in a single bit.
void WriteCommand(Buffer& buffer, DemoCommand command) {
  const int number = static_cast<int>(command);
  const int first_short = static_cast<int>(DemoCommand::short_commands);
  const bool is_short = number >= first_short;
  buffer.WriteNumBits(is_short, 1);
  buffer.WriteNumBits(static_cast<std::uint32_t>(number % first_short), is_short ? 1 : 5);
}

DemoCommand ReadCommand(Buffer& buffer) {
  const bool is_short = buffer.ReadNumBits(1) != 0;
  const auto number = static_cast<int>(buffer.ReadNumBits(is_short ? 1 : 5));
  // A number without a name passes through as it is; DemoInput::Read then gives nothing for it.
  return static_cast<DemoCommand>(is_short ? number + static_cast<int>(DemoCommand::short_commands) : number);
}

std::vector<Event> DemoInput::Simplify(Event event) {
  std::vector<Event> events;
  switch (event.kind) {
    case EventKind::mouse_move:
    case EventKind::mouse_down:
    case EventKind::mouse_up:
    case EventKind::mouse_wheel:
      // Clamped before the comparison, so that a mouse resting beyond the limit doesn't make a new
      // move each time.
      event.x = std::clamp(event.x, -farthest, farthest);
      event.y = std::clamp(event.y, -farthest, farthest);
      // The notches get eight bits with a sign.
      event.notches = std::clamp(event.notches, -127, 127);
      // Buttons and the wheel are written without a position, so a move has to bring the mouse
      // there first. With the mouse at 10, 10, a click at 12, 10 becomes a move to 12, 10 and then
      // the click.
      if (event.x != mouse_.x || event.y != mouse_.y)
        events.push_back({.kind = EventKind::mouse_move, .x = event.x, .y = event.y});
      if (event.kind != EventKind::mouse_move) events.push_back(event);
      break;
    case EventKind::key_down:
    case EventKind::key_up:
      // The key is written in eight bits and is also an index into the 256 `keys_`.
      event.key &= 0xFF;
      MarkRepetition(event);
      events.push_back(event);
      break;
    case EventKind::character:
    case EventKind::mouse_left_window:
    case EventKind::focus_gained:
    case EventKind::focus_lost:
    case EventKind::minimised:
    case EventKind::restored:
    case EventKind::close_request:
    case EventKind::quit_request:
      events.push_back(event);
      break;
    // For these the list stays empty, and Demo::NextEvent hands the live event on without writing
    // it.
    case EventKind::maximised:
    case EventKind::moved:
    case EventKind::resized:
    case EventKind::exposed:
    case EventKind::display_changed:
      break;
  }
  return events;
}

// A key that goes down while it is already down is a repetition. The old state must be read before
// the new one is stored. Simplify does this when recording and Read when playing, so the mark
// needs no bit in the file.
void DemoInput::MarkRepetition(Event& event) {
  const auto key = static_cast<std::size_t>(event.key);
  event.repeat = event.kind == EventKind::key_down && keys_[key];
  keys_[key] = event.kind == EventKind::key_down;
}

void DemoInput::Write(Buffer& buffer, const Event& event) {
  // A negative value goes in by its lowest bits: -3 in six bits is 111101, which ReadSignedBits
  // turns back into -3.
  const auto write = [&](DemoCommand command, int value, int bits) {
    WriteCommand(buffer, command);
    buffer.WriteNumBits(static_cast<std::uint32_t>(value), bits);
  };
  switch (event.kind) {
    case EventKind::mouse_move: {
      const int dx = event.x - mouse_.x;
      const int dy = event.y - mouse_.y;
      // One command serves both directions, so both must be near: 31 and 31 go as a difference in
      // 14 bits with the command, 31 and 32 as a position in 30.
      const bool is_near = std::max(std::abs(dx), std::abs(dy)) <= near;
      if (is_near) {
        write(DemoCommand::mouse_moved, dx, 6);
        buffer.WriteNumBits(static_cast<std::uint32_t>(dy), 6);
      } else {
        write(DemoCommand::mouse_at, event.x, 12);
        buffer.WriteNumBits(static_cast<std::uint32_t>(event.y), 12);
      }
      // The next difference starts from here. Read does the same, or every later move would be
      // off.
      mouse_ = {event.x, event.y};
      break;
    }
    case EventKind::mouse_down:
    case EventKind::mouse_up:
      write(DemoCommand::mouse_button, event.kind == EventKind::mouse_down, 1);
      buffer.WriteNumBits(static_cast<std::uint32_t>(ButtonNumber(event)), 3);
      break;
    case EventKind::mouse_wheel:
      write(DemoCommand::wheel, event.notches, 8);
      break;
    case EventKind::mouse_left_window:
      // No bits follow; the command says it all.
      write(DemoCommand::mouse_left, 0, 0);
      break;
    case EventKind::key_down:
      write(DemoCommand::key_down, event.key, 8);
      break;
    case EventKind::key_up:
      write(DemoCommand::key_up, event.key, 8);
      break;
    case EventKind::character:
      // The 1 announces 16 bits. Read also knows a 0, with eight bits behind it.
      write(DemoCommand::character, 1, 1);
      buffer.WriteNumBits(event.unit, 16);
      break;
    case EventKind::focus_gained:
    case EventKind::focus_lost:
      write(DemoCommand::activation, event.kind == EventKind::focus_gained, 1);
      break;
    case EventKind::minimised:
    case EventKind::restored:
      write(DemoCommand::size, event.kind == EventKind::minimised, 8);
      break;
    case EventKind::close_request:
      write(DemoCommand::close, 0, 0);
      break;
    case EventKind::quit_request:
      write(DemoCommand::quit, 0, 0);
      break;
    default:
      break;  // Simplify never gives it
  }
}

// Expects that the command itself has just been taken from the buffer. The event starts out at the
// mouse's last position, which is how buttons and the wheel get theirs; the other kinds replace it
// altogether.
std::optional<Event> DemoInput::Read(Buffer& buffer, DemoCommand command) {
  Event event{.kind = EventKind::mouse_move, .x = mouse_.x, .y = mouse_.y};
  switch (command) {
    case DemoCommand::mouse_at:
      event.x = buffer.ReadSignedBits(12);
      event.y = buffer.ReadSignedBits(12);
      mouse_ = {event.x, event.y};
      break;
    case DemoCommand::mouse_moved:
      // A difference, added to the position already in the event.
      event.x += buffer.ReadSignedBits(6);
      event.y += buffer.ReadSignedBits(6);
      mouse_ = {event.x, event.y};
      break;
    case DemoCommand::mouse_button: {
      event.kind = buffer.ReadNumBits(1) != 0 ? EventKind::mouse_down : EventKind::mouse_up;
      const int button = buffer.ReadSignedBits(3);
      event.button = button < 0 ? MouseButton::right : button == 3 ? MouseButton::middle : MouseButton::left;
      event.double_click = std::abs(button) == 2;
      break;
    }
    case DemoCommand::wheel:
      event.kind = EventKind::mouse_wheel;
      event.notches = buffer.ReadSignedBits(8);
      break;
    case DemoCommand::mouse_left:
      event = {.kind = EventKind::mouse_left_window};
      break;
    case DemoCommand::key_down:
    case DemoCommand::key_up:
      event = {.kind = command == DemoCommand::key_down ? EventKind::key_down : EventKind::key_up,
               .key = buffer.ReadByte()};
      MarkRepetition(event);
      break;
    case DemoCommand::character: {
      const bool is_wide = buffer.ReadNumBits(1) != 0;
      event = {.kind = EventKind::character,
               .unit = static_cast<char16_t>(buffer.ReadNumBits(is_wide ? 16 : 8))};
      break;
    }
    case DemoCommand::activation:
      event = {.kind = buffer.ReadNumBits(1) != 0 ? EventKind::focus_gained : EventKind::focus_lost};
      break;
    case DemoCommand::size:
      event = {.kind = buffer.ReadByte() != 0 ? EventKind::minimised : EventKind::restored};
      break;
    case DemoCommand::close:
      event = {.kind = EventKind::close_request};
      break;
    case DemoCommand::quit:
      event = {.kind = EventKind::quit_request};
      break;
    default:
      // No bits are taken, so the value is still there for whoever the command is meant for.
      return std::nullopt;
  }
  return event;
}

}  // namespace Plim
