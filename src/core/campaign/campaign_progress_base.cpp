/*
 * Keeps a player's progress through a campaign: a record per level, the score, the inventory and
 * the fouls left. The campaign is borrowed, not owned; bind attaches it and makes the records
 * large enough, so it has to follow load before levels are looked up. Finished actions move a
 * level's record on, and the search for the unfinished chapter and the derived classes' choice of
 * levels read those records. Without a campaign, lookups find nothing and level records stay as
 * they are.
 */
#include "core/campaign/campaign_progress_base.h"

#include <algorithm>
#include <map>
#include <utility>

#include "core/campaign/level_id.h"
#include "core/config.h"
#include "core/read_items.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/game/game_packet_sender.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {
namespace {

constexpr int infinite_score = 1'000'000'000;

struct SavedItem {
  // The leading byte has to stay, because load reads one and discards it before the name.
  void save(io::OStream& out) const { out.write_u8(0) << item.name << item.count; }
  void load(io::IStream& in) {
    in.read_u8();
    in >> item.name >> item.count;
  }

  logic::InventoryItem item;
};

}  // namespace

// Starts from the same value as the balance in init when the setting is on, otherwise from 0.
LevelProgressRecord::LevelProgressRecord()
    : score(config::score_initial_infinity.value() ? infinite_score : 0) {}

void LevelProgressRecord::save(io::OStream& out) const {
  out.write_u8(0) << complete << score << time << action_index;
}

void LevelProgressRecord::load(io::IStream& in) {
  in.read_u8();
  in >> complete >> score >> time >> action_index;
  // A negative index from a saved game becomes 0, so the level starts from its first action.
  action_index = std::max(action_index, 0);
}

void LevelActionDone::save(io::OStream& out) const {
  out << level_id << action_index;
}

void LevelActionDone::load(io::IStream& in) {
  in >> level_id >> action_index;
}

void CampaignProgressBase::init(const CampaignBase& campaign, logic::GamePacketSender& packets_sender) {
  score_balance_ = config::score_initial_infinity.value()
                       ? infinite_score
                       : vantel::common_skin().int_value("menu/game", "score_initial");
  // bind sets campaign_, which refill_fouls reads; the other way round a fresh progress would get
  // no fouls.
  bind(campaign, packets_sender);
  refill_fouls();
}

void CampaignProgressBase::bind(const CampaignBase& campaign, logic::GamePacketSender& packets_sender) {
  packets_sender_ = &packets_sender;
  // With a campaign of another kind the pointer stays null, so chapters() is empty and the loops
  // below do nothing.
  campaign_ = is_for(campaign) ? &campaign : nullptr;
  // Records only grow here. Saved ones keep their place, and each level of the campaign gets a
  // slot, which find_record relies on when it indexes without a range check.
  if (records_.size() < chapters().size()) records_.resize(chapters().size());
  for (std::size_t i = 0; i < chapters().size(); ++i) {
    if (records_[i].size() < chapters()[i].levels.size()) records_[i].resize(chapters()[i].levels.size());
  }
  if (campaign_ && !campaign.find_level(level_id_curr_)) level_id_curr_ = {};
}

void CampaignProgressBase::unbind() {
  campaign_ = nullptr;
  packets_sender_ = nullptr;
}

const std::vector<ChapterDescriptor>& CampaignProgressBase::chapters() const {
  // Static, so that the returned reference stays valid when there is no campaign.
  static const std::vector<ChapterDescriptor> no_chapters;
  return campaign_ ? campaign_->chapters() : no_chapters;
}

bool CampaignProgressBase::is_finished(const LevelDescriptor& level) const {
  const LevelProgressRecord record = level_record(level.id);
  // With three actions, a record at index 3 is finished even if its flag is not set. A level
  // without actions is finished from the start, since 0 >= 0.
  return record.complete || std::cmp_greater_equal(record.action_index, level.actions.size());
}

const ChapterDescriptor* CampaignProgressBase::unfinished_chapter() const {
  for (const ChapterDescriptor& chapter : chapters()) {
    // A chapter without levels counts as finished, because all_of is true for an empty range.
    if (!std::ranges::all_of(chapter.levels, [this](auto& level) { return is_finished(level); })) {
      return &chapter;
    }
  }
  return nullptr;
}

// Moves the level on by one action. With three actions, reporting index 2 raises the record from 2
// to 3, which makes is_finished true and sets the flag. When the index is not the expected one,
// the record stays as it is, though the action is still added to the list of those done.
void CampaignProgressBase::level_action_done(InternedString level_id_base, int action_index) {
  ZARNO_EXPECT(level_id_curr() == level_id_base);
  LevelProgressRecord* const record = find_record(level_id_base);
  if (!ZARNO_EXPECT(record)) return;
  if (ZARNO_EXPECT(level_action_index(level_id_base) == action_index)) {
    ++record->action_index;
    // Must follow the increment, as is_finished compares the new index with the number of actions.
    // campaign_ can't be null here, since a record was found.
    record->complete = is_finished(campaign_->level(level_id_base));
  }
  level_actions_done_.push_back({level_id_base, action_index});
  if (!unfinished_chapter() && ZARNO_EXPECT(packets_sender_)) {
    packets_sender_->send<logic::GameActionId::campaign_complete>();
  }
}

// Only ends the stay: the level's record is not touched, because completeness comes from
// level_action_done.
void CampaignProgressBase::level_complete(InternedString level_id) {
  if (ZARNO_EXPECT(packets_sender_)) packets_sender_->send<logic::GameActionId::level_complete>();
  ZARNO_EXPECT(level_id_curr() == level_id);
  level_id_curr_ = {};
}

const LevelProgressRecord* CampaignProgressBase::find_record(InternedString id) const {
  // Ids that the campaign doesn't know are turned away before parsing, so "2;5" reaches
  // records_[2][5] only if the campaign has that level.
  if (!campaign_ || !campaign_->find_level(id)) return nullptr;
  const auto [chapter, level] = parse_level_id(id);
  return &records_[static_cast<std::size_t>(chapter)][static_cast<std::size_t>(level)];
}

LevelProgressRecord* CampaignProgressBase::find_record(InternedString id) {
  // The cast is sound because this overload runs on a non-const object, whose records are not
  // const either.
  return const_cast<LevelProgressRecord*>(std::as_const(*this).find_record(id));
}

LevelProgressRecord CampaignProgressBase::level_record(InternedString id) const {
  const LevelProgressRecord* const record = find_record(id);
  // Returned by value, so callers may keep it while records_ is replaced, as catch_up does.
  return record ? *record : LevelProgressRecord();
}

void CampaignProgressBase::add_play_time(float dt) {
  play_time_ += dt;
  // Total play time grows in any case; a level's own time grows only while the current id has a
  // record.
  if (LevelProgressRecord* const record = find_record(level_id_curr_)) record->time += dt;
}

int CampaignProgressBase::score(ScoreKind kind) const {
  switch (kind) {
    case ScoreKind::level:
      return ZARNO_EXPECT(!level_id_curr_.empty()) ? level_record(level_id_curr_).score : 0;
    case ScoreKind::balance:
      return score_balance_;
    case ScoreKind::total:
      return score_total_;
  }
  return 0;
}

void CampaignProgressBase::inc_score(int amount, ScoreEvent event) {
  // Relies on the order of ScoreEvent: what comes before foul earns, foul and what follows it
  // cost. A new event has to go on the right side.
  if (event >= ScoreEvent::foul) {
    expectation_failed("inc_score for dec_score event");
    return;
  }
  change_score(amount);
}

void CampaignProgressBase::dec_score(int amount, ScoreEvent event) {
  if (event < ScoreEvent::foul) {
    expectation_failed("dec_score for inc_score event");
  } else if (event == ScoreEvent::trophy_purchase) {
    // Trophies are paid from the balance alone. With balance and total both at 100, a trophy for
    // 30 leaves 70 and 100, while a foul for 30 leaves 70 and 70 and also lowers the level's
    // score.
    score_balance_ -= amount;
  } else {
    change_score(-amount);
  }
}

void CampaignProgressBase::change_score(int change) {
  score_balance_ += change;
  score_total_ += change;
  ZARNO_EXPECT(!level_id_curr_.empty());
  if (LevelProgressRecord* const record = find_record(level_id_curr_)) record->score += change;
}

void CampaignProgressBase::add_to_inventory(const std::string& name) {
  // One entry per name: a second item of the same name raises the count instead of adding an
  // entry.
  const auto item = std::ranges::find(inventory_, name, &logic::InventoryItem::name);
  if (item == inventory_.end()) {
    inventory_.push_back({name, 1});
  } else {
    ++item->count;
  }
}

bool CampaignProgressBase::remove_from_inventory(const std::string& name) {
  const auto item = std::ranges::find(inventory_, name, &logic::InventoryItem::name);
  if (item == inventory_.end()) return false;
  // An entry goes when its last item is taken, so the list holds no item with a count of 0 after a
  // removal.
  if (--item->count <= 0) inventory_.erase(item);
  return true;
}

void CampaignProgressBase::refill_fouls() {
  if (campaign_) fouls_left_ = campaign_->num_fouls_for_level();
}

// This object is the older state and takes over what came later. It must be bound to the campaign
// first, or find_record finds nothing to restore. The current level id, the fouls left and
// counter_a_ keep their older values.
void CampaignProgressBase::catch_up(const CampaignProgressBase& now, const CampaignProgressBase& left,
                                    InternedString level) {
  // Only the level itself stands as it did, and what it has brought is missing.
  const LevelProgressRecord began = level_record(level);
  // What the level itself brought is taken off the sums. If its score was 50 at the start and is
  // 80 now, 30 is earned, and a balance of 200 becomes 170.
  const int earned = now.level_record(level).score - began.score;
  records_ = now.records_;
  // Puts back the copy made before records_ was overwritten, so the level is again at its old
  // action, score and time.
  if (LevelProgressRecord* const record = find_record(level)) *record = began;
  score_balance_ = now.score_balance_ - earned;
  score_total_ = now.score_total_ - earned;
  level_actions_done_ = now.level_actions_done_;
  play_time_ = now.play_time_;

  // Only the difference since leaving is applied to the older inventory. Three torches now against
  // one then adds two; none now against two then removes two. Removing an item that isn't there
  // does nothing.
  std::map<std::string, int> changes;
  for (const logic::InventoryItem& item : now.inventory_) changes[item.name] += item.count;
  for (const logic::InventoryItem& item : left.inventory_) changes[item.name] -= item.count;
  for (auto& [name, change] : changes) {
    for (; change > 0; --change) add_to_inventory(name);
    for (; change < 0; ++change) remove_from_inventory(name);
  }
}

void CampaignProgressBase::save(io::OStream& out) const {
  // The second byte is the format version that load checks; the order of the fields must match
  // load.
  out.write_u8(0).write_u8(1) << level_id_curr_ << play_time_;
  out << std::vector<SavedItem>(inventory_.begin(), inventory_.end());
  out << counter_a_ << fouls_left_ << score_balance_ << score_total_ << level_actions_done_ << records_;
}

void CampaignProgressBase::load(io::IStream& in) {
  in.read_u8();
  const int version = in.read_u8();
  in >> level_id_curr_ >> play_time_;
  inventory_.clear();
  read_items<SavedItem>(in, [this](SavedItem saved) { inventory_.push_back(std::move(saved.item)); });
  in >> counter_a_ >> fouls_left_ >> score_balance_ >> score_total_;
  // Version 0 has no list of done actions, so the list is emptied first and stays empty for such a
  // save.
  level_actions_done_.clear();
  if (version != 0) in >> level_actions_done_;
  in >> records_;
}

}  // namespace zarno::game::core
