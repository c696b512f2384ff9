#pragma once

#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/controls/list_box.h"
#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// All players of the game: one of them says who he is, a new one comes, an old one goes.
class SelectPlayerScreen final : public BasicScreen {
 public:
  explicit SelectPlayerScreen(ScreenSystem& screens);

 private:
  void on_activated() override;
  void on_calculate(float dt) override;
  void on_forward() override { select_player(players_list_.selected_index()); }
  void on_back() override { close(); }

  void on_screen_control_draw(Plim::Graphics& graphics) override { title_.draw(graphics); }

  void fill_list();
  void select_player(int index);
  void open_new_player();
  void open_remove_player();
  void remove_player(const std::shared_ptr<core::Profile>& profile);

  vantel::ImageTextPushButton ok_button_;
  vantel::ImageTextPushButton new_player_button_;
  vantel::ImageTextPushButton remove_player_button_;
  vantel::ListBox players_list_;
  vantel::StringSpot title_;
};

}  // namespace zarno::game::gui
