#pragma once

#include <string>
#include <vector>

#include "logic/places/movement_data.h"
#include "logic/places/place_position.h"

namespace zarno::game::logic {

// One state of a dynamic object: a drawer that is shut, or open.
struct DynObjState {
  std::string presentation;
  PlacePosition position;
  bool separate_window = false;  // a close-up that covers the scene; only what belongs to it can be clicked
  MovementData movement;         // on the way to the next state

  friend bool operator==(const DynObjState&, const DynObjState&) = default;

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// What a level's designer says about a dynamic object. A locked one opens with its key, or after a mini game
// when it has one.
struct DynObjInfo {
  std::string obj_name;  // in the catalogue
  std::string id;        // by which places belong to it
  std::vector<DynObjState> states;
  bool locked = false;
  std::string key_name;
  std::string mini_game_type;
  std::string mini_game_id;

  friend bool operator==(const DynObjInfo&, const DynObjInfo&) = default;

  bool has_mini_game() const { return !mini_game_type.empty() && !mini_game_id.empty(); }

  void save(io::OStream& out) const;
  // Fails when there is no state.
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
