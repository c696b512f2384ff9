/*
 * Builds choices of things to be placed and asks check_places_assignment whether there is a place
 * for each chosen thing, even when the least handy ones are chosen.
 */
#include "logic/necessary/places_matcher.h"

#include <gtest/gtest.h>

#include <numeric>

namespace zarno::game::logic {
namespace {

// So many candidates, each of which fits the places from `first` to `last`.
std::vector<std::vector<std::size_t>> candidates(int count, std::size_t first, std::size_t last) {
  // The last place isn't included: candidates(5, 0, 3) fit places 0, 1 and 2.
  std::vector<std::size_t> places(last - first);
  std::iota(places.begin(), places.end(), first);
  return std::vector(static_cast<std::size_t>(count), places);
}

PlacesChoice choice(std::size_t count, std::vector<std::vector<std::size_t>> some,
                    const std::vector<std::vector<std::size_t>>& others = {}) {
  some.insert(some.end(), others.begin(), others.end());
  return {some, count};
}

TEST(PlacesMatcher, SeesWhetherTheWorstChoiceLeavesAPlace) {
  // Nine out of 7 and 20 may include the 7 that share five places, so that fails; with 5 instead
  // of 7 it works. Where there are two choices, the first uses one of two places and leaves one
  // for two things; a third place settles it.
  const struct {
    std::string what;
    std::vector<PlacesChoice> choices;
    bool fits;
  } cases[] = {
      {"as many as can come", {choice(3, candidates(5, 0, 3))}, true},
      {"one too many", {choice(4, candidates(5, 0, 3))}, false},
      {"many things for few hooks, and room for the rest",
       {choice(9, candidates(7, 0, 5), candidates(20, 5, 25))},
       false},
      {"few things for few hooks", {choice(9, candidates(5, 0, 5), candidates(20, 5, 25))}, true},
      {"the first choice takes what the second needs",
       {choice(1, candidates(1, 0, 2)), choice(2, candidates(4, 0, 2))},
       false},
      {"who has another place doesn't have to leave it",
       {choice(1, candidates(1, 0, 3)), choice(2, candidates(4, 0, 3))},
       true},
  };
  for (const auto& [what, choices, fits] : cases) EXPECT_EQ(check_places_assignment(choices), fits) << what;
}

}  // namespace
}  // namespace zarno::game::logic
