#pragma once

#include <memory>

#include "logic/level_files/play_mode.h"

namespace zarno::game::gui {

class GameDesktop;
class TutorLesson;

// What is taught in a level.
using LevelLesson = std::unique_ptr<TutorLesson>;

// Before the first foul.
LevelLesson bad_clicks_lesson(GameDesktop& desktop);
// What the list asks for; each way to play has a lesson of its own.
LevelLesson tasks_list_lesson(GameDesktop& desktop, int number, logic::PlayMode play_mode);
// Comes back a few times when nothing is found for long.
LevelLesson tip_lesson(GameDesktop& desktop);
LevelLesson bonus_task_lesson(GameDesktop& desktop);

// Parts of the panel, once the player has settled in.
LevelLesson waiting_ghosts_lesson(GameDesktop& desktop);
LevelLesson time_lesson(GameDesktop& desktop);
LevelLesson score_lesson(GameDesktop& desktop);

// Things that change when they are clicked.
LevelLesson dyn_obj_lesson(GameDesktop& desktop);
// The lamp that the player puts together: the lamp itself, what it lacks, and what lights it.
LevelLesson lamp_lesson(GameDesktop& desktop);
LevelLesson lamp_part_lesson(GameDesktop& desktop);
LevelLesson lamp_key_lesson(GameDesktop& desktop);

// Those who fly by.
LevelLesson ghost_lesson(GameDesktop& desktop);
LevelLesson fairy_lesson(GameDesktop& desktop);

}  // namespace zarno::game::gui
