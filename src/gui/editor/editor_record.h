#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "lib/math/geometry.h"

// What the game and the designer's dialog share. The dialog is a library, "editor.so" beside the program,
// that is loaded when it is there. Its functions:
//
//   void init_editor_dialog(EditorRecord* record);  // called first; the record stays valid
//   bool inited_editor_dialog();                    // whether it is ready to be shown
//   void show_editor_dialog();
//   void hide_editor_dialog();
//
// The dialog shows the values of the selected place and the lists, writes into the record what the designer
// changes, and calls the slot that applies it. All of this belongs to the game's main thread.
namespace zarno::game::gui {

enum class EditorSlot {
  go_to_level,  // the one that is chosen in the list
  edit_places,  // what a press on the scene does from now on, see EditorTool
  edit_texture,
  paint_mask,
  pick_mask_source,
  select_by_image,
  no_action,
  next_plane,
  previous_plane,
  reread_objects_data,
  save_marking,

  apply_object,
  apply_dyn_obj_link,
  apply_position,
  apply_position_name,
  apply_visible,
  apply_light,
  apply_contour_dump,
  apply_everpresent,
  apply_score_group,
  raise_place_level,
  lower_place_level,
  delete_place,

  apply_mirror_x,
  apply_mirror_y,
  apply_tint,
  apply_brightness,
  apply_contrast,
  apply_saturation,
  apply_hue,
  apply_alpha,
  apply_angle,  // an angle or a scale that isn't possible is put back in the record
  apply_scale,
  apply_shadow_alpha,
  apply_shadow_angle,
  apply_shadow_scale,
  apply_shadow,

  raise_state_level,
  lower_state_level,

  // Filled by the dialog: the values have changed.
  editor_apply_params,
};

struct EditorRecord {
  struct Object {
    std::string group, name;
  };
  struct DynObj {
    std::string id;
    std::int32_t num_states = 0;
  };

  std::function<void()>& slot(EditorSlot slot) { return slots[static_cast<std::size_t>(slot)]; }

  std::array<std::function<void()>, 40> slots;

  // Of the selected place, in the state in which its dynamic object is.
  math::Point2<float> position;
  std::string position_name;
  std::string dyn_obj_id;
  bool contour_dump = false;
  bool everpresent = false;
  bool visible = true;
  bool light = false;
  bool mirror_x = false;
  bool mirror_y = false;
  bool tint = false;
  std::int32_t score_group = 0;
  float brightness = 0;
  float contrast = 0;
  float saturation = 0;
  float hue = 0;
  float alpha = 0;
  float angle = 0;
  float scale = 1;
  float shadow_alpha = 0;
  float shadow_angle = 0;
  float shadow_scale = 1;
  float brush_size = 0;  // set by the dialog alone

  // Each with the chosen entry, -1 for none.
  std::vector<std::string> levels;
  std::int32_t level_index = -1;
  std::vector<std::string> shadows;
  std::int32_t shadow_index = -1;
  std::vector<Object> objects;
  std::int32_t object_index = -1;
  std::vector<DynObj> dyn_objs;
  std::string dyn_obj_chosen;  // by its id
  std::int32_t state_index = 0;
};

}  // namespace zarno::game::gui
