/*
 * Draws an animated loading picture from numbered skin nodes, with a percentage and a label on
 * top. Layers are read at construction and sorted by level; update() starts their animations and
 * draw() works out from the clock what phase each is in. The owner reports real progress, but the
 * shown one is also held back by the shortest loading time. All times are seconds since
 * construction, when the clock starts, not since the first update.
 */
#include "gui/start/lorvane_loading.h"

#include <algorithm>

#include "lib/log.h"
#include "logic/config.h"
#include "platform/clock.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

using vantel::skin;

LorvaneLoading::LorvaneLoading(const std::string& skin_root)
    : skin_root_(skin_root),
      start_(platform::ticks()),
      loading_time_min_(skin().float_value(skin_root, "loading_time_min")) {
  // Stops at the first number without a position: with nodes 0, 1 and 3 the last is not read.
  for (int i = 0; skin().value_exist(skin_root_ + "/animation" + std::to_string(i), "position"); ++i)
    add_layer(std::to_string(i));
  // Lower levels are drawn first and lie beneath; layers of the same level keep the order of their
  // numbers.
  std::ranges::stable_sort(layers_, {}, &Layer::level);
}

void LorvaneLoading::add_layer(const std::string& number) {
  const std::string file = "data/Gui/Screens/Loading/animation" + number;
  const auto picture = skin().image_ptr(file, true);
  // Costs just this layer: the loop in the constructor goes on with the next number.
  if (!picture) return log_error("The picture \"" + file + "\" is missing");

  const std::string node = skin_root_ + "/animation" + number;
  picture->SetGrid(skin().int_value(node, "num_rows"), 1);
  Layer& layer = layers_.emplace_back(Layer{
      .spot = {},
      .level = skin().int_value(node, "level"),
      .appear_type = read_appear_type(node),
      .start_time = skin().float_value(node, "start_time"),
      .appear_time = skin().number_or(node, "appear_time", 0),
      .play_time = skin().float_value(node, "play_time"),
      .alpha_dec_time = skin().number_or(node, "alpha_dec_time", 0),
      .looped = skin().bool_value(node, "looped"),
      .hide_at_end = !skin().value_exist(node, "hide_at_end") || skin().bool_value(node, "hide_at_end")});
  layer.spot.set_animation(picture);
  layer.spot.set_duration(layer.play_time);
  layer.spot.set_looped(layer.looped);
  layer.spot.set_position(skin().position(node));
}

LorvaneLoading::AppearType LorvaneLoading::read_appear_type(const std::string& node) {
  const std::string type = skin().string(node, "appear_type");
  if (type == "by_alpha") return AppearType::by_alpha;
  if (type == "left_to_right") return AppearType::left_to_right;
  // An unknown word is logged and treated as none; a missing one is taken as none without a word.
  if (!type.empty()) log_error("Unknown appear_type \"" + type + "\" of " + node);
  return AppearType::none;
}

float LorvaneLoading::elapsed() const {
  // Ticks are milliseconds. The difference is taken before the conversion, so float precision
  // doesn't suffer from a large tick count.
  return static_cast<float>(platform::ticks() - start_) * 0.001f;
}

float LorvaneLoading::time_fraction(float start) const {
  // The share of the time between start and the shortest loading time: with a minimum of 5 and a
  // start of 1, it is 0.5 after 3 seconds. A start at or past the minimum counts as complete.
  const float whole = loading_time_min_ - start;
  return whole > 0 ? std::clamp((elapsed() - start) / whole, 0.f, 1.f) : 1;
}

void LorvaneLoading::update(float dt) {
  const float now = elapsed();
  for (Layer& layer : layers_) {
    // The animation waits until the layer has fully appeared; draw_layer() shows the first frame
    // until then. started keeps later steps from beginning it again.
    if (!layer.started && now >= layer.start_time + layer.appear_time) {
      layer.started = true;
      layer.spot.play_from_start();
    }
    layer.spot.update(dt);
  }
}

void LorvaneLoading::draw(const Plim::Graphics& graphics) const {
  Plim::Graphics black = graphics;
  // Covers the whole screen first, so nothing of the last frame shows through the layers.
  black.UseColor({0, 0, 0});
  black.FillBox({0, 0, logic::config::screen_lx.value(), logic::config::screen_ly.value()});
  for (const Layer& layer : layers_) draw_layer(graphics, layer);
  draw_text(graphics);
}

void LorvaneLoading::draw_layer(const Plim::Graphics& graphics, const Layer& layer) const {
  const auto draw_faded = [&](int frame, float light) {
    Plim::Graphics pen = graphics;
    // The light becomes the alpha, 0.5 giving 127, and the tint applies it to the picture.
    pen.UseColor({255, 255, 255, static_cast<int>(light * 255)});
    pen.UseImageTint(true);
    layer.spot.draw_frame(pen, frame);
  };
  // Counted from the layer's own start. With appear_time 0.5, play_time 2 and alpha_dec_time 0.5,
  // it appears until 0.5, plays until 2.5 and fades until 3.
  const float now = elapsed() - layer.start_time;
  const float play = layer.appear_time;
  const float fade = play + layer.play_time;
  const float end = fade + layer.alpha_dec_time;
  if (now < 0) return;
  if (now < play) {
    if (layer.appear_type == AppearType::by_alpha) {
      // No division by zero: now lies between 0 and appear_time, so that is above 0.
      draw_faded(0, now / layer.appear_time);
    } else if (layer.appear_type == AppearType::left_to_right) {
      Plim::Graphics pen = graphics;
      // The first frame is cut off at the moving edge, the same one that splits the text.
      pen.NarrowClip({0, 0, uncovered_end(layer), logic::config::screen_ly.value()});
      layer.spot.draw_frame(pen, 0);
    }
  } else if (now < fade || (now >= end && layer.looped)) {
    // A looped layer comes back here after its fade; without a fade time it plays on unbroken.
    layer.spot.draw(graphics);
  } else if (now < end) {
    // Falls from 1 to 0 over the fade, on the last frame. This branch is reached only with a fade
    // time above 0.
    draw_faded(layer.spot.frame_count() - 1, (end - now) / layer.alpha_dec_time);
  } else if (!layer.hide_at_end) {
    layer.spot.draw_frame(graphics, layer.spot.frame_count() - 1);
  }
}

int LorvaneLoading::uncovered_end(const Layer& layer) const {
  const std::string text = skin_root_ + "/loading_progress_text";
  // The edge sweeps over text and picture together, from the leftmost start to the rightmost end.
  // With the text from 100 to 700 and a picture 600 wide at 80 it runs from 80 to 700, and halfway
  // it is at 390.
  const int left = std::min(skin().position(text).x, layer.spot.position().x);
  const int right =
      std::max(skin().int_value(text, "x_max"), layer.spot.position().x + layer.spot.dimensions().width);
  return left + static_cast<int>(static_cast<float>(right - left) * time_fraction(layer.start_time));
}

void LorvaneLoading::draw_text(const Plim::Graphics& graphics) const {
  const std::string node = skin_root_ + "/loading_progress_text";
  const auto [x, y] = skin().position(node);
  // The slower of clock and loading decides: a quarter of the time gone with 0.6 loaded shows 25.
  const int percent = static_cast<int>(std::min(time_fraction(0), progress_) * 100);
  const std::u16string label = skin().text("menu/loading");
  const std::u16string value =
      skin().formatted_text("menu/loading_value", {{u"%value%", platform::to_wide(std::to_string(percent))}});
  // Measured so that the value ends at x_max however many digits it has.
  const int value_x = skin().int_value(node, "x_max") - skin().font("menu/loading/font")->TextWidth(value);

  // What lies left of the split is written in the font of what is done.
  const int width = logic::config::screen_lx.value();
  const int height = logic::config::screen_ly.value();
  // Before the shortest time is over nothing counts as done, unless a layer is being uncovered
  // just now; if several are, the last in drawing order sets the split.
  int split = min_time_elapsed() ? width : 0;
  for (const Layer& layer : layers_) {
    const float now = elapsed() - layer.start_time;
    if (layer.appear_type == AppearType::left_to_right && now >= 0 && now < layer.appear_time)
      split = uncovered_end(layer);
  }
  const auto write = [&](const std::string& font, const Plim::Rect& area) {
    Plim::Graphics pen = graphics;
    pen.NarrowClip(area);
    pen.UseColor(skin().value_exist(font, "color") ? skin().color(font) : Plim::white);
    pen.UseFont(skin().font(font));
    pen.WriteText(label, x, y);
    pen.WriteText(value, value_x, y);
  };
  // Both calls write the same words at the same place, clipped to either side of the split, so a
  // letter on the edge changes its font midway.
  write("menu/loading/font", {split, 0, width - split, height});
  write("menu/loading_progress/font", {0, 0, split, height});
}

}  // namespace zarno::game::gui
