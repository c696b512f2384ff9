#pragma once

// The words and numbers of the saved files that both the writer and the reader need.

#include <bit>
#include <cstdint>
#include <string_view>

namespace zarno::io {

static_assert(std::endian::native == std::endian::little, "values are copied as they lie in memory");

inline constexpr std::string_view header_text = "zarno::io::Stream";
// In the word after it: objects carry the length of their bodies, so that unknown ones can be left out.
inline constexpr std::uint32_t with_lengths = 2;

// In place of a text's size, and of a container's: no text, and "the real count follows". Only older files
// have them.
inline constexpr std::uint32_t no_text = 0xFFFFFFFF;
inline constexpr std::uint32_t count_follows = 0xFFFFFFFE;

// Before every object stands its key: one of these, or a number of its own within the file.
inline constexpr std::uint32_t no_object = 0;
inline constexpr std::uint32_t unshared_object = 1;

// After each object comes the count of its holders, a thing with a key too. It was of use to the first
// readers and is always 0.
inline constexpr std::string_view count_name = "long";
inline constexpr std::uint32_t count_size = 4;

// Stands in place of the class's id when its name follows.
inline constexpr std::uint32_t new_factory = 0;
inline constexpr std::uint32_t longest_factory_name = 4096;

// The length of a body whose writer couldn't go back to fill it in.
inline constexpr std::uint32_t unknown_length = 0xFFFFFFFF;

}  // namespace zarno::io
