#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "gui/screens/basic_screen.h"
#include "gui/trophies/sale_panel.h"
#include "gui/trophies/trophy_renderer.h"
#include "gui/tutor/tutor.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// The player's own room, which fills with the treasures that he buys for his score. It can also be where he
// is between two levels, in place of the campaign's map.
class TrophyScreen final : public BasicScreen, public TutorPlace {
 public:
  // Who shops may look, too; who plays from here may do both.
  enum class Use { look, shop, play };
  struct Ways {
    std::function<void(InternedString)> play_level;
    // No level is left to play from here; the room goes.
    std::function<void()> finished;
  };

  TrophyScreen(ScreenSystem& screens, Use use, Ways ways);

 private:
  void on_enabled() override;
  void on_disabled() override;
  void on_activated() override;
  void on_back() override { close(); }
  void on_calculate(float dt) override;
  void on_play(float dt) override;
  void on_screen_cursor(math::Point2<int> cursor) override { cursor_ = cursor; }
  void on_screen_click() override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  float tutor_time() const override { return 0; }
  BasicScreen& own_screen() override { return *this; }

  core::CampaignPlayer& player() const { return *screen_system().session().player(); }
  void add_level_buttons();
  void accept_free_items();
  void buy(const Trophy& trophy);
  void show(const Trophy& trophy, TrophyRenderer::Arrival arrival);
  void follow_cursor();
  void play_next_level();

  Use use_;
  Ways ways_;
  vantel::ImageTextPushButton play_button_;
  vantel::ImageTextPushButton done_button_;
  vantel::ImageTextPushButton menu_button_;
  vantel::ImageTextPushButton back_button_;
  vantel::ImageTextPushButton panel_button_;
  std::deque<vantel::ImageTextPushButton> level_buttons_;  // for designers
  std::shared_ptr<core::CampaignPlayer> owner_;
  SalePanel panel_;
  vantel::StringSpot balance_;

  ImageCache pictures_;                                    // of trophies, while the room is seen
  std::vector<std::unique_ptr<TrophyRenderer>> trophies_;  // from back to front
  std::optional<math::Point2<int>> cursor_;                // since the last step
  std::optional<math::Point2<int>> cursor_on_arrival_;     // until it moves
  std::optional<Trophy> tried_;                            // under the pointer, on the panel
  std::optional<Tutor> tutor_;
};

}  // namespace zarno::game::gui
