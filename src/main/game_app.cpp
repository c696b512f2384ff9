/*
 * Brings the game up and takes it down again. The constructor reads the program's names from the
 * data and settles the folder for saved files. SetUpApp() then builds one thing on the other:
 * profiles, screen mode, skins, screens, music and at last the session controller, which shows the
 * logo. After that, should_quit() and may_close() lean on what the session controller says. The
 * destructor also copes with a setup that broke off halfway.
 */
#include "game_app.h"

#include <map>

#include "framework/app/app_data_folder.h"
#include "gui/config.h"
#include "gui/data_path.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "lib/xml/xml_reader.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game {
namespace {

using gui::data_path;
using vantel::ConfigValueReadOnly;

const ConfigValueReadOnly<std::string> music_playlist("data/@music_playlist", "Data/Music/playlist.txt");
const ConfigValueReadOnly<float> music_fade_in("music/@fadein_speed", 0.01f);
const ConfigValueReadOnly<float> music_fade_out("music/@fadeout_speed", 0.01f);

constexpr char company[] = "Zarnovia41";

Plim::AppOptions read_options() {
  const std::string file = "data/properties.xml";
  vantel::XmlReader properties;
  if (!properties.load(file)) throw_runtime_error("Cannot open " + file);
  // A missing entry is logged and whatever the reader gives for it is used; a missing file throws.
  const auto text = [&](const std::string& key) {
    if (!properties.exists(key)) log_error("\"" + file + "\" has no " + key);
    return std::string(properties.text(key));
  };
  const std::string product = text("app/@ProdName");
  return {.company_name = company,
          .product_name = product,
          .product_version = text("app/@ProductVersion"),
          .window_title = product,
          .registry_key = std::string(company) + "/" + product,
          .width = 1024,
          .height = 768,
          .smooth_updates = true,
          .choose_acceleration = true};
}

// The value of a small file that may be missing.
std::string read_value(const std::string& file, const std::string& key) {
  // A failed load isn't reported: the caller gets what an unfilled reader has for the key.
  vantel::XmlReader reader;
  reader.load(file);
  return std::string(reader.text(key));
}

}  // namespace

// The options are read before the base class is built, so a missing file throws before any part of
// the app exists.
GameApp::GameApp() : App(read_options(), "config") {
  // SetUpApp() looks for the profiles in this folder, so its name has to be set by then.
  Plim::SetAppDataFolderName(Options().registry_key + "/" + read_value("data/publisher.xml", "path/@folder"));
}

GameApp::~GameApp() {
  if (screens_) {
    // Alt+Enter may have changed it.
    gui::config::full_screen.set(!Window().IsWindowed());
    // Skipped when the game is already exiting, so the messages don't go out twice. It sends
    // through the screens' session and must therefore come before the reset.
    if (session_controller_ && !session_controller_->exiting()) session_controller_->do_exit();
    screens_.reset();
  }
  vantel::release_skins();
}

void GameApp::SetUpApp() {
  App::SetUpApp();
  profiles_.emplace(Plim::GetAppDataFolder() + "saves/profiles.dat");
  choose_screen_mode();
  create_skins();
  vantel::volume_to_sound(gui::config::sound_volume.value());
  vantel::volume_to_music(gui::config::music_volume.value());
  screens_ = std::make_unique<gui::ScreenSystem>(*this, *profiles_);
  screens_->session().objs_data_reader().read(true);
  start_music();
  session_controller_.emplace(*screens_);
  session_controller_->start();
}

// The window was opened as the last run left it, and draws with the accelerated device only if that does
// well.
void GameApp::choose_screen_mode() {
  using namespace gui::config;
  // A setting that is on is switched off when the device doesn't use Direct3D; one that is off
  // stays off.
  acceleration_3d.set(acceleration_3d.value() && UsesDirect3D());
  ChangeScreenMode(!full_screen.value(), acceleration_3d.value());
}

void GameApp::create_skins() {
  // For the language "en" the files are "skin_en.xml", "en.xml" and "properties_en.xml". The first
  // two and the common skin must exist, or the setup throws.
  const std::string language = read_value("data/language_id.xml", "language/@lang");
  const std::string values = data_path("skin_" + language + ".xml");
  const std::string texts = data_path(language + ".xml");
  const std::string common_values = data_path("common_skin.xml");
  for (const std::string& file : {values, texts, common_values}) {
    if (!Plim::PakFileExists(file)) throw_runtime_error("Cannot open " + file);
  }
  const std::string properties = data_path("properties.xml");
  const std::string language_properties = data_path("properties_" + language + ".xml");
  app_properties().open(properties);
  user_properties().open(language_properties);
  vantel::create_app_skin(Resources(), {.values = values,
                                        .properties = {properties, language_properties},
                                        .texts = texts,
                                        .resources = data_path("resources.xml"),
                                        .data_folder = data_path(""),
                                        .language = language});
  vantel::create_common_skin(Resources(), {.values = common_values});
  vantel::skin().load_resources("Init");
  // The loop walks over a copy, since SetString() changes the very strings it goes through. A key
  // without a text in the skin keeps the string it had.
  for (const auto& [key, text] : std::map(Strings())) {
    const std::string path = "menu/program/" + key;
    if (vantel::skin().text_exist(path)) SetString(key, platform::to_narrow(vantel::skin().text(path)));
  }

  platform::Window& window = Window().Native();
  window.set_title(platform::to_narrow(vantel::skin().text("menu/window_name")));
  // Without an icon in the data the window keeps the one it has.
  if (const auto icon = vantel::skin().image_ptr(data_path("icon"), true))
    window.set_icon(icon->PixelBits(), icon->PixelWidth(), icon->PixelHeight());
}

void GameApp::start_music() {
  vantel::MusicPlayer& music = screens_->music_player();
  music.set_fade_in(music_fade_in.value());
  music.set_fade_out(music_fade_out.value());
  music.set_playlist(music_playlist.value(), false);
}

// An empty stack alone isn't the end: an action that still waits may push the next screen.
bool GameApp::should_quit() {
  return session_controller_->exiting() || (screens_->empty() && screens_->actions_empty());
}

// Until the setup has created the session controller there is nobody to ask, so the window may
// close.
bool GameApp::may_close() {
  return !session_controller_ || session_controller_->may_close();
}

void GameApp::StepUntilUpdate() {
  App::StepUntilUpdate();
  screens_->music_player().update();
}

}  // namespace zarno::game
