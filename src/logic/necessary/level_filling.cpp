/*
 * Distributes objects over the places of a level and works out which of the filled places are
 * shown. LevelFilling moves each place from `places` to `filled` as it gets its object: fixed ones
 * through fill_fixed, random ones through place_random_obj and fill_up. The free functions supply
 * the pool of objects, look up presentations and pick the share of filled places that appears.
 */
#include "logic/necessary/level_filling.h"

#include <algorithm>
#include <utility>

#include "lib/log.h"
#include "lib/profiler.h"
#include "logic/random_draw.h"

namespace zarno::game::logic {

LevelFilling::LevelFilling(const ObjsDataManager& objs_data, std::vector<Place> all_places)
    : places(std::move(all_places)), objs_data_(objs_data), num_places_(places.size()) {
  // fill and place_random_obj hand out references into `filled`. With room for all places
  // reserved, adding to it doesn't move the earlier ones.
  filled.reserve(num_places_);
  for (Place& place : places) {
    // The index is renumbered to the place's position in keys_of_, so its keys can still be found
    // after it has moved between the lists.
    place.index = static_cast<std::int32_t>(keys_of_.size());
    // Equal sets of keys are stored once. Places with keys A, B, A give two entries in keys_ and
    // 0, 1, 0 in keys_of_. For a new set, the position of the end is exactly where it is then
    // added.
    const auto known = std::ranges::find(keys_, place.keys);
    keys_of_.push_back(static_cast<std::size_t>(known - keys_.begin()));
    if (known == keys_.end()) keys_.push_back(place.keys);
  }
}

bool LevelFilling::fits(const ObjData& obj, const Place& place) {
  if (!place.obj_name.empty()) return false;
  std::vector<bool>& fitting = fitting_keys_[&obj];
  // The answers are worked out once per object, for all distinct sets of keys, and then reused for
  // every place.
  if (fitting.empty()) {
    for (const KeysHolder& keys : keys_) fitting.push_back(obj.contain_keys(objs_data_, keys));
  }
  return fitting[keys_of_[static_cast<std::size_t>(place.index)]];
}

std::vector<std::size_t> LevelFilling::free_places_for(const ObjDataList& objs) {
  // These are positions in `places`, so they go stale as soon as fill takes a place out.
  std::vector<std::size_t> fitting;
  for (std::size_t i = 0; i < places.size(); ++i) {
    if (std::ranges::any_of(objs, [&](const auto& obj) { return fits(*obj, places[i]); })) {
      fitting.push_back(i);
    }
  }
  return fitting;
}

std::vector<std::vector<std::size_t>> LevelFilling::free_places_for_each(const ObjDataList& objs) {
  std::vector<std::vector<std::size_t>> fitting;
  for (const auto& obj : objs) fitting.push_back(free_places_for({obj}));
  return fitting;
}

const Place& LevelFilling::fill(std::size_t place, const std::string& obj_name) {
  Place& now_filled = filled.emplace_back(take_out(places, place));
  // Without a name the place keeps the one it has, which is how fill_fixed uses it.
  if (!obj_name.empty()) now_filled.obj_name = obj_name;
  return now_filled;
}

void LevelFilling::fill_fixed(ObjDataList& pool) {
  for (std::size_t i = 0; i < places.size();) {
    if (places[i].obj_name.empty()) {
      ++i;
    } else {
      // i isn't advanced, because taking the place out puts another at this position. The object
      // leaves the pool so that it isn't drawn a second time.
      erase_obj(pool, fill(i).obj_name);
    }
  }
}

const Place* LevelFilling::place_random_obj(ObjDataList& objs) {
  while (!objs.empty() && !places.empty()) {
    // The drawn object leaves the list even if it fits nowhere, so the loop ends at the latest
    // when the objects run out.
    const auto obj = take_out(objs, random_index(objs.size()));
    const std::vector<std::size_t> fitting = free_places_for({obj});
    if (!fitting.empty()) return &fill(fitting[random_index(fitting.size())], obj->name);
  }
  return nullptr;
}

void LevelFilling::fill_up(ObjDataList& objs, float percentage) {
  while (!is_full(percentage) && place_random_obj(objs)) {
  }
}

bool LevelFilling::is_full(float percentage) const {
  // The test for no places left comes first and also avoids dividing by zero in a level without
  // any. Fixed places count as filled: of 10 places at 50%, the filling stops at 5.
  return places.empty() ||
         static_cast<float>(filled.size()) / static_cast<float>(num_places_) >= percentage * 0.01f;
}

ObjDataList objs_pool(const ObjsDataManager& objs_data) {
  return objs_data.objs_with_keys({}, {.only_randomable = true, .without_items = true});
}

void erase_obj(ObjDataList& objs, const std::string& name) {
  std::erase_if(objs, [&](const auto& obj) { return obj->name == name; });
}

std::shared_ptr<const PresentationData> data_of_final_presentation(const ObjsDataManager& objs_data,
                                                                   const std::string& obj_name) {
  const ProfileTimeMeasure measure("data_of_final_presentation");
  auto presentation = objs_data.presentation_data(objs_data.presentation_name(obj_name));
  if (!presentation) expectation_failed("objs_data_manager.presentation_exists(presentation_name)");
  return presentation;
}

std::vector<std::shared_ptr<const PresentationData>> lasting_presentations(const ObjsDataManager& objs_data,
                                                                           const std::string& obj_name) {
  std::vector presentations = {data_of_final_presentation(objs_data, obj_name)};
  const auto obj = objs_data.obj_data(obj_name);
  if (obj && obj->kind() == ObjKind::animated_obj) {
    for (const std::string& name : obj->presentation_names()) {
      presentations.push_back(objs_data.presentation_data(name));
    }
  }
  // One missing presentation empties the list, so callers get either all of them or none.
  if (std::ranges::count(presentations, nullptr) > 0) presentations.clear();
  return presentations;
}

bool is_only_found(const ObjsDataManager& objs_data, const std::string& obj_name) {
  const auto obj = objs_data.obj_data(obj_name);
  const auto presentation = data_of_final_presentation(objs_data, obj_name);
  return obj && can_be_asked_for(*obj) && presentation && presentation->takeable;
}

// In single precision, in which 100% of any number is the whole number.
int percent_of(std::size_t count, float percentage) {
  const auto whole = static_cast<float>(count);
  // Fractions are cut off: 50% of 7 is 3. The clamp keeps percentages below 0 or above 100 within
  // the count.
  return static_cast<int>(std::clamp(whole * percentage * 0.01f, 0.0f, whole));
}

std::vector<ObjPlacement> place_share(const std::vector<Place>& filled, float not_everpresent_percentage,
                                      const std::function<bool(std::size_t)>& is_needed) {
  std::vector<ObjPlacement> placements;
  std::vector<std::size_t> spare;
  std::size_t num_not_everpresent = 0;
  for (std::size_t i = 0; i < filled.size(); ++i) {
    if (!filled[i].everpresent) ++num_not_everpresent;
    if (filled[i].everpresent || is_needed(i)) {
      placements.emplace_back(filled[i].obj_name, filled[i], 0);
    } else {
      spare.push_back(i);
    }
  }
  const int num_needed = static_cast<int>(num_not_everpresent - spare.size());
  // Needed places count towards the share. With 6 places that aren't everpresent, 2 of them
  // needed, 50% gives 3, so 1 of the 4 spare ones is drawn.
  const int num_drawn = percent_of(num_not_everpresent, not_everpresent_percentage) - num_needed;
  for (const std::size_t i : choose_random(std::move(spare), num_drawn)) {
    placements.emplace_back(filled[i].obj_name, filled[i], 0);
  }
  return placements;
}

}  // namespace zarno::game::logic
