#pragma once

#include <memory>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/game/game_action.h"
#include "logic/objs/shape.h"

namespace zarno::game::logic {

class CampaignProgressData;
class GamePacketSender;
class MaterialObj;
class Obj;
class ObjsDataReader;

// What the skin says about the rules.
struct GameSettings {
  float tip_restore_time = 0;  // seconds until a used tip is there again; 0: it doesn't come by itself
  std::vector<int> tip_costs;  // by the number of tips used; the last one holds for all further tips
};

// Everything around a level: whoever shows one, or plays it in a test, gives the game this. It outlives the
// game.
class GameCreator {
 public:
  virtual ~GameCreator() = default;

  // Asked once, when a level starts.
  virtual std::string level_name() = 0;  // the path of the level's files without their extensions
  virtual ObjsDataReader& objs_data_reader() = 0;
  virtual CampaignProgressData* campaign_data() = 0;  // null when the player is in no campaign
  virtual GameSettings settings() = 0;

  // The session's. Whoever listens to the level subscribes there.
  virtual GamePacketSender& packets_sender() = 0;
  // What the player sees and hears of an action of the level. The subscribers have dealt with it already.
  virtual void on_game_action(const GameAction& action) = 0;

  // An object has come into the level. Its shape is asked for right after.
  virtual void obj_created(const std::shared_ptr<Obj>& obj) = 0;
  virtual void obj_removed(const std::shared_ptr<Obj>& obj) = 0;
  // Null when the object can't be clicked.
  virtual std::shared_ptr<Shape> obj_shape(const MaterialObj& obj) = 0;

  virtual math::Point2<float> mouse_position() = 0;
};

}  // namespace zarno::game::logic
