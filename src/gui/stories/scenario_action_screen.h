#pragma once

#include <functional>
#include <string>

#include "core/quests/quests.h"
#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_push_button.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

// A scene between two levels: a picture over the whole window and the first thing that is said in a
// sub-quest.
class ScenarioActionScreen final : public BasicScreen, private vantel::quests::QuestDialogEvents {
 public:
  // The sub-quest and the events must live longer. Throws when there is no such picture.
  ScenarioActionScreen(ScreenSystem& screens, vantel::quests::SubQuest& sub_quest,
                       vantel::quests::QuestsEvents& events, const std::string& picture);

  // Called when the player goes on; the screen is leaving.
  void set_on_finished(std::function<void()> callback) { on_finished_ = std::move(callback); }

 private:
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void fill_phrase(const vantel::quests::QuestPhrase& phrase) override { text_.set_text(phrase.text); }
  void fill_phrase_with_answers(const vantel::quests::QuestQuestion&) override {}
  void finish();

  vantel::quests::SubQuest& sub_quest_;
  vantel::quests::QuestsEvents& events_;
  std::function<void()> on_finished_;
  std::shared_ptr<const Plim::Image> picture_;
  vantel::TextSpot text_;
  vantel::ImagePushButton next_button_;
};

}  // namespace zarno::game::gui
