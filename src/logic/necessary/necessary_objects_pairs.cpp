/*
 * Makes levels in which the player looks for pairs of things that look alike. `couples_of` finds
 * out which objects go together; `PairsMaker` draws a couple that has room, moves two places from
 * `places` to `filled` and adds a title to the tasks list. Where pairs are named, the drawn titles
 * come first, and other objects make up the number. Only then do the remaining fixed objects and
 * random ones fill the level up. The check generates the level several times and wants the full
 * number of pairs each time.
 */
#include "logic/necessary/necessary_objects_pairs.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "lib/log.h"
#include "lib/profiler.h"
#include "logic/necessary/level_filling.h"
#include "logic/random_draw.h"

namespace zarno::game::logic {
namespace {

// Two objects that look alike. One without its like is a couple with itself: it can come twice.
struct Couple {
  // Only references: the objects have to live as long as the couple is in use.
  const ObjData& a;
  const ObjData& b;
};

std::vector<Couple> couples_of(const ObjsDataManager& objs_data, const ObjDataList& objs,
                               const TasksListPairs& tasks_list) {
  const ProfileTimeMeasure measure("creating objs_for_pairs");
  std::vector<std::pair<const ObjData*, std::shared_ptr<const PresentationData>>> things;
  for (const auto& obj : objs) {
    const auto presentations = lasting_presentations(objs_data, obj->name);
    // Each picture that the object may come to must be like its first, or a click could break up
    // the pair.
    const auto is_always_the_same = [&](const auto& presentation) {
      return can_be_in_pair(*obj, *presentation) && tasks_list.is_pair(*presentations.front(), *presentation);
    };
    if (!presentations.empty() && std::ranges::all_of(presentations, is_always_the_same)) {
      things.emplace_back(obj.get(), presentations.front());
    }
  }
  std::vector<Couple> couples;
  // Each thing is only compared with later ones, so no couple comes in both orders. If x and y are
  // alike and z is alone, the couples are (x, y), (y, y) and (z, z).
  for (auto a = things.begin(); a != things.end(); ++a) {
    const std::size_t num_before = couples.size();
    for (auto b = a + 1; b != things.end(); ++b) {
      if (tasks_list.is_pair(*a->second, *b->second)) couples.push_back({*a->first, *b->first});
    }
    if (couples.size() == num_before) couples.push_back({*a->first, *a->first});
  }
  return couples;
}

// One level's pairs in the making.
class PairsMaker {
 public:
  PairsMaker(const ObjsDataManager& objs_data, LevelFilling& filling, TasksListPairs& tasks_list)
      : objs_data_(objs_data), filling_(filling), tasks_list_(tasks_list) {}

  // A pair of these objects, if possible one that stands in the level already. Its title; nothing when there
  // is no room for any.
  std::optional<std::string> add_pair(const ObjDataList& objs) {
    const std::vector<Couple> couples = couples_of(objs_data_, objs, tasks_list_);
    const ProfileTimeMeasure measure("NecessaryObjectsPairs::add_pair(objs_for_pairs)");
    // The first pass accepts only places that have an object of their own, the second free ones
    // too. `place` relies on `with_free_places_` still being as it was when the couple was found
    // possible.
    for (const bool with_free_places : {false, true}) {
      with_free_places_ = with_free_places;
      std::vector<const Couple*> possible;
      for (const Couple& couple : couples) {
        // Two places are enough to know that there is room, so the search stops there.
        if (places_for(couple, 2).size() == 2) possible.push_back(&couple);
      }
      if (!possible.empty()) return place(*possible[random_index(possible.size())]);
    }
    return std::nullopt;
  }

 private:
  bool can_stand(const ObjData& obj, const Place& place) const {
    // A fixed object counts even if chance couldn't bring it; the conditions below are for free
    // places.
    if (!place.obj_name.empty()) return place.obj_name == obj.name;
    return with_free_places_ && obj.randomable && can_be_asked_for(obj) && filling_.fits(obj, place);
  }

  std::vector<std::size_t> places_for(const Couple& couple, std::size_t most) const {
    std::vector<std::size_t> places;
    for (std::size_t i = 0; i < filling_.places.size() && places.size() < most; ++i) {
      const Place& place = filling_.places[i];
      if (can_stand(couple.a, place) || can_stand(couple.b, place)) places.push_back(i);
    }
    return places;
  }

  // Needs a couple with at least two places, which `add_pair` has made sure of.
  std::string place(const Couple& couple) {
    const std::vector<std::size_t> places = places_for(couple, filling_.places.size());
    const auto is_fixed = [&](std::size_t place) { return !filling_.places[place].obj_name.empty(); };
    const auto fixed = std::ranges::find_if(places, is_fixed);
    // Beside free places there is at most one, and it must be used.
    const bool uses_fixed = with_free_places_ && fixed != places.end();
    // Two fixed ones would have made a pair in the first pass already. One left unused would come
    // into the level later through `fill_fixed`, as a third of its like. `first` and `second`
    // count in `places`, not in `filling_.places`.
    const std::size_t first =
        uses_fixed ? static_cast<std::size_t>(fixed - places.begin()) : random_index(places.size());
    // Draws from one place fewer and steps over `first`, so the two always differ. With 4 places
    // and `first` 1, the draws 0, 1 and 2 become 0, 2 and 3.
    std::size_t second = random_index(places.size() - 1);
    if (second >= first) ++second;

    for (const std::size_t place : {places[first], places[second]}) {
      // Never stays empty, since `places_for` only took places where one of the two can stand.
      // Where both can, chance decides, so the pair may be the same object twice.
      std::vector<const ObjData*> fitting;
      for (const ObjData* const obj : {&couple.a, &couple.b}) {
        if (can_stand(*obj, filling_.places[place])) fitting.push_back(obj);
      }
      const ObjData& obj = *fitting[random_index(fitting.size())];
      filling_.filled.push_back(filling_.places[place]);
      filling_.filled.back().obj_name = obj.name;
    }
    // `places` ascends, so the greater number goes first: the last place moves into the gap and
    // could otherwise be the other one of the pair.
    take_out(filling_.places, places[std::max(first, second)]);
    take_out(filling_.places, places[std::min(first, second)]);
    const std::string title_key = objs_data_.title_key(couple.a.name);
    tasks_list_.add_title(title_key);
    return title_key;
  }

  const ObjsDataManager& objs_data_;
  LevelFilling& filling_;
  TasksListPairs& tasks_list_;
  bool with_free_places_ = false;
};

}  // namespace

GeneratedObjs NecessaryObjectsPairs::generate_objs(const ObjsDataManager& objs_data,
                                                   std::vector<Place> places, float random_filling_percentage,
                                                   float not_everpresent_percentage) const {
  const ProfileTimeMeasure measure("NecessaryObjectsPairs::generate_objs");
  const std::vector<std::string> asked = choose_random(labels_, num_);
  const auto tasks_list = std::make_shared<TasksListPairs>(mode_);
  tasks_list->set_output_group(output_group_);
  LevelFilling filling(objs_data, std::move(places));
  PairsMaker maker(objs_data, filling, *tasks_list);
  // Serves for the pairs first and then as the pool for filling up. Titles erased from it can't
  // come in again by chance.
  ObjDataList objs = objs_data.objs_with_keys({}, {.without_items = true});
  // Where pairs are named, each name is asked for once.
  const auto erase_title = [&](const std::string& title_key) {
    if (mode_ != PairsTaskMode::titles) return;
    std::erase_if(objs, [&](const auto& obj) { return label_of(objs_data, obj->name) == title_key; });
  };

  if (mode_ == PairsTaskMode::titles) {
    for (const std::string& title_key : asked) {
      const ProfileTimeMeasure adding("NecessaryObjectsPairs::add_pair(title)");
      if (maker.add_pair(objs_data.objs_with_title_key(title_key, {.without_items = true}))) {
        erase_title(title_key);
      } else {
        expectation_failed(("Could not add pair with title_key = " + title_key).c_str());
      }
    }
  }
  const auto num_pairs = [&] { return static_cast<int>(tasks_list->titles().size()); };
  // Makes up for titles that found no room, or makes all pairs where they aren't named. With
  // `num_` 5 and 3 titles placed, 2 rounds are left. Each round adds a title or ends the loop.
  while (num_pairs() < num_) {
    const ProfileTimeMeasure adding("NecessaryObjectsPairs::add_pair(objs)");
    // A copy, because filling up may still use the objects that can't be asked for.
    ObjDataList unlisted = objs;
    std::erase_if(unlisted, [](const auto& obj) { return !can_be_asked_for(*obj); });
    const auto title_key = maker.add_pair(unlisted);
    if (!title_key) break;
    erase_title(*title_key);
  }
  if (num_pairs() != num_) {
    expectation_failed(
        ("There are places for " + std::to_string(num_pairs()) + " of " + std::to_string(num_) + " pairs.")
            .c_str());
  }

  filling.fill_fixed(objs);
  // Has to come after the pairs: two fixed objects can be one even if chance may not place them.
  std::erase_if(objs, [](const auto& obj) { return !obj->randomable; });
  filling.fill_up(objs, random_filling_percentage);

  // One for each filled place, null included, so that the numbers `place_share` asks by fit here
  // too.
  std::vector<std::shared_ptr<const PresentationData>> presentations;
  for (const Place& place : filling.filled) {
    presentations.push_back(data_of_final_presentation(objs_data, place.obj_name));
  }
  // Compares the addresses of the elements, not the pictures: two places with the same object may
  // share one picture and are still partners. Only the place itself is left out.
  const auto has_pair_partner = [&](std::size_t i) {
    return presentations[i] && std::ranges::any_of(presentations, [&](const auto& other) {
             return &other != &presentations[i] && other && tasks_list->is_pair(*presentations[i], *other);
           });
  };
  return {place_share(filling.filled, not_everpresent_percentage, has_pair_partner), tasks_list};
}

bool NecessaryObjectsPairs::check_marking(const ObjsDataManager& objs_data, const std::vector<Place>& places,
                                          float /*random_filling_percentage*/) const {
  const ProfileTimeMeasure measure("NecessaryObjectsPairs::check_marking");
  const auto makes_pairs = [&](const std::string& title_key) {
    return !couples_of(objs_data, objs_data.objs_with_title_key(title_key), TasksListPairs(mode_)).empty();
  };
  if (mode_ == PairsTaskMode::titles && !std::ranges::all_of(labels_, makes_pairs)) return false;
  // The draws differ from trial to trial, so ten full results make a lack of room unlikely but
  // don't rule it out. The percentages don't matter here, as they are only used once the pairs are
  // made.
  for (int trial = 0; trial < 10; ++trial) {
    const GeneratedObjs generated = generate_objs(objs_data, places, 0, 1);
    const auto& tasks_list = static_cast<const TasksListPairs&>(*generated.tasks_list);
    if (static_cast<int>(tasks_list.titles().size()) != num_) return false;
  }
  return true;
}

void NecessaryObjectsPairs::set_score_group(const std::vector<Place*>& places, const std::string& title_key,
                                            int score_group) const {
  // A single place still gets its score group before the lack of a partner is reported.
  for (Place* const place : places) place->score_group = score_group;
  if (places.size() < 2) {
    expectation_failed(("Fewer than 2 things stand in the level with the title " + title_key).c_str());
  }
}

void NecessaryObjectsPairs::save(io::OStream& out) const {
  save_with_kind(out, static_cast<std::int32_t>(mode_));
}

// Only 0 and 1 pass as modes; the number is checked before the cast.
void NecessaryObjectsPairs::load(io::IStream& in) {
  mode_ = static_cast<PairsTaskMode>(load_with_kind(in, 2));
}

}  // namespace zarno::game::logic
