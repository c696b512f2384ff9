#pragma once

#include <map>
#include <memory>
#include <optional>

#include "framework/app/plim_app_base.h"
#include "lib/math/geometry.h"
#include "logic/objs/cursor_kind.h"

namespace zarno::game::gui {

// The game's own pointers: a lantern's match, a magnifying glass, a hand. The system moves them, so they
// never lag behind the player's hand. While they are off, its plain ones stand in for them.
class CursorManager {
 public:
  struct CursorData {
    std::shared_ptr<const Plim::Image> picture;  // none when it is missing; the system's pointer shows then
    math::Point2<int> offset{0, 0};              // the pixel that points
  };

  // Off at first.
  explicit CursorManager(Plim::PlimAppBase& app) : app_(app) {}

  bool custom_cursors() const { return custom_; }
  // Reads the pictures when it turns them on.
  void set_custom_cursors(bool on);

  // What the pointer looks like where no control gives it another look. None: nothing is to be seen.
  void select_cursor(std::optional<logic::CursorKind> kind);
  // Of the selected one; empty while custom cursors are off.
  const CursorData& current_cursor() const;
  // How much is seen of them all, 0 to 255.
  void set_alpha(int alpha);

  bool system_cursor_shown() const { return shown_; }
  void show_system_cursor(bool shown);

 private:
  void load_cursors();
  void apply();
  void apply(Plim::CursorNumber number, const CursorData& cursor);

  Plim::PlimAppBase& app_;
  bool custom_ = false;
  bool shown_ = true;
  int alpha_ = 255;
  std::optional<logic::CursorKind> kind_ = logic::CursorKind::pointer;
  std::map<logic::CursorKind, CursorData> cursors_;
};

// The kind that fits what a control has asked for; none for no pointer at all.
std::optional<logic::CursorKind> cursor_kind_of(Plim::CursorNumber number);

}  // namespace zarno::game::gui
