#pragma once

#include "gui/play_field/basic_renderer.h"
#include "logic/game/game_packet_client.h"

namespace zarno::game::gui {

// Something that happens on the play field for a moment and ends by itself. None lasts longer than a few
// seconds, whatever the settings say, so that it can't keep the level from ending.
class Effect : public BasicGameRenderer {
 public:
  bool expired() const final { return over_; }
  void update(float dt) final;
  bool visible_in_pause() const override { return false; }

  // The level doesn't end before this does.
  void hold_level_end(const logic::Game& game);

 protected:
  using BasicGameRenderer::BasicGameRenderer;
  // It has begun anew, and may last as long again.
  void live_on() { age_ = 0; }

 private:
  virtual void play(float dt) = 0;
  virtual bool is_over() const = 0;

  float age_ = 0;  // seconds
  bool over_ = false;
  logic::GamePacketClient packets_;
};

}  // namespace zarno::game::gui
