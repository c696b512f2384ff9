#pragma once

#include <memory>

#include "framework/memory_image.h"

namespace zarno::game::logic {

// A glow around what is seen of a picture. It reaches `width` pixels far; on its way out its alpha goes from
// `edge_alpha` to `outer_alpha`.
struct ContourStyle {
  Plim::Color color = {};  // its alpha plays no part
  int width = 4;
  int edge_alpha = 255;
  int outer_alpha = 0;
};

// The glow alone, in a picture that is larger by the width on every side. Pixels are seen from this alpha on.
std::shared_ptr<Plim::MemoryImage> create_contour(const Plim::Image& image, const ContourStyle& style,
                                                  float visible_alpha);

// The weaker a pixel, the less far its glow reaches; beneath pixels that are partly seen it shows through.
std::shared_ptr<Plim::MemoryImage> create_weighted_contour(const Plim::Image& image,
                                                           const ContourStyle& style);

}  // namespace zarno::game::logic
