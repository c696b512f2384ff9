/*
 * Flies one fairy from a random point off the screen until she leaves or is caught. update moves
 * her and, when her time is up, gives her a target outside; a click close enough gives her the tip
 * as target instead. Reaching a target makes her expired, and her destructor charges the tip if
 * she was caught. Her picture fades on the last stretch of that way.
 */
#include "gui/play_field/fairies/fairy.h"

#include <algorithm>
#include <cmath>

#include "gui/play_field/game_desktop.h"
#include "lib/config/config_value.h"
#include "lib/random.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using math::Point2;
using vantel::common_skin;

// How long she stays, in seconds.
const vantel::ConfigValueReadOnly<float> shortest_stay("fairy/@disappear_interval_min", 20);
const vantel::ConfigValueReadOnly<float> longest_stay("fairy/@disappear_interval_max", 30);
const vantel::ConfigValueReadOnly<float> tip_charge("fairy/@tip_progress_inc", 0.25f);
// Configuration files have this one; a click need not hit her, only come near.
const vantel::ConfigValueReadOnly<unsigned> unused_threshold("fairy/@alpha_threshold", 100);

const std::string node = "menu/game/fairy";
// Used as the plane, not the level: planes below 0 lie above the interface, and the lowest is the
// nearest.
constexpr int above_interface = -20000;
constexpr int reach = 70;          // of a click, in pixels
constexpr float fading_way = 100;  // before the tip

math::Dimensions2<float> cell_size(const Plim::Image& picture) {
  return {static_cast<float>(picture.CellWidth()), static_cast<float>(picture.CellHeight())};
}

Point2<float> corner_around(Point2<float> middle, const Plim::Image& picture) {
  const auto [width, height] = cell_size(picture);
  return {middle.x - width / 2, middle.y - height / 2};
}

// Just outside of the screen, above, on the right or below.
Point2<float> random_point_outside(const Plim::Image& picture) {
  // The point is for her middle, so half a cell beyond the edge puts the picture just out of
  // sight. On a screen 1000 wide, a cell of 60 gives -30 on the left and 1030 on the right.
  const auto [width, height] = cell_size(picture);
  const float left = -width / 2, right = static_cast<float>(logic::config::screen_lx.value()) + width / 2;
  const float top = -height / 2, bottom = static_cast<float>(logic::config::screen_ly.value()) + height / 2;
  const int side = random_number() % 3;
  const float way = random_between(0, 1);
  if (side == 1) return {right, std::lerp(top, bottom, way)};
  return side == 0 ? Point2<float>{std::lerp(left, right, way), top}
                   : Point2<float>{std::lerp(right, left, way), bottom};
}

float distance(Point2<float> a, Point2<float> b) {
  return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace

Fairy::Fairy(GameDesktop& desktop)
    : BasicGameRenderer(0, above_interface),
      desktop_(desktop),
      halo_(desktop.image_cache().image("data/gui/images/fairy_hint_light")),
      speed_(common_skin().float_value(node, "speed_average")),
      leaving_time_(desktop.game().play_time() +
                    random_between(shortest_stay.value(), longest_stay.value())) {
  const auto picture = desktop.image_cache().image("data/gui/images/fairy_hint");
  // Without a picture she counts as expired at once, and the rest, including the subscription to
  // clicks, is left out.
  if (!picture) return;
  // The grid has to be set before cell_size is asked below, since that reads the size of one cell.
  picture->SetGrid(common_skin().int_value(node, "animation_num_rows"), 1);
  body_.set_animation(picture);
  body_.set_duration(common_skin().float_value(node, "animation_time"));
  body_.set_looped(true);
  body_.play_from_start();

  movement_.set_position(random_point_outside(*picture));
  movement_.set_area(FlightArea(desktop.camera().play_area()), cell_size(*picture));
  movement_.set_points(common_skin().int_value(node, "num_points"));

  client_.connect(desktop.game());
  client_.subscribe<logic::GameActionId::level_click>(
      [this](logic::GameActionData_OnClick& click) { on_click(click); });
}

// What she brings belongs to the player from the click on, even if he leaves before she has arrived.
Fairy::~Fairy() {
  // The game must still be there when she is destroyed, so the desktop may not outlast its game
  // while it holds fairies.
  if (caught_) desktop_.game().add_tip_charge(tip_charge.value());
}

void Fairy::update(float dt) {
  // Having a target keeps this from choosing a new way out in every step, and from turning a
  // caught fairy away from the tip.
  if (!movement_.has_target() && desktop_.game().play_time() >= leaving_time_)
    movement_.fly_to(random_point_outside(*picture()));
  movement_.fly(speed_ * dt);
  body_.update(dt);
}

void Fairy::on_click(logic::GameActionData_OnClick& click) {
  const auto [mouse_x, mouse_y] = desktop_.mouse_position();
  // Measured to her middle, and 70 itself is a miss: a click 42 pixels across and 56 down is
  // exactly 70 away.
  if (distance({static_cast<float>(mouse_x), static_cast<float>(mouse_y)}, position()) >= reach) {
    vantel::play_sound("data/sound/game/fairy_miss");
    return;
  }
  caught_ = true;
  speed_ = common_skin().float_value(node, "speed_after_click");
  movement_.fly_to(tip());
  // Marks the click as used up for whoever looks at it next.
  click.free = false;
  vantel::play_sound("data/sound/game/fairy_kill");
}

Point2<float> Fairy::tip() const {
  const auto [x, y] = desktop_.interface().tip_button_rect().center();
  return {static_cast<float>(x), static_cast<float>(y)};
}

void Fairy::draw(const Plim::Graphics& graphics) {
  if (!picture()) return;
  // A caught fairy 50 pixels from the tip has strength 0.5 and so an alpha of 127; from 100 pixels
  // on she is fully opaque.
  const float strength = caught_ ? std::min(distance(position(), tip()) / fading_way, 1.0f) : 1;
  Plim::Graphics pen = graphics;
  pen.UseImageTint(true);
  pen.UseColor({255, 255, 255, static_cast<int>(255 * strength)});
  if (halo_) {
    // The light gets a copy of the pen, so the additive mode doesn't spill over to the body
    // painted after it.
    Plim::Graphics light = pen;
    light.UseDrawMode(Plim::DrawMode::additive);
    const auto [x, y] = corner_around(position(), *halo_);
    light.PasteImageAt(*halo_, x, y);
  }
  const auto [x, y] = corner_around(position(), *picture());
  pen.PasteImagePartAt(*picture(), x, y, picture()->CellRect(frame()));
}

}  // namespace zarno::game::gui
