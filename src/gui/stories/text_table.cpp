/*
 * Reads a grid of named cells from XML, joins neighbours of one name and places the attached items
 * in them. The constructor does the reading and joining; put() then records each item's size and a
 * function that moves it. lay_out() comes last: it derives the edges of rows and columns from
 * those sizes and calls the functions. Cells hold no positions of their own, as these follow from
 * the edges.
 */
#include "gui/stories/text_table.h"

#include <algorithm>
#include <optional>
#include <sstream>

#include "lib/log.h"
#include "lib/xml/xml_document.h"
#include "platform/text.h"

namespace zarno::game::gui {

using vantel::Point2;
using vantel::xml::Node;

class TextTable::Reader {
 public:
  // The cell passed in holds the defaults: a row is read over an empty cell, and each of its cells
  // over the row's result. Attributes that are absent keep what was there, except the name, which
  // is replaced.
  static Cell read(const Node& node, Cell cell) {
    cell.name = text_of(node, "cn");
    const std::string align = text_of(node, "align");
    if (align == "left") cell.horizontal = Align::begin;
    if (align == "right") cell.horizontal = Align::end;
    // "center" sets both directions, while "hcenter" and "vcenter" set one and leave the other as
    // inherited.
    if (align == "hcenter" || align == "center") cell.horizontal = Align::center;
    if (align == "top") cell.vertical = Align::begin;
    if (align == "bottom") cell.vertical = Align::end;
    if (align == "vcenter" || align == "center") cell.vertical = Align::center;
    read(node, "padding_left", {&cell.left});
    read(node, "padding_right", {&cell.right});
    read(node, "padding_top", {&cell.top});
    read(node, "padding_bottom", {&cell.bottom});
    // Read last, so on the same node it overrides the single paddings: padding_left="8" with
    // padding="2" gives 2 on all sides. A cell's padding_left still overrides its row's padding.
    read(node, "padding", {&cell.left, &cell.right, &cell.top, &cell.bottom});
    return cell;
  }

  // Centred between 10 and 61, a size of 20 begins at 10 + 25 - 10 = 25.
  static int place(Align align, int begin, int end, int size) {
    if (align == Align::begin) return begin;
    return align == Align::end ? end - size : begin + (end - begin) / 2 - size / 2;
  }

  static Point2<int> read_position(const Node& node) {
    std::istringstream text(text_of(node, "position"));
    std::vector<int> numbers;
    for (std::string word; text >> word;) numbers.push_back(platform::parse_number<int>(word).value_or(0));
    // Just two words make a position, and a word that is no number counts as 0: "40 x" gives 40
    // and 0, but "40" alone gives 0 and 0.
    return numbers.size() == 2 ? Point2<int>{numbers[0], numbers[1]} : Point2<int>{0, 0};
  }

 private:
  static std::string text_of(const Node& node, std::string_view name) {
    const auto* const attribute = node.find_attribute(name);
    return attribute ? std::string(attribute->value) : std::string();
  }

  static void read(const Node& node, std::string_view name, std::initializer_list<int*> numbers) {
    const auto value = platform::parse_number<int>(text_of(node, name));
    for (int* const number : numbers) *number = value.value_or(*number);
  }
};

namespace {

// Cells that are one share what they lack; those beyond give way.
void widen(std::vector<int>& edges, std::size_t first, std::size_t count, int size) {
  const int missing = size - (edges[first + count] - edges[first]);
  if (missing <= 0) return;
  // Rounded up so that the shares cover what is missing. For edges 0, 30, 50 and a size of 61 over
  // both cells, 11 are missing and the share is 6, which gives 0, 36, 62.
  const int share = (missing + static_cast<int>(count) - 1) / static_cast<int>(count);
  for (std::size_t i = 1; i <= count; ++i) edges[first + i] += static_cast<int>(i) * share;
}

}  // namespace

TextTable::TextTable(const std::string& file, const std::string& node) {
  const vantel::xml::Document document(file);
  const Node* const table = document.find_node(node);
  if (!table) return;
  position_ = Reader::read_position(*table);
  for (const Node& row : table->children()) {
    std::vector<Cell>& cells = cells_.emplace_back();
    for (const Node& cell : row.children()) cells.push_back(Reader::read(cell, Reader::read(row, {})));
    const std::size_t columns = cells_.front().size();
    // The first row sets the number of columns; a longer row is cut and a shorter one filled with
    // empty cells. Joining and laying out index other rows by the same column and rely on this.
    if (!ZARNO_EXPECT(cells.size() == columns)) cells.resize(columns);
  }
  join_cells();
}

TextTable::Cell* TextTable::find(const std::string& name) {
  for (std::vector<Cell>& row : cells_) {
    const auto cell = std::ranges::find(row, name, &Cell::name);
    if (cell != row.end()) return &*cell;
  }
  return nullptr;
}

// From its first cell on a name reaches to the right and down as far as it is repeated.
void TextTable::join_cells() {
  for (std::size_t row = 0; row < cells_.size(); ++row) {
    for (std::size_t column = 0; column < cells_[row].size(); ++column) {
      const std::string& name = cells_[row][column].name;
      // Only the first cell of a name, row by row, starts a block; the others get their span from
      // it below.
      if (find(name) != &cells_[row][column]) continue;
      std::size_t columns = 1;
      while (column + columns < cells_[row].size() && cells_[row][column + columns].name == name) ++columns;
      std::size_t rows = 1;
      while (row + rows < cells_.size() && cells_[row + rows][column].name == name) ++rows;
      // Goes through the block row by row: with 3 columns, i = 4 is its second row and second
      // column. The span is written to each cell, not just the first, because lay_out() tests it
      // cell by cell.
      for (std::size_t i = 0; i < rows * columns; ++i) {
        Cell& cell = cells_[row + i / columns][column + i % columns];
        cell.rows = rows;
        cell.columns = columns;
      }
    }
  }
}

void TextTable::put(const std::string& name, vantel::Dimensions2<int> size,
                    std::function<void(Point2<int>)> move) {
  Cell* const cell = find(name);
  if (!cell) return;
  // The size is kept as it is now, so later changes to the item do not count. Only the block's
  // first cell gets the content, and a second item of the same name replaces the first.
  cell->content = size;
  cell->move = std::move(move);
}

template <class Action>
void TextTable::for_each_item(const Action& action) const {
  for (std::size_t row = 0; row < cells_.size(); ++row) {
    for (std::size_t column = 0; column < cells_[row].size(); ++column) {
      if (cells_[row][column].move) action(cells_[row][column], row, column);
    }
  }
}

void TextTable::lay_out() {
  if (cells_.empty()) return;
  // Where each row and column begins, and the last one ends.
  std::vector<int> tops(cells_.size() + 1, position_.y);
  std::vector<int> lefts(cells_.front().size() + 1, position_.x);
  // Edges are running sums: from y = 60, heights of 20 and 30 give 60, 80, 110. Cells spanning
  // several rows are left out, or one row would have to hold their whole height.
  for (std::size_t row = 0; row < cells_.size(); ++row) {
    int height = 0;
    for (const Cell& cell : cells_[row]) {
      if (cell.rows == 1) height = std::max(height, cell.content.height + cell.top + cell.bottom);
    }
    tops[row + 1] = tops[row] + height;
  }
  for (std::size_t column = 0; column + 1 < lefts.size(); ++column) {
    int width = 0;
    for (const std::vector<Cell>& row : cells_) {
      const Cell& cell = row[column];
      if (cell.columns == 1) width = std::max(width, cell.content.width + cell.left + cell.right);
    }
    lefts[column + 1] = lefts[column] + width;
  }
  // Needs the sums above, since it compares the content with the edges they gave.
  for_each_item([&](const Cell& cell, std::size_t row, std::size_t column) {
    widen(lefts, column, cell.columns, cell.content.width);
    widen(tops, row, cell.rows, cell.content.height);
  });
  // Moving waits until the widening is over, because a later item may still shift an edge. Between
  // edges 40 and 140 with a left padding of 8, a centred width of 50 begins at 48 + 46 - 25 = 69.
  for_each_item([&](const Cell& cell, std::size_t row, std::size_t column) {
    cell.move({Reader::place(cell.horizontal, lefts[column] + cell.left,
                             lefts[column + cell.columns] - cell.right, cell.content.width),
               Reader::place(cell.vertical, tops[row] + cell.top, tops[row + cell.rows] - cell.bottom,
                             cell.content.height)});
  });
}

}  // namespace zarno::game::gui
