/*
 * Builds a temporary game folder with a small XML catalogue and makes it the current directory, so
 * that code which opens paths under "data" works there. The constructor fills the folder, tests
 * add or replace files through write and write_image, and the destructor goes back to the former
 * directory. The current directory belongs to the whole process, so lifetimes that overlap have to
 * be nested.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "framework/image_lib.h"
#include "temporary_folder.h"

namespace zarno::game::logic {

// A game's folder with a small catalogue in it. It is the current one as long as it lives.
class CatalogueFolder {
 public:
  CatalogueFolder() {
    std::filesystem::current_path(folder_.path());
    std::filesystem::create_directories("data/logic/objects");
    std::filesystem::create_directories("data/gui/objects/shadows");
    std::filesystem::create_directories("data/gui/objects/representations/icons");
    write("logic/objects/static.xml", R"(<root>
      <obj0><name value="apple"/><group value="Fruit"/><randomable value="true"/>
        <presentation file_name="apple.png" title_key="apple" junction_point="3;2" key0="fruit" key1="red"/></obj0>
      <obj1><name value="small_key"/><item value="true"/>
        <presentation file_name="small_key.png" key0="metal" tip_progress="true"/></obj1>
      <obj2><name value="lamp"/>
        <presentation file_name="lamp.png" takeable="0"><light_source turn_on_obj_key="match"/></presentation></obj2>
      </root>)");
    write("logic/objects/animated.xml",
          R"(<root><obj0><name value="tree"/><randomable value="true"/><AnimatedObj>
      <state0 animation_time="1.5" obj_new_name="apple" obj_new_position_delta="0;-20"
              obj_new_limitation="disable_parent">
        <presentation file_name="tree.png" key0="fruit"/><animation file_name="tree_shakes.png" num_rows="4"/></state0>
      <state1><presentation file_name="tree_bare.png"/></state1></AnimatedObj></obj0></root>)");
    write("logic/objects/compound.xml", R"(<root><obj0><name value="clock"/><CompoundObj>
      <presentation file_name="clock.png" title_key="clock"/>
      <state0 item_obj_name="small_key"><presentation file_name="clock_runs.png" key0="metal"/></state0>
      </CompoundObj></obj0></root>)");
    write("gui/objects/shadows/shadows.xml",
          R"(<root><obj0 file_name="round.png" junction_point="5;6"/></root>)");
  }
  // Runs before folder_ is destroyed, so that folder is no longer the current one when it goes.
  ~CatalogueFolder() { std::filesystem::current_path(previous_); }

  // Below the folder "data".
  void write(const std::string& name, const std::string& content) const {
    // The path is relative, and a stream doesn't create folders: a name in a folder that isn't
    // there gives no file and no error.
    std::ofstream("data/" + name, std::ios::binary) << content;
  }
  // An object's picture of one colour.
  void write_image(const std::string& name, int width, int height) const {
    Plim::MemoryImage image(width, height);
    // In hex these are C8, 28 and 1E, the colour that the mask tests look for in the pixels.
    image.FillArea(image.Bounds(), {200, 40, 30});
    ImageLib::SavePng("data/gui/objects/" + name, image);
  }

 private:
  TemporaryFolder folder_;
  // This initialiser runs before the constructor's body changes the directory.
  std::filesystem::path previous_ = std::filesystem::current_path();
};

}  // namespace zarno::game::logic
