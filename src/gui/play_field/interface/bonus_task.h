#pragma once

#include <memory>
#include <vector>

#include "framework/graphics.h"
#include "gui/play_field/image_cache.h"
#include "logic/game/game_packet_client.h"
#include "logic/places/accelerated_motion.h"

namespace zarno::game::gui {

class GameDesktop;

// The slip of paper with the bonus task: a few things to be found before all others. It slides in from the
// left, each thing found is crossed out, and with the last one it leaves.
class BonusTask {
 public:
  explicit BonusTask(GameDesktop& desktop);

  void update(float dt);
  void draw(const Plim::Graphics& graphics) const;
  void hide();

  bool shown() const { return state_ == State::shown; }
  // Where it is while it is shown.
  math::Rect2<int> rect() const;

  // For developers: a click on a line takes what it asks for.
  void on_click(math::Point2<int> point) const;

 private:
  enum class State { hidden, appearing, shown, disappearing };
  struct Line {
    std::shared_ptr<Plim::MemoryImage> picture;  // its letters may reach out of the line
    math::Dimensions2<int> size;
  };
  struct Row {
    int task;  // none for the title
    int top;   // in the box
    std::vector<Line> lines;
    bool crossed = false;
    float cross_progress = 0;

    int height() const;
  };

  int hidden_x() const;
  void slide(float dt);
  void start_appearing();
  void start_disappearing();
  void make_rows();
  void add_row(int task, const std::u16string& text, const std::string& part, int top);
  void cross_out(int task);
  void draw_row(const Plim::Graphics& graphics, const Row& row, math::Point2<float> corner) const;
  // Of the box with the rows.
  math::Point2<float> box_corner() const;

  GameDesktop& desktop_;
  ImageCache images_;
  std::shared_ptr<const Plim::MemoryImage> background_;
  std::shared_ptr<const Plim::MemoryImage> cross_;
  math::Point2<int> position_;
  math::Rect2<int> box_;  // in the panel
  float cross_time_;

  State state_ = State::hidden;
  float x_;
  logic::AcceleratedMotion motion_;
  std::vector<Row> rows_;
  logic::GamePacketClient client_;
};

}  // namespace zarno::game::gui
