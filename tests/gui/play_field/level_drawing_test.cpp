/*
 * Checks in which order a level is drawn and how light falls on a dark one. The first test puts
 * renderers that only write down their names into LevelRenderers and compares the notes with the
 * expected order. The second builds a dark level with a lamp and a torch, draws it with and
 * without acceleration and reads single pixels. In both, game time and pauses decide what is still
 * seen.
 */
#include "gui/play_field/level_renderers.h"
#include "logic/objs/dynamic_obj.h"
#include "small_scene.h"

namespace zarno::game::gui {
namespace {

using testing::ElementsAre;

// Writes down when it is drawn.
class NotedRenderer : public BasicGameRenderer {
 public:
  // Takes the plane before the level, while the base class wants them the other way round.
  NotedRenderer(std::string name, int plane, int level, std::vector<std::string>& notes)
      : BasicGameRenderer(level, plane), name_(std::move(name)), notes_(notes) {}

  std::weak_ptr<logic::Obj> obj() const override { return shown; }
  bool visible_in_pause() const override { return !is_effect; }
  bool expired() const override { return time_left <= 0; }
  void update(float dt) override { time_left -= dt; }
  void draw(const Plim::Graphics&) override { notes_.push_back(name_); }
  void draw_shadow(const Plim::Graphics&) override { notes_.push_back(name_ + "'s shadow"); }

  // A weak pointer: whoever sets it has to keep the object alive.
  std::weak_ptr<logic::Obj> shown;
  bool is_effect = false;
  float time_left = 10;

 private:
  std::string name_;
  std::vector<std::string>& notes_;
};

TEST_F(SmallScene, IsDrawnFromBackToFront) {
  start();
  logic::Game& game = scene.game;
  std::vector<std::string> notes;
  LevelRenderers renderers;
  Lighting lighting;
  const auto add = [&](const char* name, int plane, int level) {
    auto renderer = std::make_shared<NotedRenderer>(name, plane, level, notes);
    renderers.add(renderer);
    return renderer;
  };
  const auto drawn = [&] {
    notes.clear();
    renderers.update(game);
    // The last argument is called when the interface is due, after plane 0 and before plane -1.
    renderers.draw(Plim::Graphics(frame), game, lighting, [&] { notes.emplace_back("interface"); });
    // Leaves open whether and when the farthest plane draws a shadow.
    std::erase_if(notes, [](const std::string& note) { return note.ends_with("hill's shadow"); });
    return notes;
  };
  // The order of adding differs from the order of drawing on purpose. Higher planes lie farther
  // back, and within a plane lower levels come first. On equal levels, as with cup and spark, all
  // shadows come before the things, which keep the order in which they were added.
  add("score", -1, 0);
  add("cup", 0, 5);
  const auto spark = add("spark", 0, 5);
  add("table", 0, 4);
  add("hill", 1, 9);
  spark->is_effect = true;
  EXPECT_THAT(drawn(), ElementsAre("hill", "table's shadow", "table", "cup's shadow", "spark's shadow", "cup",
                                   "spark", "interface", "score's shadow", "score"));
  game.pause();
  EXPECT_THAT(drawn(), testing::Not(testing::Contains("spark")));
  game.resume();
  // 0.4 seconds leave 0.1, so the spark is still drawn; 0.2 more bring it below zero and it must
  // be gone.
  spark->time_left = 0.5;
  game.update(0.4f);
  EXPECT_THAT(drawn(), testing::Contains("spark"));
  game.update(0.2f);
  EXPECT_THAT(drawn(), testing::Not(testing::Contains("spark")));

  // What is open in a window of its own stands before a dark scene.
  logic::DynObjInfo info;
  info.states.resize(1);
  const auto drawer = std::make_shared<logic::DynamicObj>(info);
  game.set_dyn_obj_in_separate_window(*drawer);
  add("drawer", 0, 7)->shown = drawer;
  frame.FillArea(frame.Bounds(), Plim::white);
  drawn();
  // The renderers here paint nothing, so the white corner shows only the darkness: 0x69 is 105 of
  // 255.
  EXPECT_EQ(pixel(1023, 767), 0xFF696969);
}

TEST_F(SmallScene, ALampLightsADarkLevel) {
  const auto description = platform::read_file(scene.creator.level + ".xml");
  // The element has to be in the file before start() and set_level() are called.
  platform::replace_file(
      scene.creator.level + ".xml",
      std::string(*description).insert(description->find("<window0"), R"(<darkening file_name="dusk"/>)"));
  save("images/dusk", plain_picture(1024, 768, {51, 51, 102}));
  save("images/darkening_software", plain_picture(1024, 768, {0, 0, 0, 204}));
  save("images/LightSource", plain_picture(20, 20, {255, 255, 255}));
  save("images/glow", plain_picture(60, 60, {204, 204, 153}));
  add_thing("wall", plain_picture(1024, 768, {100, 100, 100}), {0, 0});
  add_thing("lamp", plain_picture(10, 10, {100, 100, 100}), {300, 300}).light = true;
  // The flame itself is transparent, so that only its light changes the pixels.
  save("objects/flame", plain_picture(4, 4, {0, 0, 0, 0}));
  scene.add_presentation("flame.png").lighting_center = {2, 2};
  logic::PresentationData::LightSource light;
  light.fire_presentation = "flame.png";
  // The light's center is 300 + 5 + 2 = 307 in both directions, from the lamp, the fire's point
  // and the flame's own center. The glow of 60 pixels thus reaches from 277 to 337: x = 335 is lit
  // and x = 342 is dark.
  light.fire_point = {5, 5};
  light.lighting_image = "images/glow";
  scene.objs_data.data().presentations["lamp.png"]->light_source = light;
  start();
  level->lighting().set_level(scene.creator.level);
  // With a torch the mouse gives light: 20 pixels around (500, 500), which takes in (492, 508).
  level->campaign.items = {{"torch", 1}};
  level->mouse = {500, 500};

  for (const bool accelerated : {true, false}) {
    config::acceleration_3d.set(accelerated);
    draw();
    // The wall has 100 in each color. Accelerated, it is multiplied by the dusk, 51 / 255 = 0.2
    // and 102 / 255 = 0.4, which gives 20, 20 and 40. The other way lays black with an alpha of
    // 204 over it, which leaves a fifth, 20 in each color.
    EXPECT_EQ(pixel(10, 10), accelerated ? 0xFF141428 : 0xFF141414);
    // In the light the wall must have its full 100 again, 0x64. The glow fits the dusk for that:
    // 0.8 + 0.2 and 0.6 + 0.4 both make 1.
    for (const math::Point2<int> lit : {math::Point2<int>{280, 330}, {335, 280}, {492, 508}})
      EXPECT_EQ(pixel(lit.x, lit.y), 0xFF646464) << lit.x;
    EXPECT_EQ(pixel(342, 300), pixel(10, 10));
  }
  // The loop has left acceleration off, so the checks from here on are of the software way. In a
  // pause the torch gives no light.
  scene.game.pause();
  draw();
  EXPECT_EQ(pixel(500, 500), pixel(10, 10));
  level->lighting().add_light_point({700, 200});
  draw();
  EXPECT_EQ(pixel(705, 205), 0xFF646464);
  // A light is taken away by the same point with which it was added.
  level->lighting().remove_light_point({700, 200});
  draw();
  EXPECT_EQ(pixel(705, 205), pixel(10, 10));
}

}  // namespace
}  // namespace zarno::game::gui
