/*
 * Holds the shared generator, made at its first use with seed 1.
 */
#include "lib/random.h"

namespace zarno {

Random& game_random() {
  static Random random;
  return random;
}

}  // namespace zarno
