#pragma once

#include <optional>
#include <string>

#include "core/profiles/campaign_player.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// A treasure for the trophy room. Those of one slot are sold one after the other.
struct Trophy {
  core::TrophyId id;
  std::string fname;  // of its pictures, in the room and for sale
  int price = 0;
  math::Point2<int> pos;  // in the room
  int depth = 0;          // what is deeper lies in front
  std::string group;      // of these, the room shows only the newest
};

// What its node in the common skin says; none when there is no such trophy.
std::optional<Trophy> read_trophy(const std::string& node, core::TrophyId id);

std::string trophy_picture(const Trophy& trophy);
std::string trophy_icon(const Trophy& trophy);

// A trophy has come into the room, or is tried there. Those that see one of their group come raise the number
// to their own.
struct GameActionData_Trophy {
  Trophy trophy;
  int max_number = 0;
};

}  // namespace zarno::game::gui
