#pragma once

#include "core/campaign/campaign_progress_base.h"

namespace zarno::game::core {

// A campaign whose levels open when the levels they wait for are complete.
class CampaignGraph : public CampaignBase {
 public:
  explicit CampaignGraph(const vantel::XmlReader& campaign) : CampaignBase(campaign) {}
  std::shared_ptr<CampaignProgressBase> create_progress() const override;
};

class CampaignGraphProgress : public CampaignProgressBase {
 public:
  // The open levels of the first chapter that has any.
  std::vector<InternedString> available_levels() override;

 private:
  bool is_for(const CampaignBase& campaign) const override;
};

}  // namespace zarno::game::core
