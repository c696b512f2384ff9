#pragma once

#include "core/campaign/campaign_progress_base.h"

namespace zarno::game::core {

// A campaign that draws the next level from those that its first unfinished chapter still has.
class CampaignRandomLevel : public CampaignBase {
 public:
  explicit CampaignRandomLevel(const vantel::XmlReader& campaign) : CampaignBase(campaign) {}
  std::shared_ptr<CampaignProgressBase> create_progress() const override;
};

class CampaignRandomLevelProgress : public CampaignProgressBase {
 public:
  // One, the same until it is complete.
  std::vector<InternedString> available_levels() override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  bool is_for(const CampaignBase& campaign) const override;

  InternedString drawn_level_;
};

}  // namespace zarno::game::core
