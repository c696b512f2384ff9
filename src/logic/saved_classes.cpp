#include "logic/saved_classes.h"

namespace zarno::game::logic {

void register_saved_classes() {}

}  // namespace zarno::game::logic
