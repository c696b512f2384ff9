#pragma once

#include <functional>
#include <memory>

#include "framework/graphics.h"
#include "lib/math/geometry.h"
#include "logic/tasks/tasks_list_images.h"

namespace zarno::game::gui {

class GameDesktop;
class Ghost;
class FlightArea;

// What lies over the scene of a level: the list of what is to be found, the score, the time, the tip, the
// ghosts that wait, the bonus task and the buttons.
class Interface {
 public:
  using Rect = math::Rect2<int>;  // on the screen

  explicit Interface(GameDesktop& desktop);
  ~Interface();
  Interface(const Interface&) = delete;
  Interface& operator=(const Interface&) = delete;

  // `play_dt` are the seconds that the level went on in this step of `dt` seconds.
  void update(float play_dt, float dt);
  void draw(const Plim::Graphics& graphics) const;
  // The panel alone, for the end of the level.
  std::shared_ptr<Plim::MemoryImage> render_to_image() const;

  void hide_buttons();
  void set_campaign_callback(std::function<void()> callback);
  // The level has begun anew.
  void reset();

  // Whether a click there is none on the scene.
  bool is_over(math::Point2<int> point) const;
  // The last of those that wait; null when there is none.
  std::shared_ptr<Ghost> take_ghost();

  Rect background_rect() const;
  Rect tasks_list_rect() const;
  Rect fouls_rect() const;  // empty when there are no ghosts
  Rect tip_button_rect() const;
  Rect time_rect() const;
  Rect score_rect() const;
  Rect bonus_task_rect() const;
  bool bonus_task_shown() const;
  // As it looks now.
  std::shared_ptr<const Plim::Image> tip_button_picture() const;
  // Where coins fly to.
  const FlightArea& coins_area() const;
  int elements_count() const;
  int element_alpha(int index) const;
  // What the list shows for the task; none when the picture is missing.
  std::shared_ptr<const Plim::Image> element_picture(const logic::TasksListImages::Image& task) const;

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace zarno::game::gui
