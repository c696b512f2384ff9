/*
 * Carries out the actions and judges the conditions that dialogs name in their records. An action
 * is looked up in a table of commands, which change the quest or report to QuestsEvents; unknown
 * actions and conditions are handed to the same listener. Enabling and disabling are only
 * reported: `enabled_sub_quests` stays as it is here.
 */
#include "core/quests/quests.h"

#include <algorithm>

#include "platform/text.h"

namespace zarno::vantel::quests {
namespace {

template <class Value>
Value* find(std::map<std::string, Value>& values, const std::string& name) {
  const auto found = values.find(name);
  return found == values.end() ? nullptr : &found->second;
}

// Takes null, so a command may pass on the result of a lookup that found nothing.
void enable(SubQuest* sub_quest, QuestsEvents& events) {
  if (sub_quest) events.on_sub_quest_enabled(*sub_quest);
}

// What a dialog can do by itself. `value` is the command's one attribute, which it has.
struct Command {
  std::string_view name;
  const char* attribute;
  void (*run)(SubQuest& sub_quest, const std::string& value, QuestsEvents& events);
};

constexpr Command commands[] = {
    {"enable_sub_quest", "name",
     [](SubQuest& sub_quest, const std::string& name, QuestsEvents& events) {
       enable(sub_quest.quest->sub_quest(name), events);
     }},
    {"disable_sub_quest", "name",
     [](SubQuest& sub_quest, const std::string& name, QuestsEvents& events) {
       // An empty name means the sub-quest whose action this is.
       SubQuest* const disabled = name.empty() ? &sub_quest : sub_quest.quest->sub_quest(name);
       if (disabled) events.on_sub_quest_disabled(*disabled);
     }},
    {"next_sub_quest", "name",
     [](SubQuest& sub_quest, const std::string& name, QuestsEvents& events) {
       // An unknown name enables nothing, yet the current sub-quest is still disabled.
       enable(sub_quest.quest->sub_quest(name), events);
       events.on_sub_quest_disabled(sub_quest);
     }},
    {"open_next_sub_quest", "name",
     [](SubQuest& sub_quest, const std::string& name, QuestsEvents& events) {
       SubQuest* const next = sub_quest.quest->sub_quest(name);
       enable(next, events);
       if (next) next->opened = true;
       events.on_sub_quest_disabled(sub_quest);
     }},
    {"set_detail", "text",
     [](SubQuest& sub_quest, const std::string& text, QuestsEvents&) {
       sub_quest.quest->detail = platform::to_wide(text);
     }},
    {"set_quest_status", "status",
     [](SubQuest& sub_quest, const std::string& status, QuestsEvents& events) {
       // Going back to "none" leaves the sub-quest enabled; "done" disables it too, and another
       // word changes nothing.
       if (status == "none") sub_quest.quest->status = QuestStatus::none;
       if (status != "done") return;
       sub_quest.quest->status = QuestStatus::done;
       events.on_sub_quest_disabled(sub_quest);
     }},
};

}  // namespace

void SubQuest::run_actions(const std::vector<QuestRecord>& records, QuestsEvents& events) {
  for (const QuestRecord& record : records) {
    const Command* const command = std::ranges::find(commands, record.name, &Command::name);
    if (command == std::end(commands)) {
      events.on_unhandled_action(record);
    } else if (const std::string* const value = record.get(command->attribute)) {
      // A known command without its attribute is skipped, and not reported as unhandled.
      command->run(*this, *value, events);
    }
  }
}

SubQuest* Quest::sub_quest(const std::string& sub_quest_name) {
  return find(sub_quests, sub_quest_name);
}

Quest* Quests::quest(const std::string& name) {
  return find(quests_, name);
}

bool Quests::holds(const QuestRecord& condition, QuestsEvents& events) {
  if (condition.name != "quest_status") return events.on_unhandled_condition(condition);
  const std::string* const name = condition.get("name");
  const std::string* const status = condition.get("status");
  const Quest* const asked = name ? quest(*name) : nullptr;
  // A quest that isn't there meets no condition, not even one that asks for "none".
  if (!asked || !status) return false;
  // With the quest done, "done" holds and "none" doesn't; a word such as "open" matches neither
  // state.
  return *status == (asked->status == QuestStatus::done ? "done" : "none");
}

}  // namespace zarno::vantel::quests
