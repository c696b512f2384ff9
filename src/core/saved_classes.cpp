/*
 * Registers classes under the names that saved files use. It must run before a profile's
 * properties are asked for or set, since `Profile::key` throws for a class that isn't registered.
 */
#include "core/saved_classes.h"

#include <string>

#include "core/campaign/campaign_graph.h"
#include "core/campaign/campaign_random_level.h"
#include "core/profiles/campaign_player.h"
#include "core/profiles/profile.h"
#include "core/results/play_result.h"
#include "lib/io/factory.h"

namespace zarno::game::core {
namespace {

template <class Saved>
void add(const std::string& name) {
  // Profiles write this whole name as a property's key, so under a changed one the entries of
  // older files wouldn't be found.
  register_class<Saved>("class zarno::game::core::" + name);
}

}  // namespace

void register_saved_classes() {
  add<CampaignGraphProgress>("CampaignGraphProgress");
  add<CampaignPlayer>("CampaignPlayer");
  add<CampaignRandomLevelProgress>("CampaignRandomLevelProgress");
  add<GameScoreResult>("GameScoreResult");
  add<GameTimeResult>("GameTimeResult");
  add<Profile>("Profile");
  add<ScoreLevelResult>("ScoreLevelResult");
}

}  // namespace zarno::game::core
