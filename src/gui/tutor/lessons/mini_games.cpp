/*
 * Shows how a mini game is played, with one lesson chosen by the screen's game type; the same type
 * completes the key of the text. A type that isn't in the list gets no lesson. Completing the
 * game, or a puzzle or rotamo notice, counts as understood.
 */
#include <array>

#include "gui/mini_games/mini_game_screen.h"
#include "gui/tutor/lessons.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

// How the game is played, until the player has done it.
class MiniGameLesson final : public TutorLesson {
 public:
  MiniGameLesson(MiniGameScreen& screen, int number) : TutorLesson(screen, number), screen_(screen) {
    using enum logic::GameActionId;
    actions().subscribe<mini_game_complete>([this] { on_understood(); });
    actions().subscribe<puzzle_notice>([this] { on_understood(); });
    actions().subscribe<rotamo_notice>([this] { on_understood(); });
    // These notices only put the next reminder off: the lesson isn't marked taught, and an open
    // tooltip stays open.
    actions().subscribe<gears_notice>([this] { remind_soon(); });
    actions().subscribe<pipe_notice>([this] { remind_soon(); });
  }

 private:
  std::shared_ptr<TutorTooltip> make_tooltip() override {
    return make_centred_tooltip(vantel::skin().text("menu/tutor/" + screen_.game_type()), screen_.control());
  }
  void on_closed() override { remind_soon(); }

  MiniGameScreen& screen_;
};

}  // namespace

Tutor::Lessons mini_game_lessons(MiniGameScreen& screen) {
  static constexpr std::array games{"gears", "rotamo", "puzzle", "pipe"};
  // The place in the list gives the number kept in the profile: "puzzle" has index 2 and so number
  // 8. A new order would tie what is remembered to other games.
  constexpr int first_number = 6;
  const auto game = std::ranges::find(games, screen.game_type());
  Tutor::Lessons lessons;
  if (game != games.end())
    lessons.push_back(
        std::make_unique<MiniGameLesson>(screen, first_number + static_cast<int>(game - games.begin())));
  return lessons;
}

}  // namespace zarno::game::gui
