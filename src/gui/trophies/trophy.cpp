/*
 * Builds a trophy from its node in the common skin and derives both picture paths from its one
 * file name, so the room picture and the icon have to share that name.
 */
#include "gui/trophies/trophy.h"

#include "lib/math/pair_text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

std::optional<Trophy> read_trophy(const std::string& node, core::TrophyId id) {
  const vantel::Skin& skin = vantel::common_skin();
  // Depth isn't asked for here, and a missing group becomes empty, which TrophyRenderer takes as
  // sharing with nobody.
  for (const char* const attribute : {"fname", "price", "pos"}) {
    if (!skin.value_exist(node, attribute)) return std::nullopt;
  }
  return Trophy{.id = id,
                .fname = skin.string(node, "fname"),
                .price = skin.int_value(node, "price"),
                .pos = pair_from_text<math::Point2<int>>(skin.string(node, "pos")),
                .depth = skin.int_value(node, "depth"),
                .group = skin.value_exist(node, "group") ? skin.string(node, "group") : ""};
}

std::string trophy_picture(const Trophy& trophy) {
  return "data/gui/trophy/" + trophy.fname;
}

std::string trophy_icon(const Trophy& trophy) {
  return "data/gui/trophy/icons/" + trophy.fname;
}

}  // namespace zarno::game::gui
