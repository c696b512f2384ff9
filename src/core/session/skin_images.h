#pragma once

#include "logic/objs_data/image_source.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {

// The pictures of objects as the skin has them, in the player's language.
class SkinImages final : public logic::ImageSource {
 public:
  Plim::SharedImageRef image_ptr(const std::string& path, bool no_cache) override {
    return vantel::skin().image_ptr(path, no_cache);
  }
  float visible_pixel_alpha() override {
    return vantel::common_skin().float_value("menu/game", "visible_pixel_alpha");
  }
};

}  // namespace zarno::game::core
