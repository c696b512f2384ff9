/*
 * Keeps a column of elements in step with the task list of the level and animates it. An update
 * sets the title, marks the list dirty if all is still, adds elements for tasks newly on show,
 * then goes from top to bottom, erasing what has vanished and gliding the rest towards a running
 * target. These steps share rect_, whose top moves: the title takes its height from it, and the
 * necessary action gives that back. Drawing only reads this state.
 */
#include "gui/play_field/interface/tasks_list_panel.h"

#include <algorithm>
#include <cmath>

#include "gui/config.h"
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/interface/task_words.h"
#include "lib/log.h"
#include "logic/tasks/tasks_list_images.h"
#include "vantel/skin/skin.h"
#include "vantel/skin/value_text.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;
using vantel::skin;

const std::string node = "menu/game/interface/tasks_list";

float middle(int room, int size) {
  return static_cast<float>(room - size) * 0.5f;
}

}  // namespace

TasksListPanel::TasksListPanel(GameDesktop& desktop)
    : desktop_(desktop),
      title_lettering_{skin().text_font(node + "/title_font"),
                       vantel::parse_color(skin().string(node, "title_color"))},
      lettering_{skin().text_font(node + "/elements_font"),
                 vantel::parse_color(skin().string(node, "text_elements_color"))},
      contour_{common_skin().color(node + "/contour_params"),
               common_skin().int_value(node + "/contour_params", "width"),
               common_skin().int_value(node + "/contour_params", "alpha0"),
               common_skin().int_value(node + "/contour_params", "alpha1")},
      interval_(skin().int_value(node, "elements_interval")),
      image_height_(skin().int_value(node, "image_height")),
      appear_speed_(skin().float_value(node, "appear_alpha_speed")),
      acceleration_(skin().float_value(node + "/joining", "acceleration")),
      max_speed_(skin().float_value(node + "/joining", "speed_max")),
      deceleration_(skin().float_value(node + "/joining", "back_acceleration")) {
  reset_rect();
}

void TasksListPanel::reset_rect() {
  const auto [x, y] = skin().position(node);
  const auto [width, height] = skin().dimensions(node);
  rect_ = {x, y, x + width, y + height};
}

// The title key goes too, so the next update builds the title again and takes its height off the
// fresh rectangle. overflow_reported_ stays, so a lack of room is logged once in the life of the
// panel.
void TasksListPanel::clear() {
  elements_.clear();
  title_ = {};
  title_key_.clear();
  reset_rect();
}

int TasksListPanel::element_alpha(int index) const {
  return static_cast<int>(std::next(elements_.begin(), index)->alpha);
}

// The tasks

logic::TasksList& TasksListPanel::tasks() const {
  // Needs a level with a task list; update and draw return early without one.
  return *desktop_.game().tasks_list();
}

bool TasksListPanel::is_done(const Element& element) const {
  return element.task == necessary_action_task ? !tasks().necessary_action().exists()
                                               : tasks().is_erased(element.task);
}

// An element that is done counts as unstable until it is erased, so a vanishing one holds back the
// next. An empty list is stable.
bool TasksListPanel::is_stable() const {
  return std::ranges::none_of(
      elements_, [this](const Element& element) { return element.speed != 0 || is_done(element); });
}

bool TasksListPanel::has_element(int task) const {
  return std::ranges::find(elements_, task, &Element::task) != elements_.end();
}

void TasksListPanel::update(float dt) {
  if (!desktop_.game().tasks_list()) return;
  update_title();
  if (is_stable()) tasks().mark_dirty();
  add_missing_elements();
  auto target = static_cast<float>(rect_.top);
  // A vanishing element still adds its height to the target, so those below start to move only
  // once it is gone.
  std::erase_if(elements_, [&](Element& element) {
    if (!update_element(element, target, dt)) return true;
    target += static_cast<float>(element.box.height + interval_);
    return false;
  });
}

// It takes its height from the elements.
void TasksListPanel::update_title() {
  const std::string& key = desktop_.game().play_params().tasks_list_title_key;
  if (key == title_key_) return;
  title_key_ = key;
  title_ = lettered(skin().text(key), title_lettering_);
  const auto [width, height] = title_.dimensions();
  title_.set_position({rect_.left + (rect_.dimensions().width - width) / 2, rect_.top});
  // With the top at 100, a title 20 high and an interval of 5, the elements begin at 125. The
  // comparison of keys above keeps this from happening again in every update.
  rect_.top += height + interval_;
}

void TasksListPanel::add_missing_elements() {
  // Walks a copy, so dropping an index can't disturb the loop.
  for (const int task : std::set(tasks().output_group_0_cur())) {
    if (!has_element(task) && !add_element(task)) tasks().drop_index(task);
  }
  // The necessary action waits until no task is left. Once it is in, draw leaves out the title, so
  // the rectangle takes back that height and the element, placed lower before, glides up into it.
  // If it finds no room, the next update tries again.
  if (tasks().num_left() == 0 && tasks().necessary_action().exists() && !has_element(necessary_action_task) &&
      add_element(necessary_action_task))
    reset_rect();
}

// False when there is no room for it.
bool TasksListPanel::add_element(int task) {
  // It starts below the place where the last element is now, with alpha 0, so it fades in. With
  // the top at 100, the bottom at 300, an interval of 10 and heights of 60, three fit: at 100, 170
  // and 240.
  Element element;
  element.task = task;
  element.text = task_text(desktop_.game(), task);
  element.top = static_cast<float>(rect_.top);
  if (!elements_.empty()) {
    const Element& last = elements_.back();
    element.top = last.top + static_cast<float>(last.box.height + interval_);
  }
  fill(element);
  if (element.top + static_cast<float>(element.box.height) <= static_cast<float>(rect_.bottom)) {
    elements_.push_back(std::move(element));
    return true;
  }
  if (!std::exchange(overflow_reported_, true))
    log_error("The list has no room for all the tasks that " + desktop_.level_info().path +
              " wants to show.");
  return false;
}

void TasksListPanel::fill(Element& element) const {
  const auto* const images = dynamic_cast<const logic::TasksListImages*>(&tasks());
  if (images && element.task != necessary_action_task) {
    element.box = {rect_.dimensions().width, image_height_};
    element.canvas = element.box;
    element.picture = picture(images->image_at(element.task));
  } else {
    const vantel::TextSpot text = lettered(element.text, lettering_);
    const auto picture = text_picture(text);
    element.box = text.dimensions();
    element.canvas = {picture->PixelWidth(), picture->PixelHeight()};
    element.picture = {picture, nullptr, {}};
  }
}

TaskPicture TasksListPanel::picture(const logic::TasksListImages::Image& task) const {
  const auto* const objects = dynamic_cast<const logic::NecessaryObjectsImages*>(
      desktop_.game().play_params().necessary_objects.get());
  return make_task_picture(desktop_.session().objs_data_reader(), task,
                           objects ? objects->image_type() : logic::ImageType::contour,
                           {rect_.dimensions().width, image_height_}, contour_);
}

vantel::TextSpot TasksListPanel::lettered(const std::u16string& text, const Lettering& lettering) const {
  vantel::TextSpot block;
  block.set_font(lettering.font);
  block.set_color(lettering.color);
  block.set_center_lines(true);
  block.set_text(text);
  block.fit(rect_.dimensions().width);
  return block;
}

// The elements

bool TasksListPanel::update_element(Element& element, float target, float dt) {
  // Without an image there is nothing to animate, so the element goes in the update after the one
  // that found it done.
  if (element.leaving) {
    if (element.disappearance) element.disappearance->update(dt);
    if (!element.disappearance || element.disappearance->finished()) return false;
  } else {
    element.alpha = std::min(element.alpha + dt * appear_speed_, 255.0f);
    // Asked before the text, so a task already erased is not put into words again. The
    // disappearance starts from the alpha reached so far.
    if (is_done(element)) {
      element.leaving = true;
      if (element.picture.image)
        element.disappearance = make_disappearance(element.picture, element.canvas, element.alpha);
    } else if (auto text = task_text(desktop_.game(), element.task); text != element.text) {
      element.text = std::move(text);
      // New words can change the height of the box; the running target then moves the elements
      // below.
      fill(element);
    }
  }
  glide(element, target, dt);
  return true;
}

// Upwards it gathers speed and brakes in time; to a place below it jumps.
void TasksListPanel::glide(Element& element, float target, float dt) const {
  const float way = element.top - target;
  if (way == 0) return;
  // At speed 100 and deceleration 200 it takes 10000 / 400 = 25 pixels to stop, so braking begins
  // once no more than that remains.
  const float braking_way = deceleration_ > 0 ? element.speed * element.speed / (2 * deceleration_) : 0;
  if (std::abs(way) <= braking_way) {
    const float speed = element.speed - dt * deceleration_;
    // Halving instead of stopping keeps the speed above zero, so the element doesn't halt short of
    // its place.
    element.speed = speed > 0 ? speed : element.speed / 2;
  } else {
    element.speed = std::min(element.speed + dt * acceleration_, max_speed_);
  }
  element.top -= dt * element.speed;
  // Past the target, or with no acceleration or top speed to move it, the element is put on its
  // place. is_stable waits for the zero speed set here.
  if (element.top > target && acceleration_ > 0 && max_speed_ > 0) return;
  element.top = target;
  element.speed = 0;
}

// Drawing

math::Point2<float> TasksListPanel::place(const Element& element, math::Dimensions2<int> size) const {
  const math::Point2<float> position{
      static_cast<float>(rect_.left) + middle(rect_.dimensions().width, size.width),
      element.top + middle(element.box.height, size.height)};
  // Moving elements keep their fractions and glide evenly; still ones lie on whole pixels.
  if (element.speed != 0) return position;
  return {std::trunc(position.x), std::trunc(position.y)};
}

void TasksListPanel::draw(const Plim::Graphics& graphics) const {
  if (config::draw_control_rect.value()) {
    Plim::Graphics pen = graphics;
    pen.UseColor(Plim::white);
    pen.OutlineBox({rect_.left, rect_.top, rect_.dimensions().width, rect_.dimensions().height});
  }
  if (!desktop_.game().tasks_list()) return;
  if ((!elements_.empty() || tasks().num_left() > 0) && !has_element(necessary_action_task))
    title_.draw(graphics);
  for (const Element& element : elements_) draw_element(graphics, element);
  // A second pass, so the top part of an effect lies over all elements, also those further down.
  for (const Element& element : elements_) {
    if (element.disappearance) element.disappearance->draw_top(graphics, place(element, element.canvas));
  }
}

void TasksListPanel::draw_element(const Plim::Graphics& graphics, const Element& element) const {
  const math::Point2<float> position = place(element, element.canvas);
  if (element.disappearance) return element.disappearance->draw(graphics, position);
  const auto& image = element.picture.image;
  if (!image) return;
  Plim::Graphics pen = graphics;
  pen.UseColor({255, 255, 255, static_cast<int>(element.alpha)});
  pen.UseImageTint(true);
  float x = position.x + middle(element.canvas.width, image->PixelWidth());
  float y = position.y + middle(element.canvas.height, image->PixelHeight());
  // place has already cut its result, but centring can add a half again: a canvas 101 wide with an
  // image of 50 adds 25.5.
  if (element.speed == 0) x = std::trunc(x), y = std::trunc(y);
  pen.PasteImageAt(*image, x, y);
}

void TasksListPanel::on_click(math::Point2<int> point) const {
  for (const Element& element : elements_) {
    const auto [x, y] = place(element, element.box);
    const int left = static_cast<int>(x), top = static_cast<int>(y);
    const math::Rect2<int> box{left, top, left + element.box.width, top + element.box.height};
    if (element.task >= 0 && box.contains(point)) return take_task_obj(desktop_.game(), element.task);
  }
}

}  // namespace zarno::game::gui
