#pragma once

#include "logic/game/game_packet_client.h"
#include "logic/objs/obj.h"

namespace zarno::game::logic {

struct PlayParams;

// Watches how a level is played and rewards it. It lives among the level's objects, so that it is updated and
// saved with them, but has no picture. One that the level doesn't pay for leaves at once.
class Bonus : public Obj {
 public:
  void update_shape() override;

 protected:
  virtual bool is_enabled(const PlayParams& play_params) const = 0;
  // Called once for each time that the game takes the bonus in.
  virtual void subscribe(GamePacketClient& client) = 0;

 private:
  GamePacketClient client_;
};

}  // namespace zarno::game::logic
