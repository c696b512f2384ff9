/*
 * Plays the passage from a finished scene to a framed picture as a sequence of phases. The
 * constructor takes one image of the scene and one of the interface, and nothing later reads the
 * desktop. on_play moves the interface out, then scales the scene, then calls complete; a click
 * ends the current phase early, and back or forward go straight to the end. One motion object
 * serves both movements and is restarted between them. If the end callback brings another screen
 * over this one, on_leaving notes it, and on_play closes this screen when it next runs.
 */
#include "gui/level_end/scaling_game_screen.h"

#include "gui/play_field/game_desktop.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;
using vantel::skin;

const std::string path = "menu/ScalingGameScreen";
const std::string sounds = "data/sound/game/ScalingGameScreen/";

void lay_out(vantel::TextSpot& spot, const std::string& node, const std::string& text) {
  spot.set_font(skin().text_font(node + "/font"));
  spot.set_color(skin().color(node));
  spot.set_center_lines(true);
  spot.set_position(skin().position(node));
  spot.set_dimensions(skin().dimensions(node));
  spot.set_text(skin().text(text));
}

}  // namespace

ScalingGameScreen::ScalingGameScreen(ScreenSystem& screens, GameDesktop& desktop,
                                     std::function<void()> on_end)
    : BasicScreen(screens, path),
      on_end_(std::move(on_end)),
      background_(skin().image_ptr(common_skin().string(path, "background_fname"))),
      scene_(desktop.snapshot()),
      interface_(desktop.interface().render_to_image()),
      picture_(scene_, path + "/game_image_box_dst") {
  const std::string movement = path + "/interface/movement";
  // The interface is drawn at x equal to the motion's position, so a target of minus its width
  // takes it out to the left.
  motion_.start(0, static_cast<float>(-interface_->CellWidth()),
                common_skin().float_value(movement, "accel_abs"),
                common_skin().float_value(movement, "speed_max_abs"),
                common_skin().float_value(movement, "back_accel_abs"));
  const std::string caption = path + "/" + desktop.level_info().name;
  // A level without a caption of its own leaves level_text_ untouched.
  if (skin().text_exist(caption)) lay_out(level_text_, path + "/text", caption);
  lay_out(final_text_, path + "/text_1", path + "/text_1");
}

void ScalingGameScreen::on_activated() {
  BasicScreen::on_activated();
  if (phase_ == Phase::interface_leaves) vantel::play_sound(sounds + "interface_disappear");
}

void ScalingGameScreen::on_leaving() {
  // This phase lasts just as long as the call of on_end_, so leaving at an earlier time does not
  // make the screen close itself afterwards.
  if (phase_ == Phase::ends) game_goes_on_ = true;
}

void ScalingGameScreen::on_play(float dt) {
  if (phase_ == Phase::complete) {
    if (game_goes_on_) close();
    return;
  }
  motion_.update(dt);
  if (phase_ == Phase::scales) picture_.place(motion_.position());
  if (!motion_.finished()) return;
  phase_ == Phase::interface_leaves ? start_scaling() : complete();
}

void ScalingGameScreen::start_scaling() {
  phase_ = Phase::scales;
  motion_.start(0, 1, 2, 1, 2);
  picture_.place(0);
  vantel::play_sound(sounds + "scaling");
}

void ScalingGameScreen::complete() {
  if (phase_ == Phase::complete) return;
  // Skipping can lead here from an earlier phase, so the picture is put in its final place however
  // far the motion has come.
  picture_.place(1);
  phase_ = Phase::ends;
  if (on_end_) on_end_();
  phase_ = Phase::complete;
  vantel::play_sound(sounds + "complete");
}

void ScalingGameScreen::on_screen_click() {
  switch (phase_) {
    case Phase::interface_leaves:
      return start_scaling();
    case Phase::scales:
      return complete();
    case Phase::ends:
    case Phase::complete:
      return close();
  }
}

void ScalingGameScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  if (phase_ == Phase::interface_leaves) {
    graphics.PasteImage(*scene_, 0, 0);
    graphics.PasteImage(*interface_, static_cast<int>(motion_.position()), 0);
    return;
  }
  if (background_) graphics.PasteImage(*background_, 0, 0);
  level_text_.draw(graphics);
  if (phase_ == Phase::complete) final_text_.draw(graphics);
  picture_.draw(graphics);
}

}  // namespace zarno::game::gui
