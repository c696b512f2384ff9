#include "core/campaign/level_id.h"

#include <string>

#include "logic/xml_values.h"

namespace zarno::game::core {

InternedString make_level_id(int chapter, int level) {
  return InternedString(std::to_string(chapter) + ";" + std::to_string(level));
}

math::Vector2<int> parse_level_id(InternedString id) {
  return logic::pair_from_text<int>(id.text());
}

}  // namespace zarno::game::core
