#pragma once

#include <string>

namespace zarno::game::logic {
class Game;
}

namespace zarno::game::gui {

// Stands for the necessary action, which comes after all tasks.
inline constexpr int necessary_action_task = -1;

// What is to be found, where the task asks for one thing or for one pair; otherwise empty.
std::u16string task_name(const logic::Game& game, int task);
// How the list puts the task into words. Empty when it shows a picture.
std::u16string task_text(const logic::Game& game, int task);

// For developers: as if the player had found the thing that the task asks for.
void take_task_obj(logic::Game& game, int task);

}  // namespace zarno::game::gui
