#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "gui/mini_games/rotamo/rotamo_board.h"
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::rotamo {

// A tray full of things. The player slides its rows and columns, which run round; where a slide makes runs of
// equal things they disappear, and others fall in from above. It is won when enough have gone.
class Rotamo final : public vantel::MiniGameBase {
 public:
  Rotamo(const vantel::MiniGameValues& values, vantel::MiniGameTable table);

  const RotamoSettings& settings() const { return settings_; }
  const RotamoBoard& board() const { return board_; }
  // In pixels.
  math::Dimensions2<int> cell_size() const { return board_.at({0, 0})->cell_size(); }

  int consumed_count() const { return consumed_count_; }
  // Nothing moves.
  bool is_idle() const { return lines_.empty() && !disappearing_ && !holding_; }
  // There is no slide left that makes a run.
  bool needs_shuffle() const { return is_idle() && !board_.find_move(); }
  void reshuffle();

  void draw(const Plim::Graphics& graphics) const override;
  void on_select_press() override;
  void on_select_release() override;
  bool is_complete() const override { return consumed_count_ >= settings_.goal; }

 private:
  // What a line would complete if it were let go.
  struct MatchPreview {
    int target_cell = 0;
    std::vector<Point2<int>> cells = {};
    std::vector<RotamoElement*> elements = {};  // of the line
  };

  void on_update(float dt) override;
  bool is_on_board(Point2<int> point) const;
  int cell_length(Axis axis) const { return axis == Axis::row ? cell_size_.width : cell_size_.height; }
  int board_length(Axis axis) const { return cell_length(axis) * board_.length(axis); }
  template <class Action>
  void for_each_element(Action action);

  RotamoLine* caught_line() { return holding_ && !lines_.empty() ? &lines_.front() : nullptr; }
  void drag();
  void take_line(Axis axis);
  void start_travelling(RotamoLine& line, int target_cell);
  void move_lines(float dt);
  void put_back(RotamoLine& line);
  void update_preview();
  MatchPreview find_matches(const RotamoLine& line, int tolerance) const;

  void check_board();
  void remove_disappeared();
  void refill(int column, const std::vector<bool>& removed_rows);
  void update_hint();
  void clear_hint();
  void draw_line(const Plim::Graphics& graphics, const RotamoLine& line) const;

  RotamoSettings settings_;
  std::map<std::string, std::shared_ptr<Plim::Image>> images_;
  RotamoElement::Images image_;
  RotamoBoard board_;
  math::Dimensions2<int> cell_size_;

  std::vector<RotamoLine> lines_;
  bool holding_ = false;
  Point2<int> press_point_;
  std::optional<MatchPreview> preview_;
  bool matches_pending_ = false;  // to be looked for as soon as no line moves
  bool disappearing_ = false;

  int consumed_count_ = 0;
  bool hint_shown_ = false;
  float last_activity_ = 0;
};

}  // namespace zarno::rotamo
