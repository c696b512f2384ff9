/*
 * Keeps two stores that go into one file: tables of best results by key, and for each level its
 * results in the order they came. Tables are sorted on insertion, and the binary searches in them
 * need this order; level results are sorted only in the copy that is handed out. Adding, removing
 * and clearing end in a save, and loading replaces both stores.
 */
#include "core/results/results_manager.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

#include "core/read_items.h"
#include "lib/log.h"

namespace zarno::game::core {
namespace {

bool better(const ResultEntry& a, const ResultEntry& b) {
  return b.result->worse_than(*a.result);
}

// A table holds results of one kind.
bool fits(const std::vector<ResultEntry>& table, const ResultEntry& entry) {
  // An empty table takes any kind, and its first result then decides for the others.
  if (!entry.result || table.empty()) return entry.result != nullptr;
  const PlayResultI &first = *table.front().result, &added = *entry.result;
  return typeid(first) == typeid(added);
}

// Behind its equals.
void insert(std::vector<ResultEntry>& table, ResultEntry entry) {
  // 70 put into 90, 70, 70, 50 lands behind the second 70.
  table.insert(std::ranges::upper_bound(table, entry, better), std::move(entry));
}

}  // namespace

ResultsManager::ResultsManager(const std::string& path, std::size_t capacity)
    : capacity_(capacity),
      file_(
          path, [this](io::IStream& in) { read(in); },
          [this](io::OStream& out) { out.write_u32(0) << tables_ << levels_; }) {
  load();
}

void ResultsManager::read(io::IStream& in) {
  tables_.clear();
  levels_.clear();
  in.read_u32();
  for (std::uint32_t count = in.read_count(); count != 0 && in.good(); --count) {
    std::string key;
    in >> key;
    Table& table = tables_[key];
    read_items<ResultEntry>(in, [&table](ResultEntry entry) {
      // Inserting one by one keeps the table sorted and of one kind whatever the file holds; the
      // capacity is applied by the next `add_entry`.
      if (fits(table, entry)) insert(table, std::move(entry));
    });
  }
  for (std::uint32_t count = in.read_count(); count != 0 && in.good(); --count) {
    InternedString level;
    in >> level;
    auto& results = levels_[level];
    read_items<std::shared_ptr<ScoreLevelResult>>(in, [&results](auto result) {
      if (result) results.push_back(std::move(result));
    });
  }
}

int ResultsManager::add_entry(const std::string& key, const ResultEntry& entry) {
  Table& table = tables_[key];
  if (!ZARNO_EXPECT(fits(table, entry))) return 0;
  insert(table, entry);
  // The worst stand at the end, so cutting there drops them, perhaps the new one.
  if (table.size() > capacity_) table.resize(capacity_);
  save();
  // Searched by merit: 70 added to 90, 70, 50 gets place 2. If it was cut off and no equal is
  // left, the range is empty and the place is 0.
  const auto [first, last] = std::ranges::equal_range(table, entry, better);
  return first == last ? 0 : static_cast<int>(first - table.begin()) + 1;
}

std::vector<ResultEntry> ResultsManager::entries(const std::string& key, std::size_t max_count) const {
  const auto found = tables_.find(key);
  if (found == tables_.end()) return {};
  const Table& table = found->second;
  return {table.begin(), table.begin() + static_cast<std::ptrdiff_t>(std::min(max_count, table.size()))};
}

void ResultsManager::add(std::shared_ptr<ScoreLevelResult> result,
                         const std::shared_ptr<ScoreLevelResult>& in_place_of) {
  if (!ZARNO_EXPECT(result)) return;
  // Both changes come before the one save, so the file isn't written in between.
  if (in_place_of) std::erase(levels_[in_place_of->level()], in_place_of);
  levels_[result->level()].push_back(std::move(result));
  save();
}

void ResultsManager::remove(const std::shared_ptr<ScoreLevelResult>& result) {
  if (result && std::erase(levels_[result->level()], result) > 0) save();
}

std::vector<std::shared_ptr<ScoreLevelResult>> ResultsManager::level_scores(InternedString level,
                                                                            std::size_t max_count) const {
  const auto found = levels_.find(level);
  if (found == levels_.end()) return {};
  // A copy, as the stored order tells which of equals came earlier.
  auto results = found->second;
  std::ranges::stable_sort(results, std::greater(), [](auto& result) { return result->score(); });
  if (results.size() > max_count) results.resize(max_count);
  return results;
}

int ResultsManager::rank_of(const std::shared_ptr<ScoreLevelResult>& result) const {
  // Needs a result that isn't null. Scores 50, 80, 50 in order of coming have ranks 1, 0, 2, found
  // by pointer and not by score.
  const auto results = level_scores(result->level(), SIZE_MAX);
  const auto found = std::ranges::find(results, result);
  return found == results.end() ? -1 : static_cast<int>(found - results.begin());
}

void ResultsManager::clear() {
  tables_.clear();
  levels_.clear();
  save();
}

}  // namespace zarno::game::core
