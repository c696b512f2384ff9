#pragma once

namespace Plim {

enum class DrawMode {
  normal,    // the source's alpha weighs source and target
  additive,  // the source, weighed by its alpha, is added; the target's alpha stays
  multiply,  // the target is multiplied by the source, whose alpha plays no part; the target's alpha stays
};

}  // namespace Plim
