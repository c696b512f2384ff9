/*
 * Runs a screen on which one brush effect is recorded, played, saved and loaded. The constructor
 * reads the size and the brush from the settings and gives the effect a canvas; input handlers
 * then only switch the effect's state. Each frame advances it with the current cursor and draws
 * the result with the brush on top.
 */
#include "gui/effects/brush_effect_editor.h"

#include "gui/effects/brush_mask.h"
#include "lib/log.h"
#include "lib/math/pair_text.h"
#include "lib/profiler.h"
#include "lib/xml/xml_reader.h"
#include "platform/keys.h"

namespace zarno::game::gui {
namespace {

constexpr const char* settings_file = "data/properties.xml";
constexpr const char* stroke_file = "brush_data.dat";

math::Dimensions2<int> read_dimensions() {
  vantel::XmlReader reader;
  if (!reader.load(settings_file)) return {};
  constexpr const char* key = "BrushEffectEditor/@dimensions";
  ZARNO_EXPECT(reader.exists(key));
  return pair_from_text<math::Dimensions2<int>>(reader.text(key));
}

}  // namespace

BrushEffectEditor::BrushEffectEditor(vantel::ScreenSystem& screens) : BasicScreen(screens, {}) {
  // Must come before the canvas is made, which takes its size from the screen.
  control().set_dimensions(read_dimensions());
  const auto brush = read_brush_params_xml(settings_file, "BrushEffectEditor/BrushParams");
  if (ZARNO_EXPECT(brush)) brush_ = *brush;
  brush_mask_ = make_brush_mask(brush_);

  const auto canvas = std::make_shared<Plim::MemoryImage>(dimensions().width, dimensions().height);
  // Filled before set_image(), which copies the pixels as they are then.
  canvas->FillArea(canvas->Bounds(), {});
  effect_.set_image(canvas);

  input_control_.on_key_press = [this](int key) { on_key(key); };
  input_control_.on_select_press = [this] { effect_.start_record(cursor(), brush_); };
  input_control_.on_select_release = [this] { effect_.stop(); };
}

void BrushEffectEditor::on_key(int key) {
  switch (key) {
    case 'P':
      // Playing for the recorded duration repeats the stroke at the speed it was drawn.
      return effect_.start_play(BrushEffect::Mode::reveal, effect_.recorded_duration());
    case 'R':
      // Records without a held button, until S, P or a button release ends it.
      return effect_.start_record(cursor(), brush_);
    case 'S':
      return effect_.stop();
    case platform::key::f2:
      effect_.save(stroke_file);
      return;
    case platform::key::f3:
      effect_.load(stroke_file);
      return;
    default:
      return;
  }
}

math::Vector2<float> BrushEffectEditor::cursor() {
  // The canvas is drawn at the control's corner, so this is also the point in the picture: a
  // cursor at (300, 200) over a control at (100, 50) gives (200, 150).
  const math::Vector2<int> offset = screen_system().input_router().cursor_position() - control().position();
  return {static_cast<float>(offset.x), static_cast<float>(offset.y)};
}

void BrushEffectEditor::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  // Both can be called each frame: one acts only while recording, the other only while playing.
  effect_.record_step(dt, cursor());
  effect_.update_play(dt);
}

void BrushEffectEditor::on_screen_control_draw(Plim::Graphics& graphics) {
  const ProfileTimeMeasure measure("BrushEffectEditor::on_draw");
  graphics.UseColor(Plim::white);
  graphics.FillBox({0, 0, dimensions().width, dimensions().height});
  graphics.PasteImage(*effect_.image_curr(), 0, 0);
  // The state remains playing after the stroke has ended, so the brush doesn't return to the
  // cursor until stopped or recording.
  const auto brush = effect_.state() == BrushEffect::State::playing ? effect_.position() : cursor();
  graphics.PasteImage(brush_mask_, static_cast<int>(brush.x) - brush_mask_.PixelWidth() / 2,
                      static_cast<int>(brush.y) - brush_mask_.PixelHeight() / 2);
}

}  // namespace zarno::game::gui
