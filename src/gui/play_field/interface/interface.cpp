/*
 * Holds the level's panel together: clock, score, tasks, fouls, buttons and the frame around an
 * object's separate window. In campaign play update() brings each part up to date with the game,
 * and draw() then paints them in layers, without the buttons. In other play update() just hides
 * the buttons and draw() paints nothing. The fouls and both task lists run on the play's time
 * step, the clock on the other one. The remaining methods give the play field rectangles, pictures
 * and ghosts.
 */
#include "gui/play_field/interface/interface.h"

#include <algorithm>
#include <array>

#include "gui/dialogs/confirm_screen.h"
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/ghosts/fouls_panel.h"
#include "gui/play_field/ghosts/ghosts.h"
#include "gui/play_field/interface/bonus_task.h"
#include "gui/play_field/interface/game_tip_button.h"
#include "gui/play_field/interface/tasks_list_panel.h"
#include "gui/play_field/motion/flight_area.h"
#include "gui/screens/image_corners.h"
#include "lib/config/config_value.h"
#include "lib/math/pair_text.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "logic/objs/dynamic_obj.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/spots/animation_spot.h"
#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;
using Picture = std::shared_ptr<const Plim::MemoryImage>;

// How many seconds the clock shows in one, while it catches up.
const vantel::ConfigValueReadOnly<float> clock_speed("game_interface/@clock_speed_max", 5);

const std::string node = "menu/game/interface";

vantel::StringSpot centered_line(const std::string& part) {
  vantel::StringSpot line;
  line.set_font(skin().text_font(node + part + "/font"));
  line.set_color(skin().color(node + part));
  line.set_position(skin().position(node + part));
  line.set_centered(true);
  return line;
}

FlightArea read_coins_area() {
  const auto corner = [](const char* name) {
    return pair_from_text<math::Point2<float>>(skin().string(node + "/rectangle_for_coins", name));
  };
  return {corner("p0"), corner("p1"), corner("p2")};
}

// The fraction is cut off and each part has at least two digits: 3725.9 becomes 01:02:05.
std::u16string clock_text(float time) {
  const int seconds = static_cast<int>(time);
  std::string text;
  for (const int part : {seconds / 3600, seconds / 60 % 60, seconds % 60}) {
    if (!text.empty()) text += ':';
    if (part < 10) text += '0';
    text += std::to_string(part);
  }
  return platform::to_wide(text);
}

math::Rect2<int> rect_at(math::Point2<int> corner, math::Dimensions2<int> size) {
  return {corner.x, corner.y, corner.x + size.width, corner.y + size.height};
}

// The x of a centred line is its middle: at 100 with a width of 60, the rectangle goes from 70 to
// 130.
math::Rect2<int> line_rect(const vantel::StringSpot& line) {
  const auto [x, y] = line.position();
  return rect_at({x - line.dimensions().width / 2, y}, line.dimensions());
}

}  // namespace

// All that the interface owns. Members are set up in the order in which they stand here, so images
// has to come before background, which is loaded through it. The callbacks hold this, so the
// object must not move; Interface keeps it behind a pointer.
struct Interface::Impl {
  explicit Impl(GameDesktop& desktop);

  // What is open in a window of its own: where its picture lies.
  std::optional<Rect> window_rect() const;
  // The window's close button is left out, because it comes and goes with the window and not with
  // the panel.
  std::array<vantel::ImageTextPushButton*, 4> panel_buttons() { return {&menu, &campaign, &restart, &tip}; }

  void update_time(float dt);
  void update_score();
  void update_buttons();
  void update_window();
  void draw_panel(const Plim::Graphics& graphics) const;

  void go_to_campaign() const;
  void ask_for_restart() const;
  void close_window() const;

  GameDesktop& desktop;
  ImageCache images;
  math::Point2<int> position = skin().position(node);
  Picture background = images.image(skin().string(node, "background"));
  Picture foreground = skin().image_ptr("data/Gui/backgrounds/interface1");
  Picture differences_frame;  // these two from the moment when they are needed
  Picture window_frame;

  vantel::StringSpot time = centered_line("/time");
  float shown_time = -1;  // none yet
  vantel::StringSpot score = centered_line("/score");
  vantel::AnimationSpot tip_meter;
  TasksListPanel tasks_list;
  BonusTask bonus_task;
  FoulsPanel fouls;
  FlightArea coins_area = read_coins_area();

  vantel::ImageTextPushButton menu;
  vantel::ImageTextPushButton campaign;
  vantel::ImageTextPushButton restart;
  GameTipButton tip;
  vantel::ImageTextPushButton close_dyn_obj;
  // May be empty, so it is checked before each call.
  std::function<void()> on_campaign;
  logic::GamePacketClient client;
};

Interface::Impl::Impl(GameDesktop& desktop)
    : desktop(desktop),
      tasks_list(desktop),
      bonus_task(desktop),
      fouls(desktop),
      menu(desktop, node + "/menu"),
      campaign(desktop, node + "/campaign"),
      restart(desktop, node + "/restart"),
      tip(desktop, node + "/tip"),
      close_dyn_obj(desktop, node + "/close_dyn_obj") {
  // The constructor's parameter hides the member of the same name and isn't captured, hence the
  // this-> in the callbacks.
  menu.set_callback([this] { this->desktop.ask_for_menu(); });
  campaign.set_callback([this] { go_to_campaign(); });
  restart.set_callback([this] { ask_for_restart(); });
  close_dyn_obj.set_callback([this] { close_window(); });

  // Without this picture the meter has no image, and draw_panel() leaves it out.
  if (const auto meter = skin().image_ptr("data/Gui/Buttons/tip-progress")) {
    meter->SetGrid(skin().int_value(node + "/tip", "animation_rows"), 1);
    tip_meter.set_animation(meter);
    // A duration of 1 lets the tip's progress serve as the time: 0.25 is a quarter of the way
    // through the animation.
    tip_meter.set_duration(1);
    tip_meter.set_looped(true);
    tip_meter.set_position(skin().position(node + "/tip"));
  }

  client.set_sender(&desktop.session().packets_sender());
  client.subscribe<logic::GameActionId::level_click>([this](const logic::GameActionData_OnClick&) {
    // Only cheating lets a click on a line do anything. The place comes from the desktop's mouse
    // and not from the packet.
    if (!logic::config::cheating.value()) return;
    bonus_task.on_click(this->desktop.mouse_position());
    tasks_list.on_click(this->desktop.mouse_position());
  });
}

// The player's wishes

void Interface::Impl::go_to_campaign() const {
  // The game is saved first, since the callback may leave the level.
  desktop.saving().save_if_running();
  if (on_campaign) on_campaign();
}

void Interface::Impl::ask_for_restart() const {
  ScreenSystem& screens = desktop.screen_system();
  const auto question = std::make_shared<ConfirmScreen>(screens, "menu/ConfirmLevelRestartScreen");
  // Captures the desktop and not this, so the answer doesn't need the interface; the desktop has
  // to outlive the question.
  question->set_notify([&desktop = desktop] { desktop.restart(); });
  screens.push_modal_screen(question);
}

void Interface::Impl::close_window() const {
  // The object is looked up at the click, so nothing happens if its window has closed in the
  // meantime.
  if (const auto obj = desktop.game().dyn_obj_in_separate_window()) obj->change_state();
}

// Steps

void Interface::Impl::update_time(float dt) {
  const float target = desktop.player().progress().play_time();
  const float next = shown_time + clock_speed.value() * dt;
  // The clock runs after the true time instead of jumping: at a speed of 5, a step of 0.1 takes it
  // from 10 to 10.5 while the target is 12. The first time, when shown_time is still negative, it
  // takes the target at once, and so it does when the target lies behind it.
  shown_time = shown_time >= 0 && next < target ? next : target;
  time.set_text(clock_text(shown_time));
}

void Interface::Impl::update_score() {
  // A failed mission shows 0 while the score in the player's progress stays untouched.
  const bool failed = desktop.game().mission().state() == logic::Mission::State::failed;
  const int value = failed ? 0 : desktop.player().progress().score(core::ScoreKind::level);
  score.set_text(
      skin().formatted_text(node + "/score", {{u"%value%", platform::to_wide(std::to_string(value))}}));
}

void Interface::Impl::update_buttons() {
  const bool seen = desktop.screen_system().cursor_manager().system_cursor_shown();
  const bool ghosts = desktop.ghosts().present();
  for (vantel::ImageTextPushButton* const button : panel_buttons()) {
    // Undoes hide_buttons(), which the constructor and any update outside campaign play have
    // called.
    button->set_visible(true);
    // While ghosts are there only the menu can be used, and without the system cursor not even
    // that.
    button->set_enabled(seen && (button == &menu || !ghosts));
  }
  tip.update();
}

std::optional<Interface::Rect> Interface::Impl::window_rect() const {
  const auto obj = desktop.game().dyn_obj_in_separate_window();
  const auto shape = obj ? obj->shape() : nullptr;
  // A shape that isn't ready counts as no window, so the frame and the close button wait for it.
  if (!shape || !shape->ready()) return {};
  const auto [left, top, right, bottom] = shape->bounding_rect();
  return Rect{static_cast<int>(left), static_cast<int>(top), static_cast<int>(right),
              static_cast<int>(bottom)};
}

void Interface::Impl::update_window() {
  const auto rect = window_rect();
  close_dyn_obj.set_visible(rect.has_value());
  if (!rect) return;
  // Asked for at each step, but the cache loads it only the first time.
  window_frame = images.image("data/gui/backgrounds/dyn_obj_frame");
  const auto [x, y] = skin().offset(node + "/close_dyn_obj");
  // Puts the button inside the top right corner: with the window's right edge at 500, a button 30
  // wide and an offset of 10, it starts at 460.
  close_dyn_obj.set_position({rect->right - close_dyn_obj.dimensions().width - x, rect->top + y});
}

void Interface::update(float play_dt, float dt) {
  const ProfileTimeMeasure section("Interface::update()");
  if (!impl_->desktop.is_campaign_play()) return hide_buttons();
  const bool two_pictures =
      impl_->desktop.game().play_params().play_mode == logic::PlayMode::search_differences;
  // Null in other modes, which is how draw() knows to leave the frame out.
  impl_->differences_frame = two_pictures ? impl_->images.image("data/Gui/backgrounds/frame") : nullptr;
  impl_->fouls.update(play_dt);
  impl_->update_time(dt);
  impl_->tasks_list.update(play_dt);
  impl_->tip_meter.set_time(impl_->desktop.game().tip_progress());
  impl_->update_score();
  impl_->bonus_task.update(play_dt);
  impl_->update_window();
  impl_->update_buttons();
}

// Drawing

void Interface::draw(const Plim::Graphics& graphics) const {
  const ProfileTimeMeasure section("Interface::draw()");
  if (!impl_->desktop.enabled() || !impl_->desktop.is_campaign_play()) return;
  if (impl_->differences_frame) graphics.PasteImage(*impl_->differences_frame, 0, 0);
  impl_->draw_panel(graphics);
  // Worked out afresh, as the window may have closed since the last update. window_frame can't
  // tell, because it stays set once it has been loaded.
  const auto rect = impl_->window_rect();
  if (rect && impl_->window_frame) {
    const auto [width, height] = rect->dimensions();
    draw_image_corners(graphics, *impl_->window_frame, {rect->left, rect->top, width, height});
  }
}

// The order makes the layers: the fouls lie between background and foreground, so the foreground
// can cover them, and the bonus task comes on top of everything else in the panel.
void Interface::Impl::draw_panel(const Plim::Graphics& graphics) const {
  const auto [x, y] = position;
  if (background) graphics.PasteImage(*background, x, y);
  fouls.draw(graphics);
  if (foreground) graphics.PasteImage(*foreground, x, y);
  time.draw(graphics);
  tasks_list.draw(graphics);
  // The button itself shows a full one.
  if (tip_meter.image() && desktop.game().tip_progress() < 1) tip_meter.draw(graphics);
  score.draw(graphics);
  bonus_task.draw(graphics);
}

std::shared_ptr<Plim::MemoryImage> Interface::render_to_image() const {
  // The image starts at the screen's origin and not at the panel's corner, so that draw_panel()
  // can keep its coordinates. A panel of 800 by 100 at 0, 500 gives an image of 800 by 600.
  const Rect rect = background_rect();
  auto image = std::make_shared<Plim::MemoryImage>(rect.right, rect.bottom);
  const Plim::Graphics graphics(*image);
  impl_->draw_panel(graphics);
  // draw_panel() doesn't paint the buttons, so they are added here, with their normal face
  // whatever their state.
  for (const vantel::ImageTextPushButton* const button : impl_->panel_buttons()) {
    if (const auto& face = button->face_image(vantel::ButtonFace::normal))
      graphics.PasteImage(*face, button->position().x, button->position().y);
  }
  return image;
}

// For the play field

Interface::Interface(GameDesktop& desktop) : impl_(std::make_unique<Impl>(desktop)) {
  // They stay hidden until the first update in campaign play shows them.
  hide_buttons();
}

// Has to stand where Impl is complete, since the pointer deletes it.
Interface::~Interface() = default;

void Interface::hide_buttons() {
  for (vantel::ImageTextPushButton* const button : impl_->panel_buttons()) button->set_visible(false);
  impl_->close_dyn_obj.set_visible(false);
}

void Interface::set_campaign_callback(std::function<void()> callback) {
  impl_->on_campaign = std::move(callback);
}

// Clears what was gathered from the level's tasks. The clock isn't touched and goes on from the
// time it last showed.
void Interface::reset() {
  impl_->tasks_list.clear();
  impl_->bonus_task.hide();
}

bool Interface::is_over(math::Point2<int> point) const {
  const int x = point.x - impl_->position.x, y = point.y - impl_->position.y;
  const Picture& picture = impl_->background;
  // Only pixels with some alpha, the top eight bits, belong to the panel, so clicks pass through
  // its transparent parts. The bounds come first because they keep the index inside the picture:
  // 3, 2 in a picture 100 wide is pixel 203.
  return picture && picture->Bounds().Contains(x, y) &&
         picture->PixelBits()[static_cast<std::ptrdiff_t>(y) * picture->PixelWidth() + x] >> 24 != 0;
}

std::shared_ptr<Ghost> Interface::take_ghost() {
  return impl_->fouls.take_ghost();
}

Interface::Rect Interface::background_rect() const {
  const Picture& picture = impl_->background;
  // Without a picture the rectangle is empty but still lies at the panel's place.
  if (!picture) return rect_at(impl_->position, {});
  return rect_at(impl_->position, {picture->PixelWidth(), picture->PixelHeight()});
}

Interface::Rect Interface::tasks_list_rect() const {
  return impl_->tasks_list.rect();
}

Interface::Rect Interface::fouls_rect() const {
  return impl_->fouls.rect();
}

Interface::Rect Interface::tip_button_rect() const {
  return rect_at(impl_->tip.position(), impl_->tip.dimensions());
}

Interface::Rect Interface::time_rect() const {
  return line_rect(impl_->time);
}

Interface::Rect Interface::score_rect() const {
  return line_rect(impl_->score);
}

Interface::Rect Interface::bonus_task_rect() const {
  // The place at rest, even while the slip is hidden or sliding; bonus_task_shown() tells whether
  // it is there.
  return impl_->bonus_task.rect();
}

bool Interface::bonus_task_shown() const {
  return impl_->bonus_task.shown();
}

std::shared_ptr<const Plim::Image> Interface::tip_button_picture() const {
  // The face for the button's present state, so it can differ from one call to the next.
  return impl_->tip.picture();
}

const FlightArea& Interface::coins_area() const {
  // Read from the skin once, when the interface is made. The reference is good for as long as the
  // interface lives.
  return impl_->coins_area;
}

int Interface::elements_count() const {
  return impl_->tasks_list.elements_count();
}

int Interface::element_alpha(int index) const {
  return impl_->tasks_list.element_alpha(index);
}

std::shared_ptr<const Plim::Image> Interface::element_picture(
    const logic::TasksListImages::Image& task) const {
  return impl_->tasks_list.picture(task).image;
}

}  // namespace zarno::game::gui
