#pragma once

#include <functional>
#include <string>
#include <vector>

#include "vantel/events/event.h"

namespace zarno::game::gui {

// Puts texts and controls into the cells of a small table, whose rows and columns become as large as they
// need. It is an element of an XML file:
//
//     <table position="40 60" >
//       <row align="hcenter"><cell cn="title"/><cell cn="title"/></row>
//       <row padding_top="8"><cell cn="picture"/><cell cn="text" align="vcenter"/></row>
//     </table>
//
// Neighbours of the same name are one cell. A cell has its row's "align" and "padding" unless it has its own.
class TextTable {
 public:
  // Empty when the file has no such node.
  TextTable(const std::string& file, const std::string& node);

  bool empty() const { return cells_.empty(); }

  // The item, a spot or a control, must live until the table has been laid out. Nothing happens when there is
  // no cell of the name.
  template <class Item>
  void attach(const std::string& cell, Item& item) {
    put(cell, item.dimensions(), [&item](vantel::Point2<int> place) { item.set_position(place); });
  }
  // Moves everything to its place.
  void lay_out();

 private:
  // Where in the cell its content stands.
  enum class Align { begin, center, end };

  struct Cell {
    std::string name;
    Align horizontal = Align::begin;
    Align vertical = Align::begin;
    int left = 0, top = 0, right = 0, bottom = 0;  // paddings

    // How many it is made of.
    std::size_t rows = 1, columns = 1;

    vantel::Dimensions2<int> content{0, 0};
    std::function<void(vantel::Point2<int>)> move = {};
  };
  class Reader;

  void join_cells();
  // The first of those that are one.
  Cell* find(const std::string& name);
  void put(const std::string& name, vantel::Dimensions2<int> size,
           std::function<void(vantel::Point2<int>)> move);
  // The cells that hold something, with their rows and columns.
  template <class Action>
  void for_each_item(const Action& action) const;

  vantel::Point2<int> position_{0, 0};
  std::vector<std::vector<Cell>> cells_;  // all rows are equally long
};

}  // namespace zarno::game::gui
