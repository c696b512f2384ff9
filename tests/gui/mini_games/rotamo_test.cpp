/*
 * Tests the sliding game on the shipped board of buttons, and the motion that brings things to a
 * target. The board tests read the cells only while the game is idle: a drag starts movement,
 * wait_while() lets it finish, and then the pieces are compared. The motion test needs no game and
 * steps its motion directly.
 */
#include <algorithm>

#include "small_mini_game.h"

namespace zarno::rotamo {
namespace {

class RotamoGame : public game::gui::SmallMiniGame {
 protected:
  static bool has_runs(const Rotamo& game) {
    return std::ranges::any_of(game.board().cells(), [&](auto cell) { return game.board().is_in_run(cell); });
  }
  // Lists the kinds in the order of the cells, so two lists are equal only if each piece is back
  // in its place. Every cell must hold a piece, since at() is dereferenced.
  static std::vector<int> kinds(const Rotamo& game) {
    std::vector<int> kinds;
    for (const auto cell : game.board().cells()) kinds.push_back(game.board().at(cell)->kind());
    return kinds;
  }

  std::unique_ptr<Rotamo> game = make_shipped<Rotamo>("rotamo", "rotamo_buttons");
};

TEST_F(RotamoGame, EveryBoardHasAMoveAndNoRuns) {
  // The boards are drawn at random, so many are tried; the fixed seed of the fixture makes a
  // failure come back.
  for (int i = 0; i < 1000; ++i) {
    game->reshuffle();
    ASSERT_FALSE(game->needs_shuffle());
    ASSERT_FALSE(has_runs(*game));
  }
}

TEST_F(RotamoGame, ALineThatCompletesNothingGlidesBack) {
  const auto before = kinds(*game);
  const auto [x, y] = game->settings().board_position;
  player.drag(*game, {x + 10, y + 10}, {x + 40, y + 10});
  // Shows that the drag really moved the line. Without this, a drag that missed the board would
  // pass the checks below.
  EXPECT_FALSE(game->is_idle());
  player.wait_while(*game, [this] { return !game->is_idle(); });
  EXPECT_EQ(kinds(*game), before);
  EXPECT_EQ(game->consumed_count(), 0);
}

TEST_F(RotamoGame, WhatGoesIsReplacedUntilNoRunIsLeft) {
  const auto [x, y] = game->settings().board_position;
  const int size = game->cell_size().width;
  // Cells are square here, so the width serves both directions. With a size of 60, cell {2, 0}
  // would have its middle at x + 150, y + 30.
  const auto middle = [&](Point2<int> cell) {
    return Point2<int>{x + cell.x * size + size / 2, y + cell.y * size + size / 2};
  };
  // The loop comes to an end because every round has to consume at least three pieces, or the
  // assertion below stops the test.
  while (!game->is_complete()) {
    const auto move = game->board().find_move();
    ASSERT_TRUE(move);
    const int before = game->consumed_count();
    player.drag(*game, middle(move->from), middle(move->to));
    player.wait_while(*game, [this] { return !game->is_idle(); });
    ASSERT_GE(game->consumed_count(), before + 3);
    ASSERT_FALSE(has_runs(*game));
    // All 8 by 8 cells are filled again once the board is idle.
    ASSERT_EQ(kinds(*game).size(), 64u);
  }
}

}  // namespace
}  // namespace zarno::rotamo

namespace zarno::game::gui {
namespace {

TEST(ApproachMotion, EndsExactlyAtItsTarget) {
  const struct {
    ApproachMotion::Pace pace;
    float from, to;
  } cases[] = {
      {{60, 700, 1200, 60}, 0, 512}, {{60, 700, 1200, 60}, 300, 17.5f}, {{0, 0.5f, 0.5f, 0.1f}, 0, 1},
      {{100, 100, 0, 0}, 0, 64},     {{5000, 5000, 0, 10}, 0, 1},       {{60, 700, 1200, 60}, 5, 5},
  };
  for (const auto& [pace, from, to] : cases) {
    // The sign lets one pair of checks serve both ways: from 300 to 17.5 it is -1, so a step down
    // still counts as progress, and going past the target shows as a negative rest.
    const float direction = to < from ? -1.0f : 1.0f;
    ApproachMotion motion(pace, direction);
    float place = from;
    int steps = 0;
    // The limit, 6.6 seconds of motion, keeps one that never arrives from hanging the test. From 5
    // to 5 the body doesn't run at all.
    for (; place != to && steps < 200; ++steps) {
      const float next = motion.step(0.033f, place, to);
      EXPECT_GT((next - place) * direction, 0);
      EXPECT_GE((to - next) * direction, 0);
      place = next;
    }
    // Compared without tolerance: the last step has to land on the target itself.
    EXPECT_EQ(place, to) << steps;
  }
}

}  // namespace
}  // namespace zarno::game::gui
