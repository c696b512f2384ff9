/*
 * Each shape update either connects and subscribes an enabled bonus or removes it from the game.
 */
#include "logic/bonuses/bonus.h"

#include "logic/game/game.h"

namespace zarno::game::logic {

void Bonus::update_shape() {
  if (is_enabled(game()->play_params())) {
    client_.connect(*game());
    subscribe(client_);
  } else {
    game()->remove_obj(*this);
  }
}

}  // namespace zarno::game::logic
