#pragma once

#include "gui/play_field/image_cache.h"
#include "gui/play_field/renderers/effect.h"

namespace zarno::game::gui {

// Stars fly off a point in all directions and grow. The node of the common skin says how.
std::shared_ptr<Effect> make_explosion(ImageCache& images, math::Point2<float> point,
                                       const std::string& node);

}  // namespace zarno::game::gui
