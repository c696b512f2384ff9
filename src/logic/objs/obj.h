#pragma once

#include <list>
#include <memory>

#include "lib/io/object.h"

namespace zarno::game::logic {

class Game;

// Something that lives in a level: the things that the player sees, and the bonuses, which only listen.
//
// The game owns its objects; everybody else holds weak pointers and finds them expired once an object is
// taken.
class Obj : public io::Object, public std::enable_shared_from_this<Obj> {
 public:
  // Null before the game takes the object in and after it has dropped it.
  Game* game() const { return game_; }
  void set_game(Game* game) { game_ = game; }

  // Whether the click did something.
  virtual bool on_click() { return false; }
  // Once a step; `dt` in seconds.
  virtual void on_update(float /*dt*/) {}
  // The game has taken the object in, at the start of a level, later, or from a saved game.
  virtual void update_shape() {}

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  Obj() = default;

 private:
  Game* game_ = nullptr;
};

// In the order in which they came. It is the order of their updates, too.
using ObjList = std::list<std::shared_ptr<Obj>>;

}  // namespace zarno::game::logic
