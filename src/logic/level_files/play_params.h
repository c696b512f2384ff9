#pragma once

#include <memory>
#include <string>

#include "logic/level_files/bonus_params.h"
#include "logic/level_files/necessary_action.h"
#include "logic/level_files/play_mode.h"

namespace zarno::game::logic {

class NecessaryObjects;

// One way to play a level. A level offers one or several; each play takes one of them.
struct PlayParams {
  PlayMode play_mode = PlayMode::by_title;
  std::shared_ptr<NecessaryObjects> necessary_objects;  // chooses what stands where and what is asked for
  float random_filling_percentage = 0;                  // how many places are filled, of all there are
  float not_everpresent_objects_percentage = 100;       // how many of the places that may stay empty don't
  NecessaryAction necessary_action;
  std::string tasks_list_title_key;
  BonusGroupParams bonus_group;
  BonusGoodClicksParams bonus_good_clicks;
  BonusWithoutTipsParams bonus_without_tips;

  // `path` is the element's in the level's description, below the top element. False when there is none;
  // throws when it is wrong.
  bool load_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
