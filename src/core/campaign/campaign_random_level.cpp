/*
 * Offers one randomly drawn level at a time from the first unfinished chapter. The draw is part of
 * the saved state, so loading a game does not change the level on offer.
 */
#include "core/campaign/campaign_random_level.h"

#include <algorithm>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/random.h"

namespace zarno::game::core {

std::shared_ptr<CampaignProgressBase> CampaignRandomLevel::create_progress() const {
  return std::make_shared<CampaignRandomLevelProgress>();
}

bool CampaignRandomLevelProgress::is_for(const CampaignBase& campaign) const {
  return ZARNO_EXPECT(dynamic_cast<const CampaignRandomLevel*>(&campaign));
}

std::vector<InternedString> CampaignRandomLevelProgress::available_levels() {
  const ChapterDescriptor* const chapter = unfinished_chapter();
  if (!chapter) return {};
  std::vector<InternedString> unfinished;
  for (const LevelDescriptor& level : chapter->levels) {
    if (!is_finished(level)) unfinished.push_back(level.id);
  }
  // Draws anew only when the last draw is finished or not in this chapter. The list can't be
  // empty, since the chapter has an unfinished level, so the modulo is never by zero: a draw of 7
  // among three levels gives index 1.
  if (std::ranges::find(unfinished, drawn_level_) == unfinished.end()) {
    const auto draw = static_cast<std::size_t>(random_number());
    drawn_level_ = unfinished[draw % unfinished.size()];
  }
  return {drawn_level_};
}

void CampaignRandomLevelProgress::save(io::OStream& out) const {
  CampaignProgressBase::save(out);
  out << drawn_level_;
}

void CampaignRandomLevelProgress::load(io::IStream& in) {
  // The base part comes first, as in save.
  CampaignProgressBase::load(in);
  in >> drawn_level_;
}

}  // namespace zarno::game::core
