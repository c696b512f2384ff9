#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace zarno::vantel::quests {

class QuestsEvents;
struct QuestDialogItem;
struct SubQuest;

// A condition, or something to be done, as the dialogs' file names it.
struct QuestRecord {
  // Null when it has no such attribute.
  const std::string* get(const std::string& attribute) const;

  std::string name;
  std::map<std::string, std::string> attributes;
};

struct QuestPhrase {
  std::string talker;  // whose portrait is shown
  std::u16string text;
};

struct QuestQuestion;

// The page that shows a dialog.
class QuestDialogEvents {
 public:
  virtual ~QuestDialogEvents() = default;
  virtual void fill_phrase(const QuestPhrase& phrase) = 0;
  // Shows those of its answers that are active.
  virtual void fill_phrase_with_answers(const QuestQuestion& question) = 0;
};

// Phrases and questions that come one after the other.
struct QuestDialog {
  std::size_t size() const { return items.size(); }
  // Has the page show an item; nothing happens beyond the end.
  void accept(QuestDialogEvents& page, std::size_t index) const;

  std::vector<QuestDialogItem> items;
};

struct QuestDialogAnswer {
  // Whether the player can choose it.
  bool is_active(QuestsEvents& events) const;
  // When he has chosen it.
  void run_actions(QuestsEvents& events) const;

  SubQuest* sub_quest = nullptr;  // to which it belongs
  std::u16string text;
  QuestDialog dialog;  // goes on from here; empty when the answer ends the conversation
  std::vector<QuestRecord> conditions;
  std::vector<QuestRecord> actions;
};

struct QuestQuestion : QuestPhrase {
  std::vector<QuestDialogAnswer> answers;
};

struct QuestDialogItem : std::variant<QuestPhrase, QuestQuestion> {
  using variant::variant;
};

}  // namespace zarno::vantel::quests
