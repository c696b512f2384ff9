/*
 * Loads a small quest file and checks what its dialogs show, which answers are open and what the
 * actions change. Page collects both the phrases of a dialog and the events of the quests in one
 * list of lines. Its show() hands that list out and empties it, so events raised before the call
 * come first in the result.
 */
#include <gmock/gmock.h>

#include "core/quests/quests.h"
#include "platform/files.h"
#include "platform/text.h"
#include "temporary_folder.h"

namespace zarno::vantel::quests {
namespace {

using testing::ElementsAre;
using Lines = std::vector<std::string>;

// Writes down what a screen would show, and what it would be told.
class Page : public QuestDialogEvents, public QuestsEvents {
 public:
  void fill_phrase(const QuestPhrase& phrase) override { add(phrase.talker + ": ", phrase.text); }
  void fill_phrase_with_answers(const QuestQuestion& question) override {
    fill_phrase(question);
    for (const QuestDialogAnswer& answer : question.answers) {
      if (answer.is_active(*this)) add("- ", answer.text);
    }
  }
  void on_sub_quest_enabled(SubQuest& sub_quest) override { lines.push_back("on " + sub_quest.name); }
  void on_sub_quest_disabled(SubQuest& sub_quest) override { lines.push_back("off " + sub_quest.name); }
  void on_unhandled_action(const QuestRecord& record) override { lines.push_back("do " + record.name); }

  Lines show(const QuestDialog& dialog) {
    // Goes one past the last item, where accept() must add no line.
    for (std::size_t i = 0; i <= dialog.size(); ++i) dialog.accept(*this, i);
    return std::exchange(lines, {});
  }
  void add(const std::string& start, const std::u16string& text) {
    lines.push_back(start + platform::to_narrow(text));
  }

  Lines lines;
};

class QuestsTest : public testing::Test {
 protected:
  // Besides a plain dialog the quest holds odd input: a doubled and a blank name among the enabled
  // sub quests, a set_detail without text, an unknown status, and an action and a condition that
  // the quests don't handle themselves.
  QuestsTest() {
    platform::replace_file(folder_ / "dialogs.xml", R"(<quests>
      <q header="The attic" enabled_sub_quests="owl; cat; ;owl">
        <sub_quests>
          <owl header="An owl" holder="host">
            <dialog>
              <phrase talker="host" text="Welcome"/>
              <question talker="owl" text="Who are you?">
                <answer text="A friend">
                  <dialog><phrase talker="owl" text="Sit down"/></dialog>
                  <actions>
                    <set_detail text="The owl likes you"/><set_detail/><set_quest_status status="maybe"/>
                    <set_quest_status status="done"/><play_sound/>
                  </actions>
                </answer>
                <answer text="Nobody"><active_if><quest_status name="q" status="none"/></active_if></answer>
                <answer text="The cat"><active_if><quest_status name="q" status="done"/></active_if></answer>
                <answer text="A ghost">
                  <active_if><quest_status name="q" status="none"/><is_full_moon/></active_if>
                </answer>
              </question>
              <phrase talker="host" text="Good night"/>
            </dialog>
            <actions><open_next_sub_quest name="cat"/><next_sub_quest name="dog"/><disable_sub_quest name=""/></actions>
          </owl>
          <cat/>
        </sub_quests>
      </q>
    </quests>)");
    quests_.load(folder_ / "dialogs.xml");
  }

  const TemporaryFolder folder_;
  Quests quests_;
  Page page_;
};

TEST_F(QuestsTest, AnAnswerLeadsOnAndChangesWhatIsOffered) {
  Quest& quest = *quests_.quest("q");
  // The names are split at the semicolons, trimmed and kept sorted without doubles: owl comes
  // once, and the blank one stays as an empty name.
  EXPECT_THAT(quest.enabled_sub_quests, ElementsAre("cat", "", "owl"));
  SubQuest& owl = *quest.sub_quest("owl");
  // The status is still none, so Nobody is offered and The cat is not. A ghost needs both of its
  // conditions, and is_full_moon doesn't hold, so it stays hidden.
  EXPECT_THAT(page_.show(owl.dialog), ElementsAre("host: Welcome", "owl: Who are you?", "- A friend",
                                                  "- Nobody", "host: Good night"));
  const QuestDialogAnswer& friendly = std::get<QuestQuestion>(owl.dialog.items[1]).answers[0];
  friendly.run_actions(page_);
  EXPECT_THAT(page_.show(friendly.dialog), ElementsAre("off owl", "do play_sound", "owl: Sit down"));
  // The second set_detail has no text and leaves that of the first in place.
  EXPECT_EQ(quest.detail, u"The owl likes you");
  EXPECT_THAT(page_.show(owl.dialog), ElementsAre("host: Welcome", "owl: Who are you?", "- A friend",
                                                  "- The cat", "host: Good night"));
  owl.run_actions(page_);
  // There is one "off owl" for each of the three actions, even when owl is off already. Just cat
  // is switched on: the quest has no dog, and the empty name in the last action means owl itself.
  EXPECT_THAT(page_.lines, ElementsAre("on cat", "off owl", "off owl", "off owl"));
  EXPECT_TRUE(quest.sub_quest("cat")->opened);

  quests_.load(folder_ / "dialogs.xml");
  // The status outlives a second load; that a sub quest was opened does not.
  EXPECT_EQ(quests_.quest("q")->status, QuestStatus::done);
  EXPECT_FALSE(quests_.quest("q")->sub_quest("cat")->opened);
}

TEST_F(QuestsTest, SpeakAnotherLanguage) {
  // Gives texts alone; talkers and conditions stay those of the first file. The numbers count
  // places in the dialog from 1, so the phrase after the question is phrase_3. Answers without a
  // text here keep their old one, and p, which isn't among the loaded quests, is passed over.
  platform::replace_file(folder_ / "de.xml", R"(<menu><dialogs><quests>
      <q header="Der Dachboden"><sub_quests><owl header="Eine Eule"><dialog>
        <phrase_1 text="Grüß Gott"/>
        <question text="Wer bist du?">
          <answer_1 text="Ein Freund"><phrase_1 text="Setz dich"/></answer_1>
        </question>
        <phrase_3 text="Gute Nacht"/>
      </dialog></owl></sub_quests></q>
      <p header="Fremd"/>
    </quests></dialogs></menu>)");
  EXPECT_FALSE(load_quest_texts(folder_ / "fr.xml", "menu/dialogs", quests_));
  ASSERT_TRUE(load_quest_texts(folder_ / "de.xml", "menu/dialogs", quests_));
  const SubQuest& owl = *quests_.quest("q")->sub_quest("owl");
  EXPECT_EQ(quests_.quest("q")->header, u"Der Dachboden");
  EXPECT_EQ(owl.header, u"Eine Eule");
  EXPECT_THAT(page_.show(owl.dialog), ElementsAre("host: Grüß Gott", "owl: Wer bist du?", "- Ein Freund",
                                                  "- Nobody", "host: Gute Nacht"));
  EXPECT_THAT(page_.show(std::get<QuestQuestion>(owl.dialog.items[1]).answers[0].dialog),
              ElementsAre("owl: Setz dich"));
}

}  // namespace
}  // namespace zarno::vantel::quests
