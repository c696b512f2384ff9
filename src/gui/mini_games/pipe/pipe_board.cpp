/*
 * Holds the pieces of the board and finds out where honey gets to, by following the pipes from
 * cell to cell. Sides in the settings are those of an unturned piece, so a side of the board is
 * first turned back by the piece's rotation. is_complete() and is_fed() both rest on flows(),
 * which searches afresh at each call and keeps nothing in between.
 */
#include "gui/mini_games/pipe/pipe_board.h"

#include <algorithm>

#include "lib/random.h"

namespace zarno::pipe {

bool PipeBoard::Piece::has_end(Side side) const {
  // A piece with an end at up that is turned once shows it at right: right (1) less 1 gives up
  // (0), which is in the list.
  return std::ranges::count(kind->ends, turned(side, -rotation)) > 0;
}

bool PipeBoard::Piece::connects(Side side) const {
  const Side own_side = turned(side, -rotation);
  return has_end(side) || std::ranges::any_of(kind->pipes, [own_side](const auto& pipe) {
           return pipe.first == own_side || pipe.second == own_side;
         });
}

PipeBoard::PipeBoard(const PipeSettings& settings) : settings_(settings) {
  for (const PipeCell& cell : settings.cells) {
    Piece& piece = pieces_.emplace_back(&settings.element_kinds[static_cast<std::size_t>(cell.kind)]);
    piece.rotatable = !cell.situation;
    piece.rotation = cell.situation ? *cell.situation : random_number() % 4;
  }
  // The tries are limited because a board without required connections, or one solved by fixed
  // pieces alone, stays complete however the others are turned.
  for (int tries = 0; tries < 10 && is_complete(); ++tries) turn_by_chance();
}

void PipeBoard::turn_by_chance() {
  for (Piece& piece : pieces_) {
    if (piece.rotatable) piece.rotation = random_number() % 4;
  }
}

bool PipeBoard::contains(Point2<int> cell) const {
  return 0 <= cell.x && cell.x < settings_.columns && 0 <= cell.y && cell.y < settings_.rows;
}

bool PipeBoard::is_complete() const {
  return std::ranges::all_of(settings_.required_connections, [this](const RequiredConnection& connection) {
    return flows(connection.cell0, connection.cell1, Arrival::at_end);
  });
}

bool PipeBoard::is_fed(Point2<int> cell) const {
  return std::ranges::any_of(settings_.required_connections, [&](const RequiredConnection& connection) {
    return flows(connection.cell0, cell, Arrival::anyhow);
  });
}

bool PipeBoard::flows(Point2<int> from, Point2<int> to, Arrival arrival) const {
  struct Exit {
    Point2<int> cell;
    Side side;
  };
  // One flag for each side of each cell, so that a ring of pipe is walked once and the search
  // ends.
  std::vector<bool> known(pieces_.size() * 4);
  std::vector<Exit> open;
  const auto add = [&](Point2<int> cell, Side own_side) {
    const Side side = turned(own_side, at(cell).rotation);
    // This refers into the vector<bool> and is no copy: the assignment below marks the exit as
    // known.
    auto is_known = known[index(cell) * 4 + static_cast<std::size_t>(side)];
    if (!is_known) open.push_back({cell, side});
    is_known = true;
  };
  for (const Side end : at(from).kind->ends) add(from, end);
  while (!open.empty()) {
    const Exit exit = open.back();
    open.pop_back();
    const Point2<int> cell = neighbour_cell(exit.cell, exit.side);
    if (!contains(cell) || !at(cell).in_place) continue;
    const Piece& piece = at(cell);
    const Side entry = opposite(exit.side);
    if (cell == to && (arrival == Arrival::at_end ? piece.has_end(entry) : piece.connects(entry)))
      return true;
    const Side own_entry = turned(entry, -piece.rotation);
    // A pipe can be entered from either side. An end adds no exit, so honey stops there.
    for (const auto& [first, second] : piece.kind->pipes) {
      if (first == own_entry) add(cell, second);
      if (second == own_entry) add(cell, first);
    }
  }
  return false;
}

}  // namespace zarno::pipe
