#pragma once

#include <string>

#include "logic/objs_data/objs_data_manager.h"

namespace zarno::game::logic {

// What a level asks for single objects by. Of several objects with the same label any will do.
struct ObjLabel {
  std::string PresentationData::*text;  // that of an object is its picture's
  ObjsDataManager::ObjDataList (ObjsDataManager::*objs)(const std::string& text, ObjFilter filter) const;
  const char* xml_attribute;
  const char* log_name;
};

inline constexpr ObjLabel by_title{&PresentationData::title_key, &ObjsDataManager::objs_with_title_key,
                                   "title_key", "title"};
inline constexpr ObjLabel by_image{&PresentationData::file_name, &ObjsDataManager::objs_with_presentation,
                                   "presentation_name", "picture"};

}  // namespace zarno::game::logic
