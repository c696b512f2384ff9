#pragma once

#include <memory>
#include <string>

#include "framework/memory_image.h"
#include "gui/effects/brush_params.h"
#include "logic/places/interpolators_manager.h"

namespace zarno::game::gui {

// Brings a picture on, or wipes it off, as if somebody painted with a brush. The stroke was recorded once, by
// hand, and is played again in whatever time is wanted:
//
//     effect.set_image(picture);
//     effect.load("data/wipe.dat");
//     effect.start_play(BrushEffect::Mode::erase, 0.5f);
//     while (!effect.finished()) effect.update_play(dt);  // and draw image_curr()
class BrushEffect {
 public:
  enum class Mode { reveal, erase };
  enum class State { idle, recording, playing };

  // The picture itself stays as it is.
  void set_image(std::shared_ptr<const Plim::MemoryImage> image);
  // What is seen of it now. None before there is a picture.
  const std::shared_ptr<Plim::MemoryImage>& image_curr() const { return image_curr_; }

  // From here on the steps lead the brush over the picture, which shows where it has been.
  void start_record(math::Vector2<float> position, const BrushParams& params);
  void record_step(float dt, math::Vector2<float> position);

  // The whole stroke takes `duration` seconds. With nothing to play it is finished at once.
  void start_play(Mode mode, float duration);
  void update_play(float dt);
  bool finished() const { return player_.finished(); }
  // How much of it is over, 0 to 1.
  float progress() const;

  void stop() { state_ = State::idle; }
  State state() const { return state_; }

  // Of the brush, in the picture.
  math::Vector2<float> position() const { return player_.position(); }
  // In seconds.
  float recorded_duration() const;

  // A stroke recorded on a picture of another size is stretched to the present one. Both are false when the
  // file can't be read or written, which is logged; without a stroke there is nothing to play.
  bool save(const std::string& file) const;
  bool load(const std::string& file);

 private:
  // Everything that the picture has, or nothing of it.
  void show_all(bool shown);
  void paint(math::Vector2<float> from, math::Vector2<float> to);

  std::shared_ptr<const Plim::MemoryImage> image_orig_;
  std::shared_ptr<Plim::MemoryImage> image_curr_;
  BrushParams params_;
  logic::MovementData movement_;
  logic::InterpolatorsManager player_;
  Mode mode_ = Mode::reveal;
  State state_ = State::idle;
  float record_time_ = 0;
  float duration_ = 0;  // of playing
};

}  // namespace zarno::game::gui
