#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "gui/mini_games/rotamo/rotamo_line.h"

namespace zarno::rotamo {

// The cells with what lies in them, and the rule of the game: equal elements side by side make a run.
class RotamoBoard {
 public:
  // The settings must live longer.
  explicit RotamoBoard(const RotamoSettings& settings);

  // New elements: no runs, but a slide that makes one.
  void fill(const RotamoElement::Images& images);

  int rows() const { return settings_.rows; }
  int columns() const { return settings_.columns; }
  int length(Axis axis) const { return axis == Axis::row ? columns() : rows(); }
  bool contains(Point2<int> cell) const {
    return 0 <= cell.x && cell.x < columns() && 0 <= cell.y && cell.y < rows();
  }
  // Row by row.
  const std::vector<Point2<int>>& cells() const { return cells_; }

  // Null while it is in a line, and when it was removed.
  std::unique_ptr<RotamoElement>& at(Point2<int> cell) { return elements_[index(cell)]; }
  const RotamoElement* at(Point2<int> cell) const { return elements_[index(cell)].get(); }

  // The other elements of the run that one of this kind would make in the cell, whatever lies there now.
  // Empty when it would be too short.
  std::vector<Point2<int>> run_through(Point2<int> cell, int kind, Axis axis) const;
  bool is_in_run(Point2<int> cell) const;

  // A slide that makes a run, when none is there.
  struct Move {
    Point2<int> from;
    Point2<int> to;                // in the same row or column
    std::vector<Point2<int>> run;  // that waits for it
  };
  std::optional<Move> find_move() const;

 private:
  std::size_t index(Point2<int> cell) const { return static_cast<std::size_t>(cell.x + cell.y * columns()); }
  int choose_kind(Point2<int> cell) const;

  const RotamoSettings& settings_;
  std::vector<Point2<int>> cells_;
  std::vector<std::unique_ptr<RotamoElement>> elements_;
};

}  // namespace zarno::rotamo
