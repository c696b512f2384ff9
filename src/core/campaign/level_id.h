#pragma once

#include "lib/interned_string.h"
#include "lib/math/geometry.h"

namespace zarno::game::core {

// A level's name in the campaign, in results and saved games: "2;5" is the sixth level of the third chapter.
InternedString make_level_id(int chapter, int level);
// The chapter is x, the level is y.
math::Vector2<int> parse_level_id(InternedString id);

}  // namespace zarno::game::core
