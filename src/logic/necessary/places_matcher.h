#pragma once

#include <cstddef>
#include <vector>

namespace zarno::game::logic {

// `count` of these candidates will be given a place each; nobody knows which of them.
struct PlacesChoice {
  std::vector<std::vector<std::size_t>> places_of;  // the places that each candidate fits
  std::size_t count = 1;
};

// Whether every candidate finds a place, whatever the others have taken before. The choices are made one
// after the other.
bool check_places_assignment(const std::vector<PlacesChoice>& choices);

}  // namespace zarno::game::logic
