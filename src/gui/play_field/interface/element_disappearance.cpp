/*
 * Builds the animation with which a task leaves the list, chosen by the attributes that the common
 * skin has. Either the picture's alpha falls to a limit, or a brush erases it, if need be after a
 * picture of what was found has faded in. Both work on a canvas as large as the element's box, so
 * drawing needs no more than the corner of that box. The owner calls update() and draws until
 * finished() is true.
 */
#include "gui/play_field/interface/element_disappearance.h"

#include <algorithm>

#include "core/skin_vectors.h"
#include "gui/effects/brush_effect.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using Canvas = std::shared_ptr<Plim::MemoryImage>;

const std::string tasks_list = "menu/game/interface/tasks_list";
const std::string sounds = "data/sound/game/TasksList/DisappearanceByBrush/";

void draw_faded(const Plim::Graphics& graphics, const Plim::Image& image, math::Point2<float> position,
                float alpha) {
  Plim::Graphics pen = graphics;
  // A step can carry the alpha past either end, so it is brought back into the range of a colour.
  pen.UseColor({255, 255, 255, static_cast<int>(std::clamp(alpha, 0.0f, 255.0f))});
  pen.UseImageTint(true);
  pen.PasteImageAt(image, position.x, position.y);
}

class DisappearanceByAlpha final : public ElementDisappearance {
 public:
  DisappearanceByAlpha(Canvas canvas, float alpha, float last_alpha, float speed)
      : canvas_(std::move(canvas)), alpha_(alpha), last_alpha_(last_alpha), speed_(speed) {}

  void update(float dt) override { alpha_ -= dt * speed_; }
  // With a speed of zero or less the limit would never be reached, so that counts as finished from
  // the start. From 255 down to 55 at a speed of 100 takes two seconds.
  bool finished() const override { return alpha_ <= last_alpha_ || speed_ <= 0; }
  void draw(const Plim::Graphics& graphics, math::Point2<float> position) const override {
    draw_faded(graphics, *canvas_, position, alpha_);
  }

 private:
  Canvas canvas_;
  float alpha_;
  float last_alpha_;
  float speed_;
};

class DisappearanceByBrush final : public ElementDisappearance {
 public:
  struct Style {
    std::string strokes_folder;
    float playing_time;
    float found_appear_time;
    math::Vector2<int> brush_shift;
  };

  // What was found comes up first, if there is a picture of it.
  DisappearanceByBrush(Canvas canvas, Canvas found, Style style)
      : canvas_(std::move(canvas)),
        found_(std::move(found)),
        style_(std::move(style)),
        brush_picture_(vantel::skin().image_ptr("data/gui/effects/TaskElementDisappearance/brush")) {
    // Without a found picture brushing starts right here. So found_ is never null while brushing_
    // is false, and update() and draw() rely on that.
    if (found_) {
      vantel::play_sound(sounds + "image_appear");
    } else {
      start_brush("/brush_data__element_text.dat");
    }
  }

  void update(float dt) override {
    if (brushing_) return brush_.update_play(dt);
    // The alpha goes from 0 to 255: with an appear time of 0.5, a step of 0.1 adds 51. A time of
    // zero or less skips the fade and starts the brush at the first update.
    if (style_.found_appear_time > 0) found_alpha_ += dt / style_.found_appear_time * 255;
    if (found_alpha_ < 255 && style_.found_appear_time > 0) return;
    // The found picture has to be in the canvas before the brush gets that, because draw() stops
    // painting found_ once brushing has started.
    canvas_->CopyAt(*found_, 0, 0, found_->Bounds());
    start_brush("/brush_data__element_image.dat");
  }
  bool finished() const override { return brushing_ && brush_.finished(); }

  void draw(const Plim::Graphics& graphics, math::Point2<float> position) const override {
    graphics.PasteImageAt(brushing_ ? *brush_.image_curr() : *canvas_, position.x, position.y);
    if (!brushing_) draw_faded(graphics, *found_, position, found_alpha_);
  }
  void draw_top(const Plim::Graphics& graphics, math::Point2<float> position) const override {
    if (!brushing_ || !brush_picture_) return;
    const auto [x, y] = brush_.position();
    // The brush's place is added to the corner of the box, and the skin's shift then moves the
    // picture relative to the stroke.
    graphics.PasteImageAt(*brush_picture_, position.x + x + static_cast<float>(style_.brush_shift.x),
                          position.y + y + static_cast<float>(style_.brush_shift.y));
  }

 private:
  // Runs once for each object, from the constructor or from update(), as brushing_ is never set
  // back.
  void start_brush(const char* stroke) {
    brushing_ = true;
    brush_.set_image(canvas_);
    brush_.load(style_.strokes_folder + stroke);
    brush_.start_play(BrushEffect::Mode::erase, style_.playing_time);
    vantel::play_sound(sounds + "brush");
  }

  Canvas canvas_;
  Canvas found_;
  Style style_;
  std::shared_ptr<const Plim::Image> brush_picture_;
  float found_alpha_ = 0;
  bool brushing_ = false;
  BrushEffect brush_;
};

bool has_all(const std::string& node, std::initializer_list<const char*> attributes) {
  return std::ranges::all_of(
      attributes, [&](const char* attribute) { return vantel::common_skin().value_exist(node, attribute); });
}

}  // namespace

std::unique_ptr<ElementDisappearance> make_disappearance(const TaskPicture& picture,
                                                         math::Dimensions2<int> box, float alpha) {
  const vantel::Skin& skin = vantel::common_skin();
  // Centres the picture. The shift rounds down for negative numbers too: a box of 100 gives 19 for
  // a picture of 61, and -2 for one of 103.
  const math::Point2<int> corner{(box.width - picture.image->PixelWidth()) >> 1,
                                 (box.height - picture.image->PixelHeight()) >> 1};
  // The position counts from the corner of the task's picture, not of the box, so the found
  // picture keeps its place relative to it.
  const auto on_canvas = [&](const Plim::MemoryImage& image, math::Point2<int> position) {
    const auto canvas = std::make_shared<Plim::MemoryImage>(box.width, box.height);
    canvas->CopyAt(image, corner.x + position.x, corner.y + position.y, image.Bounds());
    return canvas;
  };

  const std::string by_alpha = tasks_list + "/DisappearanceByAlphaParams";
  // Fading goes first: if the skin has the attributes for both ways, the brush isn't used.
  if (has_all(by_alpha, {"alpha_dst", "alpha_speed"})) {
    return std::make_unique<DisappearanceByAlpha>(on_canvas(*picture.image, {}), alpha,
                                                  skin.float_value(by_alpha, "alpha_dst"),
                                                  skin.float_value(by_alpha, "alpha_speed"));
  }
  const std::string by_brush = tasks_list + "/DisappearanceByBrushParams";
  // A missing brush_shift doesn't rule the brush out, as it isn't asked for here.
  if (!has_all(by_brush, {"brush_path_fname", "playing_time", "image1_appear_time"})) return nullptr;
  return std::make_unique<DisappearanceByBrush>(
      on_canvas(*picture.image, {}),
      picture.found ? on_canvas(*picture.found, picture.found_position) : nullptr,
      DisappearanceByBrush::Style{skin.string(by_brush, "brush_path_fname"),
                                  skin.float_value(by_brush, "playing_time"),
                                  skin.float_value(by_brush, "image1_appear_time"),
                                  core::read_skin_vector2i(by_brush, "brush_shift")});
}

}  // namespace zarno::game::gui
