/*
 * Creates the app skin for one language and then the common skin, from paths relative to the
 * working directory, and releases them on destruction.
 */
#pragma once

#include <string>

#include "vantel/skin/skin.h"

namespace zarno::game {

// The game's skins in one language, as long as this lives.
class Skins {
 public:
  explicit Skins(const std::string& language = "en") {
    vantel::create_app_skin(resources_, {.values = "data/skin_" + language + ".xml",
                                         .texts = "data/" + language + ".xml",
                                         .resources = "data/resources.xml",
                                         .data_folder = "data/",
                                         .language = language});
    vantel::create_common_skin(resources_, {.values = "data/common_skin.xml"});
  }
  // The body runs before resources_ is destroyed, so the manager still exists during the release.
  ~Skins() { vantel::release_skins(); }
  Skins(const Skins&) = delete;
  Skins& operator=(const Skins&) = delete;

 private:
  Plim::ResourceManager resources_{[](const Plim::SoundResource&) { return 0; }};
};

}  // namespace zarno::game
