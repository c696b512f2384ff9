#pragma once

#include <ucontext.h>

#include <cstdint>

// What is kept of a thread so that its way to a place can be told after it has gone: its registers, the list
// of the process's modules up to a zero, and the stack's memory. See describe_stack in platform/system.h.
namespace platform {

// Numbered as debug information numbers them.
inline constexpr int register_count = 17;
inline constexpr int stack_register = 7;
inline constexpr int place_register = 16;
using Registers = std::uint64_t[register_count];

// Allocates and locks nothing.
void write_stack_dump(int file, const ucontext_t& context);

}  // namespace platform
