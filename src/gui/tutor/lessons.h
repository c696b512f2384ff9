#pragma once

#include "gui/tutor/tutor.h"

namespace zarno::game::gui {

class GameDesktop;
class MiniGameScreen;

// What is taught in each place.
Tutor::Lessons play_field_lessons(GameDesktop& desktop);
Tutor::Lessons mini_game_lessons(MiniGameScreen& screen);
Tutor::Lessons trophy_room_lessons(TutorPlace& room);

}  // namespace zarno::game::gui
