#pragma once

#include <functional>
#include <utility>

#include "framework/graphics.h"
#include "lib/math/geometry.h"

namespace zarno::vantel {

// What the pointer is doing in a mini game.
enum class CursorHint {
  none,
  can_take,
  holding,
  can_attach,  // what is held belongs here
};

// Where a mini game is played.
struct MiniGameTable {
  // Where the pointer is, on the game's screen.
  std::function<math::Point2<int>()> cursor;
  // The player has got a step further.
  std::function<void()> on_progress;
};

// A little game inside the game. Its host steps it, draws it and tells it what the player does; where the
// pointer is the game asks for itself.
class MiniGameBase {
 public:
  explicit MiniGameBase(MiniGameTable table) : table_(std::move(table)) {}
  virtual ~MiniGameBase() = default;
  MiniGameBase(const MiniGameBase&) = delete;
  MiniGameBase& operator=(const MiniGameBase&) = delete;

  virtual void draw(const Plim::Graphics& graphics) const = 0;
  virtual void on_select_press() {}
  virtual void on_select_release() {}
  virtual void on_context_press() {}
  virtual void on_context_release() {}
  virtual bool is_complete() const = 0;

  // It stands still until it was unlocked as often as it was locked.
  void lock() { ++locks_; }
  void unlock() { --locks_; }
  bool locked() const { return locks_ > 0; }

  // One step of `dt` seconds.
  void tick(float dt);
  // How long it has been played, in seconds.
  float time() const { return time_; }
  // As the last step left it.
  CursorHint cursor_hint() const { return cursor_hint_; }

 protected:
  virtual void on_update(float dt) = 0;
  // For this step.
  void set_cursor_hint(CursorHint hint) { cursor_hint_ = hint; }

  math::Point2<int> cursor() const { return table_.cursor(); }
  void tell_progress() const {
    if (table_.on_progress) table_.on_progress();
  }

 private:
  MiniGameTable table_;
  float time_ = 0;
  int locks_ = 0;
  CursorHint cursor_hint_ = CursorHint::none;
};

}  // namespace zarno::vantel
