#pragma once

#include <functional>
#include <memory>

#include "gui/gallery/album_picture.h"
#include "gui/screens/basic_screen.h"
#include "logic/places/accelerated_motion.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

class GameDesktop;

// The finished scene becomes a picture in an album: its interface slides away, it shrinks into a frame, and
// words appear. Then the game goes on; the screen waits beneath what comes and leaves after it.
class ScalingGameScreen final : public BasicScreen {
 public:
  // Keeps nothing of the desktop. `on_end` is called when the picture is in its place.
  ScalingGameScreen(ScreenSystem& screens, GameDesktop& desktop, std::function<void()> on_end);

 private:
  enum class Phase { interface_leaves, scales, ends, complete };

  void on_activated() override;
  void on_leaving() override;
  void on_play(float dt) override;
  void on_back() override { complete(); }
  void on_forward() override { complete(); }
  void on_screen_click() override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void start_scaling();
  void complete();

  std::function<void()> on_end_;
  Phase phase_ = Phase::interface_leaves;
  bool game_goes_on_ = false;  // over this screen, which has nothing more to wait for then

  std::shared_ptr<const Plim::Image> background_;
  std::shared_ptr<const Plim::MemoryImage> scene_;
  std::shared_ptr<const Plim::MemoryImage> interface_;
  vantel::TextSpot level_text_;
  vantel::TextSpot final_text_;
  AlbumPicture picture_;
  logic::AcceleratedMotion motion_;
};

}  // namespace zarno::game::gui
