/*
 * Shows one picture with one text and waits for a button. Everything is prepared in the
 * constructor, where the sub-quest's dialog writes its first phrase into the text through
 * fill_phrase(). The button leads to finish(), which runs the sub-quest's actions before it closes
 * the screen and tells the listener.
 */
#include "gui/stories/scenario_action_screen.h"

#include "gui/effects/fader_push_screen_effect.h"
#include "lib/exception.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/scenario-action";

constexpr float fade_time = 0.25f;

}  // namespace

ScenarioActionScreen::ScenarioActionScreen(ScreenSystem& screens, vantel::quests::SubQuest& sub_quest,
                                           vantel::quests::QuestsEvents& events, const std::string& picture)
    : BasicScreen(screens, path),
      sub_quest_(sub_quest),
      events_(events),
      picture_(skin().image_ptr(picture, true)),
      next_button_(control(), path + "/next") {
  if (!picture_) throw_runtime_error("Can not load image: " + picture);
  set_push_effect(std::make_unique<FaderPushScreenEffect>(*this, fade_time));
  const std::string text = path + "/text";
  // The font given below the text's own node wins; without it "DebugFont" is used.
  const auto own_font = skin().node_font(text + "/font");
  text_.set_font(own_font ? own_font : skin().text_font("DebugFont"));
  text_.set_color(skin().color(text));
  text_.set_center_lines(skin().bool_value(text, "centering"));
  text_.set_position(skin().position(text));
  text_.set_dimensions(skin().dimensions(text));
  next_button_.set_callback([this] { finish(); });
  // Calls back into this object, so text_ must already be constructed. If the first item is a
  // question, its handler does nothing and the text stays unset.
  sub_quest.dialog.accept(*this, 0);
}

void ScenarioActionScreen::finish() {
  sub_quest_.run_actions(events_);
  close();
  if (on_finished_) on_finished_();
}

void ScenarioActionScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  graphics.PasteImage(*picture_, 0, 0);
  text_.draw(graphics);
}

}  // namespace zarno::game::gui
