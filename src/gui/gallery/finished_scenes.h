#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/memory_image.h"

namespace zarno::game::core {
class Session;
}
namespace zarno::game::logic {
class ObjsDataReader;
}

namespace zarno::game::gui {

// The levels that the player has finished, in the order in which he did, by the names of their files. Only
// those whose view fills the screen count.
std::vector<std::string> finished_scenes(const core::Session& session);

// A level without the things in it, as the screen shows it from the middle of the scene. None when it can't
// be had.
std::shared_ptr<const Plim::MemoryImage> scene_picture(logic::ObjsDataReader& objs_data,
                                                       const std::string& level);

}  // namespace zarno::game::gui
