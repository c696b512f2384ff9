/*
 * Lays a level's darkness over the scene, with the lights worked into it. set_level() loads a
 * picture of the darkness for each of the two ways of drawing; draw() gathers the lights of the
 * moment, and put_lights() copies the darkness into lit_ and works them in. That copy is kept
 * until the lights or the darkness differ from the last time, which spares the work on its pixels.
 * Light points outlast set_level() and go only through remove_light_point().
 */
#include "gui/play_field/lighting.h"

#include <algorithm>

#include "gui/config.h"
#include "gui/data_path.h"
#include "lib/config/config_value.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "lib/xml/xml_reader.h"
#include "logic/game/game.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/objs_data_manager.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

// How bright a pixel of a light must be to make a hole into the black picture.
const vantel::ConfigValueReadOnly<int> hole_threshold("Lighting/@software_lighting_color_threshold", 30);

// Gives the corner that puts the light's cell in the middle: a cell of 100 by 60 around (200, 150)
// starts at (150, 120).
math::Point2<int> around(math::Point2<float> middle, const Plim::Image& light) {
  return {static_cast<int>(middle.x) - light.CellWidth() / 2,
          static_cast<int>(middle.y) - light.CellHeight() / 2};
}

void make_hole(Plim::MemoryImage& darkness, const Plim::Image& light, math::Point2<int> position) {
  const Plim::Rect area =
      Plim::IntersectRect({position.x, position.y, light.CellWidth(), light.CellHeight()}, darkness.Bounds());
  // Compared with the sum of three channels: at a setting of 30 they need 90 together, so (60, 20,
  // 10) makes a hole.
  const int threshold = 3 * hole_threshold.value();
  std::uint32_t* const pixels = darkness.PixelBits();
  for (int y = area.y; y < area.y + area.height; ++y) {
    // Shifted so that the x of the darkness serves as index: with position.x at -20, x = 0 reads
    // the light's column 20.
    const std::uint32_t* lit = light.PixelBits() + (y - position.y) * light.PixelWidth() - position.x;
    std::uint32_t* const row = pixels + y * darkness.PixelWidth();
    for (int x = area.x; x < area.x + area.width; ++x) {
      const std::uint32_t color = lit[x];
      const auto sum = static_cast<int>((color >> 16 & 255) + (color >> 8 & 255) + (color & 255));
      // Clears the alpha byte and keeps the colour. Each light is judged alone, so two dim ones
      // that overlap don't make a hole together.
      if (sum >= threshold) row[x] &= 0xFFFFFF;
    }
  }
  darkness.MarkPixelsDirty();
}

}  // namespace

void Lighting::set_level(const std::string& level) {
  const auto load = [](const std::string& name) {
    return vantel::skin().image_ptr(data_path("gui/images/" + name), true);
  };
  darkness_ = {};
  // Makes the next draw() build lit_ anew, even if the new picture should lie at the old one's
  // address.
  lit_darkness_ = nullptr;
  vantel::XmlReader description;
  if (!description.load(level + ".xml") || !description.exists("level/darkening/@file_name")) return;
  darkness_[accelerated] = load(std::string(description.text("level/darkening/@file_name")));
  if (!is_dark()) return;
  darkness_[software] = load("darkening_software");
  if (ZARNO_EXPECT(darkness_[software]))
    ZARNO_EXPECT(darkness_[software]->Bounds() == darkness_[accelerated]->Bounds());
}

void Lighting::remove_light_point(math::Point2<int> point) {
  const auto found = std::ranges::find(light_points_, point);
  // Takes out one entry: a point added twice has to be removed twice.
  if (found != light_points_.end()) light_points_.erase(found);
}

void Lighting::draw(const Plim::Graphics& graphics, const logic::Game& game) {
  const ProfileTimeMeasure measure("Lighting::draw");
  const Road road = config::acceleration_3d.value() ? accelerated : software;
  if (!is_dark() || !darkness_[road]) return;
  std::vector<Light> lights = this->lights(game);
  // Pictures compare by address, and lights_ keeps them alive, so an address can't pass to another
  // picture meanwhile. A switch of acceleration_3d shows as a different darkness.
  if (lit_darkness_ != darkness_[road].get() || lights != lights_) {
    lights_ = std::move(lights);
    put_lights(road);
  }
  Plim::Graphics pen = graphics;
  if (road == accelerated) pen.UseDrawMode(Plim::DrawMode::multiply);
  pen.PasteImage(lit_, 0, 0);
}

std::vector<Lighting::Light> Lighting::lights(const logic::Game& game) {
  std::vector<Light> lights;
  for (const auto& obj : game.objs()) {
    const auto* const lamp = dynamic_cast<const logic::MaterialObj*>(obj.get());
    if (lamp && lamp->is_lit()) add_lamp(lights, *lamp);
  }
  const auto plain_light = images_.image(data_path("Gui/Images/LightSource"));
  if (!plain_light) return lights;
  for (const auto [x, y] : light_points_)
    lights.push_back({plain_light, around({static_cast<float>(x), static_cast<float>(y)}, *plain_light)});
  if (!game.is_paused() && game.inventory().has_item("torch"))
    lights.push_back({plain_light, around(game.mouse_position(), *plain_light)});
  return lights;
}

void Lighting::add_lamp(std::vector<Light>& lights, const logic::MaterialObj& lamp) {
  const auto presentation = lamp.presentation_data();
  const auto shape = lamp.shape();
  const logic::PlacePosition& position = lamp.position();
  if (!presentation || !presentation->light_source || !position.visible) return;
  // A lamp that the designer has given a name lights the whole scene in its own way.
  if (!position.name.empty()) {
    if (const auto picture = images_.image(data_path("gui/lightings/" + position.name)))
      lights.push_back({picture, {0, 0}});
    // Returns even when there is no such picture: a lamp with a name gets no light of the usual
    // kind.
    return;
  }
  const auto picture = images_.image(data_path("gui/" + presentation->light_source->lighting_image));
  if (!picture || !shape || !shape->ready()) return;
  math::Point2<float> middle = shape->image_point_to_desktop(presentation->light_source->fire_point);
  const auto fire =
      lamp.game()->objs_data_manager().presentation_data(presentation->light_source->fire_presentation);
  // Moves the light from where the flame is joined to the lamp to where it glows: a centre of (10,
  // 5), a junction of (10, 25) and a scale of 0.5 give (0, -10).
  if (fire) middle = middle + (fire->lighting_center - fire->junction_point) * position.image.scale;
  lights.push_back({picture, around(middle, *picture)});
}

void Lighting::put_lights(Road road) {
  lit_ = *darkness_[road];
  lit_darkness_ = darkness_[road].get();
  for (const auto& [picture, position] : lights_) {
    if (road == software) {
      make_hole(lit_, *picture, position);
    } else {
      // Lights add up here, and where they reach white, the multiplying in draw() leaves the scene
      // as it is.
      lit_.CopyAt(*picture, position.x, position.y, picture->CellRect(0), Plim::white,
                  Plim::DrawMode::additive);
    }
  }
}

}  // namespace zarno::game::gui
