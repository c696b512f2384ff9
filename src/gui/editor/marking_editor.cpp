/*
 * Lets a designer mark the places of a running level with the mouse and the keys, and go back to
 * playing it. A press selects or adds a place according to the tool and may set up a drag, a
 * function that update calls through move_held with the pointer until the button is released. The
 * work is done on marking_, which is read from the game's marking at the start and written back on
 * stopping or saving. shown_ holds the renderers of its places and is built again when the list is
 * replaced, as after undo. The order for a step that can be undone is to save the state first and
 * change the marking after.
 */
#include "gui/editor/marking_editor.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "framework/widgets/widget_manager.h"
#include "gui/editor/plane_order.h"
#include "gui/effects/brush_stroke.h"
#include "gui/play_field/game_desktop.h"
#include "logic/config.h"
#include "logic/game/scene.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs_data/objs_data_reader.h"
#include "platform/keys.h"
#include "platform/window.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using logic::PlacePosition;
using Point = math::Point2<float>;
using EditorMode = logic::Game::EditorMode;

bool is_near(Point a, Point b, float distance) {
  return std::hypot(a.x - b.x, a.y - b.y) <= distance;
}

void report(const std::string& text) {
  platform::show_message("Error", text, platform::MessageButtons::ok, true);
}

// What C takes along, to another level too.
std::optional<logic::PlaceQuad>& copied_picture() {
  // Belongs to no single editor, so it outlasts the one that filled it. It starts empty, and
  // pasting does nothing until something has been copied.
  static std::optional<logic::PlaceQuad> copied;
  return copied;
}

}  // namespace

std::unique_ptr<LevelEditor> make_level_editor(GameDesktop& desktop) {
  // Callers have to reckon with a null pointer, which is what they get when cheating is off.
  return logic::config::cheating.value() ? std::make_unique<MarkingEditor>(desktop) : nullptr;
}

MarkingEditor::MarkingEditor(GameDesktop& desktop)
    : desktop_(desktop), panel_(desktop, "menu/editor-interface"), dialog_(*this) {
  panel_.set_visible(false);
}

// The designer's hands

bool MarkingEditor::on_event(const vantel::Event& event) {
  using vantel::EventKind;
  // Releases come before the look at handled: even when something else has answered the release,
  // the drag must end, or the place would go on following the pointer. They aren't claimed, and
  // the function goes on to return false.
  if (event.kind == EventKind::select_release) on_release(select_held_, drag_);
  if (event.kind == EventKind::context_release) on_release(context_held_, shadow_drag_);
  if (event.handled) return false;
  // A key that is held down repeats, and without this check F4 would switch marking on and off
  // again and again.
  if (event.kind == EventKind::key_press) return !event.repeat && on_key(event.key);
  const bool is_select = event.kind == EventKind::select_press;
  if (!marks_ || (!is_select && event.kind != EventKind::context_press)) return false;
  // A press on the panel is still answered while marking, so that it doesn't reach the game
  // beneath, but it touches no place.
  if (!is_over_panel()) is_select ? on_select_press() : on_context_press();
  return true;
}

bool MarkingEditor::on_key(int key) {
  switch (key) {
    case platform::key::f4:
      marks_ ? stop_marking() : start_marking();
      return true;
    case platform::key::f5:
      panel_.set_visible(true);
      panel_.set_position({0, 0});
      dialog_.show();
      return true;
    case platform::key::f6:
      panel_.set_visible(false);
      return true;
    case platform::key::f7:
      panel_.set_visible(true);
      // Puts the panel at the right edge: a screen 1024 wide and a panel of 200 give 824.
      panel_.set_position({logic::config::screen_lx.value() - panel_.dimensions().width, 0});
      return true;
    default:
      // Somebody may be writing.
      return marks_ && !desktop_.screen_system().widgets().FocusWidget() && on_marking_key(key);
  }
}

bool MarkingEditor::on_marking_key(int key) {
  switch (key) {
    case 'C':
      copy_picture();
      return true;
    case 'V':
      paste_picture();
      return true;
    case 'Z':
      // Undo and redo differ just in the method that is passed; what has to follow them is the
      // same and is in go_to_state.
      go_to_state(&EditedMarking::undo);
      return true;
    case 'X':
      go_to_state(&EditedMarking::redo);
      return true;
    case platform::key::equals:
      next_plane();
      return true;
    case platform::key::minus:
      previous_plane();
      return true;
    case platform::key::del:
      delete_selected();
      return true;
    default:
      return false;
  }
}

void MarkingEditor::on_select_press() {
  press(select_held_);
  // press_scene tells whether it has saved a state itself. Adding a place and dragging it in the
  // same press is then one step for undo, not two.
  const bool is_saved = !desktop_.game().is_paused() && press_scene();
  // Takes the focus from a text field, because on_key leaves the marking keys alone while a widget
  // has it.
  desktop_.screen_system().widgets().SetFocusWidget(nullptr);
  if (!selected_) return;
  if (!is_saved) marking_.save_state();
  take_hold();
}

void MarkingEditor::on_context_press() {
  press(context_held_);
  if (!desktop_.game().is_paused()) {
    // Comes before the shadow is looked at, since a changed state can give the selected place
    // another position and with it another corner for the shadow.
    change_states(pointer());
    if (const auto other = desktop_.differences_cursor().mirrored()) change_states(*other);
  }
  if (!selected_ || !desktop_.game().objs_data_manager().shadow_exists(selected_->shadow_name)) return;
  const auto shadow = desktop_.image_cache().shadow_image(selected_->shadow_name);
  const auto [x, y] = pointer() - shadow_corner(desktop_.game(), *selected_);
  // floor and not a bare cast, which cuts towards zero: a point at -0.5, just outside the picture,
  // would become 0 and count as inside, while floor makes it -1.
  if (!shadow || !shadow->Bounds().Contains(static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y))))
    return;
  // Saved once the shadow is known to be hit, so a press beside it leaves no step for undo.
  marking_.save_state();
  shadow_drag_ = drag_shadow(selected_, pointer());
}

void MarkingEditor::press(bool& held) {
  // Must be asked before held is set. When the second button joins the first, the stroke goes on
  // from where it was and isn't started anew.
  if (!select_held_ && !context_held_) brush_at_ = desktop_.mouse_position();
  held = true;
}

void MarkingEditor::on_release(bool& held, Drag& drag) {
  // Makes up for the movement since the last step. It has to run while held is still true and the
  // drag still exists, or the end of the stroke or the drag would be lost.
  if (marks_) move_held();
  held = false;
  drag = nullptr;
}

// Returns true when a state was saved for undo, not when something was hit; on_select_press relies
// on that.
bool MarkingEditor::press_scene() {
  if (desktop_.game().windows().index_at(pointer()) != 0) return false;
  switch (tool_) {
    case EditorTool::edit_places:
      // A place within reach is selected rather than covered by a new one, so a new place is added
      // where none of this plane is near.
      if (PlacePtr place = place_at_pointer()) {
        select(std::move(place));
        return false;
      }
      add_place();
      return true;
    case EditorTool::select_by_image: {
      PlacePtr place = place_at_pointer();
      // A place's own point goes before its picture. When neither is hit, the selection stays as
      // it was.
      if (!place) place = place_seen_at_pointer();
      if (place) select(std::move(place));
      return false;
    }
    case EditorTool::pick_mask_source:
      return pick_mask_source();
    case EditorTool::edit_texture:
    case EditorTool::paint_mask:
      break;
  }
  return false;
}

// The mask that it showed before stays: other places may show it, and he may go back to it.
bool MarkingEditor::pick_mask_source() {
  const PlacePtr source = place_at_pointer();
  if (!selected_ || !source || source == selected_) return false;
  logic::ObjsDataReader& objs_data = desktop_.session().objs_data_reader();
  const std::string name = objs_data.data().presentation_name(source->obj_name);
  const auto presentation = objs_data.data().presentation_data(name);
  if (!presentation) return false;
  marking_.save_state();
  const math::Vector2<float> junction = presentation->junction_point - Point{};
  // The source's junction point is taken off its position: a source at 300, 200 with a junction at
  // 20, 10 gives 280, 190.
  const auto mask =
      std::make_shared<logic::MaskData>(objs_data.unique_mask_name(name), position_of(*selected_).position,
                                        name, position_of(*source).position - junction);
  objs_data.add_mask(mask);
  // start_marking has expanded the masks that existed then; one that is added during marking has
  // to be brought to the same form here.
  mask->expand();
  selected_->obj_name = mask->name();
  dialog_.refresh();
  return true;
}

// With edit_texture a corner or a side goes first, and the whole place is dragged when neither is
// near. Painting and picking a source don't drag at all.
void MarkingEditor::take_hold() {
  drag_ = nullptr;
  if (tool_ == EditorTool::paint_mask || tool_ == EditorTool::pick_mask_source) return;
  if (tool_ == EditorTool::edit_texture) take_corner();
  if (drag_) return;
  const Point place = logic::scene_point(desktop_.game(), position_of(*selected_));
  // A picture can be pressed far from its place's point, so select_by_image doesn't ask for
  // nearness.
  if (tool_ == EditorTool::select_by_image || is_near(place, pointer(), place_radius()))
    drag_ = drag_place(desktop_.game(), selected_, pointer());
}

void MarkingEditor::take_corner() {
  // Offsets of 3 and 3 pixels are 4.24 away and hit, while 3 and 4 make 5 and miss.
  constexpr float reach = 4.99f;
  const auto corners = corners_on_screen(desktop_.game(), position_of(*selected_));
  for (int i = 0; i < 4 && !drag_; ++i) {
    if (is_near(corners[i], pointer(), reach)) {
      drag_ = drag_corner(desktop_.game(), selected_, i, pointer());
    } else if (is_near(middle(corners[i], corners[(i + 1) % 4]), pointer(), reach)) {
      // The remainder closes the outline: side 3 goes from corner 3 back to corner 0.
      drag_ = drag_side(desktop_.game(), selected_, i, pointer());
    }
  }
}

void MarkingEditor::change_states(Point point) {
  for (logic::MaterialObj* const obj : desktop_.game().click_zones().objs_at(desktop_.game(), point)) {
    auto* const dynamic = dynamic_cast<logic::DynamicObj*>(obj);
    if (!dynamic) continue;
    // In play it may have to wait until everything is found.
    dynamic->set_enabled(true);
    // Asked again after enabling, so an object that still isn't enabled keeps its state.
    if (dynamic->is_enabled()) dynamic->change_state();
    // The selected place is now elsewhere.
    drag_ = nullptr;
    if (selected_) dialog_.refresh();
  }
}

// One step

void MarkingEditor::update() {
  if (marks_) {
    move_held();
    // The objects are matched by index alone, so marking_.dyn_objs must keep the order of the
    // game's own. An index without an object is passed over.
    for (std::size_t i = 0; i < marking_.dyn_objs.size(); ++i) {
      if (const auto obj = desktop_.game().dyn_obj_at(static_cast<int>(i)))
        obj->take_levels(marking_.dyn_objs[i].states);
    }
  }
  // plane_ keeps its value while the level is played, so outside marking 0 is passed explicitly to
  // show the scene from its first plane.
  desktop_.renderers().show_from_plane(marks_ ? plane_ : 0);
}

std::optional<logic::CursorKind> MarkingEditor::cursor_kind() const {
  if (shows_brush()) return {};
  return logic::CursorKind::pointer;
}

void MarkingEditor::move_held() {
  if (drag_) {
    drag_(pointer());
    dialog_.refresh();
  }
  if (shadow_drag_ && !desktop_.game().is_paused()) shadow_drag_(pointer());
  // Exchanged in each call, even when nothing is painted. The pieces of a stroke so join end to
  // end, 10 to 14 and then 14 to 20, and a way across the panel isn't painted afterwards.
  const math::Point2<int> from = std::exchange(brush_at_, desktop_.mouse_position());
  if (tool_ == EditorTool::paint_mask && !is_over_panel()) paint(from, brush_at_);
}

void MarkingEditor::paint(math::Point2<int> from, math::Point2<int> to) {
  if (!selected_ || !(select_held_ || context_held_)) return;
  const auto mask = desktop_.session().objs_data_reader().mask(selected_->obj_name);
  // An object that has no mask can't be painted on.
  if (!mask) return;
  const math::Dimensions2<int> screen = desktop_.dimensions();
  paint_stroke(brush(), from, to, screen, [&](std::size_t pixel, int alpha) {
    const auto width = static_cast<std::size_t>(screen.width);
    // Turns the pixel's index into a point, row by row: on a screen 800 wide, 1605 is x 5 and y 2.
    const Point seen{static_cast<float>(pixel % width), static_cast<float>(pixel / width)};
    const auto [x, y] = position_at(seen).position;
    const math::Point2<int> point{static_cast<int>(x), static_cast<int>(y)};
    using Stroke = logic::MaskData::Stroke;
    if (select_held_) mask->paint(point, static_cast<std::uint8_t>(alpha), Stroke::paint);
    // Erasing takes the opposite value: where the brush has 200, the mask gets 55.
    if (context_held_) mask->paint(point, static_cast<std::uint8_t>(255 - alpha), Stroke::erase);
  });
}

// From playing to marking and back

void MarkingEditor::start_marking() {
  panel_.set_visible(true);
  dialog_.show();
  desktop_.session().objs_data_reader().expand_masks();
  desktop_.game().set_editor_mode(EditorMode::marking);
  marks_ = true;
  // Must come before the next two calls: show_places goes through the places just read, and
  // fill_lists through the dynamic objects.
  marking_.read(desktop_.game().marking());
  show_places();
  dialog_.fill_lists();
}

void MarkingEditor::stop_marking() {
  panel_.set_visible(false);
  dialog_.hide();
  logic::Game& game = desktop_.game();
  // Written back first, because the check below looks at the game's marking and not at the
  // editor's. A failed check is reported, but marking stops all the same.
  marking_.write(game.marking());
  if (!game.marking().check_marking(game.objs_data_manager()))
    report("The level doesn't always have places for all that it asks for.");
  desktop_.session().objs_data_reader().crop_masks();
  // Also drops the drags, so that none goes on into the game.
  select(nullptr);
  marks_ = false;
  game.set_editor_mode(EditorMode::play);
  desktop_.interface().reset();
}

void MarkingEditor::on_level_prepared() {
  if (!marks_) return;
  // One that was saved goes on as it was played.
  desktop_.game().set_editor_mode(EditorMode::marking);
  // When the same level starts again, the marking, the selection and the lists stay; the renderers
  // are built anew either way, for the game as it is now.
  const bool is_new = !marking_.is_of(desktop_.game().marking());
  if (is_new) {
    select(nullptr);
    marking_.read(desktop_.game().marking());
  }
  // With three planes the highest index is 2. The inner max keeps the upper bound at 0 when there
  // are no planes, as clamp needs bounds in order.
  plane_ = std::clamp(plane_, 0, std::max(desktop_.game().planes().size() - 1, 0));
  show_places();
  if (is_new) dialog_.fill_lists();
}

void MarkingEditor::show_places() {
  // The desktop was given these renderers too, so they are detached before shown_ lets go of them.
  for (const auto& renderer : shown_) renderer->detach();
  shown_.clear();
  for (const PlacePtr& place : marking_.places) show_place(place);
}

void MarkingEditor::show_place(const PlacePtr& place) {
  shown_.push_back(std::make_shared<PlaceRenderer>(
      desktop_.game(), place, desktop_.session().objs_data_reader(), desktop_.image_cache()));
  desktop_.add_renderer(shown_.back());
}

void MarkingEditor::go_to_level(const LevelInfo& level) {
  if (level != desktop_.level_info()) desktop_.go_to(level);
}

void MarkingEditor::save_marking() {
  if (!marks_) return;
  logic::LevelMarking& marking = desktop_.game().marking();
  marking_.write(marking);
  // If saving fails, the game's marking already has the changes, and marking goes on after the
  // message.
  try {
    marking.save_marking();
  } catch (const std::exception& error) {
    report("The marking isn't saved.\n" + std::string(error.what()));
  }
}

// The masks stay as they are painted; nobody else changes their file.
void MarkingEditor::reread_objects_data() {
  vantel::skin().clear_cache();
  desktop_.image_cache().clear();
  try {
    desktop_.session().objs_data_reader().read(false);
  } catch (const std::exception& error) {
    report("The objects can't be read.\n" + std::string(error.what()));
  }
  // Done even when reading has failed, since the image cache that the renderers were made with has
  // been cleared by then.
  if (marks_) show_places();
}

// The places

void MarkingEditor::select(PlacePtr place) {
  selected_ = std::move(place);
  // A drag holds the place it was made for, so it must not outlive a change of the selection.
  drag_ = shadow_drag_ = nullptr;
  dialog_.refresh();
}

void MarkingEditor::select_tool(EditorTool tool) {
  // Choosing the present tool again doesn't break off a drag.
  if (tool != tool_) drag_ = nullptr;
  tool_ = tool;
}

void MarkingEditor::next_plane() {
  if (plane_ + 1 < desktop_.game().planes().size()) ++plane_;
}

void MarkingEditor::previous_plane() {
  if (plane_ > 0) --plane_;
}

void MarkingEditor::add_place() {
  marking_.save_state();
  logic::Game& game = desktop_.game();
  PlacePosition position = position_at(pointer());
  // Gives the new place the front level of its plane, as PlaneOrder finds it from the marking.
  position.level = PlaneOrder(marking_, desktop_.session().objs_data_reader(), plane_).front_level();
  const auto place = std::make_shared<logic::Place>();
  place->index = game.marking().take_next_id();
  place->positions = {position};
  // Links the place to the first dynamic object under the pointer; with none there, it stays
  // unlinked.
  for (const logic::MaterialObj* const obj : game.click_zones().objs_at(game, pointer())) {
    const auto* const holder = dynamic_cast<const logic::DynamicObj*>(obj);
    if (!holder) continue;
    place->link_dyn_obj(holder->id(), holder->states().size());
    break;
  }
  marking_.places.push_back(place);
  show_place(place);
  select(place);
}

void MarkingEditor::delete_selected() {
  if (!selected_) return;
  marking_.save_state();
  std::erase(marking_.places, selected_);
  // The renderer is detached inside the test, just before it is erased. Both erasures compare with
  // selected_, so the selection is cleared after them.
  std::erase_if(shown_, [&](const auto& renderer) {
    const bool is_meant = renderer->place() == selected_;
    if (is_meant) renderer->detach();
    return is_meant;
  });
  select(nullptr);
}

void MarkingEditor::go_to_state(bool (EditedMarking::*step)()) {
  // Without a state to go to, the selection and the renderers are left alone. Otherwise both are
  // dropped, as they may refer to places that are no longer in the list.
  if (!(marking_.*step)()) return;
  select(nullptr);
  show_places();
}

void MarkingEditor::copy_picture() const {
  if (selected_) copied_picture() = position_of(*selected_).image;
}

void MarkingEditor::paste_picture() {
  if (!selected_ || !copied_picture()) return;
  marking_.save_state();
  // Replaces the whole picture quad, with its angle, scale and colours, while the place's position
  // and shadow stay.
  position_of(*selected_).image = *copied_picture();
  dialog_.refresh();
}

// What is where

Point MarkingEditor::pointer() const {
  const auto [x, y] = desktop_.mouse_position();
  return {static_cast<float>(x), static_cast<float>(y)};
}

bool MarkingEditor::is_over_panel() const {
  return panel_.visible() && panel_.contains(desktop_.mouse_position());
}

bool MarkingEditor::shows_brush() const {
  return tool_ == EditorTool::paint_mask && !is_over_panel() && dialog_.brush_size() > 0;
}

// The reference is to the position for the present state of the game's dynamic object, so it
// should be asked for anew after a state has changed.
PlacePosition& MarkingEditor::position_of(logic::Place& place) const {
  return logic::current_place_position(place, desktop_.game());
}

PlacePosition MarkingEditor::position_at(Point point) const {
  PlacePosition position;
  position.plane_index = plane_;
  position.visible = true;
  // plane_point is given the position itself, so its plane must be set before.
  position.position = logic::plane_point(desktop_.game(), position, point);
  return position;
}

bool MarkingEditor::is_on_plane(const PlacePtr& place) const {
  return position_of(*place).plane_index == plane_;
}

PlacePtr MarkingEditor::place_at_pointer() const {
  if (desktop_.game().windows().index_at(pointer()) != 0) return nullptr;
  const Point point = position_at(pointer()).position;
  PlacePtr nearest;
  float least = place_radius();
  for (const PlacePtr& place : marking_.places) {
    if (!is_on_plane(place)) continue;
    const auto [x, y] = position_of(*place).position - point;
    const float distance = std::hypot(x, y);
    // The first candidate may lie exactly at the radius, and later ones must be strictly nearer.
    // With a radius of 10 and two places at 10, the earlier in the list is taken.
    if (nearest ? distance >= least : distance > least) continue;
    nearest = place;
    least = distance;
  }
  return nearest;
}

PlacePtr MarkingEditor::place_seen_at_pointer() const {
  PlacePtr front;
  for (const auto& renderer : shown_) {
    const PlacePtr place = renderer->place();
    if (!place || !is_on_plane(place) || !renderer->is_at(pointer())) continue;
    // The highest level wins; of equal ones, the first in shown_ stays.
    if (!front || position_of(*place).level > position_of(*front).level) front = place;
  }
  return front;
}

}  // namespace zarno::game::gui
