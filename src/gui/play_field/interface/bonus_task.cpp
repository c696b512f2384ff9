/*
 * Runs the slip as a small state machine. update() compares the game's current output group with
 * the state and starts a slide in or out; slide() moves the slip and settles it as shown or
 * hidden. The rows are made once, when the slide in starts, and stay until hide(), while packets
 * about erased tasks mark them as crossed. A change of the group during a slide takes effect only
 * after it has ended.
 */
#include "gui/play_field/interface/bonus_task.h"

#include <algorithm>
#include <cmath>

#include "gui/config.h"
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/interface/task_words.h"
#include "lib/log.h"
#include "logic/tasks/tasks_list.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/skin/value_text.h"
#include "vantel/sound/sounds.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;

const std::string node = "menu/game/interface/BonusTask";
const std::string sounds = "data/sound/game/BonusTask/";

// Stands in the title's row in place of a task, so that clicks pass it over.
constexpr int title_row = -1;
constexpr float slide_speed = 100;  // pixels a second; gathered and lost within a second

}  // namespace

// The order of the members matters: images_ must exist before the two pictures are loaded, and
// hidden_x() needs background_ and position_ to give x_ its start.
BonusTask::BonusTask(GameDesktop& desktop)
    : desktop_(desktop),
      background_(images_.image("data/gui/images/bonus_task")),
      cross_(images_.image("data/gui/images/bonus_task_item_cross")),
      position_(common_skin().position(node)),
      cross_time_(common_skin().float_value(node, "cross_time")),
      x_(static_cast<float>(hidden_x())) {
  const auto [x, y] = common_skin().position(node + "/elements_box");
  const auto [width, height] = common_skin().dimensions(node + "/elements_box");
  box_ = {x, y, x + width, y + height};
  client_.set_sender(&desktop.session().packets_sender());
  // The index is compared with the tasks stored in the rows, not with the rows' places in the
  // list.
  client_.subscribe<logic::GameActionId::erase_from_task>(
      [this](const logic::GameActionData_EraseFromTask& erased) { cross_out(erased.index); });
}

math::Rect2<int> BonusTask::rect() const {
  const auto [x, y] = position_;
  return {x, y, x + (background_ ? background_->CellWidth() : 0),
          y + (background_ ? background_->CellHeight() : 0)};
}

int BonusTask::hidden_x() const {
  // One width to the left of the resting place: a slip 200 wide that rests at 20 starts at -180.
  // Without a background the width is 0 and the two places are the same.
  return position_.x - rect().dimensions().width;
}

int BonusTask::Row::height() const {
  int height = 0;
  for (const Line& line : lines) height += line.size.height;
  return height;
}

void BonusTask::hide() {
  state_ = State::hidden;
  rows_.clear();
}

void BonusTask::update(float dt) {
  if (const auto& tasks = desktop_.game().tasks_list()) {
    const bool runs = !tasks->output_group_1_cur().empty();
    if (state_ == State::appearing || state_ == State::disappearing) {
      slide(dt);
    } else if (runs && state_ == State::hidden) {
      start_appearing();
    } else if (!runs && state_ == State::shown) {
      start_disappearing();
    }
  }
  // This runs in every state, so the last thing found can still be crossed out while the slip
  // leaves.
  for (Row& row : rows_) {
    if (!row.crossed) continue;
    // With a cross_time_ of 0.5, a step of 0.1 adds 0.2. A time of zero or less crosses the row
    // out at once.
    row.cross_progress = cross_time_ > 0 ? std::min(row.cross_progress + dt / cross_time_, 1.0f) : 1;
  }
}

void BonusTask::slide(float dt) {
  motion_.update(dt);
  x_ = motion_.position();
  if (!motion_.finished()) return;
  if (state_ == State::appearing) {
    state_ = State::shown;
  } else {
    // The rows go only now, since they are drawn all through the slide out.
    hide();
  }
}

void BonusTask::start_appearing() {
  state_ = State::appearing;
  motion_.start(static_cast<float>(hidden_x()), static_cast<float>(position_.x), slide_speed, slide_speed,
                slide_speed);
  // draw() can come before the next slide(), and it goes by x_.
  x_ = motion_.position();
  make_rows();
  vantel::play_sound(sounds + "appear");
}

void BonusTask::start_disappearing() {
  state_ = State::disappearing;
  motion_.start(static_cast<float>(position_.x), static_cast<float>(hidden_x()), slide_speed, slide_speed, 0);
  vantel::play_sound(sounds + "disappear");
}

// The rows

void BonusTask::make_rows() {
  rows_.clear();
  add_row(title_row, vantel::skin().text(node + "/title"), "title", 0);
  // Each row starts below the one before it: a title of two lines, each 20 high, with an interval
  // of 10 puts the first task at 50.
  int top = rows_.back().height() + common_skin().int_value(node + "/elements_box", "title_interval_y");
  int number = 1;
  for (const int task : desktop_.game().tasks_list()->output_group_1_cur()) {
    const std::u16string name = task_name(desktop_.game(), task);
    // The row is added all the same and shows its number alone.
    if (name.empty()) log_error("The way to play " + desktop_.level_info().path + " has no bonus task.");
    add_row(task, platform::to_wide(std::to_string(number++) + ". ") + name, "items", top);
    top += rows_.back().height() + common_skin().int_value(node + "/elements_box", "items_interval_y");
  }
}

void BonusTask::add_row(int task, const std::u16string& text, const std::string& part, int top) {
  // The reference points into rows_, so nothing may be added to that until the lines are done.
  Row& row = rows_.emplace_back(Row{.task = task, .top = top, .lines = {}});
  vantel::TextSpot block;
  block.set_font(common_skin().text_font(node + "/" + part));
  block.set_color(vantel::parse_color(common_skin().string(node, part + "_color")));
  block.set_text(text);
  block.fit(box_.dimensions().width);
  for (const auto& line : block.lines()) {
    // Each line gets a picture of its own, with the font and colour of the block, so that
    // draw_row() can centre it and cross it out separately.
    vantel::TextSpot single = block;
    single.set_text(line.text);
    row.lines.push_back({text_picture(single), {line.width, line.height}});
    // draw_row() can't paint more of the cross than the picture has, so the end of a wider line
    // would stay uncrossed.
    if (task != title_row && cross_ && line.width > cross_->CellWidth())
      log_error("The line that crosses out a bonus task is shorter than the task.");
  }
}

void BonusTask::cross_out(int task) {
  for (Row& row : rows_) {
    if (row.task != task) continue;
    row.crossed = true;
    vantel::play_sound(sounds + "element_cross");
  }
}

// Drawing

math::Point2<float> BonusTask::box_corner() const {
  return {x_ + static_cast<float>(box_.left), static_cast<float>(position_.y + box_.top)};
}

void BonusTask::draw(const Plim::Graphics& graphics) const {
  if (state_ == State::hidden) return;
  if (background_) graphics.PasteImageAt(*background_, x_, static_cast<float>(position_.y));
  for (const Row& row : rows_) draw_row(graphics, row, box_corner());
  // The outline is drawn at the resting place and not at x_, so it fits only while the slip is
  // shown.
  if (!shown() || !config::draw_control_rect.value()) return;
  Plim::Graphics pen = graphics;
  pen.UseColor(Plim::white);
  pen.OutlineBox(
      {position_.x + box_.left, position_.y + box_.top, box_.dimensions().width, box_.dimensions().height});
}

// The line that crosses it out runs over one line after the other.
void BonusTask::draw_row(const Plim::Graphics& graphics, const Row& row, math::Point2<float> corner) const {
  float y = corner.y + static_cast<float>(row.top);
  // Counted in lines: with three lines and a progress of 0.5 it is 1.5, so the first line is
  // crossed in full, the second by half and the third not yet. Each line takes 1 off.
  float crossed = row.crossed ? row.cross_progress * static_cast<float>(row.lines.size()) : 0;
  for (const auto& [picture, size] : row.lines) {
    const auto [width, height] = size;
    float x = corner.x + static_cast<float>(box_.dimensions().width - width) / 2;
    // At rest the lines sit on whole pixels across; during a slide the fraction is kept, so that
    // they move evenly with the background.
    if (shown()) x = std::trunc(x);
    // A picture larger than its line is moved back by half the surplus: one 110 wide for a line of
    // 100 starts 5 further left.
    graphics.PasteImageAt(*picture, x - static_cast<float>(picture->PixelWidth() - width) / 2,
                          y - static_cast<float>(picture->PixelHeight() - height) / 2);
    if (cross_ && crossed > 0) {
      const int length = static_cast<int>(static_cast<float>(width) * std::min(crossed, 1.0f));
      graphics.PasteImagePartAt(*cross_, x, y,
                                {0, 0, std::min(length, cross_->CellWidth()), cross_->CellHeight()});
    }
    crossed -= 1;
    y += static_cast<float>(height);
  }
}

void BonusTask::on_click(math::Point2<int> point) const {
  const auto [x, y] = box_corner();
  const int left = static_cast<int>(x), top = static_cast<int>(y);
  for (const Row& row : rows_) {
    // The whole width of the box counts, not just the letters, and the place follows the slip
    // during a slide.
    const math::Rect2<int> place{left, top + row.top, left + box_.dimensions().width,
                                 top + row.top + row.height()};
    if (row.task != title_row && place.contains(point)) return take_task_obj(desktop_.game(), row.task);
  }
}

}  // namespace zarno::game::gui
