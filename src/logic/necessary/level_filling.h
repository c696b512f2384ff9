#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "logic/objs_data/objs_data_manager.h"
#include "logic/places/obj_placement.h"
#include "logic/places/place.h"

namespace zarno::game::logic {

using ObjDataList = ObjsDataManager::ObjDataList;

// The places of a level while they are given their objects.
//
// Each draw goes by the order of the places and objects that are left, and what is taken out of them is
// replaced by the last one. With the same seed a level is only the same while that stays so.
class LevelFilling {
 public:
  LevelFilling(const ObjsDataManager& objs_data, std::vector<Place> places);

  // Still to be filled. Some are free, the others have an object of their own. Here `index` counts them.
  std::vector<Place> places;
  // Each with the name of its object.
  std::vector<Place> filled;

  // Whether the place is free and the object has the keys that it asks for.
  bool fits(const ObjData& obj, const Place& place);
  // Where one of the objects fits; by the numbers in `places`.
  std::vector<std::size_t> free_places_for(const ObjDataList& objs);
  std::vector<std::vector<std::size_t>> free_places_for_each(const ObjDataList& objs);

  // The place gets the object; an empty name leaves it its own.
  const Place& fill(std::size_t place, const std::string& obj_name = {});
  // Every place that has an object of its own. These objects leave the pool.
  void fill_fixed(ObjDataList& pool);
  // Puts one of the objects somewhere. It leaves the list, and so do those drawn in vain. Null when none is
  // left that has a place.
  const Place* place_random_obj(ObjDataList& objs);
  // Goes on with that until so many of all places are filled.
  void fill_up(ObjDataList& objs, float percentage);
  bool is_full(float percentage) const;

 private:
  const ObjsDataManager& objs_data_;
  std::size_t num_places_;
  std::vector<KeysHolder> keys_;      // all that places ask for; many ask for the same
  std::vector<std::size_t> keys_of_;  // by the places' `index`
  std::unordered_map<const ObjData*, std::vector<bool>> fitting_keys_;
};

// What may be put into a level by chance.
ObjDataList objs_pool(const ObjsDataManager& objs_data);
void erase_obj(ObjDataList& objs, const std::string& name);
// The picture that stands for the object as a whole; null, and logged, when the catalogue lacks it.
std::shared_ptr<const PresentationData> data_of_final_presentation(const ObjsDataManager& objs_data,
                                                                   const std::string& obj_name);
// What the player may see when he is asked for the object. Any click can change an animated one, long before
// that; others come to their last picture and keep it. None when the catalogue lacks one.
std::vector<std::shared_ptr<const PresentationData>> lasting_presentations(const ObjsDataManager& objs_data,
                                                                           const std::string& obj_name);

// Whether a level may ask for the object though its designer hasn't put it there. Items can go at any time,
// and a thing that is put together may lack its parts.
inline bool can_be_asked_for(const ObjData& obj) {
  return !obj.item && !obj.holds_objs() && obj.kind() != ObjKind::compound_obj;
}

// Whether the object is only there to be found. The player may need any other, such as a key or the chest
// that it lies in.
bool is_only_found(const ObjsDataManager& objs_data, const std::string& obj_name);

int percent_of(std::size_t count, float percentage);

// Not every play fills the places that aren't everpresent: so many of them are drawn. Those with an object
// that is needed always stay. `is_needed` is asked by the place's number.
std::vector<ObjPlacement> place_share(const std::vector<Place>& filled, float not_everpresent_percentage,
                                      const std::function<bool(std::size_t)>& is_needed);

}  // namespace zarno::game::logic
