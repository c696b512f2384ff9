/*
 * Leads the player through a tree of conversations, kept as a stack of pages with the innermost
 * last. show_item() hands the screen to the current dialog, which calls back one of the fill
 * methods; these set the portrait, the text and the answer buttons, and show_item() then decides
 * which other buttons fit. Choosing an answer pushes a page, pops one or finishes. Finishing runs
 * the sub-quest's actions, closes the screen and tells the listener.
 */
#include "gui/stories/quest_dialog_screen.h"

#include "gui/effects/fader_push_screen_effect.h"
#include "gui/stories/text_table.h"
#include "lib/exception.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;
using namespace vantel::quests;

const std::string path = "menu/quest_dialog";

constexpr float fade_time = 0.25f;

// As the skin's table says, or else the one that all languages share.
void place_in_table(vantel::TextSpot& text) {
  // The first table found is the one used. If neither skin has one, the text stays where
  // show_speech() put it. The text must be set beforehand, because attach() measures it at once.
  for (const vantel::Skin* const skin : {&vantel::skin(), &vantel::common_skin()}) {
    TextTable table(skin->files().values, path + "/talk_table");
    if (table.empty()) continue;
    table.attach("text", text);
    return table.lay_out();
  }
}

}  // namespace

QuestDialogScreen::QuestDialogScreen(ScreenSystem& screens, SubQuest& sub_quest, QuestsEvents& events,
                                     OnAnswer on_answer)
    : BasicScreen(screens, path),
      sub_quest_(sub_quest),
      events_(events),
      on_answer_(std::move(on_answer)),
      pages_{{&sub_quest.dialog}},
      next_button_(control(), path + "/next"),
      prev_button_(control(), path + "/prev"),
      ok_button_(control(), path + "/ok") {
  set_push_effect(std::make_unique<FaderPushScreenEffect>(*this, fade_time));
  text_.set_font(skin().font("root/quests/font"));
  text_.set_color(skin().color(path + "/text"));
  text_.set_dimensions(skin().dimensions(path + "/text"));
  ok_button_.set_caption(skin().text("menu/buttons/ok"));
  ok_button_.set_callback([this] { finish(); });
  next_button_.set_callback([this] { turn_to(pages_.back().item + 1); });
  // show_item() disables this button on item 0, where the subtraction would wrap round.
  prev_button_.set_callback([this] { turn_to(pages_.back().item - 1); });
  show_item();
}

void QuestDialogScreen::turn_to(std::size_t item) {
  pages_.back().item = item;
  show_item();
}

void QuestDialogScreen::show_item() {
  const auto& [dialog, item] = pages_.back();
  // The old answers must go before accept(), which appends the new ones; the test for the ok
  // button below relies on the list holding just this item's answers.
  answer_buttons_.clear();
  dialog->accept(*this, item);
  const bool is_last = item + 1 >= dialog->size();
  // Answers take the place of ok. When a question comes last and none of its answers is active, ok
  // appears after all, so the screen can still be left.
  ok_button_.set_visible(is_last && answer_buttons_.empty());
  next_button_.set_visible(dialog->size() > 1);
  next_button_.set_enabled(!is_last);
  prev_button_.set_visible(dialog->size() > 1);
  prev_button_.set_enabled(item > 0);
}

void QuestDialogScreen::show_speech(const QuestPhrase& phrase) {
  const std::string picture = "root/quests/talkers/" + phrase.talker;
  auto portrait = skin().find_image(picture);
  if (!portrait) throw_runtime_error("Can not get resource: " + picture);
  portrait_.set_image(std::move(portrait));
  portrait_.set_position(skin().position(path + "/talker"));
  text_.set_text(phrase.text);
  // Set anew for each item, since the table of an earlier question may have moved the text.
  text_.set_position(skin().position(path + "/text"));
}

void QuestDialogScreen::fill_phrase(const QuestPhrase& phrase) {
  show_speech(phrase);
}

void QuestDialogScreen::fill_phrase_with_answers(const QuestQuestion& question) {
  show_speech(question);
  place_in_table(text_);

  const std::string button = path + "/answer";
  auto [x, y] = skin().position(path + "/answers");
  const auto [dx, dy] = skin().offset(path + "/answers");
  for (std::size_t i = 0; i < question.answers.size(); ++i) {
    const QuestDialogAnswer& answer = question.answers[i];
    // An inactive answer takes no place on the screen but keeps its number. If the second of three
    // is inactive, the buttons stand at the first two places and their ids end in "-0" and "-2".
    if (!answer.is_active(events_)) continue;
    // A deque leaves the existing buttons where they are in memory while more are added.
    vantel::ImageTextPushButton& choice = answer_buttons_.emplace_back(control(), button);
    choice.set_caption(answer.text);
    choice.set_callback([this, &answer, i] { choose(answer, i); });
    choice.set_position({x, y});
    x += dx, y += dy;
  }
}

// The id is reported before the actions run. An answer with a dialog opens it at item 0; one
// without returns to the page below, whose question is built again and so reflects what the
// actions changed. On the outermost page there is nothing to return to, and the conversation ends.
void QuestDialogScreen::choose(const QuestDialogAnswer& answer, std::size_t number) {
  on_answer_(answer.sub_quest->name + "-" + std::to_string(number));
  answer.run_actions(events_);
  if (answer.dialog.size() > 0) {
    pages_.push_back({&answer.dialog});
  } else if (pages_.size() > 1) {
    pages_.pop_back();
  } else {
    return finish();
  }
  show_item();
}

void QuestDialogScreen::finish() {
  // The actions run first, so the listener called below finds their effects in place.
  sub_quest_.run_actions(events_);
  close();
  if (on_finished_) on_finished_();
}

void QuestDialogScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  portrait_.draw(graphics);
  text_.draw(graphics);
}

}  // namespace zarno::game::gui
