#include "logic/necessary/places_matcher.h"

#include <algorithm>
#include <numeric>
#include <utility>

namespace zarno::game::logic {
namespace {

// Finds out how many of some places others can take at the worst. Place by place somebody is sought who can
// stand there; who stands elsewhere may come if another takes his place there.
class PlacesMatcher {
 public:
  explicit PlacesMatcher(const std::vector<PlacesChoice>& choices);

  bool always_finds_place(std::size_t choice, std::size_t candidate);

 private:
  static constexpr std::size_t nowhere = static_cast<std::size_t>(-1);

  struct Candidate {
    const std::vector<std::size_t>& places;
    std::size_t choice;
    std::size_t place = nowhere;
    bool asked = false;  // during the present search
  };

  bool fill(std::size_t place);
  bool can_come(Candidate& candidate);

  const std::vector<PlacesChoice>& choices_;
  std::vector<Candidate> candidates_;
  std::vector<std::size_t> first_candidates_;  // of each choice
  std::vector<std::size_t> left_;              // by choice: how many more of it can come
};

PlacesMatcher::PlacesMatcher(const std::vector<PlacesChoice>& choices) : choices_(choices) {
  for (std::size_t choice = 0; choice < choices.size(); ++choice) {
    first_candidates_.push_back(candidates_.size());
    for (const auto& places : choices[choice].places_of) candidates_.push_back({places, choice});
  }
}

bool PlacesMatcher::always_finds_place(std::size_t choice, std::size_t candidate) {
  const std::vector<std::size_t>& wanted = choices_[choice].places_of[candidate];
  left_.assign(choices_.size(), 0);
  for (std::size_t i = 0; i < choice; ++i) left_[i] = choices_[i].count;
  left_[choice] = choices_[choice].count - 1;
  if (std::accumulate(left_.begin(), left_.end(), std::size_t{0}) < wanted.size()) return true;

  for (Candidate& other : candidates_) other.place = nowhere;
  const std::size_t self = first_candidates_[choice] + candidate;
  return !std::ranges::all_of(wanted, [&](std::size_t place) {
    for (Candidate& other : candidates_) other.asked = false;
    candidates_[self].asked = true;  // it isn't its own rival
    return fill(place);
  });
}

bool PlacesMatcher::fill(std::size_t place) {
  for (Candidate& candidate : candidates_) {
    if (std::ranges::count(candidate.places, place) == 0 || !can_come(candidate)) continue;
    candidate.place = place;
    return true;
  }
  return false;
}

bool PlacesMatcher::can_come(Candidate& candidate) {
  if (std::exchange(candidate.asked, true)) return false;
  if (candidate.place != nowhere) return fill(candidate.place);
  if (left_[candidate.choice] > 0) {
    --left_[candidate.choice];
    return true;
  }
  for (Candidate& other : candidates_) {  // instead of another of the same choice
    if (other.choice != candidate.choice || other.place == nowhere || !fill(other.place)) continue;
    other.place = nowhere;
    return true;
  }
  return false;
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
