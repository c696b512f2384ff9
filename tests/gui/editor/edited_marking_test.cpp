/*
 * Checks the undo history of a marking and the moves of a thing between planes. The state is saved
 * before the places change; undo and redo then step through the saved states until a new change
 * drops the undone ones. PlaneOrder works on such a marking and renumbers its levels so that a
 * thing lands just past its neighbour.
 */
#include "gui/editor/edited_marking.h"

#include <gtest/gtest.h>

#include "gui/editor/plane_order.h"
#include "test_level.h"

namespace zarno::game::gui {
namespace {

using logic::LevelMarking;

LevelMarking marking_of(const std::string& level, std::list<logic::Place> places = {}) {
  LevelMarking marking(level, {});
  marking.set_places(std::move(places));
  return marking;
}

class EditedMarkingTest : public ::testing::Test {
 protected:
  void add_place() {
    logic::TestLevel level;
    // This has to come before the change, or undo would have no earlier state to go back to.
    marking_.save_state();
    marking_.places.push_back(std::make_shared<logic::Place>(level.add_place({}, {})));
  }
  std::size_t count() const { return marking_.places.size(); }

  EditedMarking marking_;
};

TEST_F(EditedMarkingTest, GoesBackAndForthUntilSomethingElseIsChanged) {
  marking_.read(marking_of("attic"));
  EXPECT_FALSE(marking_.undo());
  for (int i = 0; i < 3; ++i) add_place();
  EXPECT_FALSE(marking_.redo());
  // Three places less two undone steps leave one.
  EXPECT_TRUE(marking_.undo() && marking_.undo());
  EXPECT_EQ(count(), 1u);

  // Small changes that aren't steps of their own stay where they were made.
  marking_.places[0]->score_group = 7;
  EXPECT_TRUE(marking_.redo() && marking_.undo());
  EXPECT_EQ(marking_.places[0]->score_group, 7);

  add_place();
  EXPECT_FALSE(marking_.redo());
  EXPECT_TRUE(marking_.undo());
  EXPECT_EQ(marking_.places[0]->score_group, 7);
  EXPECT_TRUE(marking_.undo());
  EXPECT_EQ(count(), 0u);

  // Marking goes on in the same level, but not in another.
  marking_.read(marking_of("attic"));
  EXPECT_TRUE(marking_.redo());
  marking_.read(marking_of("hall"));
  EXPECT_FALSE(marking_.undo() || marking_.redo());
}

TEST_F(EditedMarkingTest, RemembersAThousandStates) {
  marking_.read(marking_of("attic"));
  logic::Place place;
  place.positions.resize(1);
  marking_.places = {std::make_shared<logic::Place>(place)};
  for (int i = 1; i <= 1200; ++i) {
    marking_.save_state();
    marking_.places[0]->score_group = i;
  }
  int steps = 0;
  while (marking_.undo()) ++steps;
  // The history holds 1000 states, the current one included, so 999 steps lead back. The score
  // group was 1200 at the end, and 1200 - 999 = 201.
  EXPECT_EQ(steps, 999);
  EXPECT_EQ(marking_.places[0]->score_group, 201);
}

// Three pictures of 128 x 128 pixels that cover each other, and one far away.
TEST(PlaneOrderTest, MovesAThingPastTheNextThatTouchesIt) {
  logic::TestLevel level;
  level.add_static_obj_data("box");
  // The things start at levels 1, 2, 4 and 7. Raising the first puts it at 3, just above the one
  // at 2, and what stood at 3 or higher moves up by one: 4 to 5, 7 to 8. Lowering the third gives
  // it 2, while 2 and 7 become 3 and 8. The lowest thing, and the one that touches nothing, stay
  // where they are.
  const struct {
    int moved;
    bool up;
    std::array<int, 4> levels;
  } cases[] = {
      {0, true, {3, 2, 5, 8}}, {0, false, {1, 2, 4, 7}}, {2, false, {1, 3, 2, 8}}, {3, false, {1, 2, 4, 7}}};
  for (const auto& [moved, up, levels] : cases) {
    EditedMarking marking;
    for (const auto& [x, at] : {std::pair{0.f, 1}, {20.f, 2}, {40.f, 4}, {500.f, 7}}) {
      const auto place = std::make_shared<logic::Place>(level.add_place("box", {x, 0}));
      place->positions[0].level = at;
      marking.places.push_back(place);
    }
    PlaneOrder order(marking, level.objs_data, 0);
    // One above the highest level in use, 7.
    EXPECT_EQ(order.front_level(), 8);
    logic::PlacePosition& position = marking.places[moved]->positions[0];
    up ? order.raise(position, {"box.png"}) : order.lower(position, {"box.png"});
    std::array<int, 4> after;
    std::ranges::transform(marking.places, after.begin(),
                           [](const PlacePtr& place) { return place->positions[0].level; });
    EXPECT_EQ(after, levels) << moved << up;
  }
}

}  // namespace
}  // namespace zarno::game::gui
