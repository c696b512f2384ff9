#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "core/quests/quests.h"
#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/image_spot.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

// A conversation: somebody's portrait and what he says, one thing after the other, with answers to choose
// from. An answer may lead into a conversation of its own, after which the question is asked again.
class QuestDialogScreen final : public BasicScreen, private vantel::quests::QuestDialogEvents {
 public:
  // Called for every answer that the player gives, with its id: the sub-quest's name, "-" and the number of
  // the answer in its question, from 0.
  using OnAnswer = std::function<void(const std::string& id)>;

  // The sub-quest and the events must live longer.
  QuestDialogScreen(ScreenSystem& screens, vantel::quests::SubQuest& sub_quest,
                    vantel::quests::QuestsEvents& events, OnAnswer on_answer);

  // Called when all has been said; the screen is leaving.
  void set_on_finished(std::function<void()> callback) { on_finished_ = std::move(callback); }

 private:
  // A conversation and what is shown of it now.
  struct Page {
    const vantel::quests::QuestDialog* dialog;
    std::size_t item = 0;
  };

  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void fill_phrase(const vantel::quests::QuestPhrase& phrase) override;
  void fill_phrase_with_answers(const vantel::quests::QuestQuestion& question) override;
  void show_speech(const vantel::quests::QuestPhrase& phrase);
  void show_item();
  void turn_to(std::size_t item);
  void choose(const vantel::quests::QuestDialogAnswer& answer, std::size_t number);
  void finish();

  vantel::quests::SubQuest& sub_quest_;
  vantel::quests::QuestsEvents& events_;
  OnAnswer on_answer_;
  std::function<void()> on_finished_;
  std::vector<Page> pages_;  // the innermost last
  vantel::ImageSpot portrait_;
  vantel::TextSpot text_;
  vantel::ImagePushButton next_button_;
  vantel::ImagePushButton prev_button_;
  vantel::ImageTextPushButton ok_button_;
  std::deque<vantel::ImageTextPushButton> answer_buttons_;
};

}  // namespace zarno::game::gui
