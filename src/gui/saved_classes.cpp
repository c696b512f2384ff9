/*
 * Binds two puzzle zone classes to fixed names; these are plain strings and don't follow the
 * classes' C++ namespace.
 */
#include "gui/saved_classes.h"

#include "gui/mini_games/puzzle/zones.h"
#include "lib/io/factory.h"

namespace zarno::game::gui {

void register_saved_classes() {
  register_class<puzzle::ZoneBox>("class zarno::puzzle::ZoneBox");
  register_class<puzzle::ZoneCompound>("class zarno::puzzle::ZoneCompound");
}

}  // namespace zarno::game::gui
