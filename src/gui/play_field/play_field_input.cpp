/*
 * Turns events on the play field into calls on the desktop's camera, game and interface. A key
 * release is seen first, then the editor may take the event, and what someone else has handled is
 * dropped; the rest goes to the key or click methods. The result is true when the event is taken
 * here or by the editor.
 */
#include "gui/play_field/play_field_input.h"

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/renderers/effects.h"
#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "logic/objs/dynamic_obj.h"
#include "platform/keys.h"

namespace zarno::game::gui {
namespace {

// When on, each click also plays the unlocking effect on the dynamic objects that have a renderer.
const vantel::ConfigValueReadOnly<bool> play_open_obj("debug/@play_open_obj", false);

}  // namespace

bool PlayFieldInput::on_event(const vantel::Event& event) {
  using vantel::EventKind;
  // Comes before the editor and the handled check: if either swallowed the release, the camera
  // would go on as if the key were still down.
  if (event.kind == EventKind::key_release) {
    if (event.key == platform::key::left) desktop_.camera().hold_left(false);
    if (event.key == platform::key::right) desktop_.camera().hold_right(false);
    return false;
  }
  if (desktop_.editor() && desktop_.editor()->on_event(event)) return true;
  if (event.handled) return false;
  switch (event.kind) {
    case EventKind::key_press:
      // Repeats of a held key are ignored, so one press acts once.
      return !event.repeat && on_key_press(event.key);
    case EventKind::select_press:
      // In a pause the click is still taken, but does nothing.
      if (!desktop_.game().is_paused()) on_click();
      return true;
    case EventKind::position:
    case EventKind::context_press:
      return !desktop_.game().is_paused();
    default:
      return false;
  }
}

// Only escape is taken; the other keys act and are left for others as well.
bool PlayFieldInput::on_key_press(int key) {
  switch (key) {
    case platform::key::escape:
      desktop_.ask_for_menu();
      return true;
    case platform::key::space:
      desktop_.ask_for_pause();
      return false;
    case platform::key::left:
      desktop_.camera().hold_left(true);
      return false;
    case platform::key::right:
      desktop_.camera().hold_right(true);
      return false;
    default:
      if (logic::config::cheating.value()) on_developer_key(key);
      return false;
  }
}

// The keys that touch the mission or the saving work only in play mode, the profiler key in any
// mode.
void PlayFieldInput::on_developer_key(int key) {
  logic::Game& game = desktop_.game();
  const bool playing = game.editor_mode() == logic::Game::EditorMode::play;
  if (key == 'C' && playing) game.mission().complete(game);
  if (key == 'X' && playing) game.mission().set_failed();
  if (key == 'P') {
    // The report is written before the reset, so each one covers the time since the last.
    profiler_write_report(1);
    profiler_reset();
  }
  if (key == platform::key::f2 && playing) desktop_.saving().save();
  if (key == platform::key::f3 && playing) desktop_.go_back();
}

void PlayFieldInput::on_click() {
  desktop_.ghosts().click(desktop_.mouse_position());
  logic::GameActionData_OnClick click;
  // The listeners get the click itself, and its free flag is read only after they have run.
  desktop_.session().packets_sender().send<logic::GameActionId::level_click>(click);
  const bool seen = desktop_.screen_system().cursor_manager().system_cursor_shown();
  // The rules get the click only if it is still free, the system cursor is shown, no ghost is
  // present and the mouse isn't over the interface.
  if (click.free && seen && !desktop_.ghosts().present() &&
      !desktop_.interface().is_over(desktop_.mouse_position()))
    desktop_.game().on_click();
  if (play_open_obj.value()) {
    // The loop ends at the first index without an object.
    for (int i = 0; const auto obj = desktop_.game().dyn_obj_at(i); ++i) {
      const ObjRenderer* const renderer = desktop_.renderer_of(*obj);
      auto effect = renderer ? make_open_obj_renderer(desktop_.game(), *renderer, {}) : nullptr;
      if (effect) desktop_.add_renderer(std::move(effect));
    }
  }
}

}  // namespace zarno::game::gui
