#pragma once

#include <memory>

#include "framework/graphics.h"

namespace zarno::vantel {

// What a mini game is set up with.
class MiniGameSettingsBase {
 public:
  virtual ~MiniGameSettingsBase() = default;
};

// What the pointer is doing in a mini game.
enum class CursorHint {
  none,
  can_take,
  holding,
  can_attach,  // what is held belongs here
};

// A little game inside the game. Its host steps it, draws it and tells it what the player does; where the
// pointer is the game asks for itself.
class MiniGameBase {
 public:
  MiniGameBase() = default;
  virtual ~MiniGameBase() = default;
  MiniGameBase(const MiniGameBase&) = delete;
  MiniGameBase& operator=(const MiniGameBase&) = delete;

  virtual void create(std::shared_ptr<MiniGameSettingsBase> settings) = 0;
  virtual void clear() = 0;
  virtual void draw(Plim::Graphics& graphics) = 0;
  virtual void on_select_press() = 0;
  virtual void on_select_release() = 0;
  virtual void on_context_press() = 0;
  virtual void on_context_release() = 0;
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

 private:
  float time_ = 0;
  int locks_ = 0;
  CursorHint cursor_hint_ = CursorHint::none;
};

}  // namespace zarno::vantel
