#pragma once

#include <optional>
#include <string>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::gui {

// A round brush with a soft rim.
struct BrushParams {
  float size = 0;         // across, in pixels
  float alpha_max = 255;  // of its middle
  float smooth_len = 0;   // how wide the rim is over which it fades to nothing

  // So far from its middle.
  float alpha_at(float distance) const;
  void scale(float factor);

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// From the attributes "size", "alpha_max" and "smooth_len" of an element in an XML file or of a node in the
// common skin. None without a size; the rest may be missing.
std::optional<BrushParams> read_brush_params_xml(const std::string& file, const std::string& element);
std::optional<BrushParams> read_brush_params_skin(const std::string& path);

}  // namespace zarno::game::gui
