#pragma once

#include <list>
#include <string>

#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// Names and scores in two columns, as the node of a screen says: "/name" and "/score" have the "position" of
// the first row, the "offset" from one row to the next, a "color" and a font.
class ResultsTable {
 public:
  static constexpr std::size_t max_rows = 10;

  explicit ResultsTable(std::string screen_path) : path_(std::move(screen_path)) {}

  void clear() { rows_ = 0, texts_.clear(); }
  void add(const std::string& name, int score);

  void draw(const Plim::Graphics& graphics) const;

 private:
  void write(const std::string& column, const std::string& text);

  std::string path_;
  int rows_ = 0;
  std::list<vantel::StringSpot> texts_;
};

}  // namespace zarno::game::gui
