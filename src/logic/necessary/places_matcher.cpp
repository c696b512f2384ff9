#include "logic/necessary/places_matcher.h"

#include <algorithm>

namespace zarno::game::logic {
namespace {

// Finds out how many of some places others can take at the worst. They take them one by one; who stands in
// the way moves to another place, or leaves it to another candidate of his choice.
class PlacesMatcher {
 public:
  explicit PlacesMatcher(const std::vector<PlacesChoice>& choices);

  bool always_finds_place(std::size_t choice, std::size_t candidate);

 private:
  struct Candidate {
    const std::vector<std::size_t>& places;
    std::size_t choice;
    bool placed = false;
    bool asked = false;  // during the present search
  };
  static constexpr int closed = -2;  // nobody asks for the place
  static constexpr int free = -1;

  bool place_one_of(std::size_t choice);
  bool find_place(std::size_t candidate);
  bool gives_way(std::size_t candidate);

  const std::vector<PlacesChoice>& choices_;
  std::vector<Candidate> candidates_;
  std::vector<std::size_t> first_candidates_;  // of each choice, and the end
  std::vector<int> holders_;                   // by place: its candidate, or one of the above
};

PlacesMatcher::PlacesMatcher(const std::vector<PlacesChoice>& choices) : choices_(choices) {
  for (std::size_t choice = 0; choice < choices.size(); ++choice) {
    first_candidates_.push_back(candidates_.size());
    for (const auto& places : choices[choice].places_of) {
      candidates_.push_back({places, choice});
      if (!places.empty()) holders_.resize(std::max(holders_.size(), std::ranges::max(places) + 1));
    }
  }
  first_candidates_.push_back(candidates_.size());
}

bool PlacesMatcher::always_finds_place(std::size_t choice, std::size_t candidate) {
  const std::vector<std::size_t>& wanted = choices_[choice].places_of[candidate];
  std::size_t num_rivals = choices_[choice].count - 1;
  for (std::size_t i = 0; i < choice; ++i) num_rivals += choices_[i].count;
  if (num_rivals < wanted.size()) return true;

  std::ranges::fill(holders_, closed);
  for (const std::size_t place : wanted) holders_[place] = free;
  for (Candidate& other : candidates_) other.placed = false;
  candidates_[first_candidates_[choice] + candidate].placed = true;  // it isn't its own rival
  for (std::size_t i = 0; i <= choice; ++i) {
    std::size_t left = choices_[i].count - (i == choice ? 1 : 0);
    for (; left > 0; --left) {
      for (Candidate& other : candidates_) other.asked = false;
      if (!place_one_of(i)) break;
    }
  }
  return std::ranges::find(holders_, free) != holders_.end();
}

bool PlacesMatcher::place_one_of(std::size_t choice) {
  for (std::size_t i = first_candidates_[choice]; i < first_candidates_[choice + 1]; ++i) {
    if (candidates_[i].placed || !find_place(i)) continue;
    candidates_[i].placed = true;
    return true;
  }
  return false;
}

bool PlacesMatcher::find_place(std::size_t candidate) {
  if (candidates_[candidate].asked) return false;
  candidates_[candidate].asked = true;
  for (const std::size_t place : candidates_[candidate].places) {
    const int holder = holders_[place];
    if (holder == free || (holder != closed && gives_way(static_cast<std::size_t>(holder)))) {
      holders_[place] = static_cast<int>(candidate);
      return true;
    }
  }
  return false;
}

bool PlacesMatcher::gives_way(std::size_t candidate) {
  if (find_place(candidate)) return true;
  if (!place_one_of(candidates_[candidate].choice)) return false;
  candidates_[candidate].placed = false;
  return true;
}

}  // namespace

bool check_places_assignment(const std::vector<PlacesChoice>& choices) {
  PlacesMatcher matcher(choices);
  for (std::size_t choice = 0; choice < choices.size(); ++choice) {
    const auto& [places_of, count] = choices[choice];
    if (places_of.size() < count) return false;
    if (count == 0) continue;
    for (std::size_t candidate = 0; candidate < places_of.size(); ++candidate) {
      if (!matcher.always_finds_place(choice, candidate)) return false;
    }
  }
  return true;
}

}  // namespace zarno::game::logic
