#pragma once

#include <bitset>
#include <optional>
#include <vector>

#include "framework/demo/buffer.h"
#include "platform/window.h"

namespace Plim {

// What can happen in a demo, with its number there. The last two, which happen most, are numbered by
// themselves and have shorter numbers.
enum class DemoCommand {
  mouse_at = 0,
  activation = 1,
  size = 2,
  key_down = 3,
  key_up = 4,
  character = 5,
  close = 6,
  mouse_entered = 7,
  mouse_left = 8,
  loading_done = 9,
  quit = 10,
  setting_read = 11,
  setting_written = 12,
  block = 18,
  wheel = 21,
  display = 23,
  nothing = 31,

  short_commands = 32,
  mouse_moved = short_commands,
  mouse_button,
};

void WriteCommand(Buffer& buffer, DemoCommand command);
DemoCommand ReadCommand(Buffer& buffer);

// What the player does, as far as a demo can tell it. The program hears the same whether the demo is being
// recorded or played.
class DemoInput {
 public:
  // In the simple events that can be written. Nothing for what a demo doesn't tell.
  std::vector<platform::Event> Simplify(platform::Event event);
  // A simple event, with its command.
  void Write(Buffer& buffer, const platform::Event& event);
  // What follows the command. Nothing when the command is no event of the player's.
  std::optional<platform::Event> Read(Buffer& buffer, DemoCommand command);

 private:
  void MarkRepetition(platform::Event& event);

  platform::Point mouse_{0, 0};
  std::bitset<256> keys_;
};

}  // namespace Plim
