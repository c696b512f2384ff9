/*
 * Chooses the objects that a level asks for one by one and places them. `generate_objs` serves the
 * listed labels first, preferring an object that already stands in the level, then draws others
 * until `num_` tasks exist, fills up the rest and finally drops some objects that nobody asks for.
 * `check_marking` answers beforehand whether the marked places suffice for such a choice, with the
 * same label helpers and with the listed labels again ahead of the others. What a label is comes
 * from `label_`, so both work for whichever kind the base was given.
 */
#include "logic/necessary/necessary_objects_singles.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <set>
#include <utility>

#include "lib/log.h"
#include "logic/necessary/level_filling.h"
#include "logic/necessary/places_matcher.h"
#include "logic/random_draw.h"
#include "logic/tasks/tasks_list_labels.h"

namespace zarno::game::logic {

GeneratedObjs NecessaryObjectsSingles::generate_objs(const ObjsDataManager& objs_data,
                                                     std::vector<Place> places,
                                                     float random_filling_percentage,
                                                     float not_everpresent_percentage) const {
  const std::shared_ptr<TasksListLabels> tasks_list = create_tasks_list();
  tasks_list->set_output_group(output_group_);
  LevelFilling filling(objs_data, std::move(places));
  ObjDataList pool = objs_pool(objs_data);
  std::string label;
  // Captures `label` by reference, so each assignment to `label` below changes what this matches.
  const auto has_label = [&](const auto& obj) { return label_of(objs_data, obj->name) == label; };

  for (std::string& asked : choose_random(labels_, num_)) {
    label = std::move(asked);
    const Place* const place = place_labelled(objs_data, label, filling);
    if (!place) continue;
    tasks_list->add_task(label, *place);
    // Without this a later draw could ask for the same label again, or the filling could put a
    // second object with it into the level.
    std::erase_if(pool, has_label);
  }
  filling.fill_fixed(pool);
  // What has no name can't be asked for either.
  const auto is_filler = [&](const auto& obj) {
    return !can_be_asked_for(*obj) || label_of(objs_data, obj->name).empty();
  };
  // Fillers are set aside while tasks are drawn, so that no draw below can turn one of them into a
  // task. They return to the pool before the last filling.
  ObjDataList fillers;
  std::ranges::copy_if(pool, std::back_inserter(fillers), is_filler);
  std::erase_if(pool, is_filler);
  // Makes up for listed labels that found no place as well as for those never listed: with `num_`
  // 5 and two labels placed, three more are drawn. When nothing can be placed any more, the level
  // gets fewer tasks.
  while (tasks_list->size() < num_) {
    const Place* const place = filling.place_random_obj(pool);
    if (!place) break;
    label = label_of(objs_data, place->obj_name);
    tasks_list->add_task(label, *place);
    // Runs backwards, so that taking out an object doesn't disturb the lower indices that are
    // still to be visited.
    for (std::size_t i = pool.size(); i-- > 0;) {
      if (has_label(pool[i])) take_out(pool, i);
    }
  }
  pool.insert(pool.end(), fillers.begin(), fillers.end());
  filling.fill_up(pool, random_filling_percentage);
  return {trim_not_everpresent(objs_data, std::move(filling.filled), *tasks_list, not_everpresent_percentage),
          tasks_list};
}

// A matching label isn't enough: an object without data, one marked as an item and one that holds
// others are turned down.
bool NecessaryObjectsSingles::stands_there(const ObjsDataManager& objs_data, const Place& place,
                                           const std::string& label) const {
  const auto obj = objs_data.obj_data(place.obj_name);
  return obj && !obj->item && !obj->holds_objs() && label_of(objs_data, place.obj_name) == label;
}

ObjDataList NecessaryObjectsSingles::objs_for(const ObjsDataManager& objs_data,
                                              const std::string& label) const {
  // The lookup is a member function pointer in `label_`. What it returns is still narrowed to
  // objects that can be asked for and whose own label is exactly this one.
  ObjDataList objs = (objs_data.*label_.objs)(label, {});
  std::erase_if(objs, [&](const auto& obj) {
    return !can_be_asked_for(*obj) || label_of(objs_data, obj->name) != label;
  });
  return objs;
}

// Where an object with the label stands, or one that can be put somewhere; null for none.
const Place* NecessaryObjectsSingles::place_labelled(const ObjsDataManager& objs_data,
                                                     const std::string& label, LevelFilling& filling) const {
  // An object that stands there already wins over putting a new one, so a free place is used up
  // only when there is no such object.
  const auto fixed = std::ranges::find_if(
      filling.places, [&](const Place& place) { return stands_there(objs_data, place, label); });
  if (fixed != filling.places.end()) {
    return &filling.fill(static_cast<std::size_t>(fixed - filling.places.begin()));
  }

  const ObjDataList objs = objs_for(objs_data, label);
  const std::vector<std::size_t> free_places = filling.free_places_for(objs);
  if (free_places.empty()) return nullptr;
  // The place is drawn first and only then one of the objects that fit it. This relies on
  // `free_places_for` naming just places that at least one of `objs` fits, since `fitting` must
  // not be empty for the draw below.
  const std::size_t place = free_places[random_index(free_places.size())];
  ObjDataList fitting;
  std::ranges::copy_if(objs, std::back_inserter(fitting),
                       [&](const auto& obj) { return filling.fits(*obj, filling.places[place]); });
  return &filling.fill(place, fitting[random_index(fitting.size())]->name);
}

// What can be taken but isn't asked for may stay away. Here the places' own word on that doesn't count.
std::vector<ObjPlacement> NecessaryObjectsSingles::trim_not_everpresent(const ObjsDataManager& objs_data,
                                                                        std::vector<Place> filled,
                                                                        const TasksListLabels& tasks_list,
                                                                        float percentage) const {
  std::vector<std::size_t> spare;
  std::size_t num_not_everpresent = 0;
  for (std::size_t i = 0; i < filled.size(); ++i) {
    if (!is_only_found(objs_data, filled[i].obj_name)) continue;
    // Counts the asked ones too, as the percentage refers to both, though only the others land in
    // `spare`. With 10 such objects, 4 of them asked for, and a percentage of 70, 30 percent of 10
    // makes 3 to drop out of the 6 spare ones.
    ++num_not_everpresent;
    if (!tasks_list.contains(label_of(objs_data, filled[i].obj_name))) spare.push_back(i);
  }
  auto dropped = choose_random(std::move(spare), percent_of(num_not_everpresent, 100 - percentage));
  // Highest index first, so that a removal can't shift the indices still waiting: 7 goes before 2.
  std::ranges::sort(dropped, std::greater());
  for (const std::size_t i : dropped) take_out(filled, i);

  std::vector<ObjPlacement> placements;
  for (const Place& place : filled) placements.emplace_back(place.obj_name, place, 0);
  return placements;
}

bool NecessaryObjectsSingles::check_marking(const ObjsDataManager& objs_data,
                                            const std::vector<Place>& places,
                                            float /*random_filling_percentage*/) const {
  // With `num_` 6 and four listed labels, two others must be found. More listed labels than tasks
  // can't work.
  const int num_others = num_ - static_cast<int>(labels_.size());
  if (num_others < 0) return false;
  std::vector<std::string> to_place = labels_;
  ObjDataList pool = objs_pool(objs_data);
  for (const Place& place : places) {
    if (place.obj_name.empty()) continue;
    // What stands in the level already is no candidate for a free place.
    erase_obj(pool, place.obj_name);
    const auto asked = std::ranges::find_if(
        to_place, [&](const std::string& label) { return stands_there(objs_data, place, label); });
    // One place settles one entry at most, and a settled label needs no free place below.
    if (asked != to_place.end()) to_place.erase(asked);
  }
  // A set, because labels count and not objects: three objects that share two labels can serve two
  // tasks only.
  std::set<std::string> other_labels;
  // The predicate also gathers the labels of the objects that stay, which saves a second pass over
  // the pool.
  std::erase_if(pool, [&](const auto& obj) {
    const std::string label = label_of(objs_data, obj->name);
    if (!can_be_asked_for(*obj) || label.empty() || std::ranges::find(labels_, label) != labels_.end()) {
      return true;
    }
    other_labels.insert(label);
    return false;
  });
  // Each is asked for once.
  if (static_cast<int>(other_labels.size()) < num_others) return false;

  LevelFilling filling(objs_data, places);
  // The count equals the number of labels, so each listed label left over has to get a place,
  // whichever of its objects is used.
  PlacesChoice listed{.places_of = {}, .count = to_place.size()};
  for (const std::string& label : to_place) {
    listed.places_of.push_back(filling.free_places_for(objs_for(objs_data, label)));
  }
  const PlacesChoice others{filling.free_places_for_each(pool), static_cast<std::size_t>(num_others)};
  // The order matters: candidates are tested against rivals from their own and from earlier
  // choices only. With two listed labels and one other to place, the other has two rivals, so
  // fitting three places is enough for it.
  return check_places_assignment({listed, others});
}

void NecessaryObjectsSingles::set_score_group(const std::vector<Place*>& places, const std::string& label,
                                              int score_group) const {
  if (places.empty()) {
    expectation_failed(("Could not find place with " + std::string(label_.log_name) + " = " + label).c_str());
  } else {
    // Only the first place gets the group; further places with the same label keep theirs.
    places.front()->score_group = score_group;
  }
}

}  // namespace zarno::game::logic
