#pragma once

#include <string>

#include "logic/game/game_creator.h"

namespace zarno::game::gui {

class GameDesktop;

// What the rules see of the play field and the player's session.
class LevelCreator final : public logic::GameCreator {
 public:
  explicit LevelCreator(GameDesktop& desktop) : desktop_(desktop) {}

  // A fresh level. The player brings what he carries from the one before.
  void start_game();
  // One that goes on where it was saved. Throws when that can't be used.
  void init_game(io::IStream& saved);

  std::string level_name() override;
  logic::ObjsDataReader& objs_data_reader() override;
  logic::CampaignProgressData* campaign_data() override;
  logic::GameSettings settings() override;
  logic::GamePacketSender& packets_sender() override;
  void on_game_action(const logic::GameAction& action) override;
  void obj_created(const std::shared_ptr<logic::Obj>& obj) override;
  void obj_removed(const std::shared_ptr<logic::Obj>& obj) override;
  std::shared_ptr<logic::Shape> obj_shape(const logic::MaterialObj& obj) override;
  math::Point2<float> mouse_position() override;

 private:
  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
