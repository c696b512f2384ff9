#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/quests/quest_dialog.h"

namespace zarno::vantel::quests {

class Quests;
struct Quest;

// Hears what the dialogs do, and answers for what the quests don't know themselves.
class QuestsEvents {
 public:
  virtual ~QuestsEvents() = default;
  virtual void on_sub_quest_enabled(SubQuest&) {}
  virtual void on_sub_quest_disabled(SubQuest&) {}
  virtual void on_unhandled_action(const QuestRecord&) {}
  virtual bool on_unhandled_condition(const QuestRecord&) { return false; }
};

// A conversation or a scene of a quest.
struct SubQuest {
  // Its own, when the dialog has ended.
  void run_actions(QuestsEvents& events) { run_actions(actions, events); }
  void run_actions(const std::vector<QuestRecord>& records, QuestsEvents& events);

  Quest* quest = nullptr;
  std::string name;
  std::u16string header;
  std::string holder;  // who has it for the player
  bool opened = false;
  QuestDialog dialog;
  std::vector<QuestRecord> actions;
};

enum class QuestStatus { none, done };

struct Quest {
  // Null when there is none.
  SubQuest* sub_quest(const std::string& sub_quest_name);

  Quests* quests = nullptr;
  std::string name;
  std::u16string header;
  std::u16string detail;
  QuestStatus status = QuestStatus::none;
  std::vector<QuestRecord> enable_conditions;
  std::map<std::string, SubQuest> sub_quests;
  std::vector<std::string> enabled_sub_quests;
};

// What people in the game say and ask, and what comes of the answers. How far the quests are lasts until the
// program ends.
class Quests {
 public:
  Quests() = default;
  Quests(const Quests&) = delete;
  Quests& operator=(const Quests&) = delete;

  // Adds the quests of the file. One that is there already is replaced but for its status.
  void load(std::string_view dialogs_file);
  // Null when there is none.
  Quest* quest(const std::string& name);
  std::map<std::string, Quest>& all() { return quests_; }
  // Whether the condition is met now.
  bool holds(const QuestRecord& condition, QuestsEvents& events);

 private:
  friend bool load_quest_texts(std::string_view texts_file, const std::string& root, Quests& quests);

  std::map<std::string, Quest> quests_;
};

// Replaces what is said by the texts of another file, a language's, in which the quests stand below the root.
// False when it can't be read.
bool load_quest_texts(std::string_view texts_file, const std::string& root, Quests& quests);

}  // namespace zarno::vantel::quests
