#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gui/mini_games/gears/gear_looks.h"
#include "gui/mini_games/gears/gear_train.h"
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::gears {

// A clockwork with axes on which wheels are missing. The player puts loose wheels onto them until the one
// that turns is connected with the last one.
class Gears final : public vantel::MiniGameBase {
 public:
  Gears(const vantel::MiniGameValues& values, vantel::MiniGameTable table);
  ~Gears() override;

  const GearsSettings& settings() const { return settings_; }
  const GearTrain& train() const { return train_; }
  // The one that turns, the last one, then the loose ones.
  std::vector<const Gear*> gears() const;

  void draw(const Plim::Graphics& graphics) const override;
  void on_select_press() override;
  void on_select_release() override;
  bool is_complete() const override;

  // For the board's designer. In edit mode a gear takes its axis along when it is picked up, and gets one
  // where it is dropped.
  enum class Mode { play, edit };
  void set_mode(Mode mode) { mode_ = mode; }
  void toggle_outlines() { shows_outlines_ = !shows_outlines_; }
  // The axes as they belong into the file of the mini games.
  std::string points_xml() const;

 private:
  // A gear with the hand that moves it.
  struct MovedGear {
    Gear gear;
    const GearLooks* looks;
    bool grabbed = false;
    Vector2<float> grab_offset = {};  // from the cursor
    // Onto an axis, or off it.
    float progress = 0;
    float speed = 0;
    Point2<float> start = {};
    Point2<float> target = {};
    float alpha = 255;
  };

  void on_update(float dt) override;
  MovedGear& add_gear(int type, Point2<float> position);
  void add_end(const GearsSettings::End& end);
  void add_loose_gears();
  Point2<float> cursor_point() const;
  MovedGear* gear_at_cursor();
  void grab(MovedGear& moved);
  void let_go(MovedGear& moved);
  void start_moving(MovedGear& moved, GearState state, Point2<float> target);

  void update(MovedGear& moved, float dt);
  void move(MovedGear& moved, float dt);
  float alpha_of(const MovedGear& moved) const;
  void remove_free_axes();

  Vector2<float> shadow_shift(const MovedGear& moved) const;
  Point2<float> shadow_of(const MovedGear& moved) const { return moved.gear.position + shadow_shift(moved); }
  void draw_axes(const Plim::Graphics& graphics) const;
  void draw_shadow(const Plim::Graphics& graphics, const MovedGear& moved) const;
  void draw_gear(const Plim::Graphics& graphics, const MovedGear& moved) const;

  GearsSettings settings_;
  std::vector<GearLooks> looks_;  // by the types
  GearTrain train_;
  std::vector<std::unique_ptr<MovedGear>> gears_;  // later ones are drawn above
  std::shared_ptr<const Plim::Image> axis_image_;
  std::shared_ptr<const Plim::Image> busy_axis_image_;
  std::shared_ptr<const Plim::Image> border_;
  int rotation_sound_;
  Mode mode_ = Mode::play;
  bool shows_outlines_ = false;
};

}  // namespace zarno::gears
