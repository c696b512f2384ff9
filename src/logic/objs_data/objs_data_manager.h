#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "logic/objs_data/obj_data.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/objs_data/shadow_data.h"

namespace zarno::game::logic {

struct ObjFilter {
  bool only_randomable = false;
  bool without_items = false;
};

// The catalogue of everything that levels can contain: objects, pictures and shadows by their names. There is
// one, filled by the ObjsDataReader; the rules, the screens and the editor look things up in it.
//
// Lists come in the order of names. An entry that is read again changes in place.
class ObjsDataManager {
 public:
  using ObjDataList = std::vector<std::shared_ptr<const ObjData>>;

  bool exist(const std::string& obj_name) const { return objs.contains(obj_name); }
  bool presentation_exists(const std::string& name) const { return presentations.contains(name); }
  bool shadow_exists(const std::string& name) const { return shadows.contains(name); }

  // Null when there is none.
  std::shared_ptr<const ObjData> obj_data(const std::string& obj_name) const;
  std::shared_ptr<const PresentationData> presentation_data(const std::string& name) const;
  std::shared_ptr<const ShadowData> shadow_data(const std::string& name) const;

  ObjDataList objs_with_keys(const KeysHolder& keys, ObjFilter filter = {}) const;
  ObjDataList objs_with_title_key(const std::string& title_key, ObjFilter filter = {}) const;
  ObjDataList objs_with_presentation(const std::string& name, ObjFilter filter = {}) const;
  ObjDataList objs_of_kind(ObjKind kind) const;

  // Of the object's presentation_name(); empty when it or the object is missing.
  std::string title_key(const std::string& obj_name) const;
  std::string presentation_name(const std::string& obj_name) const;
  // Empty when there is no such picture.
  std::string presentation_title_key(const std::string& presentation) const;

  std::map<std::string, std::shared_ptr<ObjData>> objs;
  std::map<std::string, std::shared_ptr<PresentationData>> presentations;
  std::map<std::string, std::shared_ptr<ShadowData>> shadows;
};

}  // namespace zarno::game::logic
