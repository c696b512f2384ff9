/*
 * Holds one player's state and moves it to and from saved games. bind connects him to a campaign,
 * gives him an id if he has no valid one, and either binds the progress he has or starts a new
 * one, so it comes before the calls that use progress_. Loading fills a separate object first, so
 * a failed read changes nothing.
 */
#include "core/profiles/campaign_player.h"

#include <algorithm>
#include <random>
#include <string_view>
#include <utility>

#include "framework/app/machine.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/game.h"

namespace zarno::game::core {
namespace {

constexpr std::string_view id_digits = "0123456789ABCDEF";
constexpr std::size_t id_size = 32;

std::string new_player_id() {
  return Plim::AskMachine([] {
    std::random_device random;
    std::string id(id_size, '0');
    // The 16 digits divide the generator's range evenly, so each is equally likely.
    for (char& digit : id) digit = id_digits[random() % id_digits.size()];
    return id;
  });
}

// The id becomes a part of paths.
bool is_player_id(std::string_view id) {
  // Exactly 32 characters from 0-9 and A-F pass. Lower case letters, dots and slashes don't, and
  // bind then replaces the id.
  return id.size() == id_size && id.find_first_not_of(id_digits) == id.npos;
}

}  // namespace

void CarryValues::apply_to(logic::Game& game) const {
  game.set_lives(lives);
  game.set_score(score);
}

std::string CampaignPlayer::player_id() const {
  // The added letter makes it 33 characters long, so it can't equal another player's valid id.
  return slot_ == PlaySlot::campaign ? player_id_ : player_id_ + "S";
}

std::vector<std::string> CampaignPlayer::all_player_ids() const {
  if (!is_player_id(player_id_)) return {};
  return {player_id_, player_id_ + "S"};
}

void CampaignPlayer::bind(const CampaignBase& campaign, logic::GamePacketSender& packets_sender) {
  campaign_ = &campaign;
  packets_sender_ = &packets_sender;
  if (!is_player_id(player_id_)) player_id_ = new_player_id();
  // progress_ is null for a player who has never played; attach_campaign then creates it from the
  // two pointers set above.
  progress_ ? progress_->bind(campaign, packets_sender) : attach_campaign();
}

void CampaignPlayer::unbind() {
  campaign_ = nullptr;
  packets_sender_ = nullptr;
  progress_->unbind();
}

void CampaignPlayer::attach_campaign() {
  progress_ = campaign_->create_progress();
  progress_->init(*campaign_, *packets_sender_);
  // The progress is new, so he starts with exactly one torch. Lessons, the slot and the open
  // single mode outlast a new campaign.
  progress_->add_to_inventory("torch");
  carry_values_.reset();
  seen_.clear();
  trophies_.clear();
}

std::optional<CarryValues> CampaignPlayer::carry_values() const {
  return slot_ == PlaySlot::campaign ? carry_values_ : std::nullopt;
}

void CampaignPlayer::set_carry_values(std::optional<CarryValues> values) {
  if (slot_ == PlaySlot::campaign) carry_values_ = values;
}

void CampaignPlayer::reset_slot_state() {
  // Only these four go back; e and values keep what they hold.
  SlotState& state = slots_[slot_index()].state;
  state.a = state.b = state.c = 0;
  state.d = false;
}

bool CampaignPlayer::lesson_taught(std::size_t number) const {
  return number < lessons_.size() && lessons_[number].taught;
}

int CampaignPlayer::lesson_count(std::size_t number) const {
  return number < lessons_.size() ? lessons_[number].count : 0;
}

CampaignPlayer::Lesson& CampaignPlayer::lesson(std::size_t number) {
  // Asking for lesson 4 of an empty list makes five, the new ones untaught with count 0. The
  // growth can move the others, so don't keep the reference.
  if (number >= lessons_.size()) lessons_.resize(number + 1);
  return lessons_[number];
}

void CampaignPlayer::SlotState::save(io::OStream& out) const {
  // b is written before a, and load reads them in that order; changing one side alone would swap
  // them.
  out.write_u8(0) << b << a << c << d << e << values;
}

void CampaignPlayer::SlotState::load(io::IStream& in) {
  in.read_u8();
  in >> b >> a >> c >> d >> e >> values;
}

void CampaignPlayer::Lesson::save(io::OStream& out) const {
  out << taught << count;
}

void CampaignPlayer::Lesson::load(io::IStream& in) {
  in >> taught >> count;
}

void CampaignPlayer::save(io::OStream& out) const {
  // Written even when there are none, as zeros, so the layout stays the same; the flag tells load
  // whether they count.
  const CarryValues carried = carry_values_.value_or(CarryValues());
  out.write_u8(0) << flag_a_ << player_id_ << slots_[0].run << slots_[1].run << carry_values_.has_value();
  out.write_u8(0) << carried.lives << carried.score << extra_run_ << runs_by_key_;
  out << static_cast<std::int32_t>(slot_) << single_mode_open_ << block_a_;
  out << slots_[0].state << slots_[1].state << block_b_ << value_c_ << block_d_;
  out << lessons_ << seen_ << progress_ << trophies_;
}

void CampaignPlayer::load(io::IStream& in) {
  CampaignPlayer loaded;
  loaded.read(in);
  if (!in.good()) return;
  // The pointers aren't saved, so they are carried over before the assignment replaces this
  // object.
  loaded.campaign_ = campaign_;
  loaded.packets_sender_ = packets_sender_;
  *this = std::move(loaded);
  // Ties the loaded progress to the campaign again and checks the loaded id.
  if (campaign_) bind(*campaign_, *packets_sender_);
}

void CampaignPlayer::take_back(io::IStream& in) {
  // Copied first, because load replaces the lessons too.
  const std::vector<Lesson> lessons = lessons_;
  load(in);
  lessons_ = lessons;
}

void CampaignPlayer::catch_up(const CampaignPlayer& now, const CampaignPlayer& left, InternedString level) {
  // Must come first: the progress needs its campaign to find the level's record. `now` has to be
  // bound itself.
  bind(*now.campaign_, *now.packets_sender_);
  progress_->catch_up(*now.progress_, *left.progress_, level);
  carry_values_ = now.carry_values_;
  single_mode_open_ = now.single_mode_open_;
  seen_ = now.seen_;
  trophies_ = now.trophies_;
}

void CampaignPlayer::read(io::IStream& in) {
  bool has_carry_values = false;
  CarryValues carried;
  std::int32_t slot = 0;
  in.read_u8();
  in >> flag_a_ >> player_id_ >> slots_[0].run >> slots_[1].run >> has_carry_values;
  in.read_u8();
  in >> carried.lives >> carried.score >> extra_run_ >> runs_by_key_;
  in >> slot >> single_mode_open_ >> block_a_;
  in >> slots_[0].state >> slots_[1].state >> block_b_ >> value_c_ >> block_d_;
  in >> lessons_ >> seen_ >> progress_ >> trophies_;
  if (has_carry_values) carry_values_ = carried;
  // Any number but 0 means single, so slot_index stays within the two slots.
  slot_ = slot == 0 ? PlaySlot::campaign : PlaySlot::single;
}

}  // namespace zarno::game::core
