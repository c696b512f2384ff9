/*
 * Tests how a picture is cut into pieces, how a piece is carried and let go, and how zones are
 * written and read back. The piece tests work on small painted images, so sizes and positions can
 * be worked out by hand; one test takes a shipped puzzle to see the order of the pieces change.
 */
#include <sstream>

#include "gui/mini_games/puzzle/zones.h"
#include "gui/saved_classes.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "small_mini_game.h"

namespace zarno::puzzle {
namespace {

Plim::MemoryImage painted(int width, int height, const Plim::Color& color) {
  Plim::MemoryImage picture(width, height);
  picture.FillArea(picture.Bounds(), color);
  return picture;
}

TEST(PuzzlePieces, AreTheAreasOfTheMask) {
  // Red, a black stripe, and red again.
  Plim::MemoryImage mask = painted(30, 10, {255, 0, 0});
  mask.FillArea({10, 0, 5, 10}, {0, 0, 0});
  // The mask now has four areas: a green corner of 2 by 2, the red left of the stripe, the stripe
  // in columns 10 to 14, and the red right of it. The two red ones don't touch, so they are
  // separate pieces in spite of their equal colour.
  mask.FillArea({0, 0, 2, 2}, {0, 255, 0});
  const std::vector<Piece> pieces = cut_pieces(painted(40, 12, {1, 2, 3}), mask, {100, 200});
  ASSERT_EQ(pieces.size(), 4u);
  EXPECT_EQ(pieces[0].home(), Point2(100, 200));
  EXPECT_EQ(pieces[0].picture().PixelWidth(), 2);
  EXPECT_EQ(pieces[1].picture().PixelWidth(), 10);
  // A piece covers its own area and not its whole rectangle: (101, 201) lies in the green corner,
  // (102, 201) just beside it.
  EXPECT_FALSE(pieces[1].is_under({101, 201}));
  EXPECT_TRUE(pieces[1].is_under({102, 201}));
  // The black area counts as placed from the start.
  EXPECT_TRUE(pieces[2].placed());
  EXPECT_FALSE(pieces[3].placed());
  // The right part begins at column 15 of the mask, and the mask lies at 100.
  EXPECT_EQ(pieces[3].home(), Point2(115, 200));
}

TEST(PuzzlePieces, SlideHomeWhenTheyAreLetGoNearEnough) {
  const Piece::Pace pace{1, 8};
  const auto drop_at = [&](Point2<int> place) {
    Piece piece(std::make_unique<Plim::MemoryImage>(painted(10, 10, {9, 9, 9})), {50, 50}, false);
    piece.set_position({300, 300});
    // Grabbed 5 pixels inside its corner, the piece keeps that offset, so the pointer at place + 5
    // puts it exactly at place.
    piece.grab({305, 305});
    piece.update(0.033f, place + Vector2<int>{5, 5}, pace);
    EXPECT_EQ(piece.position(), place);
    const bool fits = piece.let_go(5, pace);
    // About one second of steps, enough for a piece that fits to glide home.
    for (int i = 0; i < 30; ++i) piece.update(0.033f, {}, pace);
    EXPECT_EQ(piece.placed(), fits);
    return fits;
  };
  // With a reach of 5, an offset of (3, 4) is exactly 5 away and still fits; (4, 4) is about 5.7
  // away and doesn't.
  EXPECT_TRUE(drop_at({53, 54}));
  EXPECT_FALSE(drop_at({54, 54}));
}

class PuzzleOnTable : public game::gui::SmallMiniGame {};

TEST_F(PuzzleOnTable, APieceThatIsTakenUpLiesAboveTheOthers) {
  const auto game = make_shipped<Puzzle>("puzzle", "puzzle_portrait");
  const Piece& lowest = *std::ranges::find_if_not(game->pieces(), &Piece::placed);
  const Plim::MemoryImage& uppermost = game->pieces().back().picture();
  // Walks down the diagonal to a point that the lowest loose piece covers and the uppermost
  // doesn't, so that the press can't pick the uppermost instead.
  Point2<int> point = lowest.position();
  while (!lowest.is_under(point) || game->pieces().back().is_under(point)) point = point + Vector2<int>{1, 1};
  player.point_at(*game, point);
  player.press(*game);
  EXPECT_TRUE(game->pieces().back().dragging());
  // Pictures are compared by address, because the last place in the list should now hold another
  // piece.
  EXPECT_NE(&game->pieces().back().picture(), &uppermost);
}

TEST(PuzzleZones, ComeBackFromAFile) {
  game::gui::register_saved_classes();
  const auto box = std::make_shared<ZoneBox>(math::Rect2<float>{0, 0, 10, 20});
  const auto inner = std::make_shared<ZoneCompound>(), outer = std::make_shared<ZoneCompound>();
  inner->add(box);
  outer->add(inner);
  // The same box hangs in the tree twice, directly and through inner. After reading, both places
  // must again share one object.
  outer->add(box);
  outer->add(std::make_shared<ZoneBox>(math::Rect2<float>{100, 0, 100, 20}));
  std::stringbuf file;
  io::OStream out(file);
  out << std::shared_ptr<Zone>(outer);

  std::shared_ptr<Zone> read;
  io::IStream in(file);
  in >> read;
  const auto compound = std::dynamic_pointer_cast<ZoneCompound>(read);
  ASSERT_TRUE(compound);
  ASSERT_EQ(compound->children().size(), 3u);
  EXPECT_EQ(dynamic_cast<ZoneCompound&>(*compound->children()[0]).children()[0], compound->children()[1]);
  // The shared box counts at both its places, 200 + 200, and the last box, from 100 to 100 across,
  // adds nothing.
  EXPECT_EQ(read->area(), 400);
  EXPECT_EQ(read->center(), outer->center());
  EXPECT_EQ(read->radius(), outer->radius());
  EXPECT_TRUE(read->contains({9, 0}));
  // The right edge no longer belongs to a zone.
  EXPECT_FALSE(read->contains({10, 0}));
  // What has no area is never drawn.
  for (int i = 0; i < 100; ++i) EXPECT_LE(read->random_point().x, 10);
}

}  // namespace
}  // namespace zarno::puzzle
