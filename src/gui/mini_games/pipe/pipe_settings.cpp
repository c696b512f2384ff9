/*
 * Reads a pipe game from its XML values and checks them before a board is built on them. The
 * constructor reads the size of the board first, since connections are checked against it and
 * cells counted by it, then the kinds of pieces, which the cells refer to by index. Numbered nodes
 * and attributes are read from 0 up to the first gap, and what follows a gap is left unread. Rules
 * are checked by demand(), with a message about what is wrong.
 */
#include "gui/mini_games/pipe/pipe_settings.h"

#include <algorithm>
#include <string_view>

namespace zarno::pipe {
namespace {

using vantel::demand;
using vantel::MiniGameValues;

constexpr int most_cells_in_line = 100;

Side side_of_letter(char letter) {
  static constexpr std::string_view letters = "URDL";
  // The letters stand in the order of Side, so the place found is the side itself: "R" is at 1,
  // which is right. The two orders must change together.
  const std::size_t side = letters.find(letter);
  demand(side != letters.npos, std::string("a pipe leads to \"") + letter + "\", which is no side");
  return static_cast<Side>(side);
}

PipeElementKind read_kind(const MiniGameValues& values) {
  PipeElementKind kind{.id = values.text("/@id"),
                       .rows_in_animations = static_cast<int>(values.get<unsigned>("/@rows_in_animations")),
                       .animation_time = values.get<float>("/@animation_time")};
  for (int i = 0;; ++i) {
    const std::string key = "/@connection" + std::to_string(i);
    if (!values.exists(key)) return kind;
    const std::string sides = values.text(key);
    demand(!sides.empty(), "a pipe of the piece \"" + kind.id + "\" leads nowhere");
    // One letter is an end, two are a pipe between their sides, as "UD" for a straight one.
    // Letters after the second are not looked at.
    if (sides.size() == 1) {
      kind.ends.push_back(side_of_letter(sides[0]));
    } else {
      kind.pipes.emplace_back(side_of_letter(sides[0]), side_of_letter(sides[1]));
    }
  }
}

}  // namespace

PipeSettings::PipeSettings(const MiniGameValues& values) {
  const MiniGameValues board = values.inside("/board");
  board_position = board.pair<Point2<int>>("/@pos");
  // The pair holds the rows first, so its x is the number of rows.
  const auto [num_rows, num_columns] = board.pair<Point2<int>>("/@rows_cols");
  rows = num_rows;
  columns = num_columns;
  demand(std::min(rows, columns) >= 0 && std::max(rows, columns) <= most_cells_in_line,
         "a board can't have " + board.text("/@rows_cols") + " rows and columns");
  cells_images_dir = board.text("/@cells_images_dir");

  const MiniGameValues elements = values.element("pipe/elements");
  cell_size = elements.pair<Dimensions2<int>>("/@size");
  time_up = elements.get<float>("/@time_up");
  time_down = elements.get<float>("/@time_down");
  time_activation = elements.get<float>("/@time_activation");
  // PipeConnection divides by this size to find the cell under the cursor.
  demand(cell_size.width > 0 && cell_size.height > 0, "the cells of pipe games have no size");

  read_required_connections(board);
  read_element_kinds(elements);
  read_cells(board);
}

void PipeSettings::read_required_connections(const MiniGameValues& board) {
  const auto read_cell = [&](const MiniGameValues& connection, const char* key) {
    // The file gives the row first, Point2 the column: row 2, column 5 becomes {5, 2}.
    const auto [row, column] = connection.pair<Point2<int>>(key);
    demand(0 <= row && row < rows && 0 <= column && column < columns,
           "there is no cell " + connection.text(key) + " to connect");
    return Point2<int>{column, row};
  };
  for (int i = 0;; ++i) {
    const MiniGameValues connection = board.inside("/need_connect" + std::to_string(i));
    if (!connection.exists("/@cell0") || !connection.exists("/@cell1")) return;
    const Point2<int> cell0 = read_cell(connection, "/@cell0");
    const Point2<int> cell1 = read_cell(connection, "/@cell1");
    required_connections.push_back({cell0, cell1});
  }
}

void PipeSettings::read_element_kinds(const MiniGameValues& elements) {
  for (int i = 0;; ++i) {
    const MiniGameValues element = elements.inside("/element" + std::to_string(i));
    if (!element.exists("/@id")) break;
    element_kinds.push_back(read_kind(element));
  }
  // A cell whose id matches no kind keeps the kind 0, and PipeBoard takes it as an index, so there
  // must be at least one.
  demand(!element_kinds.empty(), "there are no pieces of pipe");
}

void PipeSettings::read_cells(const MiniGameValues& board) {
  // PipeBoard::index() counts on this order, row by row.
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const MiniGameValues values =
          board.inside("/cell_" + std::to_string(row) + "_" + std::to_string(column));
      PipeCell& cell = cells.emplace_back();
      // Of two kinds with one id the later counts.
      const auto kind =
          std::find_if(element_kinds.rbegin(), element_kinds.rend(),
                       [id = values.text("/@element_id")](const auto& known) { return known.id == id; });
      // Makes an index from the front out of the reverse iterator: of three kinds the last is
      // rbegin(), and 3 - 1 gives 2.
      if (kind != element_kinds.rend()) cell.kind = static_cast<int>(element_kinds.rend() - kind) - 1;
      // A negative number counts like a missing one: the player can turn the piece.
      if (const int situation = values.exists("/@situation") ? values.get<int>("/@situation") : -1;
          situation >= 0)
        cell.situation = situation;
    }
  }
}

}  // namespace zarno::pipe
