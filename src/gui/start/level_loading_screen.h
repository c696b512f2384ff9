#pragma once

#include <memory>
#include <vector>

#include "gui/screens/basic_screen.h"
#include "gui/start/lorvane_loading.h"

namespace zarno::game::gui {

class ObjRenderer;

// Makes the pictures of a level's objects ready, a few in every step, and shows how far it is.
class LevelLoadingScreen final : public BasicScreen {
 public:
  using Renderers = std::vector<std::shared_ptr<ObjRenderer>>;

  // `on_complete` is called once the screen has gone.
  LevelLoadingScreen(ScreenSystem& screens, Renderers renderers, std::function<void()> on_complete);

 private:
  void on_activated() override;
  void on_deactivated() override;
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override { indicator_.draw(graphics); }

  void load_some();

  Renderers renderers_;
  std::size_t loaded_ = 0;
  LorvaneLoading indicator_;
};

}  // namespace zarno::game::gui
