/*
 * Connects the marking editor with a dialog library through one shared record of values, lists and
 * callbacks. The constructor fills the callbacks and then gives the library the record's address.
 * From then on the library writes a value into the record and calls a slot, which changes the
 * selected place or passes a command to the editor. The other way round, refresh and fill_lists
 * copy the editor's state into the record and end with tell, which calls the one slot that the
 * dialog fills itself. The selected place is looked up when a slot is called, so the slots are
 * filled once and serve whatever is selected later.
 */
#include "gui/editor/editor_dialog.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config.h"
#include "gui/editor/marking_editor.h"
#include "gui/editor/plane_order.h"
#include "gui/play_field/game_desktop.h"
#include "lib/log.h"
#include "logic/game/scene.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs_data/objs_data_reader.h"
#include "platform/files.h"

namespace zarno::game::gui {
namespace {

using logic::Place;
using logic::PlacePosition;

// Stands in the lists where a name would be empty. name_of turns it back into the empty name, so
// no object or shadow may really be called this.
const std::string nothing = "<empty>";

// Gives the position of the first entry whose projection equals the name, or -1, which is the
// record's own sign for no chosen entry.
template <class Entries, class Projection>
std::int32_t index_of(const Entries& entries, const std::string& name, Projection projection) {
  const auto found = std::ranges::find(entries, name, projection);
  return found == entries.end() ? -1 : static_cast<std::int32_t>(found - entries.begin());
}

// The entry that stands for nothing has no name.
std::string name_of(const std::string& entry) {
  return entry == nothing ? "" : entry;
}
// The reverse of name_of: a place without an object or a shadow is found in the list under the
// entry for nothing.
std::string entry_of(const std::string& name) {
  return name.empty() ? nothing : name;
}

}  // namespace

// The slots capture this and the library is given the address of record_, so the dialog must stay
// where it was constructed; it can't be moved or copied afterwards.
EditorDialog::EditorDialog(MarkingEditor& editor)
    : editor_(editor), library_(platform::program_folder() + "/editor.so") {
  fill_actions();
  fill_changes();
  // The slots are filled before this call, so the library finds the commands in the record from
  // the start.
  if (const auto init = find<void(EditorRecord*)>("init_editor_dialog")) init(&record_);
}

EditorDialog::~EditorDialog() {
  hide();
}

// A function that the library doesn't have counts as not ready, so show and hide then do nothing.
bool EditorDialog::is_ready() const {
  const auto inited = find<bool()>("inited_editor_dialog");
  return inited && inited();
}

void EditorDialog::show() {
  // Inside the condition, show is the library's function and hides the method of the same name, so
  // this doesn't call itself.
  if (const auto show = find<void()>("show_editor_dialog"); show && is_ready()) show();
}

void EditorDialog::hide() {
  if (const auto hide = find<void()>("hide_editor_dialog"); hide && is_ready()) hide();
}

void EditorDialog::fill_actions() {
  using enum EditorSlot;
  record_.slot(go_to_level) = [this] {
    // An index of -1 becomes the largest size_t, so the one comparison below rejects both no
    // choice and an index past the end.
    const auto index = static_cast<std::size_t>(record_.level_index);
    // A copy is passed because list_levels clears levels_; a reference into it would dangle if the
    // lists were filled again during the call.
    if (index < levels_.size()) editor_.go_to_level(LevelInfo(levels_[index]));
  };
  const auto fill_tool = [this](EditorSlot slot, EditorTool tool) {
    record_.slot(slot) = [this, tool] { editor_.select_tool(tool); };
  };
  fill_tool(edit_places, EditorTool::edit_places);
  fill_tool(edit_texture, EditorTool::edit_texture);
  fill_tool(paint_mask, EditorTool::paint_mask);
  fill_tool(pick_mask_source, EditorTool::pick_mask_source);
  fill_tool(select_by_image, EditorTool::select_by_image);
  // An empty std::function throws when it is called, so even the slot that does nothing gets a
  // function.
  record_.slot(no_action) = [] {};
  record_.slot(next_plane) = [this] { editor_.next_plane(); };
  record_.slot(previous_plane) = [this] { editor_.previous_plane(); };
  record_.slot(reread_objects_data) = [this] { editor_.reread_objects_data(); };
  record_.slot(save_marking) = [this] { editor_.save_marking(); };
  record_.slot(delete_place) = [this] { editor_.delete_selected(); };
  record_.slot(raise_state_level) = [this] { change_state_level(true); };
  record_.slot(lower_state_level) = [this] { change_state_level(false); };
}

// The local pointer keeps the place alive while it is changed. The change gets the position that
// belongs to the present state of the place's dynamic object, and without a selected place nothing
// happens.
void EditorDialog::fill(EditorSlot slot, Change change) {
  record_.slot(slot) = [this, change = std::move(change)] {
    const PlacePtr place = editor_.selected();
    if (place) change(*place, logic::current_place_position(*place, editor_.desktop().game()));
  };
}

// The state has to be saved before the change, which overwrites the very values that undo must
// bring back.
void EditorDialog::fill_with_undo(EditorSlot slot, Change change) {
  fill(slot, [this, change = std::move(change)](Place& place, PlacePosition& position) {
    editor_.marking().save_state();
    change(place, position);
  });
}

void EditorDialog::fill_changes() {
  using enum EditorSlot;
  fill_with_undo(apply_object, [this](Place& place, PlacePosition&) {
    // As with the levels, -1 turns into a huge index and is rejected. Index 0 is the entry for
    // nothing, which name_of makes an empty object name.
    const auto index = static_cast<std::size_t>(record_.object_index);
    if (index >= record_.objects.size()) return;
    place.obj_name = name_of(record_.objects[index].name);
    place.fit_obj_picture(editor_.desktop().session().objs_data_reader());
  });
  fill_with_undo(apply_shadow, [this](Place& place, PlacePosition&) {
    const auto index = static_cast<std::size_t>(record_.shadow_index);
    if (index < record_.shadows.size()) place.shadow_name = name_of(record_.shadows[index]);
  });
  fill_with_undo(apply_dyn_obj_link, [this](Place& place, PlacePosition&) {
    // An empty id takes the link away and leaves the place with a count of one state. An id that
    // the game doesn't know leaves the place as it is and is cleared from the record instead.
    if (record_.dyn_obj_id.empty()) return place.link_dyn_obj({}, 1);
    const auto obj = editor_.desktop().game().dyn_obj_by_id(record_.dyn_obj_id);
    if (obj) {
      place.link_dyn_obj(obj->id(), obj->states().size());
    } else {
      record_.dyn_obj_id.clear();
    }
  });
  fill_with_undo(apply_position, [this](Place&, PlacePosition& at) { at.position = record_.position; });
  fill_with_undo(apply_position_name, [this](Place&, PlacePosition& at) { at.name = record_.position_name; });
  fill_with_undo(apply_visible, [this](Place&, PlacePosition& at) { at.visible = record_.visible; });
  fill_with_undo(apply_light, [this](Place& place, PlacePosition&) { place.light = record_.light; });
  fill_with_undo(apply_contour_dump,
                 [this](Place& place, PlacePosition&) { place.contour_dump = record_.contour_dump; });
  fill_with_undo(apply_everpresent,
                 [this](Place& place, PlacePosition&) { place.everpresent = record_.everpresent; });
  fill_with_undo(apply_score_group,
                 [this](Place& place, PlacePosition&) { place.score_group = record_.score_group; });

  const auto fill_order = [this](EditorSlot slot,
                                 void (PlaneOrder::*move)(PlacePosition&, const PlaneOrder::Presentations&)) {
    // Built on fill and not on fill_with_undo, so that a place whose object has no data returns
    // before a state is saved, and undo gets no step in which nothing changed.
    fill(slot, [this, move](Place& place, PlacePosition& position) {
      const logic::ObjsDataReader& objs_data = editor_.desktop().session().objs_data_reader();
      const auto obj = objs_data.data().obj_data(place.obj_name);
      if (!obj) return;
      editor_.marking().save_state();
      PlaneOrder order(editor_.marking(), objs_data, position.plane_index);
      (order.*move)(position, obj->presentation_names());
    });
  };
  fill_order(raise_place_level, &PlaneOrder::raise);
  fill_order(lower_place_level, &PlaneOrder::lower);

  fill_with_undo(apply_mirror_x, [this](Place&, PlacePosition& at) { at.image.mirror_x = record_.mirror_x; });
  fill_with_undo(apply_mirror_y, [this](Place&, PlacePosition& at) { at.image.mirror_y = record_.mirror_y; });
  // tint_color is derived from the hue, so it is worked out again both here and when the hue
  // changes. The slots from here to the shadow's scale change the place without saving a state for
  // undo.
  fill(apply_tint, [this](Place&, PlacePosition& at) {
    at.image.tint = record_.tint;
    at.image.tint_color = color_from_hue(record_.hue);
  });
  fill(apply_hue, [this](Place&, PlacePosition& at) {
    at.image.hue = record_.hue;
    at.image.tint_color = color_from_hue(record_.hue);
  });
  // value refers to a field of record_, not to a copy, so the slot reads what the dialog has
  // written by the time of the call.
  const auto fill_number = [this](EditorSlot slot, float logic::PlaceQuad::*number, float& value) {
    fill(slot, [number, &value](Place&, PlacePosition& at) { at.image.*number = value; });
  };
  fill_number(apply_brightness, &logic::PlaceQuad::brightness, record_.brightness);
  fill_number(apply_contrast, &logic::PlaceQuad::contrast, record_.contrast);
  fill_number(apply_saturation, &logic::PlaceQuad::saturation, record_.saturation);
  fill_number(apply_alpha, &logic::PlaceQuad::alpha, record_.alpha);
  fill(apply_shadow_alpha, [this](Place&, PlacePosition& at) { at.shadow.alpha = record_.shadow_alpha; });

  const auto fill_shape = [this](EditorSlot slot, logic::PlaceQuad PlacePosition::*quad,
                                 bool (logic::PlaceQuad::*apply)(float), float logic::PlaceQuad::*number,
                                 float& value) {
    // When the setter refuses the value, the quad's own number goes back into the record, so that
    // the two agree again. If a new scale is refused while the quad's scale is 1, the record shows
    // 1.
    fill(slot, [=, &value](Place&, PlacePosition& at) {
      if (!(at.*quad.*apply)(value)) value = at.*quad.*number;
    });
  };
  using logic::PlaceQuad;
  const auto image = &PlacePosition::image, shadow = &PlacePosition::shadow;
  fill_shape(apply_angle, image, &PlaceQuad::set_angle, &PlaceQuad::angle, record_.angle);
  fill_shape(apply_scale, image, &PlaceQuad::set_scale, &PlaceQuad::scale, record_.scale);
  fill_shape(apply_shadow_angle, shadow, &PlaceQuad::set_angle, &PlaceQuad::angle, record_.shadow_angle);
  fill_shape(apply_shadow_scale, shadow, &PlaceQuad::set_scale, &PlaceQuad::scale, record_.shadow_scale);
}

// Works on the state that is chosen in the dialog's list of dynamic objects, not on the selected
// place, and so doesn't go through fill. The game's objects take the new levels in
// MarkingEditor::update.
void EditorDialog::change_state_level(bool raise) {
  if (!editor_.is_marking() || record_.dyn_obj_chosen.empty()) return;
  EditedMarking& marking = editor_.marking();
  const auto info = std::ranges::find(marking.dyn_objs, record_.dyn_obj_chosen, &logic::DynObjInfo::id);
  if (!ZARNO_EXPECT(info != marking.dyn_objs.end())) return;
  const auto index = static_cast<std::size_t>(record_.state_index);
  if (!ZARNO_EXPECT(index < info->states.size())) return;
  // Saved after all the checks, so a choice that is turned down leaves no step for undo.
  marking.save_state();
  logic::DynObjState& state = info->states[index];
  PlaneOrder order(marking, editor_.desktop().session().objs_data_reader(), state.position.plane_index);
  if (raise) {
    // A state shows a single presentation, while a place passes all the presentation names of its
    // object.
    order.raise(state.position, {state.presentation});
  } else {
    order.lower(state.position, {state.presentation});
  }
}

// The dynamic objects come from the editor's marking, so it must have been read before. The dialog
// is told once, at the end, when all the lists fit together.
void EditorDialog::fill_lists() {
  record_.shadows = {nothing};
  record_.shadow_index = -1;
  for (const auto& [name, shadow] : editor_.desktop().session().objs_data_reader().data().shadows)
    record_.shadows.push_back(name);
  list_levels();
  list_objects();
  record_.dyn_objs.clear();
  record_.dyn_obj_chosen.clear();
  for (const logic::DynObjInfo& info : editor_.marking().dyn_objs)
    record_.dyn_objs.push_back({info.id, static_cast<std::int32_t>(info.states.size())});
  tell();
}

// levels_ and record_.levels are filled in pairs and must keep the same order and length, because
// go_to_level uses the index from one in the other.
void EditorDialog::list_levels() {
  levels_.clear();
  record_.levels.clear();
  record_.level_index = -1;
  const auto add = [this](const LevelInfo& level) {
    if (level == editor_.desktop().level_info())
      record_.level_index = static_cast<std::int32_t>(record_.levels.size());
    levels_.push_back(level);
    record_.levels.push_back(level.name);
  };
  const core::CampaignBase& campaign = editor_.desktop().session().campaign();
  for (const InternedString id : campaign.level_ids()) {
    if (const auto* const game = campaign.level(id).first_game()) add({id, game->fname});
  }
  // The last four characters are the ending: "intro.xml" has nine, five are kept, and the level is
  // "/dialogs/intro".
  for (const auto& file : platform::list_folder(core::config::levels_folder.value() + "/dialogs", "*.xml"))
    add(LevelInfo("/dialogs/" + file.name.substr(0, file.name.size() - 4)));
}

void EditorDialog::list_objects() {
  record_.objects = {{nothing, nothing}};
  record_.object_index = -1;
  for (const auto& [name, obj] : editor_.desktop().session().objs_data_reader().data().objs) {
    // Dynamic objects are left out, so a place can't be given one as its picture through this
    // list.
    if (obj->kind() != logic::ObjKind::dynamic_obj) record_.objects.push_back({obj->group, name});
  }
}

void EditorDialog::refresh() {
  const PlacePtr place = editor_.selected();
  if (place) {
    read_place(*place, logic::current_place_position(*place, editor_.desktop().game()));
    record_.dyn_obj_id = place->dyn_obj_id;
    // Listed anew because pick_mask_source may just have added a mask and given the place its
    // name. It also sets the index to -1, so the search must come after it.
    list_objects();
    record_.object_index = index_of(record_.objects, entry_of(place->obj_name), &EditorRecord::Object::name);
    record_.shadow_index = index_of(record_.shadows, entry_of(place->shadow_name), std::identity());
  } else {
    // With nothing selected the dialog shows the values of an empty, visible place. Changing them
    // has no effect on the marking, since fill finds no place.
    Place none;
    none.everpresent = none.contour_dump = false;
    PlacePosition nowhere;
    nowhere.visible = true;
    read_place(none, nowhere);
  }
  tell();
}

// The counterpart of fill_changes: a value that the dialog can change needs a slot there and a
// copy here, or the dialog goes on showing that of the place selected before.
void EditorDialog::read_place(const Place& place, const PlacePosition& position) {
  record_.contour_dump = place.contour_dump;
  record_.everpresent = place.everpresent;
  record_.light = place.light;
  record_.score_group = place.score_group;
  record_.position = position.position;
  record_.position_name = position.name;
  record_.visible = position.visible;

  const logic::PlaceQuad& image = position.image;
  record_.mirror_x = image.mirror_x;
  record_.mirror_y = image.mirror_y;
  record_.tint = image.tint;
  record_.brightness = image.brightness;
  record_.contrast = image.contrast;
  record_.saturation = image.saturation;
  record_.hue = image.hue;
  record_.alpha = image.alpha;
  record_.angle = image.angle;
  record_.scale = image.scale;
  record_.shadow_alpha = position.shadow.alpha;
  record_.shadow_angle = position.shadow.angle;
  record_.shadow_scale = position.shadow.scale;
}

void EditorDialog::tell() {
  const std::function<void()>& apply_params = record_.slot(EditorSlot::editor_apply_params);
  // Whether the library is loaded is asked first, so that playing without a dialog doesn't count
  // as a failed expectation.
  if (library_.loaded() && ZARNO_EXPECT(apply_params)) apply_params();
}

// Goes round the colour circle in six sections of length 1. In each, one part is 255, one is 0 and
// the third rises or falls. Hue 0 gives place 1 and 255, 0, 0; hue 1 gives place 4 and 0, 255,
// 255.
std::array<std::int32_t, 3> color_from_hue(float hue) {
  float way = std::fmod(-hue, 2.0f);
  // fmod keeps the sign of what is divided, so a hue of 0.5 gives -0.5 here and becomes 1.5.
  if (way < 0) way += 2;
  // Before the remainder this runs from 1 up to 7, and what lies beyond 6 starts again at 0. A way
  // of 1.5 gives 5.5, the last section, and so 127, 0, 255.
  const float place = std::fmod(3 * way + 1, 6.0f);
  const auto part = [](float amount) { return static_cast<std::int32_t>(amount * 255); };
  if (place <= 1) return {255, 0, part(1 - place)};
  if (place <= 2) return {255, part(place - 1), 0};
  if (place <= 3) return {part(3 - place), 255, 0};
  if (place <= 4) return {0, 255, part(place - 3)};
  if (place <= 5) return {0, part(5 - place), 255};
  return {part(place - 5), 0, 255};
}

}  // namespace zarno::game::gui
