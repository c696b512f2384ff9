/*
 * Reads an attribute of the common skin as text and turns it into a pair of ints or floats; both
 * public functions share one template and differ in the number type and the type name for the log.
 */
#include "core/skin_vectors.h"

#include "lib/log.h"
#include "lib/math/pair_text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {
namespace {

template <class Number>
math::Vector2<Number> read(const char* type, const std::string& path, const std::string& attribute) {
  const std::string text = vantel::common_skin().string(path, attribute);
  // This is only logged: the empty text is still parsed, and the caller gets zeros.
  if (text.empty()) {
    log_error(std::string("EXPECT: Empty value for ") + type + " in skin_common. skin_path = " + path +
              " attr_name = " + attribute);
  }
  return pair_from_text<math::Vector2<Number>>(text);
}

}  // namespace

math::Vector2<int> read_skin_vector2i(const std::string& path, const std::string& attribute) {
  return read<int>("Vector2I", path, attribute);
}

math::Vector2<float> read_skin_vector2f(const std::string& path, const std::string& attribute) {
  return read<float>("Vector2F", path, attribute);
}

}  // namespace zarno::game::core
