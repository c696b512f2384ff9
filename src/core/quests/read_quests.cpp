/*
 * Builds the quests from a dialogs file and lays the texts of a language's file over them.
 * `Quests::load` reads each quest into its place in the map, down through sub-quests, dialogs and
 * answers, whose own dialogs nest again. Sub-quests and answers point back to what they belong to,
 * so a quest or sub-quest must stand in its map before what is below it is read.
 * `load_quest_texts` comes later: it walks the quests that are loaded and asks the file for each
 * text by a path built from names and positions.
 */
#include <algorithm>
#include <optional>

#include "core/quests/quests.h"
#include "lib/xml/xml_document.h"
#include "platform/text.h"

// The files of the quests.
namespace zarno::vantel::quests {
namespace {

using xml::Node;

// A missing attribute reads the same as an empty one.
std::string text_of(const Node& node, std::string_view attribute) {
  const xml::Attribute* const found = node.find_attribute(attribute);
  return found ? std::string(found->value) : std::string();
}

std::u16string wide_text_of(const Node& node, std::string_view attribute) {
  return platform::to_wide(text_of(node, attribute));
}

// Appends, so several blocks of conditions or actions under one node add up.
void read_records(const Node& node, std::vector<QuestRecord>& records) {
  for (const Node& child : node.children()) {
    QuestRecord& record = records.emplace_back();
    record.name = child.name();
    for (const auto& [name, value] : child.attributes()) record.attributes.emplace(name, value);
  }
}

QuestDialog read_dialog(const Node& node, SubQuest& sub_quest);

QuestDialogAnswer read_answer(const Node& node, SubQuest& sub_quest) {
  QuestDialogAnswer answer;
  // This address stays valid because a map doesn't move its elements; a copy of the sub-quest
  // would have answers that still point at the old one.
  answer.sub_quest = &sub_quest;
  answer.text = wide_text_of(node, "text");
  for (const Node& child : node.children()) {
    if (child.name() == "active_if") read_records(child, answer.conditions);
    // A second dialog would replace the first, unlike conditions and actions.
    if (child.name() == "dialog") answer.dialog = read_dialog(child, sub_quest);
    if (child.name() == "actions") read_records(child, answer.actions);
  }
  return answer;
}

QuestDialog read_dialog(const Node& node, SubQuest& sub_quest) {
  QuestDialog dialog;
  for (const Node& child : node.children()) {
    QuestPhrase phrase{text_of(child, "talker"), wide_text_of(child, "text")};
    if (child.name() == "phrase") dialog.items.emplace_back(std::move(phrase));
    // Past this line the phrase hasn't been moved from, since only a "phrase" node gives it away
    // above.
    if (child.name() != "question") continue;
    QuestQuestion question{std::move(phrase), {}};
    for (const Node& answer : child.children()) {
      if (answer.name() == "answer") question.answers.push_back(read_answer(answer, sub_quest));
    }
    dialog.items.emplace_back(std::move(question));
  }
  return dialog;
}

void read_sub_quest(const Node& node, Quest& quest) {
  const std::string name(node.name());
  // A name that comes again starts afresh, with nothing left of the former.
  SubQuest& sub_quest = quest.sub_quests[name] = SubQuest();
  sub_quest.quest = &quest;
  sub_quest.name = name;
  sub_quest.header = wide_text_of(node, "header");
  sub_quest.holder = text_of(node, "holder");
  for (const Node& child : node.children()) {
    if (child.name() == "dialog") sub_quest.dialog = read_dialog(child, sub_quest);
    if (child.name() == "actions") read_records(child, sub_quest.actions);
  }
}

// "cellar; attic; cellar" -> attic, cellar: the last mention counts.
std::vector<std::string> read_names(std::string_view text) {
  std::vector<std::string> names;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(';'), text.size());
    const std::string name(text.substr(0, end));
    // In the example the list grows from "cellar" to "cellar, attic" and then becomes "attic,
    // cellar".
    std::erase(names, name);
    names.push_back(name);
    // Without a semicolon left, `end` is the size, and `end + 1` must not run past it.
    text.remove_prefix(std::min(end + 1, text.size()));
    while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ') text.remove_prefix(1);
  }
  return names;
}

void read_quest(const Node& node, Quest& quest) {
  quest.header = wide_text_of(node, "header");
  quest.enabled_sub_quests = read_names(text_of(node, "enabled_sub_quests"));
  for (const Node& child : node.children()) {
    if (child.name() == "enable_condition") read_records(child, quest.enable_conditions);
    if (child.name() != "sub_quests") continue;
    for (const Node& sub_quest : child.children()) read_sub_quest(sub_quest, quest);
  }
}

// Puts the texts of another file in place of those that there are.
class Texts {
 public:
  explicit Texts(const xml::Document& file) : file_(file) {}

  void apply(const std::string& path, const char* attribute, std::u16string& text) const {
    // A text that the file lacks stays as it was.
    if (const auto found = file_.get_attribute(path, attribute)) text = platform::to_wide(*found);
  }

  void apply(const std::string& path, QuestDialog& dialog) const {
    for (std::size_t i = 0; i < dialog.size(); ++i) {
      if (auto* const question = std::get_if<QuestQuestion>(&dialog.items[i])) {
        apply(path + "/question", *question);
      } else {
        // Numbers count all items from 1: after a phrase and a question the next phrase is
        // phrase_3.
        apply(path + "/phrase_" + std::to_string(i + 1), "text", std::get<QuestPhrase>(dialog.items[i]).text);
      }
    }
  }

 private:
  void apply(const std::string& path, QuestQuestion& question) const {
    apply(path, "text", question.text);
    for (std::size_t i = 0; i < question.answers.size(); ++i) {
      const std::string answer_path = path + "/answer_" + std::to_string(i + 1);
      apply(answer_path, "text", question.answers[i].text);
      // The answer's dialog goes on directly below it, as in "question/answer_2/phrase_1".
      apply(answer_path, question.answers[i].dialog);
    }
  }

  const xml::Document& file_;
};

}  // namespace

void Quests::load(std::string_view dialogs_file) {
  const xml::Document file(dialogs_file);
  const Node* const quests = file.find_node("quests");
  if (!quests) return;
  for (const Node& node : quests->children()) {
    const std::string name(node.name());
    const Quest* const old = quest(name);
    // Read before the erase, which destroys what `old` points to.
    const QuestStatus status = old ? old->status : QuestStatus::none;
    // Erasing first lets `read_quest` fill an empty quest; pointers to the old one or its
    // sub-quests end here.
    quests_.erase(name);
    Quest& added = quests_[name];
    added.quests = this;
    added.name = name;
    added.status = status;
    read_quest(node, added);
  }
}

bool load_quest_texts(std::string_view texts_file, const std::string& root, Quests& quests) {
  xml::Document file;
  // Nothing has been changed yet when this fails.
  if (!file.load(texts_file)) return false;
  const Texts texts(file);
  const std::string top = root.empty() ? "quests/" : root + "/quests/";
  for (auto& [quest_name, quest] : quests.quests_) {
    texts.apply(top + quest_name, "header", quest.header);
    for (auto& [name, sub_quest] : quest.sub_quests) {
      const std::string path = top + quest_name + "/sub_quests/" + name;
      texts.apply(path, "header", sub_quest.header);
      texts.apply(path + "/dialog", sub_quest.dialog);
    }
  }
  return true;
}

}  // namespace zarno::vantel::quests
