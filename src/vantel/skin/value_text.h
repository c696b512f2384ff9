#pragma once

// How values are written in skins and other data files.

#include <optional>
#include <string_view>

#include "framework/color.h"
#include "lib/math/geometry.h"

namespace zarno::vantel {

// "red;green;blue" or "red;green;blue;alpha", 0 to 255 each.
Plim::Color parse_color(std::string_view text);

// A value of the skin; none when the text is no such value. An int may be written with a fraction, which is
// cut off.
template <class Value>
std::optional<Value> parse_value(std::string_view text);
template <>
std::optional<int> parse_value(std::string_view text);
template <>
std::optional<float> parse_value(std::string_view text);
template <>
std::optional<math::Point2<int>> parse_value(std::string_view text);
template <>
std::optional<math::Dimensions2<int>> parse_value(std::string_view text);
template <>
std::optional<Plim::Color> parse_value(std::string_view text);

}  // namespace zarno::vantel
