#pragma once

#include <memory>
#include <string>

#include "vantel/screens/push_screen_effect.h"

namespace zarno::game::gui {

// How the skin wants a screen to come in: "push_screen_effect_type" in the common skin, at the screen's own
// path or else at its type of dialog. None when it names nothing.
std::unique_ptr<vantel::PushScreenEffect> create_push_screen_effect(vantel::BasicScreen& screen,
                                                                    const std::string& skin_path);

}  // namespace zarno::game::gui
