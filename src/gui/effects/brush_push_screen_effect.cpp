/*
 * Brings a screen in by letting a brush reveal a snapshot of it over its background. start() takes
 * the snapshot, cuts out the part to be painted and starts the stroke; update() moves the stroke
 * on and returns false once it is finished; on_draw() lays background, revealed picture and brush
 * image over each other. box_ links them: it is the cut in start() and the offset in on_draw().
 * The debug setting makes all three return early, and update() then reports the end at once.
 */
#include "gui/effects/brush_push_screen_effect.h"

#include <utility>

#include "core/skin_vectors.h"
#include "gui/config.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "vantel/screens/basic_screen.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;

const vantel::ConfigValueReadOnly<bool> disabled("debug/@BrushPushScreenEffect_disable", false);

}  // namespace

BrushPushScreenEffect::BrushPushScreenEffect(vantel::BasicScreen& screen, std::string skin_path)
    : PushScreenEffect(screen),
      skin_path_(std::move(skin_path)),
      brush_(vantel::skin().image_ptr("data/Gui/Effects/BrushPushScreenEffect/brush")),
      brush_shift_(core::read_skin_vector2i("menu/BrushPushScreenEffect", "brush_shift")) {}

void BrushPushScreenEffect::start() {
  if (disabled.value()) return;
  const std::shared_ptr<const Plim::MemoryImage> image = screen().create_screen_image();
  box_ = image->Bounds();
  if (const std::string path = skin_path_ + "/box_for_brush"; common_skin().value_exist(path, "position")) {
    const auto [x, y] = common_skin().position(path);
    const auto [width, height] = common_skin().dimensions(path);
    const Plim::Rect box{x, y, width, height};
    // Keeps the copy below inside the snapshot: on an image 1024 wide, a box at x 300 with width
    // 800 is cut to 724. The check fails for a box that had to be cut.
    box_ = Plim::IntersectRect(box_, box);
    ZARNO_EXPECT(box_ == box);
  }
  const auto picture = std::make_shared<Plim::MemoryImage>(box_.width, box_.height);
  picture->CopyAt(*image, 0, 0, box_);
  brush_effect_.set_image(picture);
  brush_effect_.load(common_skin().string(skin_path_, "brush_data_fname"));
  brush_effect_.start_play(BrushEffect::Mode::reveal, common_skin().float_value(skin_path_, "time"));
  vantel::play_sound("data/sound/game/BrushPushScreenEffect/start");
}

bool BrushPushScreenEffect::update(float dt) {
  if (disabled.value()) return false;
  brush_effect_.update_play(dt);
  return !brush_effect_.finished();
}

void BrushPushScreenEffect::on_draw(Plim::Graphics& graphics) {
  if (disabled.value()) return;
  const ProfileTimeMeasure measure("BrushPushScreenEffect::on_draw");
  darken(graphics, brush_effect_.progress());

  Plim::Graphics pen = graphics;
  const auto [x, y] = screen().control().position();
  pen.Offset(x, y);
  if (const auto& background = screen().control().background_image()) pen.PasteImage(*background, 0, 0);
  // This adds to the offset above, so the origin is now the corner of the painted part, from which
  // the stroke's position is counted too.
  pen.Offset(box_.x, box_.y);
  pen.PasteImage(*brush_effect_.image_curr(), 0, 0);
  if (config::draw_control_rect.value()) {
    pen.UseColor({255, 0, 0});
    pen.OutlineBox({0, 0, box_.width, box_.height});
  }
  // Once the stroke is finished the brush image goes away and the picture stays.
  if (!brush_ || brush_effect_.finished()) return;
  const auto brush = brush_effect_.position();
  pen.PasteImage(*brush_, static_cast<int>(brush.x) + brush_shift_.x,
                 static_cast<int>(brush.y) + brush_shift_.y);
}

}  // namespace zarno::game::gui
