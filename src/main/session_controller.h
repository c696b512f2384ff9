#pragma once

#include <memory>
#include <optional>

#include "campaign_manager.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/screens/screen_system.h"

namespace zarno::game {

// Leads the player through the game: from the logo to the main menu, from there to wherever he wants, and out
// of the game again. Screens tell it when they have come to their end; it alone knows what comes next.
class SessionController {
 public:
  // The screens must live longer.
  explicit SessionController(gui::ScreenSystem& screens) : screens_(screens) {}

  // Shows the logo. The rest follows by itself.
  void start();

  // Asks the player, unless the question is there already. What he plays stands still meanwhile.
  void confirm_close();
  // False when the player has to answer first.
  bool may_close();
  // Without a question: tells everybody, who then save their things. The program closes after the step.
  void do_exit();
  bool exiting() const { return exiting_; }

 private:
  // The player wants to. When nothing can be saved, he hears of it first and may still make room.
  void leave();
  void show_loading();
  void show_main_menu();

  // From "Play" to the map.
  void play();
  void play_as(core::PlaySlot slot);
  void start_campaign();
  void show_start_comics();
  // Where the player is between two levels: the map, or the trophy room when the campaign has none.
  void open_map();
  void open_trophy_room();
  // For designers: from the start into the level that the settings name.
  void start_quickly();

  gui::ScreenSystem& screens_;
  std::optional<CampaignManager> campaign_manager_;  // once the skin's resources are there
  std::weak_ptr<gui::BasicScreen> map_;              // gone with the screen
  bool started_quickly_ = false;
  logic::GamePacketClient client_;
  std::weak_ptr<gui::ConfirmScreen> question_;  // gone with the screen
  bool exiting_ = false;
};

}  // namespace zarno::game
