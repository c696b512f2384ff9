/*
 * Lays out two items of 20 by 10 in tables read from XML and compares where they end up. Each case
 * writes its table to a file, attaches the items by cell name, calls lay_out() and reads the
 * places that the table has set in them.
 */
#include "gui/stories/text_table.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::game::gui {
namespace {

using vantel::Dimensions2;
using vantel::Point2;

// The place (-1, -1) stays if the table never positions the item.
struct Item {
  Dimensions2<int> size;
  Point2<int> place{-1, -1};

  Dimensions2<int> dimensions() const { return size; }
  void set_position(Point2<int> position) { place = position; }
};

TEST(TextTable, PutsEverythingIntoItsCell) {
  // The padding case, worked out: b needs 10 + 20 + 10 = 40 across, so a is centred at (40 - 20) /
  // 2 = 10. The first row is 4 + 10 + 4 = 18 high, which puts b at 18 + 10 = 28. Where two cells
  // are one, the columns are 30 and 20 wide, and a stands at (50 - 20) / 2 = 15.
  const struct {
    const char* what;
    const char* table;
    Point2<int> a, b;  // both 20 by 10
  } cases[] = {
      {"side by side", R"(<t position="5 7"><r><c cn="a"/><c cn="b"/></r></t>)", {5, 7}, {25, 7}},
      {"the origin needs two numbers",
       R"(<t position="5"><r><c cn="a"/><c cn="b"/></r></t>)",
       {0, 0},
       {20, 0}},
      {"a column is as wide as its widest cell",
       R"(<t><r><c cn="a"/><c/></r><r align="right"><c cn="b" padding_left="30"/><c/></r></t>)",
       {0, 0},
       {30, 10}},
      {"a row's padding and alignment, and a cell's own",
       R"(<t><r padding="4" align="hcenter"><c cn="a"/></r><r><c cn="b" padding="10"/></r></t>)",
       {10, 4},
       {10, 28}},
      {"two cells are one",
       R"(<t><r align="center"><c cn="a"/><c cn="a"/></r><r><c padding_left="30"/><c cn="b"/></r></t>)",
       {15, 0},
       {30, 10}},
      {"the widest name makes room for itself",
       R"(<t><r><c cn="a"/><c cn="a"/></r><r><c/><c cn="b"/></r></t>)",
       {0, 0},
       {0, 10}},
      {"rows of unequal length",
       R"(<t><r><c cn="a"/><c/></r><r><c/></r><r><c/><c cn="b"/><c cn="x"/></r></t>)",
       {0, 0},
       {20, 10}},
      {"no such cell", R"(<t><r><c cn="b"/></r></t>)", {-1, -1}, {0, 0}},
      {"no table", "<other/>", {-1, -1}, {-1, -1}},
  };
  const TemporaryFolder folder;
  for (const auto& [what, text, a_place, b_place] : cases) {
    platform::replace_file(folder / "table.xml", text);
    TextTable table(folder / "table.xml", "t");
    // New items for every case, so that no place is left over from the one before.
    Item a{{20, 10}}, b{{20, 10}};
    table.attach("a", a);
    table.attach("b", b);
    table.lay_out();
    EXPECT_EQ(a.place, a_place) << what;
    EXPECT_EQ(b.place, b_place) << what;
  }
}

}  // namespace
}  // namespace zarno::game::gui
