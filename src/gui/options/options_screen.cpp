/*
 * Shows the settings in force and lets the sliders and boxes change them. A control's callback
 * goes through change(), which applies the new value, and refresh() carries the values in force
 * back to the controls. The screen holds no settings of its own beyond what its controls show. The
 * user config is saved when the screen is removed.
 */
#include "gui/options/options_screen.h"

#include "gui/credits/credits_screen.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/options-screen";

}  // namespace

OptionsScreen::OptionsScreen(ScreenSystem& screens)
    : BasicScreen(screens, path),
      ok_button_(control(), path + "/ok"),
      credits_button_(control(), path + "/credits"),
      music_slider_(control(), path + "/music"),
      sound_slider_(control(), path + "/sound"),
      full_screen_box_(control(), path + "/full-screen"),
      acceleration_box_(control(), path + "/acceleration"),
      custom_cursors_box_(control(), path + "/custom-cursors") {
  ok_button_.set_callback([this] { on_forward(); });
  credits_button_.set_callback(
      [this] { screen_system().push_screen(std::make_shared<CreditsScreen>(screen_system())); });
  // The box is caught by reference, which holds because the boxes are members of this screen.
  const auto follow = [this](vantel::ImageCheckButton& box, bool OptionsHolder::*option) {
    box.set_on_change([this, &box, option] { change(option, box.checked()); });
  };
  follow(full_screen_box_, &OptionsHolder::full_screen);
  follow(acceleration_box_, &OptionsHolder::acceleration_3d);
  follow(custom_cursors_box_, &OptionsHolder::custom_cursors);
  music_slider_.set_on_change([this](int percent) { change(&OptionsHolder::music_volume, percent); });
  sound_slider_.set_on_change([this](int percent) {
    // Set before the sound is played, so that it is heard at the new volume. During a drag the
    // volume changes without it.
    change(&OptionsHolder::sound_volume, percent);
    // So that the player hears how loud it is.
    if (!sound_slider_.dragging()) vantel::play_sound(skin().path(path + "/measuring-sound"));
  });
  refresh();
}

// Takes a fresh holder each time, because apply() sends out every setting: those that aren't
// changed here must have their present values.
template <class Value>
void OptionsScreen::change(Value OptionsHolder::*option, Value value) {
  OptionsHolder options(screen_system());
  options.*option = value;
  options.apply();
}

void OptionsScreen::on_enabled() {
  BasicScreen::on_enabled();
  refresh();
}

// A checked box means full screen, so the box is wrong when both sides are equal: checked (true)
// while the app is windowed (true).
void OptionsScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  // Alt+Enter changes it, too.
  if (full_screen_box_.checked() == screen_system().app().Window().IsWindowed()) refresh();
}

void OptionsScreen::refresh() {
  const OptionsHolder options(screen_system());
  full_screen_box_.set_checked(options.full_screen);
  acceleration_box_.set_checked(options.acceleration_3d);
  acceleration_box_.set_enabled(screen_system().app().PassedDirect3DTest());
  custom_cursors_box_.set_checked(options.custom_cursors);
  music_slider_.set_percent(options.music_volume);
  sound_slider_.set_percent(options.sound_volume);
}

// Saved once at the end and not at each change, since dragging a slider can bring many of them.
void OptionsScreen::on_removed() {
  BasicScreen::on_removed();
  screen_system().app().save_user_config();
}

void OptionsScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  const auto write = [&graphics](const std::string& text, vantel::Point2<int> position) {
    graphics.WriteText(skin().text(path + text), position.x, position.y);
  };
  graphics.UseFont(skin().text_font(path + "/volumes_titles/font"));
  for (const std::string volume : {"/sound", "/music"}) {
    graphics.UseColor(skin().color(path + volume + "/title"));
    write(volume, skin().position(path + volume + "/title"));
  }

  const std::string titles = path + "/check_boxes_titles";
  const Plim::FontPtr font = skin().text_font(titles + "/font");
  const int x = skin().int_value(titles, "x");
  graphics.UseFont(font);
  graphics.UseColor(skin().color(titles));
  // The titles share one x, but each takes its y from its box, so it follows when the box is
  // placed elsewhere.
  write("/full-screen", {x, full_screen_box_.position().y + font->HeightPixels()});
  write("/acceleration_3d", {x, acceleration_box_.position().y + font->HeightPixels()});
  write("/custom_cursors", {x, custom_cursors_box_.position().y + font->HeightPixels()});
}

}  // namespace zarno::game::gui
