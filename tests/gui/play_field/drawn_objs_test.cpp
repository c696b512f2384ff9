/*
 * Checks how pictures are turned into what the screen shows: moved, scaled, turned, mirrored and
 * faded things in a scene, pictures laid on any quad, changed colors, and the drawer that keeps
 * finished pictures. The scene tests add their things first, then call start(), then draw, and
 * compare the pixels of the frame with what the shapes and the drawer report. The other tests call
 * lay_on_quad() and recolor() directly and read the pixels of the result.
 */
#include <numbers>

#include "gui/play_field/objs/lay_on_quad.h"
#include "gui/play_field/objs/recolor.h"
#include "small_scene.h"

namespace zarno::game::gui {
namespace {

using logic::PlaceQuad;
using Point = math::Point2<float>;

// Red, 40 by 20; its left quarter is green, and it has a hole of 10 by 10 in its lower right corner.
Plim::MemoryImage flag() {
  Plim::MemoryImage picture = plain_picture(40, 20, {255, 0, 0});
  picture.FillArea({0, 0, 10, 20}, {0, 255, 0});
  picture.EraseArea({30, 10, 10, 10});
  return picture;
}

// The things stand in one column, 100 pixels apart, so one frame serves all cases without overlap.
// Every expected point is written as if its thing stood at y = 100; `down` moves it to the real
// place, so the turned thing, number 4, is looked for from y = 460 to 500 instead of 60 to 100.
TEST_F(SmallScene, ThingsAreClickedWhereTheyAreSeen) {
  struct Case {
    const char* name;
    void (*change)(PlaceQuad& place);
    Point green, red, hole;
    math::Rect2<float> box;
  };
  // Green, red and hole are the same three spots of the picture in each case. Green is the image
  // point (5, 10): at half size it lies at (102.5, 105), mirrored at x = 140 - 5 = 135, and after
  // the quarter turn around the top left corner at (100 + 10, 100 - 5) = (110, 95).
  const Case cases[] = {
      {"plain", [](PlaceQuad&) {}, {105, 110}, {135, 105}, {135, 115}, {100, 100, 140, 120}},
      {"small",
       [](PlaceQuad& place) { place.set_scale(0.5f); },
       {102, 105},
       {117, 102},
       {117, 107},
       {100, 100, 120, 110}},
      {"large",
       [](PlaceQuad& place) { place.set_scale(2); },
       {110, 120},
       {170, 110},
       {170, 130},
       {100, 100, 180, 140}},
      {"mirrored",
       [](PlaceQuad& place) { place.mirror_x = true; },
       {135, 110},
       {105, 105},
       {105, 115},
       {100, 100, 140, 120}},
      {"turned",
       [](PlaceQuad& place) { place.set_angle(std::numbers::pi_v<float> / 2); },
       {110, 95},
       {105, 65},
       {115, 65},
       {100, 60, 120, 100}},
      {"fading",
       [](PlaceQuad& place) { place.alpha = -0.5f; },
       {105, 110},
       {135, 105},
       {135, 115},
       {100, 100, 140, 120}},
  };
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    logic::Place& place = add_thing(cases[i].name, flag(), {100, 100 + 100 * static_cast<float>(i)});
    cases[i].change(place.positions[0].image);
  }
  start();
  const auto first = scene.obj<logic::MaterialObj>("plain");
  // Until the first draw a shape has no area, so even a point on the green part must miss. This
  // has to be checked before draw().
  EXPECT_FALSE(first->shape()->ready());
  EXPECT_FALSE(first->shape()->contains({105, 110}));
  draw();
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    const auto& [name, change, green, red, hole, box] = cases[i];
    const auto down = 100 * static_cast<float>(i);
    const auto color_at = [&](Point point) {
      // The mask drops the alpha byte, because the fading thing is expected to keep its pure
      // colors.
      return pixel(static_cast<int>(point.x), static_cast<int>(point.y + down)) & 0xFFFFFF;
    };
    const logic::Shape& shape = *scene.obj<logic::MaterialObj>(name)->shape();
    const auto contains = [&](Point point) { return shape.contains({point.x, point.y + down}); };
    EXPECT_EQ(color_at(green), 0x00FF00) << name;
    EXPECT_EQ(color_at(red), 0xFF0000) << name;
    EXPECT_TRUE(contains(green) && contains(red)) << name;
    EXPECT_FALSE(contains(hole)) << name;
    const auto seen = shape.visible_rect();
    // Only the first pair names its type, and the list deduces it from there. The tolerance of 1.1
    // allows a side to be one whole pixel off.
    for (const auto& [side, expected] : {std::pair{seen.left, box.left},
                                         {seen.top - down, box.top},
                                         {seen.right, box.right},
                                         {seen.bottom - down, box.bottom}})
      EXPECT_NEAR(side, expected, 1.1f) << name;
    // The point is given in the picture's own coordinates, so a mirrored thing must return x = 135
    // for it, not 105.
    const Point in_green = shape.image_point_to_desktop({5, 10});
    EXPECT_NEAR(in_green.x, green.x, 1.1f) << name;
    EXPECT_NEAR(in_green.y - down, green.y, 1.1f) << name;
  }
}

TEST(LayOnQuad, ShowsPicturesInPerspective) {
  // Two halves, on a floor that reaches away from the eye: the near half takes two thirds of the height.
  auto picture = std::make_shared<Plim::MemoryImage>(plain_picture(60, 60, {255, 0, 0}));
  picture->FillArea({0, 30, 60, 30}, {0, 0, 255});
  PlaceQuad floor;
  // The corners run from the top left clockwise. The diagonals cross at (30, 20), and there the
  // middle of the picture must come to lie: row 18 is still red and row 22 already blue, while a
  // flat stretch would change color at row 30. At row 5 the left side is at x = 13.75, so the
  // pixel (5, 5) stays empty.
  floor.corners = {{{15, 0}, {45, 0}, {60, 60}, {0, 60}}};
  const auto laid = lay_on_quad(picture, floor);
  const auto at = [&](int x, int y) { return laid->PixelBits()[y * laid->PixelWidth() + x]; };
  EXPECT_EQ(at(30, 18), 0xFFFF0000);
  EXPECT_EQ(at(30, 22), 0xFF0000FF);
  EXPECT_EQ(at(5, 5), 0u);
  EXPECT_EQ(at(5, 58), 0xFF0000FF);
}

TEST(LayOnQuad, KeepsTheColorsOfEdges) {
  const auto picture = std::make_shared<Plim::MemoryImage>(plain_picture(40, 40, {200, 100, 50}));
  PlaceQuad turned;
  turned.set_dimensions({40, 40}, {0.5f, 0.5f});
  turned.set_angle(0.6f);
  const auto laid = lay_on_quad(picture, turned);
  std::uint64_t alpha = 0;
  for (int i = 0; i < laid->PixelWidth() * laid->PixelHeight(); ++i) {
    const std::uint32_t pixel = laid->PixelBits()[i];
    // A pixel on the edge may be partly transparent, but its color must be the full 200, 100, 50
    // and not a darker mix with the empty surroundings. Only pixels that are zero altogether are
    // exempt.
    EXPECT_EQ(pixel & 0xFFFFFF, pixel ? 0xC86432u : 0);
    alpha += pixel >> 24;
  }
  // Turning keeps the area: the alpha values, counted as parts of a pixel, must add up to 40 * 40
  // = 1600.
  EXPECT_NEAR(static_cast<double>(alpha) / 255, 1600, 3);
  PlaceQuad upright;
  upright.set_dimensions({40, 40}, {0.5f, 0.5f});
  // This compares pointers: a quad that changes nothing must give back the very same picture, not
  // an equal copy.
  EXPECT_EQ(lay_on_quad(picture, upright), picture);
}

TEST(Recolor, ChangesWhatThePlaceAsksFor) {
  // One opaque pixel of (100, 60, 20), one half transparent white and one wholly transparent.
  // Brightness 0.2 adds 51, which makes (151, 111, 71), and white stays at its limit. The tint
  // keeps the lightness: (100 + 20) / 2 = 60 lies halfway between 120 and 0. The wholly
  // transparent pixel must keep its bits in each case, even when the alpha is raised.
  const auto picture = std::make_shared<Plim::MemoryImage>(
      std::vector<std::uint32_t>{0xFF643C14, 0x80FFFFFF, 0x00102030}, 3, 1);
  struct Case {
    const char* name;
    void (*change)(PlaceQuad& place);
    std::vector<std::uint32_t> result;
  };
  const Case cases[] = {
      {"brightness", [](PlaceQuad& place) { place.brightness = 0.2f; }, {0xFF976F47, 0x80FFFFFF, 0x00102030}},
      {"contrast", [](PlaceQuad& place) { place.contrast = 1; }, {0xFF540400, 0x80FFFFFF, 0x00102030}},
      {"saturation", [](PlaceQuad& place) { place.saturation = -1; }, {0xFF3C3C3C, 0x80FFFFFF, 0x00102030}},
      {"a third of the hues",
       [](PlaceQuad& place) { place.hue = 2 / 3.f; },
       {0xFF14643C, 0x80FFFFFF, 0x00102030}},
      {"hue the other way", [](PlaceQuad& place) { place.hue = -1; }, {0xFF283C50, 0x80FFFFFF, 0x00102030}},
      {"denser", [](PlaceQuad& place) { place.alpha = 1; }, {0xFF643C14, 0xFFFFFFFF, 0x00102030}},
      {"tint",
       [](PlaceQuad& place) {
         place.tint = true;
         place.tint_color = {255, 0, 0};
       },
       {0xFF780000, 0x80FFFFFF, 0x00102030}},
      {"mirrored", [](PlaceQuad& place) { place.mirror_x = true; }, {0x00102030, 0x80FFFFFF, 0xFF643C14}},
  };
  for (const auto& [name, change, result] : cases) {
    PlaceQuad place;
    change(place);
    const auto recolored = recolor(picture, place);
    EXPECT_EQ(std::vector(recolored->PixelBits(), recolored->PixelBits() + 3), result) << name;
  }
  // As with lay_on_quad(), a place that asks for nothing must return the same object.
  EXPECT_EQ(recolor(picture, {}), picture);
}

TEST_F(SmallScene, PicturesAreMadeReadyOnceAndAnewWhenPaintedOn) {
  add_thing("flag", flag(), {100, 100});
  scene.objs_data.data().presentations["flag.png"]->junction_point = {10, 5};
  start();
  ImageCache images(&scene.objs_data);
  ObjDrawer drawer(scene.objs_data, images);
  PlaceQuad place, dark;
  dark.brightness = -1;
  drawer.prepare("flag.png", place);
  drawer.prepare("flag.png", dark);
  const Plim::Graphics pen(frame);
  // The returned address tells the finished pictures apart: the same address means that nothing
  // was made anew.
  const auto drawn = [&](const PlaceQuad& quad, bool outlined = false) {
    drawer.put("flag.png", {100, 100}, quad);
    drawer.draw(pen, outlined);
    return drawer.current();
  };
  const PlacedPicture* const first = drawn(place);
  EXPECT_NE(drawn(dark), first);
  // The dark variant drawn in between must not push out the first one.
  EXPECT_EQ(drawn(place), first);

  const auto picture = scene.objs_data.load_image("flag.png");
  // The paint goes onto the loaded picture itself, behind the drawer's back. The next draw must
  // show blue although a finished red and green picture is at hand.
  picture->FillArea(picture->Bounds(), {0, 0, 255});
  drawn(place, true);
  const Point top_left = drawer.top_left();
  EXPECT_EQ(pixel(static_cast<int>(top_left.x) + 5, static_cast<int>(top_left.y) + 5), 0xFF0000FF);
  // An unknown name must leave nothing current; otherwise the flag from the draw before would
  // still be reported.
  drawer.put("no such thing", {}, place);
  drawer.draw(pen, false);
  EXPECT_EQ(drawer.current(), nullptr);
}

}  // namespace
}  // namespace zarno::game::gui
