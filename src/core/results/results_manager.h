#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/results/play_result.h"
#include "core/saved_file.h"

namespace zarno::game::core {

// The best results of the whole game, in tables of a limited length, and every result of each level. Each
// change is saved at once.
class ResultsManager {
 public:
  // Reads the file if there is one.
  ResultsManager(const std::string& path, std::size_t capacity);
  ResultsManager(const ResultsManager&) = delete;
  ResultsManager& operator=(const ResultsManager&) = delete;

  // The place that the result has, the same as that of its equals: 1 is the best, 0 none.
  int add_entry(const std::string& key, const ResultEntry& entry);
  // The best first.
  std::vector<ResultEntry> entries(const std::string& key, std::size_t max_count) const;

  void add(std::shared_ptr<ScoreLevelResult> result,
           const std::shared_ptr<ScoreLevelResult>& in_place_of = nullptr);
  // This very result, when the play that it stands for is taken back.
  void remove(const std::shared_ptr<ScoreLevelResult>& result);
  // The best first; of equals the earlier.
  std::vector<std::shared_ptr<ScoreLevelResult>> level_scores(InternedString level,
                                                              std::size_t max_count) const;
  // The place of this very result among the level's, from 0; -1 when it isn't there.
  int rank_of(const std::shared_ptr<ScoreLevelResult>& result) const;

  void clear();

  const std::string& path() const { return file_.path(); }
  // Both false when they fail; see SavedFile.
  bool save() const { return file_.save(); }
  bool load() { return file_.load(); }

 private:
  using Table = std::vector<ResultEntry>;

  void read(io::IStream& in);

  std::size_t capacity_;
  std::map<std::string, Table> tables_;                                              // the best first
  std::map<InternedString, std::vector<std::shared_ptr<ScoreLevelResult>>> levels_;  // the oldest first
  SavedFile file_;
};

}  // namespace zarno::game::core
