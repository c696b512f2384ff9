/*
 * Fills the board with random elements so that no run exists at first but some slide can make one,
 * and finds runs and such slides. run_through() is the common test: it asks what would happen if a
 * kind lay in a cell, whatever lies there now. Filling goes row by row from the top left, which
 * choose_kind() relies on.
 */
#include "gui/mini_games/rotamo/rotamo_board.h"

#include <algorithm>

#include "lib/random.h"

namespace zarno::rotamo {

RotamoBoard::RotamoBoard(const RotamoSettings& settings) : settings_(settings) {
  for (int y = 0; y < rows(); ++y) {
    for (int x = 0; x < columns(); ++x) cells_.push_back({x, y});
  }
  elements_.resize(cells_.size());
}

void RotamoBoard::fill(const RotamoElement::Images& images) {
  static constexpr int most_tries = 1000;
  for (int tries = 0; tries < most_tries; ++tries) {
    // Emptied first, so that choose_kind() meets no old elements to the right or below.
    elements_.clear();
    elements_.resize(cells_.size());
    for (const Point2<int> cell : cells_)
      at(cell) = std::make_unique<RotamoElement>(settings_, choose_kind(cell), images);
    if (find_move()) return;
  }
  vantel::demand(false, "on such a board no slide ever makes a run");
}

// One that doesn't complete a run with those above or to the left.
int RotamoBoard::choose_kind(Point2<int> cell) const {
  std::vector<int> forbidden;
  for (const Axis axis : {Axis::column, Axis::row}) {
    const Point2<int> before = moved(cell, axis, -1);
    if (!contains(before)) continue;
    // Only the kind of the direct neighbour could complete a run here.
    const int kind = at(before)->kind();
    if (!run_through(cell, kind, axis).empty()) forbidden.push_back(kind);
  }
  const int num_kinds = static_cast<int>(settings_.kinds.size());
  // The same kind twice counts as two.
  int chosen = random_number() % (num_kinds - static_cast<int>(forbidden.size()));
  // Counts through the allowed kinds: with 5 kinds, 1 and 3 forbidden, a draw of 1 gives kind 2.
  for (int kind = 0;; ++kind) {
    if (std::ranges::count(forbidden, kind) > 0) continue;
    if (chosen-- == 0) return kind;
  }
}

// The cell itself is neither read nor returned, so with consume_num 3 two others are enough. Empty
// cells and the board's edge end a run.
std::vector<Point2<int>> RotamoBoard::run_through(Point2<int> cell, int kind, Axis axis) const {
  std::vector<Point2<int>> run;
  for (const int step : {-1, 1}) {
    for (Point2<int> next = moved(cell, axis, step); contains(next); next = moved(next, axis, step)) {
      const RotamoElement* const element = at(next);
      if (!element || element->kind() != kind) break;
      run.push_back(next);
    }
  }
  if (static_cast<int>(run.size()) + 1 < settings_.consume_num) run.clear();
  return run;
}

bool RotamoBoard::is_in_run(Point2<int> cell) const {
  const RotamoElement* const element = at(cell);
  return element && (!run_through(cell, element->kind(), Axis::row).empty() ||
                     !run_through(cell, element->kind(), Axis::column).empty());
}

std::optional<RotamoBoard::Move> RotamoBoard::find_move() const {
  for (const Point2<int> from : cells_) {
    for (const Axis slide : {Axis::row, Axis::column}) {
      for (int i = 0; i < length(slide); ++i) {
        const Point2<int> to = slide == Axis::row ? Point2<int>{i, from.y} : Point2<int>{from.x, i};
        // The slide leaves the neighbours across it in place, so the element can be tested at each
        // cell of its line. All cells must be filled.
        auto run = run_through(to, at(from)->kind(), across(slide));
        if (!run.empty()) return Move{from, to, std::move(run)};
      }
    }
  }
  return {};
}

}  // namespace zarno::rotamo
