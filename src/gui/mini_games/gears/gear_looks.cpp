/*
 * Supplies the pictures of gears and draws them turned. Finished images come from the skin; a
 * missing shadow is replaced by a translucent disc, and an outline can be drawn from a gear's
 * radii and tooth angles. The disc and the outline share one size, computed from the outer radius,
 * with the gear's middle at half of it.
 */
#include "gui/mini_games/gears/gear_looks.h"

#include <cmath>
#include <numbers>

#include "vantel/skin/skin.h"
#include "vantel/spots/paste_about_middle.h"

namespace zarno::gears {
namespace {

int size_around(const GearType& type) {
  return 2 * static_cast<int>(type.outer_radius) + 2;
}

std::shared_ptr<const Plim::Image> draw_shadow(const GearType& type) {
  static constexpr std::uint32_t half_black = 150u << 24;
  const int size = size_around(type);
  auto shadow = std::make_shared<Plim::MemoryImage>(size, size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const int dx = size / 2 - x, dy = size / 2 - y;
      if (static_cast<float>(dx * dx + dy * dy) <= type.outer_radius * type.outer_radius)
        shadow->PixelBits()[y * size + x] = half_black;
    }
  }
  // The pixels were written directly, so the image has to be told that they changed.
  shadow->MarkPixelsDirty();
  return shadow;
}

}  // namespace

GearLooks::GearLooks(const GearsSettings& settings, const GearType& type) {
  const std::string name = settings.gears_images_dir + "/" + type.image;
  image = vantel::skin().image_ptr(name, true);
  shadow = vantel::skin().image_ptr(name + "_shadow", true);
  // Only the shadow has a substitute; the image can stay null, and whoever draws it must check.
  if (!shadow) shadow = draw_shadow(type);
}

Plim::MemoryImage draw_outline(const GearType& type, const GearsSettings::Tooth& tooth) {
  const int size = size_around(type);
  Plim::MemoryImage outline(size, size);
  Plim::Graphics pen(outline);
  pen.UseColor(Plim::white);
  pen.OutlineBox({size / 2 - 1, size / 2 - 1, 2, 2});
  const Point2<float> middle{static_cast<float>(size) / 2, static_cast<float>(size) / 2};
  const auto towards = [](float angle, float length) {
    return Vector2<float>{length * std::cos(angle), length * std::sin(angle)};
  };
  const auto line = [&pen](Point2<float> from, Point2<float> to) {
    pen.Line(static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x),
             static_cast<int>(to.y));
  };
  for (int i = 0; i < type.teeth; ++i) {
    // With a pitch of 0.6 and a tooth middle of 0.15, tooth 1 has its feet at 0.6 and 0.9, and the
    // gap after it reaches to 1.2.
    const float start = static_cast<float>(i) * type.pitch, half = type.tooth_middle;
    const Point2<float> foot0 = middle + towards(start, type.base_radius);
    const Point2<float> foot1 = middle + towards(start + 2 * half, type.base_radius);
    // Above the middle of the line between the feet.
    const float up = type.base_radius * std::cos(half) + tooth.height;
    const Point2<float> top = middle + towards(start + half, up);
    const Vector2<float> aside = towards(start + half + std::numbers::pi_v<float> / 2, tooth.top_length / 2);
    line(foot0, top - aside);
    line(top - aside, top + aside);
    line(top + aside, foot1);
    line(foot1, middle + towards(start + type.pitch, type.base_radius));
  }
  return outline;
}

void draw_turned(const Plim::Graphics& graphics, const Plim::Image& image, Point2<float> middle, float angle,
                 float alpha) {
  Plim::Graphics pen = graphics;
  // White keeps the image's own colours, so the tint changes the opacity alone.
  pen.UseColor({255, 255, 255, static_cast<int>(alpha)});
  pen.UseImageTint(true);
  const Vector2<float> half{static_cast<float>(image.PixelWidth()) / 2,
                            static_cast<float>(image.PixelHeight()) / 2};
  vantel::paste_about_middle(pen, image, image.Bounds(), middle - half, {.angle = -angle});
}

}  // namespace zarno::gears
