#pragma once

#include "gui/play_field/level_renderers.h"
#include "gui/play_field/lighting.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "headless_creator.h"

namespace zarno::game {

// A level without a screen that is drawn as the game draws it. Whoever plays it sees what a player sees: only
// what the pictures show can be clicked.
class DrawnLevel : public logic::HeadlessCreator {
 public:
  // The path is that of the level's files without their extensions.
  DrawnLevel(logic::ObjsDataReader& objs_data, const std::string& path)
      : HeadlessCreator(objs_data), images_(&objs_data) {
    level = path;
  }

  void obj_created(const std::shared_ptr<logic::Obj>& obj) override {
    if (const auto thing = std::dynamic_pointer_cast<logic::MaterialObj>(obj))
      renderers_.add(std::make_shared<gui::ObjRenderer>(thing, objs_data_reader(), images_));
  }
  void obj_removed(const std::shared_ptr<logic::Obj>& obj) override { renderers_.remove(*obj); }
  std::shared_ptr<logic::Shape> obj_shape(const logic::MaterialObj& obj) override {
    return dynamic_cast<gui::ObjRenderer&>(*renderers_.find(obj)).shape();
  }

  gui::Lighting& lighting() { return lighting_; }
  gui::LevelRenderers& renderers() { return renderers_; }
  gui::ImageCache& images() { return images_; }
  void draw(const Plim::Graphics& graphics, const logic::Game& game) {
    look(game);
    renderers_.draw(graphics, game, lighting_);
  }
  void look(const logic::Game& game) override { renderers_.update(game); }

 private:
  gui::ImageCache images_;
  gui::LevelRenderers renderers_;
  gui::Lighting lighting_;
};

}  // namespace zarno::game
