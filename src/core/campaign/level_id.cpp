/*
 * Joins chapter and level, both counted from 0, into a text id and splits such an id again.
 */
#include "core/campaign/level_id.h"

#include <string>

#include "lib/math/pair_text.h"

namespace zarno::game::core {

InternedString make_level_id(int chapter, int level) {
  return InternedString(std::to_string(chapter) + ";" + std::to_string(level));
}

math::Vector2<int> parse_level_id(InternedString id) {
  return pair_from_text<math::Vector2<int>>(id.text());
}

}  // namespace zarno::game::core
