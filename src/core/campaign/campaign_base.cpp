/*
 * Builds a campaign from an XML file: read_campaign() loads it and picks the class by the file's
 * type, and the constructor of CampaignBase fills in chapters, levels and score groups. The lists
 * go through read_list(), which counts up until a reader returns nothing, so a reader's test for a
 * missing entry is also what ends its list. A level's id is made from the numbers of its chapter
 * and its place there, and find_level() goes back by the same numbers, without a search.
 */
#include "core/campaign/campaign_base.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "core/campaign/campaign_graph.h"
#include "core/campaign/campaign_random_level.h"
#include "core/campaign/level_id.h"
#include "lib/exception.h"
#include "lib/io/error_info.h"
#include "lib/log.h"
#include "lib/math/pair_text.h"

namespace zarno::game::core {
namespace {

using vantel::XmlReader;

// The items of a numbered list, from 0 to the first that is missing. `read` gets the key with its number.
template <class Item, class Read>
std::vector<Item> read_list(const std::string& key, Read read) {
  std::vector<Item> items;
  // The count of items so far is the next number to try, so a gap ends the list: of action0,
  // action1 and action3, the last is not read.
  while (std::optional<Item> item = read(key + std::to_string(items.size()))) {
    items.push_back(std::move(*item));
  }
  return items;
}

std::optional<LevelDescriptor> read_level(const XmlReader& campaign, const std::string& path) {
  // The button's id decides whether there is a level at all. Where it is missing the chapter's
  // list ends, even if later levels follow.
  if (!campaign.exists(path + "/@level_button_id")) return std::nullopt;
  LevelDescriptor level;
  level.level_button_id = campaign.text(path + "/@level_button_id");
  level.actions = read_list<LevelAction>(
      path + "/action", [&](const std::string& action) { return read_level_action(campaign, action); });
  // Existence is tested on its own, since a 0 from get() could be a real number as well as the
  // fallback.
  level.levels_for_activation = read_list<int>(path + "/@level_for_activation_", [&](const std::string& key) {
    return campaign.exists(key) ? std::optional(campaign.get(key, 0)) : std::nullopt;
  });
  // The level stays in the list all the same, so the numbers and ids of those after it don't
  // shift.
  if (level.actions.empty()) log_error("Nothing happens in " + path + ", so it is never offered.");
  return level;
}

std::optional<ChapterDescriptor> read_chapter(const XmlReader& campaign, const std::string& path) {
  if (!campaign.exists(path + "/@background")) return std::nullopt;
  return ChapterDescriptor{std::string(campaign.text(path + "/@background")),
                           read_list<LevelDescriptor>(path + "/level", [&](const std::string& level) {
                             return read_level(campaign, level);
                           })};
}

template <class Campaign>
std::unique_ptr<CampaignBase> create(const XmlReader& campaign) {
  return std::make_unique<Campaign>(campaign);
}

// A new kind of campaign needs a row here and a constructor that takes the reader. The text is
// compared exactly, case included.
constexpr struct {
  std::string_view type;
  std::unique_ptr<CampaignBase> (*create)(const XmlReader& campaign);
} kinds[] = {{"graph", create<CampaignGraph>}, {"random_level", create<CampaignRandomLevel>}};

}  // namespace

const LevelActionData_Game* LevelDescriptor::first_game() const {
  for (const LevelAction& action : actions) {
    // The pointer leads into actions, so it holds as long as the descriptor lives and its actions
    // aren't changed.
    if (const auto* const game = std::get_if<LevelActionData_Game>(&action)) return game;
  }
  return nullptr;
}

CampaignBase::CampaignBase(const XmlReader& xml_reader) {
  const std::string num_fouls_key = "campaign/@num_fouls_for_level";
  ZARNO_EXPECT(xml_reader.exists(num_fouls_key));
  num_fouls_for_level_ = static_cast<int>(xml_reader.get(num_fouls_key, 0u));
  score_groups_ = read_list<ScoreGroup>("campaign/@score_group_", [&](const std::string& key) {
    // The text is parsed before the test, so the try that ends the list parses an absent attribute
    // too, and drops the result. The two numbers may stand in either order: 30 and 10 give a low
    // of 10 and a high of 30.
    const auto [a, b] = pair_from_text<math::Vector2<int>>(xml_reader.text(key));
    return xml_reader.exists(key) ? std::optional(ScoreGroup{std::min(a, b), std::max(a, b)}) : std::nullopt;
  });
  chapters_ = read_list<ChapterDescriptor>(
      "campaign/chapter", [&](const std::string& path) { return read_chapter(xml_reader, path); });
  // The ids come last, as read_level() is given a path and not the numbers. Both count from 0, so
  // the first level of all gets make_level_id(0, 0).
  for (std::size_t chapter = 0; chapter < chapters_.size(); ++chapter) {
    std::vector<LevelDescriptor>& levels = chapters_[chapter].levels;
    for (std::size_t level = 0; level < levels.size(); ++level) {
      levels[level].id = make_level_id(static_cast<int>(chapter), static_cast<int>(level));
    }
  }
}

std::vector<InternedString> CampaignBase::level_ids() const {
  std::vector<InternedString> ids;
  for (const ChapterDescriptor& chapter : chapters_) {
    for (const LevelDescriptor& level : chapter.levels) ids.push_back(level.id);
  }
  return ids;
}

const LevelDescriptor* CampaignBase::find_level(InternedString id) const {
  const auto [chapter, level] = parse_level_id(id);
  // The test for negative numbers is needed beside the other: std::cmp_greater_equal compares true
  // values, so -1 would pass it, and the cast below would make a huge index of it.
  if (chapter < 0 || std::cmp_greater_equal(chapter, chapters_.size())) return nullptr;
  const std::vector<LevelDescriptor>& levels = chapters_[static_cast<std::size_t>(chapter)].levels;
  if (level < 0 || std::cmp_greater_equal(level, levels.size())) return nullptr;
  const LevelDescriptor& found = levels[static_cast<std::size_t>(level)];
  // Comparing the id itself turns away one that parses to the same numbers but isn't the level's
  // own.
  return found.id == id ? &found : nullptr;
}

const LevelDescriptor& CampaignBase::level(InternedString id) const {
  // Static, so that the reference given for an unknown id stays valid. It has no actions, so its
  // first_game() is null.
  static const LevelDescriptor no_level;
  const LevelDescriptor* const level = find_level(id);
  return ZARNO_EXPECT(level) ? *level : no_level;
}

std::unique_ptr<CampaignBase> read_campaign(const std::string& file_name) {
  XmlReader campaign;
  if (!campaign.load(file_name)) {
    throw_runtime_error(ErrorInfo{"Cannot open campaign file", file_name}.format());
  }
  const std::string_view type = campaign.text("campaign/@type");
  for (const auto& kind : kinds) {
    if (kind.type == type) return kind.create(campaign);
  }
  // Reached when no kind has the file's type. As both failures throw, the caller never gets null.
  throw_runtime_error(
      ErrorInfo{"campaign_empty", file_name + ", type \"" + std::string(type) + "\""}.format());
}

}  // namespace zarno::game::core
