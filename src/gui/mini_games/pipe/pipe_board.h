#pragma once

#include <vector>

#include "gui/mini_games/pipe/pipe_settings.h"

namespace zarno::pipe {

// Which piece lies in each cell, how it is turned, and where the honey gets to.
class PipeBoard {
 public:
  struct Piece {
    const PipeElementKind* kind;
    int rotation = 0;  // quarter turns clockwise
    bool rotatable = true;
    bool in_place = true;  // nothing flows through one that is being turned

    bool has_end(Side side) const;
    // A side of its own or that of a pipe.
    bool connects(Side side) const;
  };

  // The settings must live longer. Pieces that can be turned are turned by chance, so that there is something
  // left to do.
  explicit PipeBoard(const PipeSettings& settings);

  bool contains(Point2<int> cell) const;
  const Piece& at(Point2<int> cell) const { return pieces_[index(cell)]; }
  Piece& at(Point2<int> cell) { return pieces_[index(cell)]; }

  bool is_complete() const;
  // The honey of some connection flows through this cell.
  bool is_fed(Point2<int> cell) const;

 private:
  enum class Arrival { at_end, anyhow };

  std::size_t index(Point2<int> cell) const {
    return static_cast<std::size_t>(cell.y * settings_.columns + cell.x);
  }
  void turn_by_chance();
  // From an end of the first cell's piece into the other cell.
  bool flows(Point2<int> from, Point2<int> to, Arrival arrival) const;

  const PipeSettings& settings_;
  std::vector<Piece> pieces_;  // row by row
};

}  // namespace zarno::pipe
