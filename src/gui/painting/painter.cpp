/*
 * Lets a player paint with tubes of colour and keeps the picture in a file under the player's
 * name. A press opens a stroke on the board, step() lengthens it along the way of the cursor, and
 * a release closes it. Messages of the session load the picture at login and save it at logout and
 * exit. changed_ tells whether there is something to save.
 */
#include "gui/painting/painter.h"

#include <algorithm>
#include <utility>

#include "core/saved_file.h"
#include "core/skin_vectors.h"
#include "framework/app/app_data_folder.h"
#include "framework/image_lib.h"
#include "lib/log.h"
#include "platform/files.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

using logic::GameActionId;
using math::Point2;
using vantel::common_skin;

namespace {

std::shared_ptr<const Plim::Image> load_picture(const std::string& path, const char* attribute) {
  return vantel::skin().image_ptr(common_skin().string(path, attribute));
}

BrushParams read_brush(const std::string& path) {
  const std::optional<BrushParams> brush = read_brush_params_skin(path);
  ZARNO_EXPECT(brush);
  return brush.value_or(BrushParams());
}

}  // namespace

// cursor() reads screen_ and position_, so both must be initialised before last_cursor_. The mask
// image may go as soon as the board is built, because the board turns it into flags of its own.
Painter::Painter(vantel::BasicScreen& screen, core::Session& session, const std::string& skin_path)
    : screen_(screen),
      session_(session),
      position_(common_skin().position(skin_path)),
      board_(common_skin().dimensions(skin_path), load_picture(skin_path, "board_mask_fname").get()),
      surface_lighting_(load_picture(skin_path, "surface_lighting_fname")),
      brush_(read_brush(skin_path + "/Brush_BrushParams")),
      eraser_(read_brush(skin_path + "/Eraser_BrushParams")),
      last_cursor_(cursor()),
      clear_button_(screen.control(), skin_path + "/button_clear"),
      tubes_(make_tubes(skin_path + "/ColoursTubes/ColourTube_")),
      input_control_(screen.control()) {
  ZARNO_EXPECT(surface_lighting_);
  clear_button_.set_callback([this] { clear(); });
  input_control_.on_select_press = [this] { on_press(); };
  input_control_.on_select_release = [this] { on_release(); };
  action_client_.set_sender(&session.packets_sender());
  action_client_.subscribe<GameActionId::logged_in>([this] { on_log_in(); });
  action_client_.subscribe<GameActionId::logging_out>([this] { on_log_out(); });
  action_client_.subscribe<GameActionId::exit>([this] { save_image(); });
  // The player may have logged in before this painter subscribed, and then no message would bring
  // the picture.
  if (session.logged_in()) load_image();
  select_tube(0);
}

// Numbers run from 0, and the first tube without a colour or a position ends the list. An eraser
// needs a colour entry too, though the colour is dropped.
std::vector<Painter::ColourTube> Painter::make_tubes(const std::string& path) {
  std::vector<ColourTube> tubes;
  for (std::size_t i = 0;; ++i) {
    const std::string tube = path + std::to_string(i);
    if (!common_skin().value_exist(tube, "color") || !common_skin().value_exist(tube, "position"))
      return tubes;
    std::optional<Plim::Color> color = common_skin().color(tube);
    if (common_skin().bool_value(tube, "eraser")) color.reset();
    auto button = std::make_unique<vantel::ImagePushButton>(screen_.control(), tube);
    button->set_callback([this, i] { select_tube(i); });
    tubes.push_back({color, load_picture(tube, "cursor_image_fname"),
                     core::read_skin_vector2i(tube, "cursor_shift"), std::move(button)});
    ZARNO_EXPECT(tubes.back().cursor_image);
  }
}

// The index is kept even when it is past the end: without tubes, select_tube(0) leaves the cursor
// alone and on_press() does nothing.
void Painter::select_tube(std::size_t index) {
  selected_tube_ = index;
  if (index < tubes_.size() && tubes_[index].cursor_image) {
    const ColourTube& tube = tubes_[index];
    screen_.screen_system().widgets().GetCursor().SetPicture(Plim::CursorNumber::picture, tube.cursor_image,
                                                             {tube.cursor_shift.x, tube.cursor_shift.y});
  }
}

// Painting

Point2<int> Painter::cursor() const {
  const Point2<int> in_window = screen_.screen_system().input_router().cursor_position();
  const Point2<int> corner = screen_.control().position();
  // For example, x 300 in the window, with the screen at 20 and the board at 100 in it, gives 180
  // on the board.
  return {in_window.x - corner.x - position_.x, in_window.y - corner.y - position_.y};
}

void Painter::on_press() {
  if (selected_tube_ >= tubes_.size()) return;
  const auto& color = tubes_[selected_tube_].color;
  board_.start_stroke(color ? brush_ : eraser_, color);
  last_cursor_ = cursor();
}

// The release, step() and save_image() all come here, so without an open stroke it must do
// nothing, or changed_ would be set without a change.
void Painter::on_release() {
  if (!board_.is_painting()) return;
  board_.finish_stroke();
  changed_ = true;
}

void Painter::step() {
  // Another screen that came up meanwhile has taken the release for itself.
  if (!screen_.is_top() || !screen_.screen_system().input_router().is_select_held()) on_release();
  const Point2<int> point = cursor();
  board_.stroke(last_cursor_, point);
  last_cursor_ = point;
  show_cursor(screen_.is_top() && board_.is_paintable(point));
}

void Painter::show_cursor(bool over_board) {
  using Plim::CursorNumber;
  const bool shows_brush =
      screen_.screen_system().widgets().GetCursor().GetCursorNumber() == CursorNumber::picture;
  // Off the board only the brush gives way to the arrow; another pointer stays as it is.
  if (over_board != shows_brush)
    screen_.screen_system().set_cursor_mode(over_board ? CursorNumber::picture : CursorNumber::arrow);
}

void Painter::clear() {
  board_.clear();
  changed_ = true;
}

void Painter::draw(const Plim::Graphics& graphics) const {
  board_.draw(graphics, position_);
  if (!surface_lighting_) return;
  // A copy, so that the draw mode is set here and not on the caller's graphics.
  Plim::Graphics pen = graphics;
  pen.UseDrawMode(Plim::DrawMode::multiply);
  pen.PasteImage(*surface_lighting_, position_.x, position_.y);
}

// The players' pictures

void Painter::on_log_in() {
  board_.clear();
  load_image();
}

// Saving comes first, since it needs the picture that clear() wipes out.
void Painter::on_log_out() {
  save_image();
  board_.clear();
}

void Painter::load_image() {
  changed_ = false;
  const std::string path = painter_image_path(session_.profile()->name());
  if (!platform::exists(path)) return;
  const auto picture = ImageLib::LoadPicture(path);
  if (picture && board_.set_picture(*picture)) return;
  // Set aside, because the next save would write to the same path.
  log_error("The picture \"" + path + "\" doesn't fit the board; it is kept as " + platform::set_aside(path));
}

void Painter::save_image() {
  // An open stroke is laid on the picture first, or its paint would be missing from the file.
  on_release();
  if (!changed_ || !session_.logged_in()) return;
  log_info("Painter::save_image()");
  const bool saved = ImageLib::SavePng(painter_image_path(session_.profile()->name()), board_.picture());
  if (!saved) core::report_failed_saving();
  // After a failure the mark stays, so that the next call tries again.
  changed_ = !saved;
}

// Control characters, slashes, backslashes and percent signs become % and two hex digits: A/B
// gives A%2FB. The percent sign is among them so that a player called A%2FB gets another folder
// than A/B. Dots are replaced only in a name of nothing but dots, as .. would lead to the folder
// above.
std::string painter_folder(const std::string& player_name) {
  constexpr std::string_view digits = "0123456789ABCDEF";
  constexpr std::size_t longest_name = 255;
  const bool only_dots = player_name.find_first_not_of('.') == player_name.npos;
  std::string folder;
  for (const char character : player_name) {
    // As a signed char, a byte above 127 would be less than a space, and the accented letters of a
    // UTF-8 name would be replaced, too.
    const auto code = static_cast<unsigned char>(character);
    if (code < ' ' || character == '/' || character == '\\' || character == '%' || only_dots) {
      folder += {'%', digits[code >> 4], digits[code & 15]};
    } else {
      folder += character;
    }
  }
  return Plim::GetAppDataFolder() + "Painter/" + folder.substr(0, longest_name);
}

std::string painter_image_path(const std::string& player_name) {
  return painter_folder(player_name) + "/image.png";
}

}  // namespace zarno::game::gui
