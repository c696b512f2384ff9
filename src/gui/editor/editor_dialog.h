#pragma once

#include "gui/editor/editor_record.h"
#include "gui/play_field/level_info.h"
#include "logic/places/place.h"
#include "platform/system.h"

namespace zarno::game::gui {

class MarkingEditor;

// The designer's dialog with the values and the lists, if he has one. Without it the editor goes on with the
// mouse and the keys.
class EditorDialog {
 public:
  // The editor must live longer.
  explicit EditorDialog(MarkingEditor& editor);
  ~EditorDialog();

  void show();
  void hide();
  // A level is being marked from now on.
  void fill_lists();
  // Another place is selected, or the selected one has changed.
  void refresh();
  float brush_size() const { return record_.brush_size; }

 private:
  using Change = std::function<void(logic::Place& place, logic::PlacePosition& position)>;

  template <class Function>
  Function* find(const char* name) const {
    return reinterpret_cast<Function*>(library_.find(name));
  }
  bool is_ready() const;

  void fill_actions();
  void fill_changes();
  // Changes the selected place.
  void fill(EditorSlot slot, Change change);
  // The same, and he can go back to what it was before.
  void fill_with_undo(EditorSlot slot, Change change);
  void change_state_level(bool raise);

  void read_place(const logic::Place& place, const logic::PlacePosition& position);
  void list_levels();
  void list_objects();
  void tell();

  MarkingEditor& editor_;
  // What the dialog has put into the record must go before its library.
  platform::DynamicLibrary library_;
  EditorRecord record_;
  std::vector<LevelInfo> levels_;  // of the record's list
};

// What a thing of this hue is tinted with, from 0, red, over magenta and blue back to 2.
std::array<std::int32_t, 3> color_from_hue(float hue);

}  // namespace zarno::game::gui
