#include "gui/play_field/interface/interface.h"

#include "gui/play_field/ghosts/fouls_panel.h"
#include "gui/play_field/ghosts/ghost.h"
#include "gui/play_field/motion/flight_area.h"

namespace zarno::game::gui {

struct Interface::Impl {
  FoulsPanel fouls;
  FlightArea area;
};
Interface::Interface(GameDesktop& desktop) : impl_(new Impl{FoulsPanel(desktop), {}}) {}
Interface::~Interface() = default;
void Interface::update(float play_dt, float) {
  impl_->fouls.update(play_dt);
}
void Interface::draw(const Plim::Graphics& graphics) const {
  impl_->fouls.draw(graphics);
}
std::shared_ptr<Plim::MemoryImage> Interface::render_to_image() const {
  return std::make_shared<Plim::MemoryImage>();
}
void Interface::hide_buttons() {}
void Interface::set_campaign_callback(std::function<void()>) {}
void Interface::reset() {}
bool Interface::is_over(math::Point2<int>) const {
  return false;
}
std::shared_ptr<Ghost> Interface::take_ghost() {
  return impl_->fouls.take_ghost();
}
Interface::Rect Interface::background_rect() const {
  return {};
}
Interface::Rect Interface::tasks_list_rect() const {
  return {};
}
Interface::Rect Interface::fouls_rect() const {
  return impl_->fouls.rect();
}
Interface::Rect Interface::tip_button_rect() const {
  return {};
}
Interface::Rect Interface::time_rect() const {
  return {};
}
Interface::Rect Interface::score_rect() const {
  return {};
}
Interface::Rect Interface::bonus_task_rect() const {
  return {};
}
bool Interface::bonus_task_shown() const {
  return false;
}
std::shared_ptr<const Plim::Image> Interface::tip_button_picture() const {
  return nullptr;
}
const FlightArea& Interface::coins_area() const {
  return impl_->area;
}
int Interface::elements_count() const {
  return 0;
}
int Interface::element_alpha(int) const {
  return 0;
}

}  // namespace zarno::game::gui
