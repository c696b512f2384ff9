#pragma once

#include "framework/graphics.h"

namespace zarno::vantel {

class BasicScreen;

// How a screen comes in: a short play over the screens beneath, in the whole window. The screen itself shows
// when it has ended.
class PushScreenEffect {
 public:
  explicit PushScreenEffect(BasicScreen& screen) : screen_(screen) {}
  virtual ~PushScreenEffect() = default;
  PushScreenEffect(const PushScreenEffect&) = delete;
  PushScreenEffect& operator=(const PushScreenEffect&) = delete;

  // At every push.
  virtual void start() {}
  // In every step in which it was seen before; false when it has ended.
  virtual bool update([[maybe_unused]] float dt) { return false; }
  virtual void on_draw([[maybe_unused]] Plim::Graphics& graphics) {}

 protected:
  BasicScreen& screen() { return screen_; }
  // So much, 0 to 1, of the shade that the screen lays over those beneath.
  void darken(const Plim::Graphics& graphics, float share) const;

 private:
  BasicScreen& screen_;
};

}  // namespace zarno::vantel
