#pragma once

namespace Plim {

// Hears what the player does to lists, which it knows by their ids.
class ListListener {
 public:
  virtual ~ListListener() = default;

  // `clicks` is 2 for the second press of a double click.
  virtual void OnListClicked([[maybe_unused]] int id, [[maybe_unused]] int line,
                             [[maybe_unused]] int clicks) {}
  // The list has left the window.
  virtual void OnListClosed([[maybe_unused]] int id) {}
  // The line under the pointer; -1 for none.
  virtual void OnListHiliteChanged([[maybe_unused]] int id, [[maybe_unused]] int old_line,
                                   [[maybe_unused]] int new_line) {}
};

}  // namespace Plim
