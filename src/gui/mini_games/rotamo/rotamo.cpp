/*
 * Runs a sliding puzzle in which rows and columns wrap round and runs of equal things vanish. An
 * element is owned either by its board cell or by a line in lines_, so cells under a moving line
 * are empty. A drag lifts a line off the board, and a release sends it on to the previewed cell or
 * back to its start. Once the last line has landed, runs are marked, fade out and are removed, and
 * the columns are refilled by falling lines, which may make new runs in turn. The order of steps
 * in on_update() carries this cycle.
 */
#include "gui/mini_games/rotamo/rotamo.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "lib/config/config_value.h"
#include "lib/math/sign.h"
#include "lib/profiler.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::rotamo {
namespace {

const vantel::ConfigValueReadOnly<float> time_for_hint("rotamo/@time_for_hint", 30);

const std::string sounds = "data/sound/game/rotamo/";

// Brought between 0 and the length, as what leaves the board at one side comes in at the other.
int wrapped(int place, int length) {
  // The remainder takes the sign of the dividend: with a length of 100, -30 leaves -30 and becomes
  // 70.
  const int rest = place % length;
  return rest < 0 ? rest + length : rest;
}

int along(Axis axis, math::Vector2<int> way) {
  return axis == Axis::row ? way.x : way.y;
}

}  // namespace

Rotamo::Rotamo(const vantel::MiniGameValues& values, vantel::MiniGameTable table)
    : MiniGameBase(std::move(table)),
      settings_(values),
      image_([this](const std::string& name) {
        // Each name is looked up once; a null result is remembered too.
        const auto [known, is_new] = images_.try_emplace(name);
        if (is_new) known->second = vantel::skin().image_ptr(name, true);
        return known->second;
      }),
      board_(settings_) {
  for (const RotamoKind& kind : settings_.kinds) {
    const std::string name = settings_.cells_images_dir + "/" + kind.id + "_normal0";
    vantel::demand(image_(name) != nullptr, "there is no picture " + name);
  }
  reshuffle();
  // The size is asked of an element, so the board must have been filled before.
  cell_size_ = board_.at({0, 0})->cell_size();
}

// The board is filled anew but lines_ is left alone, so call it only when nothing moves.
void Rotamo::reshuffle() {
  clear_hint();
  board_.fill(image_);
}

bool Rotamo::is_on_board(Point2<int> point) const {
  const auto [x, y] = point - settings_.board_position;
  return 0 <= x && x < board_length(Axis::row) && 0 <= y && y < board_length(Axis::column);
}

template <class Action>
void Rotamo::for_each_element(Action action) {
  for (const Point2<int> cell : board_.cells()) {
    if (const auto& element = board_.at(cell)) action(*element);
  }
  for (RotamoLine& line : lines_) {
    for (const auto& element : line.elements) action(*element);
  }
}

// What the player does

void Rotamo::on_select_press() {
  // Only the place is noted here. Which line is meant shows with the first movement, in drag().
  if (!is_idle() || !is_on_board(cursor())) return;
  holding_ = true;
  press_point_ = cursor();
  vantel::play_sound(sounds + "user_catch_line");
}

void Rotamo::drag() {
  if (!holding_) return;
  const math::Vector2<int> way = cursor() - press_point_;
  if (lines_.empty()) {
    if (way == math::Vector2<int>{}) return;
    // The longer part of the movement decides: (3, -5) takes the column, and a tie takes the row.
    // The axis then stays the same until the release.
    take_line(std::abs(way.x) < std::abs(way.y) ? Axis::column : Axis::row);
  }
  RotamoLine& line = lines_.front();
  // The offset is measured from the press point each time, not added up, so it can't drift from
  // the cursor.
  line.offset = static_cast<float>(along(line.axis, way));
}

void Rotamo::take_line(Axis axis) {
  const auto [x, y] = press_point_ - settings_.board_position;
  // With cells 50 wide, a press 120 pixels from the board's left edge falls in column 2.
  const Point2<int> pressed{x / cell_size_.width, y / cell_size_.height};
  RotamoLine& line = lines_.emplace_back(axis, axis == Axis::row ? pressed.y : pressed.x);
  line.by_player = true;
  for (int i = 0; i < board_.length(axis); ++i) line.elements.push_back(std::move(board_.at(line.cell(i))));
}

void Rotamo::on_select_release() {
  // caught_line() depends on holding_, so it is asked before that is cleared. It is null when the
  // cursor never moved and no line was lifted.
  RotamoLine* const line = caught_line();
  holding_ = false;
  if (!line) return;
  if (preview_) {
    matches_pending_ = true;
    const auto length = static_cast<float>(board_length(line->axis));
    // Brings the offset into the range where the target lies: with 4 cells of 100, -90 becomes
    // 310, close to a target of 300. A line without a preview keeps its offset and goes back to 0
    // the way it was dragged.
    line->offset -= std::floor(line->offset / length) * length;
  }
  start_travelling(*line, preview_ ? preview_->target_cell : 0);
  preview_.reset();
  vantel::play_sound(sounds + "user_release_line");
}

// Lines

void Rotamo::start_travelling(RotamoLine& line, int target_cell) {
  line.target_cell = target_cell;
  const auto target = static_cast<float>(target_cell * cell_length(line.axis));
  // The direction comes from the present offset, so that must be set before the call.
  line.motion = {settings_.line_pace, static_cast<float>(math::sign(target - line.offset))};
}

void Rotamo::move_lines(float dt) {
  // A held line follows the cursor through drag() instead.
  if (caught_line()) return;
  for (std::size_t i = 0; i < lines_.size();) {
    RotamoLine& line = lines_[i];
    const auto target = static_cast<float>(line.target_cell * cell_length(line.axis));
    line.offset = line.motion.step(dt, line.offset, target);
    // The exact comparison relies on step() giving the target itself on arrival.
    if (line.offset != target) {
      ++i;
      continue;
    }
    put_back(line);
    // Read before the erasure, which ends the life of this line. The index stays, as the next line
    // moves up to it.
    const bool by_player = line.by_player;
    lines_.erase(lines_.begin() + static_cast<std::ptrdiff_t>(i));
    // What disappears at once is heard instead.
    const bool makes_run =
        matches_pending_ && lines_.empty() &&
        std::ranges::any_of(board_.cells(), [&](auto cell) { return board_.is_in_run(cell); });
    if (!makes_run) vantel::play_sound(sounds + (by_player ? "line_attaching" : "line_falled"));
  }
}

// Places past the end go on at the start: a line of 5 with target cell 3 fills cells 3, 4, 0, 1
// and 2. Falling lines end within the board and never wrap.
void Rotamo::put_back(RotamoLine& line) {
  for (int place = line.target_cell; auto& element : line.elements)
    board_.at(line.cell(wrapped(place++, board_.length(line.axis)))) = std::move(element);
}

// Gives an empty preview when the line is further than the tolerance from the nearest cell border.
// With cells of 100 and an offset of 290 the distance is 10 and the target cell is 3. Only runs
// across the line are sought. Their cells lie outside it, so they are still filled on the board,
// while the line's own elements are listed apart.
Rotamo::MatchPreview Rotamo::find_matches(const RotamoLine& line, int tolerance) const {
  const int cell = cell_length(line.axis);
  const int offset = wrapped(static_cast<int>(line.offset), board_length(line.axis));
  const int rest = offset % cell;
  if (std::min(rest, cell - rest) > tolerance) return {};
  const int length = board_.length(line.axis);
  MatchPreview preview{.target_cell = (offset + cell / 2) / cell % length};
  for (int place = preview.target_cell; const auto& element : line.elements) {
    const auto run = board_.run_through(line.cell(place++ % length), element->kind(), across(line.axis));
    if (run.empty()) continue;
    preview.elements.push_back(element.get());
    preview.cells.insert(preview.cells.end(), run.begin(), run.end());
  }
  return preview;
}

void Rotamo::update_preview() {
  for_each_element([](RotamoElement& element) { element.set_highlighted(false); });
  const RotamoLine* const line = caught_line();
  if (!line) return preview_.reset();
  // A preview already shown is held to another tolerance than one about to begin.
  preview_ = find_matches(*line, preview_ ? settings_.dist_finish : settings_.dist_start);
  // A preview is kept only if it completes a run, and on_select_release() relies on that.
  if (preview_->elements.empty()) return preview_.reset();
  for (RotamoElement* const element : preview_->elements) element->set_highlighted(true);
  for (const Point2<int> cell : preview_->cells) board_.at(cell)->set_highlighted(true);
}

// What disappears, and what comes after it

void Rotamo::check_board() {
  if (!matches_pending_ || !lines_.empty()) return;
  matches_pending_ = false;
  // Elements are only marked here and stay in their cells, so crossing runs are still found whole
  // by the later cells.
  for (const Point2<int> cell : board_.cells()) {
    if (!board_.is_in_run(cell)) continue;
    board_.at(cell)->disappear();
    disappearing_ = true;
  }
  if (disappearing_) vantel::play_sound(sounds + "elements_disappearing");
}

void Rotamo::remove_disappeared() {
  const auto still_seen = [this](Point2<int> cell) {
    return board_.at(cell)->disappearing() && !board_.at(cell)->has_disappeared();
  };
  // The flag is tested first because still_seen() needs a full board. While it is set no line can
  // be lifted, as a press needs an idle game.
  if (!disappearing_ || std::ranges::any_of(board_.cells(), still_seen)) return;
  disappearing_ = false;
  tell_progress();
  clear_hint();
  last_activity_ = time();
  for (int x = 0; x < board_.columns(); ++x) {
    std::vector<bool> removed_rows;
    for (int y = 0; y < board_.rows(); ++y) {
      std::unique_ptr<RotamoElement>& element = board_.at({x, y});
      removed_rows.push_back(element->disappearing());
      if (!element->disappearing()) continue;
      element.reset();
      ++consumed_count_;
    }
    refill(x, removed_rows);
  }
  // What falls may complete further runs, so the board is checked again after the landing.
  matches_pending_ = !lines_.empty();
}

// The elements above each gap fall as a line of their own; new ones come with the uppermost.
void Rotamo::refill(int column, const std::vector<bool>& removed_rows) {
  // Works upwards from the lowest gap. With 6 rows, of which 2 and 4 are removed, row 3 falls to
  // 4; then rows 0 and 1 with two new elements above them form a line that starts at cell -2 and
  // ends at 0.
  const auto is_removed = [&](int row) { return removed_rows[static_cast<std::size_t>(row)]; };
  const auto num_removed = std::ranges::count(removed_rows, true);
  int lowest = board_.rows() - 1;
  while (lowest >= 0 && !is_removed(lowest)) --lowest;
  for (int row = lowest; row >= 0;) {
    while (row >= 0 && is_removed(row)) --row;
    // Row of the lowest element in this group, or -1 when nothing is left above the gap and the
    // line consists of new ones.
    const int bottom = row;
    RotamoLine line(Axis::column, column);
    for (; row >= 0 && !is_removed(row); --row) line.elements.push_back(std::move(board_.at({column, row})));
    if (row < 0) {
      for (int i = 0; i < num_removed; ++i) {
        const int kind = random_number() % static_cast<int>(settings_.kinds.size());
        line.elements.push_back(std::make_unique<RotamoElement>(settings_, kind, image_));
      }
    }
    // They were gathered from below, but a line lists its elements from the top.
    std::ranges::reverse(line.elements);
    const int count = static_cast<int>(line.elements.size());
    line.offset = static_cast<float>((bottom + 1 - count) * cell_size_.height);
    start_travelling(line, lowest + 1 - count);
    // Now the lowest cell that is still to be filled.
    lowest -= count;
    lines_.push_back(std::move(line));
  }
}

void Rotamo::update_hint() {
  // find_move() needs an element in every cell, so it must wait until no line is out.
  if (hint_shown_ || !lines_.empty() || time() - last_activity_ < time_for_hint.value()) return;
  const auto move = board_.find_move();
  if (!move) return;
  hint_shown_ = true;
  board_.at(move->from)->set_hinted(true);
  for (const Point2<int> cell : move->run) board_.at(cell)->set_hinted(true);
}

void Rotamo::clear_hint() {
  hint_shown_ = false;
  for_each_element([](RotamoElement& element) { element.set_hinted(false); });
}

void Rotamo::on_update(float dt) {
  const ProfileTimeMeasure section("Rotamo::on_update()");
  // Landed lines must be back before check_board(), and elements are updated before
  // remove_disappeared() asks whether they are gone.
  drag();
  move_lines(dt);
  check_board();
  update_preview();
  for_each_element([dt](RotamoElement& element) { element.update(dt); });
  remove_disappeared();
  if (holding_) {
    set_cursor_hint(vantel::CursorHint::holding);
  } else if (is_idle() && is_on_board(cursor())) {
    set_cursor_hint(vantel::CursorHint::can_take);
  }
  update_hint();
}

// What is seen

void Rotamo::draw(const Plim::Graphics& graphics) const {
  // The shift and the clip apply to a copy. The clip hides new elements still above the board and
  // the overhang of wrapped ones.
  Plim::Graphics pen = graphics;
  pen.Offset(settings_.board_position.x, settings_.board_position.y);
  pen.NarrowClip({0, 0, board_length(Axis::row), board_length(Axis::column)});
  for (const Point2<int> cell : board_.cells()) {
    if (const RotamoElement* const element = board_.at(cell))
      element->draw(pen, {cell.x * cell_size_.width, cell.y * cell_size_.height});
  }
  for (const RotamoLine& line : lines_) draw_line(pen, line);
}

void Rotamo::draw_line(const Plim::Graphics& graphics, const RotamoLine& line) const {
  const int across_line = line.index * cell_length(across(line.axis));
  const int cell = cell_length(line.axis), length = board_length(line.axis);
  for (int place = static_cast<int>(line.offset); const auto& element : line.elements) {
    const auto draw_at = [&](int x) {
      element->draw(graphics,
                    line.axis == Axis::row ? Point2<int>{x, across_line} : Point2<int>{across_line, x});
    };
    // Only the player's lines wrap. A falling one with a negative place must stay out of sight
    // above the board.
    if (line.by_player) {
      const int on_board = wrapped(place, length);
      draw_at(on_board);
      // What hangs over the far edge comes in at the near one.
      if (on_board + cell > length) draw_at(on_board - length);
    } else {
      draw_at(place);
    }
    place += cell;
  }
}

}  // namespace zarno::rotamo
