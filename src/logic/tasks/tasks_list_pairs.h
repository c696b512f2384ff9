#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

class ObjData;
struct PresentationData;

enum class PairsTaskMode : std::int32_t {
  titles,  // a task for each pair, which names it
  num,     // one task for all pairs, which only counts them
};

// Whether the object can be taken as one of a pair while it shows the picture.
bool can_be_in_pair(const ObjData& obj, const PresentationData& presentation);

// Asks for pairs of things that look alike.
class TasksListPairs : public TasksList {
 public:
  explicit TasksListPairs(PairsTaskMode mode = PairsTaskMode::titles) : mode_(mode) {}

  // One pair more.
  void add_title(const std::string& title_key);
  PairsTaskMode mode() const { return mode_; }
  const std::vector<std::string>& titles() const { return titles_; }
  int num_pairs_left() const { return num_left_; }

  bool is_pair(const PresentationData& a, const PresentationData& b) const;
  // Whether both are things that can be taken, and look alike.
  bool is_pair(const MaterialObj& a, const MaterialObj& b) const;

  bool is_task_obj(const MaterialObj& obj) const override;
  // Both of a pair.
  std::vector<MaterialObj*> tip_objs(const ObjList& objs) const override;
  int index_of(const MaterialObj& obj) const override;
  int size() const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  int active_index_of(const MaterialObj& obj) override;

 private:
  struct Picture {
    MaterialObj* obj;
    std::shared_ptr<const PresentationData> presentation;
  };
  using Pair = std::pair<MaterialObj*, MaterialObj*>;

  template <class Test>
  int find_title(const MaterialObj& obj, Test is_meant) const;
  int active_title_of(const MaterialObj& obj) const;
  std::vector<Pair> all_pairs(const std::vector<Picture>& pictures) const;
  std::vector<Pair> named_pairs(const std::vector<Picture>& pictures) const;

  PairsTaskMode mode_;
  std::vector<std::string> titles_;
  std::int32_t num_left_ = 0;
  std::int32_t num_taken_ = 0;  // things, not pairs
};

}  // namespace zarno::game::logic
