/*
 * Exports the functions of a dialog library and records in one shared TestDialog what the game
 * does with them; init_editor_dialog starts that record afresh.
 */
#include "programs/editor_dialog.h"

namespace {

TestDialog dialog;

}  // namespace

extern "C" {

void init_editor_dialog(zarno::game::gui::EditorRecord* record) {
  dialog = {.record = record};
  record->slot(zarno::game::gui::EditorSlot::editor_apply_params) = [] { ++dialog.updates; };
}
bool inited_editor_dialog() {
  return dialog.record != nullptr;
}
void show_editor_dialog() {
  dialog.shown = true;
}
void hide_editor_dialog() {
  dialog.shown = false;
}
// For the tests alone.
TestDialog* test_dialog() {
  return &dialog;
}
}
