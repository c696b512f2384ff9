#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/campaign/level_action.h"
#include "lib/interned_string.h"

namespace zarno::game::core {

class CampaignProgressBase;

struct LevelDescriptor {
  InternedString id;
  std::string level_button_id;  // names the skin of its button on the campaign's map
  std::vector<LevelAction> actions;
  std::vector<int> levels_for_activation;  // of the same chapter, which must be complete before

  // What is searched there first; null when nothing is.
  const LevelActionData_Game* first_game() const;
};

struct ChapterDescriptor {
  std::string background;  // the picture of the campaign's map
  std::vector<LevelDescriptor> levels;
};

// What an object of the group brings the player is between these.
struct ScoreGroup {
  int low;
  int high;
};

// The game's campaign: its chapters, their levels and what happens in each. It is read once and never
// changes. Its kind decides in which order the levels are offered.
class CampaignBase {
 public:
  virtual ~CampaignBase() = default;
  CampaignBase(const CampaignBase&) = delete;
  CampaignBase& operator=(const CampaignBase&) = delete;

  // That of a player who starts.
  virtual std::shared_ptr<CampaignProgressBase> create_progress() const = 0;

  const std::vector<ChapterDescriptor>& chapters() const { return chapters_; }
  std::vector<InternedString> level_ids() const;
  // An empty one when the campaign has no such level.
  const LevelDescriptor& level(InternedString id) const;
  // Null when it has none.
  const LevelDescriptor* find_level(InternedString id) const;

  int num_fouls_for_level() const { return num_fouls_for_level_; }
  const std::vector<ScoreGroup>& score_groups() const { return score_groups_; }

 protected:
  explicit CampaignBase(const vantel::XmlReader& campaign);

 private:
  int num_fouls_for_level_;
  std::vector<ScoreGroup> score_groups_;
  std::vector<ChapterDescriptor> chapters_;
};

// The campaign that the file describes. Throws when there is none.
std::unique_ptr<CampaignBase> read_campaign(const std::string& file_name);

}  // namespace zarno::game::core
