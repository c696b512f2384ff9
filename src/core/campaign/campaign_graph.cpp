/*
 * Works out the open levels from the finished state that the base class keeps in its records, so
 * it has nothing of its own to save.
 */
#include "core/campaign/campaign_graph.h"

#include <algorithm>
#include <utility>

#include "lib/log.h"

namespace zarno::game::core {

std::shared_ptr<CampaignProgressBase> CampaignGraph::create_progress() const {
  return std::make_shared<CampaignGraphProgress>();
}

bool CampaignGraphProgress::is_for(const CampaignBase& campaign) const {
  return ZARNO_EXPECT(dynamic_cast<const CampaignGraph*>(&campaign));
}

std::vector<InternedString> CampaignGraphProgress::available_levels() {
  std::vector<InternedString> open;
  for (const ChapterDescriptor& chapter : chapters()) {
    // Indices count within the same chapter. One outside it is never done: with three levels, a
    // wait for index 3 keeps a level shut. A level that waits for none is open at once.
    const auto is_done = [&](int index) {
      return std::cmp_less(index, chapter.levels.size()) && index >= 0 &&
             is_finished(chapter.levels[static_cast<std::size_t>(index)]);
    };
    for (const LevelDescriptor& level : chapter.levels) {
      if (!is_finished(level) && std::ranges::all_of(level.levels_for_activation, is_done)) {
        open.push_back(level.id);
      }
    }
    if (!open.empty()) break;
  }
  return open;
}

}  // namespace zarno::game::core
