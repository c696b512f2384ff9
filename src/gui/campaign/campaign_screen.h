#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "gui/campaign/level_button.h"
#include "gui/screens/basic_screen.h"
#include "gui/screens/button_brackets.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// The map between two levels: the picture of the chapter, with a button for every level that can be played
// now.
class CampaignScreen final : public BasicScreen {
 public:
  struct Ways {
    std::function<void(InternedString)> play_level;
    // No level is left; the map goes.
    std::function<void()> finished;
  };

  CampaignScreen(ScreenSystem& screens, Ways ways);

 private:
  void on_activated() override;
  void on_back() override { close(); }
  void on_calculate(float dt) override;
  void on_play(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  core::CampaignPlayer& player() const { return *screen_system().session().player(); }
  void show_levels(const std::vector<InternedString>& levels);

  Ways ways_;
  vantel::ImageTextPushButton back_button_;
  vantel::StringSpot choose_level_text_;
  std::vector<InternedString> levels_;
  std::deque<LevelButton> level_buttons_;
  std::shared_ptr<const Plim::Image> background_;
  std::shared_ptr<const Plim::Image> first_plane_;
  ButtonBrackets brackets_;
};

}  // namespace zarno::game::gui
