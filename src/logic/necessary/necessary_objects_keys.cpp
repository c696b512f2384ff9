/*
 * Makes levels that ask for groups of objects with common keys. For each group in turn, matching
 * objects that places have of their own are used first, then `place_group` puts random ones into
 * free places. All groups draw on the same `LevelFilling`, so an earlier one leaves fewer places
 * to the next. Once the groups are done, the other fixed objects and the rest of the pool fill the
 * level up. The check describes the same turns as choices of places and asks whether they can all
 * be met together.
 */
#include "logic/necessary/necessary_objects_keys.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/xml/xml_document.h"
#include "logic/necessary/level_filling.h"
#include "logic/necessary/places_matcher.h"
#include "logic/random_draw.h"
#include "logic/tasks/tasks_list_groups.h"

namespace zarno::game::logic {
namespace {

using GroupSpec = NecessaryObjectsKeys::GroupSpec;

// May be empty, which only matters when a group has too few fixed objects.
ObjDataList objs_for(const ObjsDataManager& objs_data, const GroupSpec& group) {
  ObjDataList objs = objs_data.objs_with_keys(group.keys, {.only_randomable = true});
  std::erase_if(objs, [](const auto& obj) { return !can_be_asked_for(*obj); });
  return objs;
}

// Everything gets its turn before anything comes a second time. `fresh` are those of the objects that don't
// stand in the level yet.
void place_group(const GroupSpec& group, int num, const ObjDataList& objs, ObjDataList fresh,
                 LevelFilling& filling, TasksListGroups& tasks_list) {
  // Places only become fewer while a group is placed, so an object without one now won't get one
  // later and can be dropped at once.
  const auto has_no_place = [&](const auto& obj) { return filling.free_places_for({obj}).empty(); };
  ObjDataList placeable = objs;
  std::erase_if(placeable, has_no_place);
  std::erase_if(fresh, has_no_place);

  // Numbers in `filling.places`. They hold through the loop because used places are only taken out
  // after it.
  std::vector<std::size_t> free_places;
  for (std::size_t i = 0; i < filling.places.size(); ++i) {
    if (filling.places[i].obj_name.empty()) free_places.push_back(i);
  }
  std::vector<std::size_t> used;
  while (num > 0 && !placeable.empty() && !free_places.empty()) {
    // A new turn. With a and b fresh, c already in the level and 4 to place, a and b come first,
    // then two of a, b and c, as long as each finds a place.
    if (fresh.empty()) fresh = placeable;
    const auto obj = take_out(fresh, random_index(fresh.size()));
    std::vector<std::size_t> fitting;
    std::ranges::copy_if(free_places, std::back_inserter(fitting),
                         [&](std::size_t place) { return filling.fits(*obj, filling.places[place]); });
    if (fitting.empty()) {
      // Others took its last place, so it is left out of later turns too. `num` stays as it is,
      // and another object is tried.
      std::erase(placeable, obj);
      continue;
    }
    const std::size_t place = fitting[random_index(fitting.size())];
    std::erase(free_places, place);
    used.push_back(place);
    filling.filled.push_back(filling.places[place]);
    filling.filled.back().obj_name = obj->name;
    tasks_list.add_group(group.title_key, group.keys);
    --num;
  }
  // From the highest down, since the last place moves into each gap. With 5 places of which 1 and
  // 4 are used, taking out 1 first would move place 4 to 1 and leave 4 out of range.
  std::ranges::sort(used, std::greater());
  for (const std::size_t place : used) take_out(filling.places, place);
}

// What `place_group` does, for the check. `num` objects are missing.
void add_choices(std::vector<PlacesChoice>& choices, std::size_t num, const ObjDataList& objs,
                 const ObjDataList& fresh, LevelFilling& filling) {
  const auto places_of_all = filling.free_places_for_each(objs);
  auto turn = fresh.empty() ? places_of_all : filling.free_places_for_each(fresh);
  // In a full turn each object needs a place, so each becomes a choice of its own. With 2 fresh
  // objects, 3 in all and 7 missing, a turn of 2 leaves 5, a turn of 3 leaves 2, and the last
  // choice is any 2 of the 3.
  for (; turn.size() <= num; turn = places_of_all) {
    for (const auto& places : turn) choices.push_back({.places_of = {places}});
    num -= turn.size();
  }
  choices.push_back({std::move(turn), num});
}

}  // namespace

GeneratedObjs NecessaryObjectsKeys::generate_objs(const ObjsDataManager& objs_data, std::vector<Place> places,
                                                  float random_filling_percentage,
                                                  float not_everpresent_percentage) const {
  const auto tasks_list = std::make_shared<TasksListGroups>();
  tasks_list->set_output_group(output_group_);
  LevelFilling filling(objs_data, std::move(places));
  ObjDataList pool = objs_pool(objs_data);
  const auto is_in_group = [&](const Place& place, const KeysHolder& keys) {
    const auto obj = objs_data.obj_data(place.obj_name);
    return obj && belongs_to_group(objs_data, *obj, keys);
  };

  for (const GroupSpec& group : groups_) {
    const ObjDataList objs = objs_for(objs_data, group);
    ObjDataList fresh = objs;
    int num = group.num;
    // `fill` takes the place out and the last one moves to its number, so `i` only goes on when
    // nothing was taken.
    for (std::size_t i = 0; num > 0 && i < filling.places.size();) {
      if (!is_in_group(filling.places[i], group.keys)) {
        ++i;
        continue;
      }
      const std::string& obj_name = filling.fill(i).obj_name;
      tasks_list->add_group(group.title_key, group.keys);
      erase_obj(pool, obj_name);
      erase_obj(fresh, obj_name);
      --num;
    }
    place_group(group, num, objs, std::move(fresh), filling, *tasks_list);
    // Otherwise filling up could bring more objects of the group than its tasks ask for.
    std::erase_if(pool, [&](const auto& obj) { return obj->contain_keys(objs_data, group.keys); });
  }
  // Has to wait for the groups, which look for fixed objects in `filling.places`; this moves out
  // all that are left.
  filling.fill_fixed(pool);
  filling.fill_up(pool, random_filling_percentage);

  // Goes by the keys and not by what was placed for a group, so a surplus fixed object that would
  // also do for a task counts as needed.
  const auto is_asked_for = [&](std::size_t i) {
    for (int group = 0; group < tasks_list->size(); ++group) {
      if (is_in_group(filling.filled[i], tasks_list->group_at(group).keys)) return true;
    }
    return false;
  };
  return {place_share(filling.filled, not_everpresent_percentage, is_asked_for), tasks_list};
}

// One object for each group is enough, whatever its number, since `place_group` can use the same
// one again.
bool NecessaryObjectsKeys::check_objs_data(const ObjsDataManager& objs_data) const {
  for (const GroupSpec& group : groups_) {
    if (!objs_data.objs_with_keys(group.keys, {.without_items = true}).empty()) continue;
    log_info("No object, other than items, has all keys of the group " + group.title_key + ":");
    group.keys.dump();
    return false;
  }
  return true;
}

bool NecessaryObjectsKeys::check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                                         float /*random_filling_percentage*/) const {
  LevelFilling filling(objs_data, places);
  std::vector<std::string> fixed;
  for (const Place& place : places) {
    if (!place.obj_name.empty()) fixed.push_back(place.obj_name);
  }
  std::vector<PlacesChoice> choices;
  for (const GroupSpec& group : groups_) {
    const ObjDataList objs = objs_for(objs_data, group);
    ObjDataList fresh = objs;
    for (const std::string& name : fixed) erase_obj(fresh, name);
    const auto is_in_group = [&](const std::string& name) {
      const auto obj = objs_data.obj_data(name);
      return obj && belongs_to_group(objs_data, *obj, group.keys);
    };
    // Counted names are erased, so that no later group counts them again. A group of 5 with 2
    // fixed objects misses 3; one with 6 gets -1 and needs nothing.
    const int num = group.num - static_cast<int>(std::erase_if(fixed, is_in_group));
    if (num <= 0) continue;
    const std::size_t num_missing = static_cast<std::size_t>(num);
    // Without objects `add_choices` would take empty turns without end, so this has to come first.
    if (objs.empty() || num_missing > places.size()) return false;
    add_choices(choices, num_missing, objs, fresh, filling);
  }
  return check_places_assignment(choices);
}

// Replaces the groups read before. Elements other than "group", or without a title key or number,
// are skipped. Keys are read up to the first gap: with "key0" and "key2" only "key0" counts.
void NecessaryObjectsKeys::load_xml(const vantel::xml::Document& document, const std::string& path) {
  NecessaryObjects::load_xml(document, path);
  groups_.clear();
  const auto* const node = document.find_node(path);
  if (!node) return;
  for (const auto& child : node->children()) {
    const auto* const title_key = child.find_attribute("title_key");
    const auto* const num = child.find_attribute("num");
    if (child.name() != "group" || !title_key || !num) continue;
    GroupSpec& group = groups_.emplace_back();
    group.title_key = title_key->value;
    group.num = num->as_int();
    for (int i = 0; const auto* const key = child.find_attribute("key" + std::to_string(i)); ++i) {
      group.keys.add(std::string(key->value));
    }
  }
}

void NecessaryObjectsKeys::GroupSpec::save(io::OStream& out) const {
  out.write_u8(0) << title_key << num << keys;
}

void NecessaryObjectsKeys::GroupSpec::load(io::IStream& in) {
  in.read_u8();
  in >> title_key >> num >> keys;
}

// `load` reads the parts in this order, so both must change together.
void NecessaryObjectsKeys::save(io::OStream& out) const {
  NecessaryObjects::save(out);
  out.write_u8(0) << groups_;
}

void NecessaryObjectsKeys::load(io::IStream& in) {
  NecessaryObjects::load(in);
  in.read_u8();
  in >> groups_;
}

}  // namespace zarno::game::logic
