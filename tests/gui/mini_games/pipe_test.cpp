/*
 * Tests turning pieces and the flow of honey on a board of one row and three cells, where only the
 * middle piece can turn. The constructor leaves the pointer on that piece, so the tests can press
 * at once; the turning itself takes game steps, which settle() lets pass.
 */
#include "small_mini_game.h"

namespace zarno::pipe {
namespace {

class PipeGame : public game::gui::SmallMiniGame {
 protected:
  // Honey, a straight pipe that lies across, and the lamp.
  PipeGame()
      : game(make<PipeConnection>("pipe", R"(
  <pipe><elements size="84;84" time_activation="0.5">
    <element0 id="line" rows_in_animations="8" animation_time="0.3" connection0="LR"/>
    <element1 id="source" connection0="R"/> <element2 id="lamp" connection0="L"/>
  </elements></pipe>
  <game><board pos="100;100" rows_cols="1;3" cells_images_dir="data/gui/minigames/pipe">
    <need_connect0 cell0="0;0" cell1="0;2"/>
    <cell_0_0 element_id="source" situation="0"/> <cell_0_1 element_id="line"/> <cell_0_2 element_id="lamp" situation="0"/>
  </board></game>)")) {
    // The centre of the middle cell: 100 + 84 + 42 = 226 across and 100 + 42 = 142 down.
    player.point_at(*game, {226, 142});
  }

  // Board positions are column first, while the XML above gives the row first: {1, 0} here is
  // cell_0_1 there.
  const PipeBoard::Piece& line() const { return game->board().at({1, 0}); }
  void settle() {
    player.wait_while(*game, [this] { return !line().in_place; });
  }

  std::unique_ptr<PipeConnection> game;
};

TEST_F(PipeGame, HoneyFlowsOnceThePieceLiesInItsPlace) {
  EXPECT_EQ(line().rotation % 2, 1);
  EXPECT_FALSE(game->board().is_fed({2, 0}));
  EXPECT_EQ(game->cursor_hint(), vantel::CursorHint::can_take);
  game->on_select_press();
  // The lamp must not count as connected while the piece is still turning.
  for (; !line().in_place; player.step(*game)) EXPECT_FALSE(game->is_complete());
  EXPECT_TRUE(game->is_complete());
  EXPECT_TRUE(game->board().is_fed({1, 0}));
  EXPECT_TRUE(game->board().is_fed({2, 0}));

  // What is fixed, or lies beside the board, can't be turned.
  for (const auto& place : {math::Point2{142, 142}, {99, 142}, {352, 142}, {226, 184}}) {
    player.point_at(*game, place);
    game->on_select_press();
    EXPECT_TRUE(game->is_complete());
  }
}

TEST_F(PipeGame, PiecesTurnAsOftenAsTheyArePressed) {
  const int start = line().rotation;
  // The mask keeps the result within 0 to 3 for negative differences too: one turn back is -1, and
  // -1 & 3 is 3.
  const auto quarter_turns = [&] { return (line().rotation - start) & 3; };
  game->on_context_press();
  settle();
  EXPECT_EQ(quarter_turns(), 3);

  game->on_select_press();
  player.step(*game);
  // The turn under way and the three that wait make four, a full circle, so the count stays at 3.
  for (int i = 0; i < 5; ++i) game->on_select_press();  // three of them wait
  settle();
  EXPECT_EQ(quarter_turns(), 3);

  game->on_select_press();
  player.step(*game);
  game->on_select_press();
  // Takes back the turn that waits: 3 + 1 + 1 - 1 = 4, which the mask makes 0.
  game->on_context_press();  // enough
  settle();
  EXPECT_EQ(quarter_turns(), 0);
}

}  // namespace
}  // namespace zarno::pipe
