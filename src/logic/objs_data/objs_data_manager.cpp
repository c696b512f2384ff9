/*
 * Looks up catalogue entries by name and gathers lists of objects that pass a test. The list
 * methods share one walk over the objects, which applies the filter first, and differ just in the
 * test they hand to it. Titles are found in two steps, from the object to its picture's name and
 * from there to the picture's title key. A plain lookup answers null for an unknown name, whereas
 * title_key and presentation_name also report an unknown object.
 */
#include "logic/objs_data/objs_data_manager.h"

#include <string_view>

#include "lib/log.h"

namespace zarno::game::logic {
namespace {

template <class Data>
std::shared_ptr<const Data> find(const std::map<std::string, std::shared_ptr<Data>>& entries,
                                 const std::string& name) {
  const auto found = entries.find(name);
  // The caller shares the entry instead of getting a copy, so it sees later changes made in place.
  return found == entries.end() ? nullptr : found->second;
}

template <class Test>
ObjsDataManager::ObjDataList objs_that(const ObjsDataManager& manager, ObjFilter filter, Test fits) {
  ObjsDataManager::ObjDataList list;
  for (const auto& [name, obj] : manager.objs) {
    // Both flags can only narrow the list: an item that isn't randomable passes the default filter
    // but fails either flag. Entries are used unchecked, so the map must hold no null.
    const bool is_wanted =
        (obj->randomable || !filter.only_randomable) && !(obj->item && filter.without_items);
    if (is_wanted && fits(*obj)) list.push_back(obj);
  }
  return list;
}

}  // namespace

std::shared_ptr<const ObjData> ObjsDataManager::obj_data(const std::string& obj_name) const {
  return find(objs, obj_name);
}

std::shared_ptr<const PresentationData> ObjsDataManager::presentation_data(const std::string& name) const {
  return find(presentations, name);
}

std::shared_ptr<const ShadowData> ObjsDataManager::shadow_data(const std::string& name) const {
  return find(shadows, name);
}

ObjsDataManager::ObjDataList ObjsDataManager::objs_with_keys(const KeysHolder& keys, ObjFilter filter) const {
  // Tries all pictures of an object that can be chosen by keys, while the two methods below look
  // just at the one from presentation_name().
  return objs_that(*this, filter, [&](const ObjData& obj) { return obj.contain_keys(*this, keys); });
}

ObjsDataManager::ObjDataList ObjsDataManager::objs_with_title_key(const std::string& title_key,
                                                                  ObjFilter filter) const {
  return objs_that(*this, filter, [&](const ObjData& obj) {
    const auto presentation = presentation_data(obj.presentation_name());
    // An object whose picture isn't in the catalogue is left out, even when the title key asked
    // for is empty.
    return presentation && presentation->title_key == title_key;
  });
}

ObjsDataManager::ObjDataList ObjsDataManager::objs_with_presentation(const std::string& name,
                                                                     ObjFilter filter) const {
  return objs_that(*this, filter, [&](const ObjData& obj) { return obj.presentation_name() == name; });
}

ObjsDataManager::ObjDataList ObjsDataManager::objs_of_kind(ObjKind kind) const {
  return objs_that(*this, {}, [&](const ObjData& obj) { return obj.kind() == kind; });
}

std::string ObjsDataManager::title_key(const std::string& obj_name) const {
  // Checked up front so that an unknown object is reported once. Otherwise presentation_name would
  // report it and the check of the picture would go on with an empty name.
  if (!exist(obj_name)) {
    expectation_failed(("exist(" + obj_name + ")").c_str());
    return {};
  }
  const std::string presentation_name = this->presentation_name(obj_name);
  return ZARNO_EXPECT(presentation_exists(presentation_name)) ? presentation_title_key(presentation_name)
                                                              : std::string();
}

std::string ObjsDataManager::presentation_name(const std::string& obj_name) const {
  const auto obj = obj_data(obj_name);
  // Reports the unknown name, then still answers with an empty string, which callers must be ready
  // for.
  if (!obj) expectation_failed(("exist(" + obj_name + ")").c_str());
  return obj ? obj->presentation_name() : std::string();
}

std::string ObjsDataManager::presentation_title_key(const std::string& presentation) const {
  const auto data = presentation_data(presentation);
  // A missing picture isn't reported here, and its answer looks the same as that of a picture with
  // an empty title key.
  return data ? data->title_key : std::string();
}

}  // namespace zarno::game::logic
