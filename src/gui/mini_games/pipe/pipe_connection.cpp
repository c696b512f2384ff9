/*
 * Runs the pipe game: it turns the piece under the cursor, moves the animations on and shows where
 * honey flows. Settings, board and elements are built in this order, since the later ones refer to
 * the earlier. An element holds a reference to its piece in the board and changes it while it
 * turns; on_update() then reads the board to decide which elements fill.
 */
#include "gui/mini_games/pipe/pipe_connection.h"

#include <algorithm>

#include "lib/profiler.h"
#include "vantel/skin/skin.h"

namespace zarno::pipe {

PipeConnection::PipeConnection(const vantel::MiniGameValues& values, vantel::MiniGameTable table)
    : MiniGameBase(std::move(table)), settings_(values), board_(settings_) {
  std::map<std::string, std::shared_ptr<Plim::Image>> images;
  const PipeElement::Images image = [&images](const std::string& name) {
    const auto [known, is_new] = images.try_emplace(name);
    // A name without a picture is kept as well, so each name is asked for once.
    if (is_new) known->second = vantel::skin().image_ptr(name, true);
    return known->second;
  };
  for (int row = 0; row < settings_.rows; ++row) {
    for (int column = 0; column < settings_.columns; ++column)
      elements_.emplace_back(settings_, board_.at({column, row}), Point2<int>{column, row}, image);
  }
}

void PipeConnection::draw(const Plim::Graphics& graphics) const {
  // Pieces that are off the board come second, so that they are drawn over their neighbours.
  for (const bool in_place : {true, false}) {
    for (const PipeElement& element : elements_) {
      if (board_.at(element.cell()).in_place == in_place) element.draw(graphics);
    }
  }
}

PipeElement* PipeConnection::element_at_cursor() {
  const auto [x, y] = cursor() - settings_.board_position;
  // Tested before the division, which rounds towards zero: -5 / 60 is 0 and would hit the first
  // column.
  if (x < 0 || y < 0) return nullptr;
  const Point2<int> cell{x / settings_.cell_size.width, y / settings_.cell_size.height};
  if (!board_.contains(cell)) return nullptr;
  return &elements_[static_cast<std::size_t>(cell.y * settings_.columns + cell.x)];
}

void PipeConnection::turn(PipeElement::Direction direction) {
  PipeElement* const element = element_at_cursor();
  if (element && element->turn(direction)) tell_progress();
}

void PipeConnection::on_update(float dt) {
  const ProfileTimeMeasure section("PipeConnection::update()");
  for (PipeElement& element : elements_) element.update(dt);
  // A second loop, because honey in one cell depends on whether the pieces in others have settled
  // in this update.
  for (PipeElement& element : elements_) {
    const Point2<int> cell = element.cell();
    const bool is_target = std::ranges::any_of(settings_.required_connections,
                                               [cell](const auto& needed) { return needed.cell1 == cell; });
    element.update_honey(dt, board_.at(cell).in_place && board_.is_fed(cell), is_target);
  }
  const PipeElement* const element = element_at_cursor();
  if (element && element->can_be_taken()) set_cursor_hint(vantel::CursorHint::can_take);
}

}  // namespace zarno::pipe
