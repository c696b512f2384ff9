/*
 * Turns a condition that isn't met into an exception that carries the problem's text.
 */
#include "vantel/mini_game/mini_game_values.h"

#include "lib/exception.h"

namespace zarno::vantel {

void demand(bool fulfilled, const std::string& problem) {
  if (!fulfilled) throw_exception(problem);
}

}  // namespace zarno::vantel
