/*
 * Translates the name of a play mode into its enum value.
 */
#include "logic/level_files/play_mode.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "lib/exception.h"

namespace zarno::game::logic {

PlayMode play_mode_from_str(std::string_view name) {
  // A name's position is cast to the enum, so the order must match PlayMode: "by_image" is 3.
  static constexpr std::string_view names[] = {"by_title", "search_pairs", "search_differences", "by_image",
                                               "by_keys"};
  const auto found = std::ranges::find(names, name);
  if (found == std::end(names)) throw_runtime_error("Wrong play_mode: " + std::string(name));
  return static_cast<PlayMode>(found - names);
}

}  // namespace zarno::game::logic
