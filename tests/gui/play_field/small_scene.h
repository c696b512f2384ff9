/*
 * Gives tests a small level made of painted pictures and draws it into a picture in memory, where
 * single pixels can be read. The constructor writes a minimal data folder and loads the skins from
 * it. A test then adds its things, calls start() once they are in place, and after that draw() and
 * pixel().
 */
#pragma once

#include <gmock/gmock.h>

#include <filesystem>

#include "drawn_level.h"
#include "framework/image_lib.h"
#include "gui/config.h"
#include "platform/files.h"
#include "skins.h"
#include "test_level.h"

namespace zarno::game {

// A level whose pictures are painted by the test and drawn in memory.
class SmallScene : public ::testing::Test {
 protected:
  // The folder is changed first because the paths below are relative, and the skins come last
  // because the files must exist by then.
  SmallScene() {
    std::filesystem::current_path(folder_.path());
    platform::replace_file("data/common_skin.xml", R"(<menu><game visible_pixel_alpha="50"><ObjDrawer>
        <contour_params color="0;255;0" width="3" alpha0="255" alpha1="0"/></ObjDrawer></game></menu>)");
    platform::replace_file("data/skin_en.xml", "<menu/>");
    platform::replace_file("data/resources.xml", R"(<resources><group id="Stars">
        <image id="effect_take_obj" path="gui/star"/><image id="effect_open_obj__star_moving" path="gui/star"/>
        <image id="effect_open_obj__star_inside" path="gui/star"/><image id="effect_tip_star" path="gui/star"/>
        </group></resources>)");
    gui::config::acceleration_3d.set(false);
    skins_.emplace();
  }
  // Goes back before the members are destroyed, so the temporary folder is no longer the current
  // one when it goes.
  ~SmallScene() override { std::filesystem::current_path(old_folder_); }

  // ASSERT_TRUE needs a function that returns void.
  static void save(const std::string& name, const Plim::MemoryImage& picture) {
    ASSERT_TRUE(ImageLib::SavePng("data/gui/" + name + ".png", picture));
  }
  // An object of this picture, standing at the point.
  logic::Place& add_thing(const std::string& name, const Plim::MemoryImage& picture,
                          math::Point2<float> point) {
    save("objects/" + name, picture);
    scene.add_static_obj_data(name);
    logic::Place& place = scene.add_place(name, point);
    place.positions[0].image.set_dimensions(
        {static_cast<float>(picture.PixelWidth()), static_cast<float>(picture.PixelHeight())}, {0, 0});
    return place;
  }
  // The level is built from the scene's data as it is now, and the scene then starts with it, so
  // the order can't be turned round.
  void start() {
    level.emplace(scene.objs_data, scene.creator.level);
    scene.start(*level);
  }
  // Needs start() before it. The result is the shared frame, which the next call erases and paints
  // again.
  const Plim::MemoryImage& draw() {
    frame.EraseAll();
    level->draw(Plim::Graphics(frame), scene.game);
    return frame;
  }
  // Rows lie one after another: (10, 2) is entry 2 * 1024 + 10 = 2058. The range isn't checked.
  std::uint32_t pixel(int x, int y) const {
    return std::as_const(frame).PixelBits()[y * frame.PixelWidth() + x];
  }

  logic::TestLevel scene;
  std::optional<DrawnLevel> level;
  Plim::MemoryImage frame{1024, 768};

 private:
  std::filesystem::path old_folder_ = std::filesystem::current_path();
  TemporaryFolder folder_;
  std::optional<Skins> skins_;
};

inline Plim::MemoryImage plain_picture(int width, int height, const Plim::Color& color) {
  Plim::MemoryImage picture(width, height);
  picture.FillArea(picture.Bounds(), color);
  return picture;
}

}  // namespace zarno::game
