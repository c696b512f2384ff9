/*
 * Runs the main menu: the constructor wires buttons and keys and loads texts and images, and each
 * activation brings the parts that depend on the player up to date. Options, results and player
 * selection open here as modal screens, while play, trophy room, gallery and exit go to callbacks
 * from outside. The session is the shared state: activation first tries to get a player logged in,
 * then sets the gallery button and the greeting from his profile. Drawing checks the login again,
 * for a player may still be missing while a dialog asks for one.
 */
#include "gui/menu/main_menu_screen.h"

#include "gui/config.h"
#include "gui/editor/dumps.h"
#include "gui/effects/brush_effect_editor.h"
#include "gui/gallery/finished_scenes.h"
#include "gui/options/options_screen.h"
#include "gui/players/new_player_screen.h"
#include "gui/players/select_player_screen.h"
#include "gui/results/best_results_screen.h"
#include "gui/screens/centered_text.h"
#include "lib/log.h"
#include "logic/config.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;
using vantel::skin;

const std::string path = "menu/main";

const vantel::ConfigValueReadOnly<bool> brush_effect_editing("debug/@brush_effect_editing", false);
const vantel::ConfigValueReadOnly<bool> open_single_mode("debug/@open_single_mode", false);

void show_logo(vantel::ImageSpot& spot, const std::string& node) {
  spot.set_image(skin().image(node));
  spot.set_position(skin().position(node));
  spot.set_scale(skin().float_value(node, "scale"));
}

}  // namespace

MainMenuScreen::MainMenuScreen(ScreenSystem& screens, const Ways& ways)
    : BasicScreen(screens, path),
      play_button_(control(), path + "/play"),
      options_button_(control(), path + "/options"),
      results_button_(control(), path + "/results"),
      exit_button_(control(), path + "/exit"),
      logoff_button_(control(), path + "/logoff"),
      trophy_room_button_(control(), path + "/trophy_room"),
      gallery_button_(control(), path + "/gallery"),
      input_control_(control()),
      painter_(*this, screens.session(), path + "/Painter"),
      welcome_text_(centered_text(path + "/welcome", {})),
      title_(skin().image_ptr("data/Gui/Backgrounds/menu-title", true)),
      brackets_("main-menu-bracket") {
  ZARNO_EXPECT(title_);
  options_button_.set_callback(
      [this] { screen_system().push_modal_screen(std::make_shared<OptionsScreen>(screen_system())); });
  logoff_button_.set_callback(
      [this] { screen_system().push_modal_screen(std::make_shared<SelectPlayerScreen>(screen_system())); });
  results_button_.set_callback(
      [this] { screen_system().push_modal_screen(std::make_shared<BestResultsScreen>(screen_system())); });
  play_button_.set_callback(ways.play);
  trophy_room_button_.set_callback(ways.trophy_room);
  gallery_button_.set_callback(ways.gallery);
  exit_button_.set_callback(ways.exit);
  // Both keys work only with their setting on, and the setting is read at the key press, not when
  // the screen is built.
  input_control_.on_key_press = [this](int key) {
    if (key == 'B' && brush_effect_editing.value())
      screen_system().push_modal_screen(std::make_shared<BrushEffectEditor>(screen_system()));
    if (key == 'D' && logic::config::cheating.value()) {
      core::Session& session = screen_system().session();
      dump_items_catalogue(session.objs_data_reader(), session.campaign());
    }
  };

  show_logo(publisher_logo_, path + "/publisher");
  show_logo(developer_logo_, path + "/developer");
  build_menu_strings();
}

void MainMenuScreen::build_menu_strings() {
  // The numbering must run from 0 without a gap, as the first node lacking a position ends the
  // search: with string0, string1 and string3 in the skin, string3 is not shown.
  for (int i = 0;; ++i) {
    const std::string node = path + "/strings/string" + std::to_string(i);
    if (!skin().value_exist(node, "position")) return;
    vantel::StringSpot& string = menu_strings_.emplace_back();
    string.set_position(skin().position(node));
    string.set_angle(skin().float_value(node, "angle"));
    string.set_centered(skin().bool_value(node, "centering"));
    string.set_color(skin().color(node));
    string.set_font(skin().text_font(node));
    string.set_text(skin().text(node));
  }
}

void MainMenuScreen::on_activated() {
  BasicScreen::on_activated();
  // This has to come first, since the code below uses the profile that a silent login provides. It
  // may also have merely opened a dialog, which is why the login and the profile are still tested.
  ensure_player();
  if (open_single_mode.value() && screen_system().session().logged_in())
    screen_system().session().player()->open_single_mode();
  const auto& profile = screen_system().session().profile();
  // Without a profile the scenes are not even asked for.
  gallery_button_.set_enabled(profile && !finished_scenes(screen_system().session()).empty());
  if (profile) {
    welcome_text_.set_text(
        skin().formatted_text(path + "/welcome", {{u"%name%", platform::to_wide(profile->name())}}));
  }
}

void MainMenuScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  painter_.step();
}

void MainMenuScreen::ensure_player() {
  core::Session& session = screen_system().session();
  if (session.logged_in()) return;
  // Nobody is asked when the last player's profile can still be found. With no profiles at all a
  // new player has to be entered, and otherwise one is chosen from those there are.
  if (session.profiles().empty()) {
    screen_system().push_modal_screen(std::make_shared<NewPlayerScreen>(screen_system(), false));
  } else if (const auto last = session.profiles().find(core::Session::last_profile_name())) {
    session.log_in(last);
  } else {
    screen_system().push_modal_screen(std::make_shared<SelectPlayerScreen>(screen_system()));
  }
}

void MainMenuScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  for (const vantel::StringSpot& string : menu_strings_) string.draw(graphics);
  painter_.draw(graphics);
  // Pasted after the menu strings and the painter's work, so it covers them wherever it is opaque;
  // the greeting, logos and version that follow stay on top.
  if (title_) graphics.PasteImage(*title_, 0, 0);
  if (screen_system().session().logged_in()) welcome_text_.draw(graphics);
  publisher_logo_.draw(graphics);
  developer_logo_.draw(graphics);
  draw_version(graphics);
  for (const auto* const button : {&play_button_, &options_button_, &results_button_, &exit_button_,
                                   &trophy_room_button_, &gallery_button_})
    brackets_.draw(graphics, *button);
}

void MainMenuScreen::draw_version(const Plim::Graphics& graphics) const {
  const auto font = common_skin().find_font(path + "/version/font");
  if (!font) return;
  const std::u16string version = platform::to_wide(screen_system().app().Options().product_version);
  const auto [right, y] = common_skin().position(path + "/version");
  // A copy, so that the font and colour set here do not reach the caller's graphics.
  Plim::Graphics pen = graphics;
  pen.UseFont(font);
  pen.UseColor(common_skin().color(path + "/version"));
  // The skin gives the gap to the right edge, not x itself: on a screen 800 wide, with a gap of 10
  // and a text 60 wide, writing starts at 730.
  pen.WriteText(version, logic::config::screen_lx.value() - right - font->TextWidth(version), y);
}

}  // namespace zarno::game::gui
