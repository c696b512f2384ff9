#pragma once

#include "gui/editor/editor_record.h"

// What the tests' designer sees of his dialog: a library that the game loads.
struct TestDialog {
  zarno::game::gui::EditorRecord* record = nullptr;
  bool shown = false;
  int updates = 0;  // how often it was told that the values have changed
};
