// Draws a level into a PNG file, as the game draws it:
//
//   draw_level data/logic/levels/attic 12 attic.png
//   draw_level data/logic/levels/shed 12 shed.png 400
//
// It runs in the folder that holds the game's `data`. The first number is the seed: with it the level is
// always the same. The picture shows the whole scene in full light, or, with a second number, what the player
// sees when his view begins there: in a dark level he has a torch. The names of what he is to find are
// written out, so that anybody can try to find it.

#include <iostream>
#include <set>
#include <stdexcept>

#include "drawn_level.h"
#include "framework/image_lib.h"
#include "lib/pak.h"
#include "lib/random.h"
#include "logic/config.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/tasks/tasks_list.h"
#include "platform/text.h"
#include "skins.h"

namespace {

using namespace zarno;
using namespace zarno::game;

// The first plane is as wide as the scene and stands in the middle of the screen.
Plim::MemoryImage draw_scene(DrawnLevel& level, const logic::Game& game) {
  const logic::Plane& plane = *game.planes().at(0);
  Plim::MemoryImage picture(static_cast<int>(plane.size().width), static_cast<int>(plane.size().height));
  Plim::Graphics pen(picture);
  pen.Offset(-static_cast<int>(plane.offset().x), -static_cast<int>(plane.offset().y));
  level.draw(pen, game);
  return picture;
}

Plim::MemoryImage draw_view(DrawnLevel& level, logic::Game& game, float x) {
  game.scroll_planes(x + game.planes().at(0)->offset().x);
  Plim::MemoryImage picture(logic::config::screen_lx.value(), logic::config::screen_ly.value());
  level.campaign.items = {{"torch", 1}};
  level.mouse = {static_cast<float>(picture.PixelWidth()) / 2, static_cast<float>(picture.PixelHeight()) / 2};
  level.lighting().set_level(level.level);
  level.draw(Plim::Graphics(picture), game);
  return picture;
}

void write_names(const logic::Game& game) {
  std::set<std::string> names;
  for (const auto& obj : game.objs()) {
    const auto* const thing = dynamic_cast<const logic::MaterialObj*>(obj.get());
    if (!thing || game.tasks_list()->index_of(*thing) < 0) continue;
    const std::string& key = thing->presentation_data()->title_key;
    if (!key.empty()) names.insert(platform::to_narrow(vantel::skin().text("menu/objs/" + key)));
  }
  for (const std::string& name : names) std::cout << name << '\n';
}

}  // namespace

int main(int argc, char** argv) {
  const auto seed = argc >= 4 ? platform::parse_number<std::uint32_t>(argv[2]) : std::nullopt;
  const auto view = argc == 5 ? platform::parse_number<float>(argv[4]) : std::nullopt;
  if (!seed || argc > 5 || (argc == 5 && !view)) {
    std::cerr << "draw_level LEVEL SEED PICTURE [X]: draws the level, or what is seen of it from X on\n";
    return 2;
  }
  try {
    Plim::LookupPakInterface().MountArchive("main.pak");
    const Skins skins;
    logic::ObjsDataReader objs_data;
    objs_data.read(true);
    DrawnLevel level(objs_data, argv[1]);
    logic::Game game;
    game_random().seed(*seed);
    game.init(level);
    write_names(game);
    const Plim::MemoryImage picture = view ? draw_view(level, game, *view) : draw_scene(level, game);
    if (ImageLib::SavePng(argv[3], picture)) return 0;
    std::cerr << "Can't write " << argv[3] << '\n';
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
  }
  return 1;
}
