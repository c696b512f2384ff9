#pragma once

#include <cstdint>
#include <string_view>

namespace zarno::game::logic {

// What the player of a level has to look for.
enum class PlayMode : std::int32_t {
  by_title,
  search_pairs,
  search_differences,  // between two windows
  by_image,
  by_keys,  // groups of things, such as "five fruits"
};

// By the names above. Throws for any other.
PlayMode play_mode_from_str(std::string_view name);

}  // namespace zarno::game::logic
