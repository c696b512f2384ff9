#pragma once

#include "framework/shared_images.h"
#include "gui/play_field/basic_renderer.h"
#include "gui/play_field/renderers/stars.h"
#include "gui/trophies/trophy.h"
#include "logic/game/game_packet_client.h"

namespace zarno::game::gui {

// A trophy where it stands in the trophy room. It goes when a newer one of its group comes, and steps aside
// while one is tried there.
class TrophyRenderer final : public BasicRenderer {
 public:
  enum class Arrival { at_once, among_stars };

  TrophyRenderer(logic::GamePacketSender& sender, Trophy trophy, Plim::SharedImageRef picture,
                 Arrival arrival);

  bool expired() const override { return !picture_; }
  void update(float dt) override;
  void draw(const Plim::Graphics& graphics) override;

 private:
  void on_appeared(GameActionData_Trophy& newcomer);
  void on_preview(const GameActionData_Trophy& tried);
  bool shares_place_with(const Trophy& other) const;

  Trophy trophy_;
  Plim::SharedImageRef picture_;  // none once it has been replaced
  Stars stars_;
  float alpha_;
  bool aside_ = false;  // until the next step
  logic::GamePacketClient packets_;
};

}  // namespace zarno::game::gui
