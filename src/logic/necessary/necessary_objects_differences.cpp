/*
 * Fills the places of a level with two windows and picks the objects that stand in only one of
 * them. Fixed objects go in first, then random ones until the wanted share is filled. The filled
 * places are then split: objects that are only there to be found can become differences, and the
 * others stand in both windows. The check reckons with the worst order of draws to tell whether
 * enough differences are sure to get a place.
 */
#include "logic/necessary/necessary_objects_differences.h"

#include <algorithm>
#include <utility>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/necessary/level_filling.h"
#include "logic/necessary/places_matcher.h"
#include "logic/random_draw.h"
#include "logic/tasks/tasks_list_differences.h"

namespace zarno::game::logic {
namespace {

// Puts some object into some place. Places that no object fits are given up; false when none is left.
bool fill_free_place(LevelFilling& filling, ObjDataList& pool) {
  // Each round returns or takes a place out, so the loop ends. Objects that don't fit this place
  // stay in the pool for the next one.
  while (!pool.empty() && !filling.places.empty()) {
    const std::size_t place = random_index(filling.places.size());
    ObjDataList fitting;
    std::ranges::copy_if(pool, std::back_inserter(fitting),
                         [&](const auto& obj) { return filling.fits(*obj, filling.places[place]); });
    if (fitting.empty()) {
      take_out(filling.places, place);
    } else {
      erase_obj(pool, filling.fill(place, fitting[random_index(fitting.size())]->name).obj_name);
      return true;
    }
  }
  return false;
}

void place_in_both_windows(std::vector<ObjPlacement>& placements, const Place& place) {
  for (const int window : {0, 1}) placements.emplace_back(place.obj_name, place, window);
}

}  // namespace

GeneratedObjs NecessaryObjectsDifferences::generate_objs(const ObjsDataManager& objs_data,
                                                         std::vector<Place> places,
                                                         float random_filling_percentage,
                                                         float not_everpresent_percentage) const {
  LevelFilling filling(objs_data, std::move(places));
  ObjDataList pool = objs_pool(objs_data);
  filling.fill_fixed(pool);
  // Taking out the fixed places has mixed up the rest, and the draws below go by position.
  std::ranges::sort(filling.places, {}, &Place::index);
  while (!filling.is_full(random_filling_percentage) && fill_free_place(filling, pool)) {
  }
  std::ranges::sort(filling.filled, {}, &Place::index);

  // These point into `filling.filled`, which must not change from here on.
  std::vector<const Place*> candidates, others;
  for (const Place& place : filling.filled) {
    (is_only_found(objs_data, place.obj_name) ? candidates : others).push_back(&place);
  }
  // If the share comes to 12 candidates and `num_` is 5, 12 are drawn: the first 5 become
  // differences, the other 7 stand in both windows. If it comes to 3, 5 are still drawn.
  // Candidates that aren't drawn stand in neither window.
  const int num_placed = std::max(num_, percent_of(candidates.size(), not_everpresent_percentage));
  std::vector<ObjPlacement> placements;
  int num_differences = 0;
  for (const Place* const place : choose_random(std::move(candidates), num_placed)) {
    if (num_differences < num_) {
      const int window = random_number() & 1;
      placements.emplace_back(place->obj_name, *place, window);
      ++num_differences;
    } else {
      place_in_both_windows(placements, *place);
    }
  }
  for (const Place* const place : others) place_in_both_windows(placements, *place);

  // Takes the number counted, which is below `num_` when there were too few candidates.
  const auto tasks_list = std::make_shared<TasksListDifferences>(num_differences);
  tasks_list->set_output_group(output_group_);
  return {std::move(placements), tasks_list};
}

bool NecessaryObjectsDifferences::check_marking(const ObjsDataManager& objs_data,
                                                const std::vector<Place>& places,
                                                float random_filling_percentage) const {
  LevelFilling filling(objs_data, places);
  ObjDataList pool = objs_pool(objs_data);
  filling.fill_fixed(pool);
  const auto num_fixed = std::ranges::count_if(
      filling.filled, [&](const Place& place) { return is_only_found(objs_data, place.obj_name); });
  if (num_fixed >= num_) return true;
  // Chance may first bring everything that can't be a difference.
  const auto num_others =
      std::ranges::count_if(pool, [&](const auto& obj) { return !is_only_found(objs_data, obj->name); });
  // With `num_` 5, 2 fixed differences and 10 others in the pool, 13 objects need a place: even if
  // all 10 others are drawn first, 3 differences follow.
  const PlacesChoice choice{filling.free_places_for_each(pool),
                            static_cast<std::size_t>(num_ - num_fixed + num_others)};
  // Only counts how many more places get filled; what they hold doesn't matter. It uses up
  // `filling.places`, so the choice above has to be made before.
  std::size_t num_filled = 0;
  for (; !filling.is_full(random_filling_percentage); ++num_filled) filling.fill(0);
  return choice.count <= num_filled && check_places_assignment({choice});
}

void NecessaryObjectsDifferences::save(io::OStream& out) const {
  NecessaryObjects::save(out);
  out.write_u8(0);
}

void NecessaryObjectsDifferences::load(io::IStream& in) {
  NecessaryObjects::load(in);
  in.read_u8();
}

}  // namespace zarno::game::logic
