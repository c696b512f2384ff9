/*
 * Computes how strongly a round brush covers a point, and reads its numbers from a stream, an XML
 * file or the common skin. The two text readers pass their result through checked(), which pulls
 * an alpha into range, while load() marks the stream as failed when the numbers make no brush.
 * Each source falls back on default_rim() when it has no rim width.
 */
#include "gui/effects/brush_params.h"

#include <algorithm>

#include "lib/log.h"
#include "lib/xml/xml_reader.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

constexpr int newest_version = 2;

// The rim of a brush that has none of its own: it is soft up to the middle.
float default_rim(float size) {
  return size * 0.5f;
}

bool is_brush(const BrushParams& brush) {
  // A NaN in any of the three fails its comparisons, so it is refused as well.
  constexpr float largest = 10'000;
  return brush.size > 0 && brush.size < largest && brush.alpha_max >= 0 && brush.alpha_max <= 255 &&
         brush.smooth_len >= 0 && brush.smooth_len < largest;
}

// From a text that somebody wrote.
BrushParams checked(BrushParams brush) {
  if (!ZARNO_EXPECT(0 <= brush.alpha_max && brush.alpha_max <= 255))
    brush.alpha_max = std::clamp(brush.alpha_max, 0.0f, 255.0f);
  return brush;
}

}  // namespace

float BrushParams::alpha_at(float distance) const {
  const float radius = size * 0.5f;
  const float core = radius - smooth_len;
  if (distance > radius) return 0;
  if (distance <= core) return alpha_max;
  // Here core < distance <= radius, so smooth_len is above zero and can divide. With size 20,
  // alpha_max 255 and smooth_len 10, a distance of 5 gives way 0.5 and alpha 191.25.
  const float way = (distance - core) / smooth_len;
  return alpha_max * (1 - way * way);
}

void BrushParams::scale(float factor) {
  size *= factor;
  smooth_len *= factor;
}

void BrushParams::save(io::OStream& out) const {
  out.write_u8(newest_version) << size << alpha_max << smooth_len;
}

void BrushParams::load(io::IStream& in) {
  const int version = in.read_u8();
  in >> size;
  // Version 0 holds the size alone, version 1 adds alpha_max and version 2 smooth_len, in the
  // order in which save() writes them.
  alpha_max = version >= 1 ? in.read_plain<float>() : 255;
  smooth_len = version >= 2 ? in.read_plain<float>() : default_rim(size);
  if (!is_brush(*this)) in.set_state(io::Stream::bad | io::Stream::fail, "Its brush is damaged.");
}

std::optional<BrushParams> read_brush_params_xml(const std::string& file, const std::string& element) {
  vantel::XmlReader reader;
  if (!reader.load(file) || !reader.exists(element + "/@size")) return std::nullopt;
  const auto size = reader.get(element + "/@size", 0.0f);
  return checked({size, reader.get(element + "/@alpha_max", 255.0f),
                  reader.get(element + "/@smooth_len", default_rim(size))});
}

std::optional<BrushParams> read_brush_params_skin(const std::string& path) {
  const vantel::Skin& skin = vantel::common_skin();
  if (!skin.value_exist(path, "size")) return std::nullopt;
  const float size = skin.float_value(path, "size");
  return checked(
      {size, skin.number_or(path, "alpha_max", 255), skin.number_or(path, "smooth_len", default_rim(size))});
}

}  // namespace zarno::game::gui
