/*
 * Runs a board where the player drags wheels onto axes until the start axis is linked with the
 * finish axis. The constructor sets up the two fixed wheels, then the loose ones. A press grabs a
 * wheel and takes it off its axis; a release gives it a nearby axis or leaves it loose. Each
 * update moves the wheels first and then turns the one on the start axis, from which the train
 * drives the others. A wheel's state decides whether it follows the cursor, glides between two
 * points or rests, and also how it is drawn.
 */
#include "gui/mini_games/gears/gears.h"

#include <algorithm>
#include <cmath>
#include <locale>
#include <numbers>
#include <sstream>

#include "lib/profiler.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::gears {
namespace {

constexpr float full_turn = 2 * std::numbers::pi_v<float>;

const std::string sounds = "data/sound/game/gears/";

// The axis pictures are drawn without a test for null, so a missing one has to be caught here. The
// border doesn't come through here, as draw() tests it.
std::shared_ptr<const Plim::Image> load_picture(const std::string& name) {
  auto picture = vantel::skin().image_ptr(name);
  vantel::demand(picture != nullptr, "Could not load image: " + name);
  return picture;
}

// Turns the point back by the gear's angle to find the pixel of the unturned picture. With an 80 x
// 80 picture at (100, 100), turned by a quarter, the point (100, 130) falls on column 70, row 40.
bool is_hit(const Gear& gear, const Plim::Image* image, Point2<float> point) {
  static constexpr std::uint32_t least_alpha = 250;
  if (!image) {
    return square_distance(point, gear.position) <= gear.type->base_radius * gear.type->base_radius;
  }
  const auto [dx, dy] = point - gear.position;
  const float distance = std::hypot(dx, dy), angle = std::atan2(dy, dx) - gear.angle;
  const float x = distance * std::cos(angle) + static_cast<float>(image->PixelWidth()) / 2;
  const float y = distance * std::sin(angle) + static_cast<float>(image->PixelHeight()) / 2;
  const int column = static_cast<int>(x), row = static_cast<int>(y);
  if (column < 0 || row < 0 || column >= image->PixelWidth() || row >= image->PixelHeight()) return false;
  // The top byte is the alpha. Soft edges and holes don't count, so a gear that lies below can be
  // taken through them.
  return image->PixelBits()[row * image->PixelWidth() + column] >> 24 >= least_alpha;
}

}  // namespace

Gears::Gears(const vantel::MiniGameValues& values, vantel::MiniGameTable table)
    : MiniGameBase(std::move(table)),
      settings_(values),
      train_(settings_),
      axis_image_(load_picture(settings_.gears_images_dir + "/axis")),
      busy_axis_image_(load_picture(settings_.gears_images_dir + "/axis_busy")),
      border_(settings_.game_field_border.empty()
                  ? nullptr
                  : vantel::skin().image_ptr(settings_.game_field_border, true)) {
  // All looks must be there before the first gear is added: gears keep pointers to them, and a
  // growing vector would move them.
  for (const GearType& type : settings_.gear_types) looks_.emplace_back(settings_, type);
  add_end(settings_.start);
  add_end(settings_.finish);
  add_loose_gears();
  rotation_sound_ = vantel::play_sound(sounds + "gears_rotation", true);
}

Gears::~Gears() {
  vantel::stop_sound(rotation_sound_);
}

// Each gear has an allocation of its own, since axes and connections point to it while gears_
// still grows. It begins as free.
Gears::MovedGear& Gears::add_gear(int type, Point2<float> position) {
  const auto index = static_cast<std::size_t>(type);
  gears_.push_back(std::make_unique<MovedGear>(Gear{&settings_.gear_types[index], position}, &looks_[index]));
  return *gears_.back();
}

void Gears::add_end(const GearsSettings::End& end) {
  Axis& axis = train_.axes[static_cast<std::size_t>(end.point)];
  Gear& gear = add_gear(end.gear, axis.position).gear;
  gear.state = GearState::attached;
  axis.gear = &gear;
}

// From the top of their column to its bottom, the largest first.
void Gears::add_loose_gears() {
  std::vector<int> types;
  int total = 0;
  // Backwards, and with a stable sort below, so that of types with equal radii the later one comes
  // first.
  for (int i = static_cast<int>(settings_.gear_types.size()) - 1; i >= 0; --i) {
    const int count = settings_.gear_types[static_cast<std::size_t>(i)].loose_count;
    if (count > 0) types.push_back(i);
    total += count;
  }
  // front() and back() below need at least one type.
  if (types.empty()) return;
  const auto radius = [this](int type) {
    return settings_.gear_types[static_cast<std::size_t>(type)].outer_radius;
  };
  std::ranges::stable_sort(types, std::greater{}, radius);
  const auto [min, max] = std::pair(settings_.game_field_min, settings_.game_field_max);
  const float largest = radius(types.front()), smallest = radius(types.back());
  // The first gear touches the top of the field and the last one its bottom. With a height of 500,
  // radii from 60 to 40 and five gears, the step is (500 - 60 - 40) / 4 = 100 and the middles lie
  // at 60, 160, 260, 360 and 460. A single gear would divide by zero without the max.
  const float step =
      (static_cast<float>(max.y - min.y) - largest - smallest) / static_cast<float>(std::max(total - 1, 1));
  Point2<float> place{static_cast<float>(min.x + max.x) * 0.5f, static_cast<float>(min.y) + largest};
  for (const int type : types) {
    for (int i = 0; i < settings_.gear_types[static_cast<std::size_t>(type)].loose_count; ++i) {
      add_gear(type, place);
      place.y += step;
    }
  }
}

std::vector<const Gear*> Gears::gears() const {
  std::vector<const Gear*> gears;
  for (const auto& moved : gears_) gears.push_back(&moved->gear);
  return gears;
}

// Doesn't ask for attached gears alone. let_go() fills the axis at once, so the board can be
// complete while the last gear is still on its way.
bool Gears::is_complete() const {
  return train_.connected(train_.start_axis, train_.finish_axis, GearTrain::Which::all);
}

// What the player does

Point2<float> Gears::cursor_point() const {
  const auto [x, y] = cursor();
  return {static_cast<float>(x), static_cast<float>(y)};
}

// Searches in the reverse order of drawing, free gears first and later ones before earlier ones,
// so that the topmost is found.
Gears::MovedGear* Gears::gear_at_cursor() {
  const Point2<float> point = cursor_point();
  for (const bool free : {true, false}) {
    const auto found = std::find_if(gears_.rbegin(), gears_.rend(), [&](const auto& moved) {
      return (moved->gear.state == GearState::free) == free &&
             is_hit(moved->gear, moved->looks->image.get(), point);
    });
    if (found != gears_.rend()) return found->get();
  }
  return nullptr;
}

void Gears::on_select_press() {
  if (MovedGear* const moved = gear_at_cursor()) grab(*moved);
  // Comes after the grab, which has just emptied the gear's axis; that axis goes now too.
  if (mode_ == Mode::edit) remove_free_axes();
}

void Gears::grab(MovedGear& moved) {
  Gear& gear = moved.gear;
  const bool is_loose = gear.state == GearState::free;
  if (!is_loose && gear.state != GearState::attached) return;
  vantel::play_sound(sounds + (is_loose ? "element_catch_free" : "element_catch_attached"));
  // A gear on the start or finish axis makes its sound but stays where it is.
  if (train_.is_on_end(gear)) return;
  moved.grabbed = true;
  moved.grab_offset = gear.position - cursor_point();
  if (is_loose) return;
  train_.axis_of(gear)->gear = nullptr;
  gear.connections.clear();
  // The gear rises until its shadow lies where it was itself. With a free shift of (10, 12) a gear
  // at (200, 150) goes to (190, 138).
  start_moving(moved, GearState::detaching, gear.position - settings_.shadow_shift_free);
}

void Gears::on_select_release() {
  const auto held = std::ranges::find_if(gears_, [](const auto& moved) { return moved->grabbed; });
  if (held == gears_.end()) return;
  MovedGear& moved = **held;
  // The cursor may have moved since the last update, and the search for an axis goes by the gear's
  // position.
  if (moved.gear.state == GearState::free) moved.gear.position = cursor_point() + moved.grab_offset;
  if (mode_ == Mode::edit && train_.accepting_axis(moved.gear, shadow_of(moved)) < 0)
    train_.axes.push_back({moved.gear.position});
  let_go(moved);
}

void Gears::let_go(MovedGear& moved) {
  moved.grabbed = false;
  // A gear that is still coming off its axis gets no new one; it finishes its way and is then
  // free.
  const int index =
      moved.gear.state == GearState::free ? train_.accepting_axis(moved.gear, shadow_of(moved)) : -1;
  if (index >= 0) {
    Axis& axis = train_.axes[static_cast<std::size_t>(index)];
    // Taken on release, not on arrival, and before tell_progress(), so that whoever is told finds
    // the board changed.
    axis.gear = &moved.gear;
    start_moving(moved, GearState::attaching, axis.position);
    tell_progress();
  }
  vantel::play_sound(sounds + (index >= 0 ? "element_release_attaching" : "element_release_free"));
}

void Gears::start_moving(MovedGear& moved, GearState state, Point2<float> target) {
  moved.gear.state = state;
  moved.progress = 0;
  moved.speed = settings_.movement.initial_speed;
  moved.start = moved.gear.position;
  moved.target = target;
}

// How it goes on

void Gears::on_update(float dt) {
  const ProfileTimeMeasure section("Gears::on_update()");
  // Before the train turns, so that a gear that arrives in this step is already attached by then.
  for (const auto& moved : gears_) update(*moved, dt);
  Gear* const driver = train_.axes[static_cast<std::size_t>(train_.start_axis)].gear;
  if (driver && settings_.start_speed != 0) train_.rotate(*driver, dt * settings_.start_speed);

  if (std::ranges::any_of(gears_, [](const auto& moved) { return moved->grabbed; })) {
    set_cursor_hint(vantel::CursorHint::holding);
  } else if (const MovedGear* const moved = gear_at_cursor()) {
    const bool rests = moved->gear.state == GearState::free || moved->gear.state == GearState::attached;
    if (rests && !train_.is_on_end(moved->gear)) set_cursor_hint(vantel::CursorHint::can_take);
  }
}

void Gears::update(MovedGear& moved, float dt) {
  Gear& gear = moved.gear;
  // Keeps the angle within one turn, from below as well: -1 becomes about 5.28.
  gear.angle -= std::floor(gear.angle / full_turn) * full_turn;
  if (moved.grabbed) {
    const Point2<float> held = cursor_point() + moved.grab_offset;
    if (gear.state == GearState::free) {
      gear.position = held;
    } else {
      // Both ends of the way follow the hand, so the gear can be dragged while it is still rising.
      moved.start = held;
      moved.target = held - settings_.shadow_shift_free;
    }
  }
  if (gear.state == GearState::attaching || gear.state == GearState::detaching) move(moved, dt);
  GearTrain::drop_stale_connections(gear);
  moved.alpha = alpha_of(moved);
}

void Gears::move(MovedGear& moved, float dt) {
  const auto& [initial_speed, speed_max, acceleration, back_acceleration] = settings_.movement;
  // Brakes as soon as the way needed to stop reaches the end. At speed 2 and back acceleration 4
  // that takes half a second and 2 * 0.5 - 4 * 0.25 / 2 = 0.5 of the way, so braking begins at
  // half way.
  const float time_to_stop = moved.speed / back_acceleration;
  const float way_to_stop = moved.speed * time_to_stop - back_acceleration * time_to_stop * time_to_stop / 2;
  if (way_to_stop + moved.progress >= 1) {
    moved.speed -= dt * back_acceleration;
  } else {
    moved.speed = std::min(moved.speed + dt * acceleration, speed_max);
  }
  const float step = dt * moved.speed;
  // Held at 1, where lerp gives exactly the target.
  moved.progress = std::min(moved.progress + step, 1.0f);
  Gear& gear = moved.gear;
  gear.position = {std::lerp(moved.start.x, moved.target.x, moved.progress),
                   std::lerp(moved.start.y, moved.target.y, moved.progress)};
  if (gear.state == GearState::attaching) train_.align_neighbours(gear, moved.target, moved.progress, step);
  if (moved.progress < 1) return;
  // The gear now hangs beside its old place by the shadow's shift. With the old offset it would
  // jump back by that much in the next update.
  if (gear.state == GearState::detaching) moved.grab_offset = gear.position - cursor_point();
  gear.state = gear.state == GearState::attaching ? GearState::attached : GearState::free;
}

// Over an axis it lets the axis be seen.
float Gears::alpha_of(const MovedGear& moved) const {
  const float least = settings_.alpha_min, rest = 255 - least;
  switch (moved.gear.state) {
    case GearState::attached:
      return 255;
    case GearState::attaching:
      return least + rest * moved.progress;
    case GearState::detaching:
      return least + rest * (1 - moved.progress);
    case GearState::free:
      break;
  }
  // Fades in proportion to the distance from the nearest empty axis, starting one outer radius
  // away. With alpha_min 105, radius 60 and an axis 20 away it is 105 + 150 * 20 / 60 = 155.
  float nearest = moved.gear.type->outer_radius;
  for (const Axis& axis : train_.axes) {
    if (!axis.gear)
      nearest = std::min(nearest, std::sqrt(square_distance(axis.position, moved.gear.position)));
  }
  return least + rest * nearest / moved.gear.type->outer_radius;
}

// What is seen

Vector2<float> Gears::shadow_shift(const MovedGear& moved) const {
  const Vector2<float> free = settings_.shadow_shift_free, attached = settings_.shadow_shift_attached;
  switch (moved.gear.state) {
    case GearState::free:
      return free;
    case GearState::attaching:
      return free + (attached - free) * moved.progress;
    case GearState::attached:
      return attached;
    case GearState::detaching:
      return attached + (free - attached) * moved.progress;
  }
  return free;
}

void Gears::draw(const Plim::Graphics& graphics) const {
  if (game::logic::config::cheating.value()) {
    static constexpr int frame = 30;  // around the screen
    Plim::Graphics pen = graphics;
    pen.UseColor(Plim::white);
    pen.UseFont(vantel::skin().text_font("DebugFont"));
    pen.WriteText(mode_ == Mode::edit ? u"edit" : u"play", frame, frame + pen.CurrentFont()->HeightPixels());
  }
  draw_axes(graphics);
  const auto is_free = [](const auto& moved) { return moved->gear.state == GearState::free; };
  // Shadows of gears on axes come before all those gears, so none falls on a neighbour. Free gears
  // lie above the border, each right after its own shadow, which may fall on whatever was drawn
  // before.
  for (const auto& moved : gears_) {
    if (!is_free(moved)) draw_shadow(graphics, *moved);
  }
  for (const auto& moved : gears_) {
    if (!is_free(moved)) draw_gear(graphics, *moved);
  }
  if (border_) graphics.PasteImage(*border_, 0, 0);
  for (const auto& moved : gears_) {
    if (!is_free(moved)) continue;
    draw_shadow(graphics, *moved);
    draw_gear(graphics, *moved);
  }
}

// One that awaits a gear lights up.
void Gears::draw_axes(const Plim::Graphics& graphics) const {
  std::vector<bool> busy;
  for (const Axis& axis : train_.axes) busy.push_back(axis.gear != nullptr);
  // The same search as in let_go(), so the axis that lights up is the one a free gear would get if
  // released now.
  for (const auto& moved : gears_) {
    const int awaiting = train_.accepting_axis(moved->gear, shadow_of(*moved));
    if (awaiting >= 0) busy[static_cast<std::size_t>(awaiting)] = true;
  }
  for (std::size_t i = 0; i < busy.size(); ++i)
    draw_turned(graphics, busy[i] ? *busy_axis_image_ : *axis_image_, train_.axes[i].position, 0);
}

void Gears::draw_shadow(const Plim::Graphics& graphics, const MovedGear& moved) const {
  draw_turned(graphics, *moved.looks->shadow, shadow_of(moved), moved.gear.angle, moved.alpha);
}

void Gears::draw_gear(const Plim::Graphics& graphics, const MovedGear& moved) const {
  const Gear& gear = moved.gear;
  if (moved.looks->image) draw_turned(graphics, *moved.looks->image, gear.position, gear.angle, moved.alpha);
  if (shows_outlines_)
    draw_turned(graphics, draw_outline(*gear.type, settings_.tooth), gear.position, gear.angle);
}

// For the designer

void Gears::remove_free_axes() {
  const auto is_end = [this](int index) { return index == train_.start_axis || index == train_.finish_axis; };
  // Goes on only past axes that stay, as the one moved into a gap must be looked at too.
  for (int i = 0; i < static_cast<int>(train_.axes.size());) {
    Axis& axis = train_.axes[static_cast<std::size_t>(i)];
    if (axis.gear || is_end(i)) {
      ++i;
      continue;
    }
    // The last one takes its place.
    const int last = static_cast<int>(train_.axes.size()) - 1;
    // The ends are kept as indices and must follow their axis. If axis 2 of five is free and the
    // finish is 4, the finish becomes 2.
    if (train_.start_axis == last) train_.start_axis = i;
    if (train_.finish_axis == last) train_.finish_axis = i;
    axis = train_.axes.back();
    train_.axes.pop_back();
  }
}

std::string Gears::points_xml() const {
  std::ostringstream xml;
  // Keeps the decimal point a point and numbers free of grouping, whatever the global locale.
  xml.imbue(std::locale::classic());
  xml << "<points\n";
  for (std::size_t i = 0; i < train_.axes.size(); ++i) {
    const auto [x, y] = train_.axes[i].position;
    xml << "  point" << i << " = \"" << x << "; " << y << "\"\n";
  }
  xml << "/>\n\n<ends>\n";
  xml << "  <start point=\"" << train_.start_axis << "\" gear=\"" << settings_.start.gear << "\" speed = \""
      << settings_.start_speed << "\"/>\n";
  xml << "  <finish point=\"" << train_.finish_axis << "\" gear=\"" << settings_.finish.gear << "\"/>\n";
  xml << "</ends>\n";
  return xml.str();
}

}  // namespace zarno::gears
