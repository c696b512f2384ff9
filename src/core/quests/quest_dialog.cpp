/*
 * Passes dialog items to the page, and the conditions and actions of answers to the quests. An
 * answer reaches these through its `sub_quest`, which must therefore be set before its conditions
 * are tested or its actions run.
 */
#include "core/quests/quest_dialog.h"

#include <algorithm>

#include "core/quests/quests.h"

namespace zarno::vantel::quests {

const std::string* QuestRecord::get(const std::string& attribute) const {
  const auto found = attributes.find(attribute);
  return found == attributes.end() ? nullptr : &found->second;
}

void QuestDialog::accept(QuestDialogEvents& page, std::size_t index) const {
  if (index >= size()) return;
  if (const auto* const question = std::get_if<QuestQuestion>(&items[index])) {
    page.fill_phrase_with_answers(*question);
  } else {
    page.fill_phrase(std::get<QuestPhrase>(items[index]));
  }
}

bool QuestDialogAnswer::is_active(QuestsEvents& events) const {
  // An answer without conditions is always active; otherwise the first that fails settles it.
  return std::ranges::all_of(conditions, [&](const QuestRecord& condition) {
    return sub_quest->quest->quests->holds(condition, events);
  });
}

void QuestDialogAnswer::run_actions(QuestsEvents& events) const {
  sub_quest->run_actions(actions, events);
}

}  // namespace zarno::vantel::quests
