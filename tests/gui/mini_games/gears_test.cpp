#include <algorithm>
#include <cmath>

#include "small_mini_game.h"

namespace zarno::gears {
namespace {

// Three axes in a row, and one above the middle that would join the outer ones once more. Wheels of 8 and 12
// teeth are 107.1 apart; one of 8 and one of 8 are 89.3.
const std::string row = R"(
  <game gears_images_dir="data/gui/minigames/gears">
    <gear_attach distance="20" initial_speed="0.5" speed_max="4" acceleration="8" back_acceleration="8"/>
    <gear_shadow_shift free="9;9" attached="3;3"/> <game_field min="800;100" max="960;600"/>
    <gears alpha_min="120"><tooth h="12" l0="14" l1="9" d="14"/>
      <gear0 image="wheel8" n="8" num="3"/> <gear1 image="wheel12" n="12" num="0"/></gears>
    <points point0="100;300" point1="207.1;300" point2="296.4;300" point3="385.7;300" point4="251.7;222.7"/>
    <ends><start point="0" gear="1" speed="0.9"/><finish point="3" gear="0"/></ends>
  </game>)";

class GearsGame : public game::gui::SmallMiniGame {
 protected:
  const Gear& gear(std::size_t index) const { return *game->gears()[index]; }
  static Point2<int> place(Point2<float> point) {
    return {static_cast<int>(point.x), static_cast<int>(point.y)};
  }
  // The loose ones have the numbers from 2.
  void put(std::size_t index, Point2<float> to) {
    player.drag(*game, place(gear(index).position), place(to));
    player.wait_while(*game, [&] { return gear(index).state == GearState::attaching; });
  }
  void play(int steps) {
    for (int i = 0; i < steps; ++i) player.step(*game);
  }

  std::unique_ptr<Gears> game = make<Gears>("gears", row);
};

TEST_F(GearsGame, EachWheelTurnsTheNextTheOtherWay) {
  put(2, {207, 300});
  EXPECT_EQ(gear(2).state, GearState::attached);
  EXPECT_FALSE(game->is_complete());
  put(3, {300, 295});
  EXPECT_TRUE(game->is_complete());
  play(5);
  const auto turned = [&, before = std::vector{gear(0).angle, gear(1).angle, gear(2).angle, gear(3).angle}](
                          std::size_t index) {
    return std::remainder(gear(index).angle - before[index], 2 * std::numbers::pi_v<float>);
  };
  play(10);
  EXPECT_NEAR(turned(0), 0.9 * 0.33, 1e-4);
  EXPECT_NEAR(turned(2), -turned(0) * 12 / 8, 1e-4);
  EXPECT_NEAR(turned(3), turned(0) * 12 / 8, 1e-4);
  EXPECT_NEAR(turned(1), -turned(0) * 12 / 8, 1e-4);
}

TEST_F(GearsGame, WheelsStayWhereTheyMayBe) {
  // The ends can't be taken off.
  player.drag(*game, {100, 300}, {500, 500});
  EXPECT_EQ(gear(0).position, Point2(100.0f, 300.0f));
  // No axis there.
  put(2, {600, 500});
  EXPECT_EQ(gear(2).state, GearState::free);
  EXPECT_NEAR(gear(2).position.x, 600, 1);

  // An axis may be left again; what it drove stands still.
  put(2, {207, 300});
  player.point_at(*game, {207, 300});
  game->on_select_press();
  play(30);
  EXPECT_EQ(gear(2).state, GearState::free);
  player.point_at(*game, {500, 600});
  game->on_select_release();
  EXPECT_EQ(gear(2).state, GearState::free);
  EXPECT_FALSE(game->is_complete());
}

// Three that mesh with each other can't turn.
TEST_F(GearsGame, NoWheelClosesARing) {
  put(2, {207, 300});
  put(3, {296, 300});
  put(4, {252, 223});
  EXPECT_EQ(gear(4).state, GearState::free);
}

TEST_F(GearsGame, TheDesignerMovesTheAxes) {
  game->set_mode(Gears::Mode::edit);
  put(2, {500, 500});
  EXPECT_EQ(gear(2).state, GearState::attached);
  // Only axes with wheels are left; the last one has taken the place of the first that went.
  EXPECT_EQ(game->points_xml(), R"(<points
  point0 = "100; 300"
  point1 = "385.7; 300"
  point2 = "500; 500.651"
/>

<ends>
  <start point="0" gear="1" speed = "0.9"/>
  <finish point="1" gear="0"/>
</ends>
)");
}

}  // namespace
}  // namespace zarno::gears
