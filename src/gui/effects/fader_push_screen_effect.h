#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "vantel/screens/push_screen_effect.h"

namespace zarno::game::gui {

// The screen fades in.
class FaderPushScreenEffect : public vantel::PushScreenEffect {
 public:
  // In seconds.
  FaderPushScreenEffect(vantel::BasicScreen& screen, float fade_time);

  void start() override;
  bool update(float dt) override;
  void on_draw(Plim::Graphics& graphics) override;

 protected:
  float progress() const { return progress_; }
  void finish() { progress_ = 1; }
  // The pen is where the screen will be, and fades what it draws.
  virtual void draw_screen(const Plim::Graphics& graphics, const Plim::Image& image) const;

 private:
  std::unique_ptr<Plim::MemoryImage> image_;
  float fade_time_;
  float progress_ = 0;
};

}  // namespace zarno::game::gui
