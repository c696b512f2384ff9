/*
 * Plans the moves that win a pipe, rotamo, puzzle or gears game and plays them with a simulated
 * hand. The pipe and gears games are solved first on copied data and then played, while rotamo and
 * puzzle are decided one move at a time. Every move goes through point_at, press, release and
 * step, which a subclass may replace. The hand's position is shared with the table's cursor
 * callback, so a game built on that table sees each move at its next tick.
 */
#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <set>
#include <tuple>
#include <utility>
#include <vector>

#include "gui/mini_games/gears/gears.h"
#include "gui/mini_games/pipe/pipe_connection.h"
#include "gui/mini_games/puzzle/puzzle.h"
#include "gui/mini_games/rotamo/rotamo.h"

namespace zarno::game {

// Wins mini games the way a person does: he points, presses and drags.
class MiniGamePlayer {
 public:
  using Point = math::Point2<int>;

  virtual ~MiniGamePlayer() = default;

  // For games without a screen.
  vantel::MiniGameTable table() {
    // Both callbacks hold this player's address, so it must stay where it is and outlive the games
    // that use the table.
    return {.cursor = [this] { return hand_; }, .on_progress = [this] { ++num_progress_; }};
  }
  int num_progress() const { return num_progress_; }

  // False when it can't be won.
  bool win(vantel::MiniGameBase& game) {
    if (auto* const pipe = dynamic_cast<pipe::PipeConnection*>(&game)) return win(*pipe);
    if (auto* const rotamo = dynamic_cast<rotamo::Rotamo*>(&game)) return win(*rotamo);
    if (auto* const puzzle = dynamic_cast<puzzle::Puzzle*>(&game)) return win(*puzzle);
    // A cast to a reference throws std::bad_cast when the game is none of the four kinds.
    return win(dynamic_cast<gears::Gears&>(game));
  }

  // Each point_at runs a step, so the game has seen the hand at the new place before the button
  // changes.
  void drag(vantel::MiniGameBase& game, Point from, Point to) {
    point_at(game, from);
    press(game);
    point_at(game, to);
    release(game);
  }
  // So long as the condition holds, but no longer than a minute.
  template <class Condition>
  void wait_while(vantel::MiniGameBase& game, Condition condition) {
    // The minute is measured in the game's own time, so step must advance it or the loop may not
    // end. The caller isn't told which of the two ended the wait.
    for (float start = game.time(); condition() && game.time() < start + 60;) step(game);
  }

  // The hand moves before the tick, or the game would still read the old point from the cursor
  // callback.
  virtual void point_at(vantel::MiniGameBase& game, Point point) {
    hand_ = point;
    step(game);
  }
  virtual void press(vantel::MiniGameBase& game) { game.on_select_press(); }
  virtual void release(vantel::MiniGameBase& game) { game.on_select_release(); }
  virtual void step(vantel::MiniGameBase& game) { game.tick(0.033f); }

 private:
  bool win(pipe::PipeConnection& game) {
    PipeSolver solver(game);
    if (!solver.solve(0)) return false;
    const auto [width, height] = game.settings().cell_size;
    // Holds the rotatable pieces on the found ways; the others stay as they are.
    for (const auto& [place, rotation] : solver.rotations) {
      const auto [x, y] = place;
      const Point corner = game.settings().board_position;
      point_at(game, {corner.x + x * width + width / 2, corner.y + y * height + height / 2});
      const pipe::PipeBoard::Piece& piece = game.board().at({x, y});
      // Rotations are compared modulo 4: 5 and 1 count as the same, since (5 - 1) % 4 is 0. The
      // limit of four clicks ends the loop for a piece that doesn't respond.
      for (int turns = 0; turns < 4 && (piece.rotation - rotation) % 4 != 0; ++turns) {
        press(game);
        release(game);
        wait_while(game, [&] { return !piece.in_place; });
      }
    }
    return game.is_complete();
  }

  // Follows the honey from each first end and turns every piece on its way in all directions.
  struct PipeSolver {
    explicit PipeSolver(const pipe::PipeConnection& pipes) : game(pipes) {}

    // Calls flow, which calls this again for the next connection once it reaches the far end. True
    // therefore comes back only when one set of rotations serves all connections together.
    bool solve(std::size_t connection) {
      const auto& connections = game.settings().required_connections;
      if (connection == connections.size()) return true;
      const Point start = connections[connection].cell0;
      return with_each_turn(start, [&](const pipe::PipeBoard::Piece& piece) {
        for (const pipe::Side end : piece.kind->ends) {
          if (flow(connection, start, pipe::turned(end, piece.rotation))) return true;
        }
        return false;
      });
    }

    // `side` is the side by which the flow leaves `from`. False sends the search back to the
    // latest piece that can still be turned another way.
    bool flow(std::size_t connection, Point from, pipe::Side side) {
      static constexpr int most_steps = 1'000'000;
      const Point cell = pipe::neighbour_cell(from, side);
      const auto entry = std::tuple(connection, cell.x, cell.y, side);
      // Entering a cell again in the same direction for the same connection would go round in a
      // circle, while crossing it in another direction is allowed. Past the step limit every call
      // fails, so a board that is too hard counts as one that can't be won.
      if (++steps > most_steps || !game.board().contains(cell) || !passed.insert(entry).second) return false;
      const bool flows = with_each_turn(cell, [&](const pipe::PipeBoard::Piece& piece) {
        // Turned back by the piece's rotation, because the kind lists its pipes as they lie at
        // rotation 0.
        const pipe::Side own_entry = pipe::turned(pipe::opposite(side), -piece.rotation);
        if (cell == game.settings().required_connections[connection].cell1 &&
            piece.has_end(pipe::opposite(side)))
          return solve(connection + 1);
        for (const auto& [a, b] : piece.kind->pipes) {
          if (a != own_entry && b != own_entry) continue;
          if (flow(connection, cell, pipe::turned(a == own_entry ? b : a, piece.rotation))) return true;
        }
        return false;
      });
      // Frees the entry for other attempts, which may come through with different rotations before
      // this cell.
      passed.erase(entry);
      return flows;
    }

    // Tries the cell's piece on a copy. A rotation chosen earlier on the way is binding, also for
    // later connections; otherwise 0 to 3 are tried, and the one that works stays in `rotations`.
    template <class Try>
    bool with_each_turn(Point cell, Try attempt) {
      pipe::PipeBoard::Piece piece = game.board().at(cell);
      const std::pair place(cell.x, cell.y);
      if (const auto known = rotations.find(place); known != rotations.end()) {
        piece.rotation = known->second;
        return attempt(piece);
      }
      if (!piece.rotatable) return attempt(piece);
      for (piece.rotation = 0; piece.rotation < 4; ++piece.rotation) {
        rotations[place] = piece.rotation;
        if (attempt(piece)) return true;
      }
      // Without this a failed choice would bind later attempts that reach the cell by another way.
      rotations.erase(place);
      return false;
    }

    const pipe::PipeConnection& game;
    std::map<std::pair<int, int>, int> rotations;
    std::set<std::tuple<std::size_t, int, int, pipe::Side>> passed;
    int steps = 0;
  };

  bool win(rotamo::Rotamo& game) {
    const auto middle = [&game, size = game.cell_size()](Point cell) {
      const Point corner = game.settings().board_position;
      return Point{corner.x + cell.x * size.width + size.width / 2,
                   corner.y + cell.y * size.height + size.height / 2};
    };
    // Every slide must consume something or the game is given up, so a goal of 30 allows at most
    // 30 slides.
    for (int slides = 0; slides < game.settings().goal && !game.is_complete(); ++slides) {
      if (game.needs_shuffle()) game.reshuffle();
      const auto move = game.board().find_move();
      if (!move) return false;
      const int consumed = game.consumed_count();
      drag(game, middle(move->from), middle(move->to));
      wait_while(game, [&] { return !game.is_idle(); });
      // The count is compared only after the board has come to rest, when the slide has had its
      // full effect.
      if (game.consumed_count() == consumed) return false;
    }
    return game.is_complete();
  }

  bool win(puzzle::Puzzle& game) {
    // Each time the loose one that lies above all others.
    const std::vector<puzzle::Piece>& pieces = game.pieces();
    // One drag for each piece at most, so a piece that doesn't stay at home can't keep the loop
    // going.
    for (std::size_t tries = 0; tries < pieces.size() && !game.is_complete(); ++tries) {
      const auto piece =
          std::find_if(pieces.rbegin(), pieces.rend(), [](const auto& piece) { return !piece.placed(); });
      const auto point = find_pixel(*piece);
      if (!point) return false;
      // The hand moves as far as the piece has to. A piece at (40, 10) with its home at (100, 50),
      // held at (45, 20), is let go at (105, 60).
      drag(game, *point, *point + (piece->home() - piece->position()));
      // Relies on the dragged piece being the last in the list by now; `pieces` is a reference and
      // shows the current order.
      wait_while(game, [&] { return pieces.back().attaching() && !pieces.back().placed(); });
    }
    return game.is_complete();
  }

  // Looks row by row for a point that belongs to the piece, as its picture's corner may not. The
  // search starts at 0 where the piece sticks out to the left or above.
  static std::optional<Point> find_pixel(const puzzle::Piece& piece) {
    const Point corner = piece.position();
    for (int y = std::max(corner.y, 0); y < corner.y + piece.picture().PixelHeight(); ++y) {
      for (int x = std::max(corner.x, 0); x < corner.x + piece.picture().PixelWidth(); ++x) {
        if (piece.is_under({x, y})) return Point{x, y};
      }
    }
    return {};
  }

  bool win(gears::Gears& game) {
    std::vector<GearMove> moves;
    std::map<const gears::GearType*, int> loose;
    for (const gears::GearType& type : game.settings().gear_types) loose[&type] = type.loose_count;
    if (!connect(game.train(), loose, moves)) return false;
    for (const GearMove& move : moves) {
      for (const gears::Gear* const gear : game.gears()) {
        // A move names a type and not a gear, so the first free gear of that type will do.
        if (gear->type != move.type || gear->state != gears::GearState::free) continue;
        drag(game, whole(gear->position), whole(move.axis));
        wait_while(game, [gear] { return gear->state == gears::GearState::attaching; });
        break;
      }
    }
    return game.is_complete();
  }

  struct GearMove {
    const gears::GearType* type;
    math::Point2<float> axis;
  };

  // Cuts off the fraction: 12.9 becomes 12.
  static Point whole(math::Point2<float> point) {
    return {static_cast<int>(point.x), static_cast<int>(point.y)};
  }

  // Lets the chain grow from the first gear until it reaches the last.
  static bool connect(const gears::GearTrain& train, std::map<const gears::GearType*, int>& loose,
                      std::vector<GearMove>& moves) {
    using enum gears::GearTrain::Which;
    // The chain already reaches the finish, so `moves` is the whole plan.
    if (train.connected(train.start_axis, train.finish_axis, all)) return true;
    for (auto& [type, count] : loose) {
      for (int i = 0; count > 0 && i < static_cast<int>(train.axes.size()); ++i) {
        const math::Point2<float> place = train.axes[static_cast<std::size_t>(i)].position;
        gears::Gear gear{type, place};
        if (train.accepting_axis(gear, place) != i) continue;
        // Trying on a copy leaves `train` as it was, so a failed attempt has only the count and
        // the move to take back. The copy points to the local `gear`, which lives until the
        // recursion returns.
        gears::GearTrain next = train;
        next.axes[static_cast<std::size_t>(i)].gear = &gear;
        // A gear that doesn't join the chain from the start is left out, so the gears are placed
        // in the order in which the chain grows.
        if (!next.connected(next.start_axis, i, all)) continue;
        moves.push_back({type, place});
        --count;
        if (connect(next, loose, moves)) return true;
        ++count;
        moves.pop_back();
      }
    }
    return false;
  }

  Point hand_{-1, -1};
  int num_progress_ = 0;
};

}  // namespace zarno::game
