/*
 * Lays out a row as two spots, a name and a score, placed once from the skin and then drawn as
 * they are. rows_ is the index of the row being written, so it goes up after both columns.
 */
#include "gui/results/results_table.h"

#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

void ResultsTable::add(const std::string& name, int score) {
  write("/name", name);
  write("/score", std::to_string(score));
  ++rows_;
}

void ResultsTable::write(const std::string& column, const std::string& text) {
  const vantel::Skin& skin = vantel::skin();
  const std::string node = path_ + column;
  const auto [x, y] = skin.position(node);
  const auto [dx, dy] = skin.offset(node);
  vantel::StringSpot& spot = texts_.emplace_back();
  spot.set_font(skin.text_font(node + "/font"));
  spot.set_color(skin.color(node));
  spot.set_text(platform::to_wide(text));
  // The width depends on the font and the text, so both are set before. A right-aligned score 40
  // wide with x at 300 starts at 260.
  const int lead = skin.bool_value(node, "align_right") ? spot.dimensions().width : 0;
  // With y 100 and dy 24 the third row, where rows_ is 2, stands at 148.
  spot.set_position({x + dx * rows_ - lead, y + dy * rows_});
}

void ResultsTable::draw(const Plim::Graphics& graphics) const {
  for (const vantel::StringSpot& text : texts_) text.draw(graphics);
}

}  // namespace zarno::game::gui
