// What the marking editor draws over the level.

#include "gui/editor/marking_editor.h"
#include "gui/effects/brush_mask.h"
#include "gui/play_field/game_desktop.h"
#include "lib/config/config_value.h"
#include "logic/game/scene.h"
#include "logic/objs_data/objs_data_reader.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using Point = math::Point2<float>;

const vantel::ConfigValueReadOnly<float> radius_in_config("editor/@place_radius", 3);

constexpr Plim::Color black{0, 0, 0}, red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};

// Both casts drop fractions: a radius of 3 around (10.5, 20) gives the corner (7, 17) and a side
// of 6.
Plim::Rect square_around(Point middle, float radius) {
  const int side = static_cast<int>(2 * radius);
  return {static_cast<int>(middle.x - radius), static_cast<int>(middle.y - radius), side, side};
}

// The black box has to come first: the smaller white one then leaves a black rim, so the handle
// stands out on dark and light scenes alike.
void draw_handle(Plim::Graphics& pen, Point point) {
  pen.UseColor(black);
  pen.FillBox(square_around(point, 3));
  pen.UseColor(Plim::white);
  pen.FillBox(square_around(point, 1));
}

// On light ground, so that it can be read on any scene.
void write_note(Plim::Graphics& pen, const std::string& text, math::Point2<int> base_line) {
  const std::u16string note = platform::to_wide(text);
  const Plim::Font& font = *pen.CurrentFont();
  constexpr int margin = 4;
  pen.UseColor({255, 255, 255, 190});
  // The text stands on the base line, so the box begins an ascent above it. A margin of 4 leaves 4
  // pixels at the left and right, and 2 above and below.
  pen.FillBox({base_line.x - margin, base_line.y - font.AscentPixels() - margin / 2,
               font.TextWidth(note) + 2 * margin, font.HeightPixels() + margin});
  pen.UseColor(black);
  pen.WriteText(note, base_line.x, base_line.y);
}

}  // namespace

float MarkingEditor::place_radius() {
  // A configured radius counts only above 6: 3 gives 6, and 10 stays 10.
  return std::max(radius_in_config.value(), 6.0f);
}

BrushParams MarkingEditor::brush() const {
  const float size = dialog_.brush_size();
  // A quarter of the size is smoothed: a brush of 20 gets a smooth_len of 5.
  return {.size = size, .smooth_len = size / 4};
}

// The graphics come as const, so the font, colours and tint are set on a copy, which the helpers
// below share by reference.
void MarkingEditor::draw(const Plim::Graphics& graphics) const {
  if (!marks_) return;
  Plim::Graphics pen = graphics;
  pen.UseFont(vantel::skin().text_font("DebugFont"));
  if (shows_brush()) {
    // Made anew at each drawing, so a size changed in the dialog is seen at once. The side of the
    // mask is odd, which puts its middle pixel right at the pointer.
    const Plim::MemoryImage mask = make_brush_mask(brush());
    const auto [x, y] = desktop_.mouse_position();
    pen.UseImageTint(true);
    pen.UseColor({255, 255, 255, 100});
    pen.PasteImage(mask, x - mask.PixelWidth() / 2, y - mask.PixelHeight() / 2);
    pen.UseImageTint(false);
  }
  write_note(pen, std::to_string(marking_.places.size()), {600, 500});
  draw_places(pen);
  if (selected_ && tool_ == EditorTool::edit_texture && is_on_plane(selected_)) draw_corners(pen);
  if (panel_.visible()) draw_panel(pen);
}

void MarkingEditor::draw_places(Plim::Graphics& pen) const {
  const auto point_of = [&](const PlacePtr& place) {
    return logic::scene_point(desktop_.game(), position_of(*place));
  };
  if (selected_ && is_on_plane(selected_)) {
    pen.UseColor(black);
    // Drawn 2 pixels outside the red square that the loop below fills for the same place, so both
    // stay visible: a radius of 6 gets a frame of 8.
    pen.OutlineBox(square_around(point_of(selected_), place_radius() + 2));
  }
  pen.UseColor(red);
  for (const PlacePtr& place : marking_.places) {
    if (is_on_plane(place)) pen.FillBox(square_around(point_of(place), place_radius()));
  }
}

// Each side has the colour of the corner it starts from, and the remainder closes the outline:
// side 3 runs in blue from corner 3 back to corner 0.
void MarkingEditor::draw_corners(Plim::Graphics& pen) const {
  constexpr std::array colors{Plim::white, red, green, blue};
  const auto corners = corners_on_screen(desktop_.game(), position_of(*selected_));
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Point corner = corners[i], next = corners[(i + 1) % 4];
    const auto x = static_cast<int>(corner.x), y = static_cast<int>(corner.y);
    pen.UseColor(colors[i]);
    pen.Line(x, y, static_cast<int>(next.x), static_cast<int>(next.y));
    // draw_handle() leaves the pen white. The side must therefore be drawn before it, and the
    // number comes out white at every corner.
    draw_handle(pen, corner);
    draw_handle(pen, middle(corner, next));
    pen.WriteText(platform::to_wide(std::to_string(i)), x, y);
  }
}

void MarkingEditor::draw_panel(Plim::Graphics& pen) const {
  const auto write = [&](const std::string& text, const char* node) {
    // The skin gives the place of the node relative to the panel, so the notes move along with it.
    const auto [x, y] = vantel::skin().position(panel_.skin_path() + node);
    write_note(pen, text, {panel_.position().x + x, panel_.position().y + y});
  };
  // Planes are counted from 0 inside and from 1 for the designer: plane_ 0 of three reads "Plane:
  // 1 of 3".
  write("Plane: " + std::to_string(plane_ + 1) + " of " + std::to_string(desktop_.game().planes().size()),
        "/planes_info");
  if (!selected_ || (tool_ != EditorTool::paint_mask && tool_ != EditorTool::pick_mask_source)) return;
  std::string source = "Mask source: ";
  // Without a mask the note ends after its heading.
  if (const auto mask = desktop_.session().objs_data_reader().mask(selected_->obj_name)) {
    const auto [x, y] = mask->origin();
    source += mask->image_name() + " (" + platform::number_text(x) + "; " + platform::number_text(y) + ")";
  }
  write(source, "/mask_source");
}

}  // namespace zarno::game::gui
