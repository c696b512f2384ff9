#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gui/editor/drag.h"
#include "gui/editor/edited_marking.h"
#include "gui/editor/editor_dialog.h"
#include "gui/editor/level_editor.h"
#include "gui/editor/place_renderer.h"
#include "gui/effects/brush_params.h"
#include "vantel/controls/control.h"

namespace zarno::game::gui {

enum class EditorTool {
  edit_places,       // selects the place under the pointer, or adds one
  edit_texture,      // takes the corners and sides of the selected place's picture
  paint_mask,        // paints on the mask that the selected place shows, or erases
  pick_mask_source,  // the selected place gets a mask of the object that stands in the place under the
                     // pointer
  select_by_image,   // selects a place by what is seen of its object, and moves it
};

// Marks the places of a level in the level itself, while it stands still: see data/README.md for the keys.
// The designer works on a copy. The level gets it when he goes back to playing, its file when he saves.
class MarkingEditor final : public LevelEditor {
 public:
  explicit MarkingEditor(GameDesktop& desktop);

  // LevelEditor
  bool on_event(const vantel::Event& event) override;
  void on_level_prepared() override;
  void update() override;
  std::optional<logic::CursorKind> cursor_kind() const override;
  void draw(const Plim::Graphics& graphics) const override;

  // For the dialog.
  GameDesktop& desktop() const { return desktop_; }
  // Otherwise the level is played.
  bool is_marking() const { return marks_; }
  EditedMarking& marking() { return marking_; }
  const PlacePtr& selected() const { return selected_; }  // null for none

  void go_to_level(const LevelInfo& level);
  void select_tool(EditorTool tool);
  void next_plane();
  void previous_plane();
  void reread_objects_data();
  void save_marking();
  void delete_selected();

 private:
  using Point = math::Point2<float>;

  bool on_key(int key);
  bool on_marking_key(int key);
  void start_marking();
  void stop_marking();
  void show_places();
  void show_place(const PlacePtr& place);

  void on_select_press();
  void on_context_press();
  void press(bool& held);
  void on_release(bool& held, Drag& drag);
  // Whether it has changed something; the state before is saved then.
  bool press_scene();
  bool pick_mask_source();
  void take_hold();
  void take_corner();
  void change_states(Point point);
  void move_held();
  void paint(math::Point2<int> from, math::Point2<int> to);

  void select(PlacePtr place);
  void add_place();
  void go_to_state(bool (EditedMarking::*step)());
  void copy_picture() const;
  void paste_picture();

  Point pointer() const;
  bool is_over_panel() const;
  // The brush is seen at the pointer.
  bool shows_brush() const;
  // How near to a place's point it can be taken.
  static float place_radius();
  BrushParams brush() const;
  // Of the place's dynamic object as it is now.
  logic::PlacePosition& position_of(logic::Place& place) const;
  // A new one on the plane that is being marked, seen at the point of the screen.
  logic::PlacePosition position_at(Point point) const;
  bool is_on_plane(const PlacePtr& place) const;
  PlacePtr place_at_pointer() const;
  PlacePtr place_seen_at_pointer() const;
  void draw_places(Plim::Graphics& pen) const;
  void draw_corners(Plim::Graphics& pen) const;
  void draw_panel(Plim::Graphics& pen) const;

  GameDesktop& desktop_;
  vantel::Control panel_;
  bool marks_ = false;
  EditorTool tool_ = EditorTool::edit_places;
  int plane_ = 0;
  EditedMarking marking_;
  PlacePtr selected_;
  std::vector<std::shared_ptr<PlaceRenderer>> shown_;  // in the order of the places

  bool select_held_ = false;
  bool context_held_ = false;
  Drag drag_;
  Drag shadow_drag_;
  math::Point2<int> brush_at_;  // where it has painted last
  EditorDialog dialog_;
};

}  // namespace zarno::game::gui
