/*
 * Asks for pairs of things whose pictures match, in one of two modes. With titles, each pair is a
 * task with its own index; with num, one task at index 0 ends when num_left_ reaches zero. Things
 * are counted singly in num_taken_, and the second of each two lowers num_left_. For a tip, the
 * fitting objects are collected with their pictures, joined into pairs, and one pair is drawn.
 */
#include "logic/tasks/tasks_list_pairs.h"

#include <set>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/profiler.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/obj_data.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/places/checked_reading.h"
#include "logic/random_draw.h"

namespace zarno::game::logic {
namespace {

// The picture by which the object is compared with others; null when it can't be one of a pair.
std::shared_ptr<const PresentationData> picture_in_pair(const MaterialObj& obj) {
  const auto data = obj.obj_data();
  const auto presentation = obj.presentation_data();
  return data && presentation && can_be_in_pair(*data, *presentation) ? presentation : nullptr;
}

}  // namespace

bool can_be_in_pair(const ObjData& obj, const PresentationData& presentation) {
  return !obj.item && !obj.holds_objs() && presentation.takeable && !presentation.title_key.empty();
}

void TasksListPairs::add_title(const std::string& title_key) {
  titles_.push_back(title_key);
  // A title may be added more than once; each entry is one pair to find, and the count covers them
  // in both modes.
  ++num_left_;
}

bool TasksListPairs::is_pair(const PresentationData& a, const PresentationData& b) const {
  const ProfileTimeMeasure measure("TasksListPairs::is_pair");
  // In titles mode the title alone decides. In num mode two things with the same title but
  // different keys are no pair.
  return a.title_key == b.title_key && (mode_ == PairsTaskMode::titles || a.keys == b.keys);
}

bool TasksListPairs::is_pair(const MaterialObj& a, const MaterialObj& b) const {
  const auto picture_a = picture_in_pair(a);
  const auto picture_b = picture_in_pair(b);
  // The addresses are compared because an object would otherwise match itself.
  return &a != &b && picture_a && picture_b && is_pair(*picture_a, *picture_b);
}

int TasksListPairs::size() const {
  if (mode_ == PairsTaskMode::titles) return static_cast<int>(titles_.size());
  // A level without any pair leaves nothing to do.
  return num_left_ > 0 || is_erased(0) ? 1 : 0;
}

// Called in titles mode only, where size() is the number of titles and so keeps the index in
// range.
template <class Test>
int TasksListPairs::find_title(const MaterialObj& obj, Test is_meant) const {
  const auto presentation = picture_in_pair(obj);
  for (int index = 0; presentation && index < size(); ++index) {
    if (titles_[index] == presentation->title_key && is_meant(index)) return index;
  }
  return -1;
}

int TasksListPairs::active_title_of(const MaterialObj& obj) const {
  return find_title(obj, [this](int index) { return is_active(index); });
}

bool TasksListPairs::is_task_obj(const MaterialObj& obj) const {
  if (mode_ == PairsTaskMode::num) return num_left_ > 0 && picture_in_pair(obj);
  return active_title_of(obj) >= 0;
}

int TasksListPairs::index_of(const MaterialObj& obj) const {
  // The object isn't looked at here: the one task has index 0 whatever was taken.
  if (mode_ == PairsTaskMode::num) return num_left_ > 0 ? 0 : -1;
  return find_title(obj, [this](int index) { return !is_erased(index); });
}

int TasksListPairs::active_index_of(const MaterialObj& obj) {
  // The count is even before the first thing of a pair and odd before the second. Starting from 0,
  // the calls see 0, 1, 2, 3, and the second and fourth complete a pair. The caller must therefore
  // report both things of a pair, one after the other.
  const bool is_first_of_pair = num_taken_++ % 2 == 0;
  if (is_first_of_pair) return -1;
  --num_left_;
  if (mode_ == PairsTaskMode::titles) return active_title_of(obj);
  return num_left_ == 0 ? 0 : -1;
}

std::vector<MaterialObj*> TasksListPairs::tip_objs(const ObjList& objs) const {
  std::vector<Picture> pictures;
  for (const auto& obj : objs) {
    auto* const material = dynamic_cast<MaterialObj*>(obj.get());
    if (!material || !is_task_obj(*material)) continue;
    // is_task_obj has already required a picture, so the pointer isn't null, and the pair builders
    // use it without a check.
    pictures.push_back({material, picture_in_pair(*material)});
  }
  const std::vector<Pair> pairs = mode_ == PairsTaskMode::num ? all_pairs(pictures) : named_pairs(pictures);
  if (pairs.empty()) return {};
  const auto& [first, second] = pairs[random_index(pairs.size())];
  return {first, second};
}

std::vector<TasksListPairs::Pair> TasksListPairs::all_pairs(const std::vector<Picture>& pictures) const {
  std::vector<Pair> pairs;
  for (auto a = pictures.begin(); a != pictures.end(); ++a) {
    // b starts behind a, so no pair appears twice or joins a thing with itself: three alike things
    // give three pairs.
    for (auto b = a + 1; b != pictures.end(); ++b) {
      if (is_pair(*a->presentation, *b->presentation)) pairs.emplace_back(a->obj, b->obj);
    }
  }
  return pairs;
}

// The first two things of each title on show. While a bonus group runs, its next title alone counts.
std::vector<TasksListPairs::Pair> TasksListPairs::named_pairs(const std::vector<Picture>& pictures) const {
  const std::set<std::int32_t>& bonus = output_group_1_cur();
  std::vector<Pair> pairs;
  for (int index = 0; index < size(); ++index) {
    // A running bonus group replaces the test for active tasks; its lowest index is the next one.
    if (bonus.empty() ? !is_active(index) : index != *bonus.begin()) continue;
    MaterialObj* first = nullptr;
    for (const Picture& picture : pictures) {
      if (picture.presentation->title_key != titles_[index]) continue;
      if (first) {
        pairs.emplace_back(first, picture.obj);
        // Two things are enough for a title. One that has a single thing on show adds no pair.
        break;
      }
      first = picture.obj;
    }
  }
  return pairs;
}

void TasksListPairs::save(io::OStream& out) const {
  out.write_u8(0);
  TasksList::save(out);
  out << static_cast<std::int32_t>(mode_) << titles_ << num_left_ << num_taken_;
}

void TasksListPairs::load(io::IStream& in) {
  in.read_u8();
  TasksList::load(in);
  std::int32_t mode{};
  in >> mode >> titles_ >> num_left_ >> num_taken_;
  mode_ = static_cast<PairsTaskMode>(mode);
  // The cast takes any number, so a mode that is neither of the two is caught here.
  if (mode_ != PairsTaskMode::titles && mode_ != PairsTaskMode::num) {
    refuse(in, "The list of pairs is damaged.");
  }
}

}  // namespace zarno::game::logic
