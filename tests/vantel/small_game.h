/*
 * Sets up a tiny but complete set of game data for tests. The constructor paints the pictures,
 * writes the resource, skin and text files, creates the app skin from them and loads its one
 * resource group. Tests can then overwrite files through write() and have the skin read them
 * again. The destructor releases the skins while the folder and the resource manager still exist.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "framework/image_lib.h"
#include "platform/files.h"
#include "temporary_folder.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {

// The data of a very small game in a folder of its own, with its skins ready. Its pictures are plain colours.
class SmallGame {
 public:
  // The files come first and the skin last, as it is made from them. A failed write is reported as
  // a test failure, but ASSERT_TRUE leaves only the helper, so the constructor goes on.
  SmallGame() {
    paint("menu", 1024, 768, 0xFF203040);
    paint("dialog", 400, 300, 0xFF806040);
    // Buttons of type "plain" take these four from buttons/plain in the skin. Each has a colour of
    // its own, so one pixel tells a button's state.
    paint("button-normal", 120, 40, 0xFF808080);
    paint("button-active", 120, 40, 0xFFC0C040);
    paint("button-selected", 120, 40, 0xFF40C040);
    paint("button-disabled", 120, 40, 0xFF404040);
    paint("tick-normal", 20, 20, 0xFF808080);
    paint("tick-checked", 20, 20, 0xFF4040C0);
    paint("frame", 30, 30, 0xFFE0E0C0);
    paint("track", 200, 10, 0xFF000000);
    paint("thumb", 10, 20, 0xFFFFFFFF);
    paint_disc();
    // The image path here is a bare name, unlike those in the skin, which carry the whole folder.
    write("resources.xml", R"(<resources><group id="Init">
        <font id="plain" face="DejaVu Sans" size="12"/>
        <font id="menu/main/title" face="DejaVu Sans" size="24"/>
        <image id="menu/main/logo" path="frame"/>
      </group></resources>)");
    write("skin.xml", skin_text);
    // The names below the root mirror the paths of the skin, so "menu/main/quit" finds its label
    // here.
    write("texts.xml", R"(<menu>
        <window_name text="A very small game"/>
        <hello text="Hello, %name%! %cost%"/>
        <main>
          <title text="A small game"/>
          <quit text="Quit"/>
          <quit_question title="Leave?" text="Really?"/>
        </main>
        <buttons><plain text="Plain"/></buttons>
      </menu>)");
    create_app_skin(resources, {.values = folder / "skin.xml",
                                .texts = folder / "texts.xml",
                                .resources = folder / "resources.xml",
                                .data_folder = folder.path() + "/",
                                .language = "en"});
    skin().load_resources("Init");
  }
  // Runs before the members are destroyed, so the skins go before the resource manager they were
  // created with.
  ~SmallGame() { release_skins(); }

  // Returns void because ASSERT_TRUE can be used only in such functions.
  void write(const std::string& name, const std::string& text) const {
    ASSERT_TRUE(platform::replace_file(folder / name, text));
  }

  // Takes the name without its ending and the colour as 0xAARRGGBB: 0xFF203040 is an opaque 20,
  // 30, 40 in hex.
  void paint(const std::string& name, int width, int height, std::uint32_t color) const {
    Plim::MemoryImage image(width, height);
    image.FillArea(image.Bounds(), Plim::Color::FromPacked(color));
    ASSERT_TRUE(ImageLib::SavePng(folder / (name + ".png"), image));
  }

  // Must stay ahead of skin_text, whose initializer reads the folder's path.
  TemporaryFolder folder;
  Plim::ResourceManager resources{[](const Plim::SoundResource&) { return 0; }};
  // The pictures are named from the game's folder.
  const std::string skin_text = replace_all(R"(<menu>
      <main fade="0.4">
        <background-image path="$/menu"/>
        <title color="240;220;160" position="300;60"><font id="menu/main/title"/></title>
        <play type="plain" position="100;100"/>
        <quit type="plain" position="100;200"/>
        <round position="300;100">
          <normal path="$/disc"/>
          <input_mask path="$/disc"/>
        </round>
      </main>
      <dialog>
        <background-image path="$/dialog"/>
        <ok type="plain" position="40;220"/>
        <name position="40;40" dimensions="200;24"><font id="plain" color="0;0;0"/></name>
        <list position="40;80" dimensions="200;100">
          <font id="plain" color="0;0;0"/>
          <scrollbar/>
        </list>
        <volume position="40;190"><track path="$/track"/><thumb path="$/thumb"/></volume>
        <tick position="300;40">
          <normal path="$/tick-normal"/>
          <checked-normal path="$/tick-checked"/>
        </tick>
      </dialog>
      <tip>
        <frame path="$/frame"/>
        <border left="4" top="4" right="4" bottom="12"/>
        <text color="20;20;20"/>
        <font id="plain"/>
      </tip>
      <buttons>
        <plain>
          <normal path="$/button-normal"/>
          <active path="$/button-active"/>
          <selected path="$/button-selected"/>
          <disabled path="$/button-disabled"/>
          <font id="plain" color="255;255;255"/>
        </plain>
      </buttons>
      <game speed="2.5" lives="3.9" wrong="many"/>
    </menu>)");

 private:
  // Puts the folder's path in place of each '$': with a folder /tmp/a, "$/menu" becomes
  // "/tmp/a/menu". The search starts from the front every time, so the loop ends only if the path
  // itself has no '$'.
  std::string replace_all(std::string text) const {
    for (std::size_t place; (place = text.find('$')) != text.npos;) text.replace(place, 1, folder.path());
    return text;
  }

  void paint_disc() const {
    Plim::MemoryImage image(100, 100);
    for (int y = 0; y < 100; ++y) {
      for (int x = 0; x < 100; ++x) {
        // A disc of radius 50 about (50, 50). The corner (0, 0) gives 5000, not below 2500, and
        // stays transparent; so does (0, 50), which gives exactly 2500. The round button uses the
        // picture as its input mask too.
        const bool inside = (x - 50) * (x - 50) + (y - 50) * (y - 50) < 50 * 50;
        image.PixelBits()[y * 100 + x] = inside ? 0xFFC04040 : 0;
      }
    }
    ASSERT_TRUE(ImageLib::SavePng(folder / "disc.png", image));
  }
};

}  // namespace zarno::vantel
