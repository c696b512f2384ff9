/*
 * Cuts a picture into pieces along a mask, strews them over the free part of the screen and lets
 * the player drag them home. The order of pieces_ is the stacking order, which hit testing, taking
 * up and drawing share. A press brings the topmost loose piece under the cursor to the end of the
 * list and grabs it, updates pass it the cursor, and a release starts its slide home or leaves it
 * loose. Progress is told at the release, but the game is complete only after the last slide has
 * ended.
 */
#include "gui/mini_games/puzzle/puzzle.h"

#include <algorithm>

#include "gui/mini_games/puzzle/zones.h"
#include "lib/profiler.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::puzzle {
namespace {

const std::string sounds = "data/sound/game/puzzle/";

std::shared_ptr<Plim::MemoryImage> load_picture(const std::string& name) {
  auto picture = vantel::skin().image_ptr(name);
  vantel::demand(picture != nullptr, "there is no picture \"" + name + "\"");
  return picture;
}

}  // namespace

Puzzle::Puzzle(const vantel::MiniGameValues& values, vantel::MiniGameTable table)
    : MiniGameBase(std::move(table)),
      settings_(values),
      background_(vantel::skin().image_ptr(settings_.back_fname)) {
  const auto picture = load_picture(settings_.image_fname), mask = load_picture(settings_.mask_fname);
  // cut_pieces() takes a mask that is not larger than the picture, so the sizes are compared
  // before the cut.
  vantel::demand(picture->PixelWidth() >= mask->PixelWidth() && picture->PixelHeight() >= mask->PixelHeight(),
                 "the picture is smaller than its mask");
  pieces_ = cut_pieces(*picture, *mask, settings_.image_pos);
  scatter();
}

// All around the place of the picture.
void Puzzle::scatter() {
  const auto float_rect = [](int left, int top, int right, int bottom) {
    return math::Rect2<float>{static_cast<float>(left), static_cast<float>(top), static_cast<float>(right),
                              static_cast<float>(bottom)};
  };
  const auto [width, height] = settings_.screen_size;
  const auto [left, top] = settings_.image_pos;
  // Without a background the right edge equals the left and the bottom the top: the strips at the
  // sides then have no area, and the pieces go above or below.
  const int right = left + (background_ ? background_->PixelWidth() : 0);
  const int bottom = top + (background_ ? background_->PixelHeight() : 0);
  ZoneCompound free_area;
  for (const auto& box : {float_rect(0, 0, width, top), float_rect(0, bottom, width, height),
                          float_rect(0, top, left, bottom), float_rect(right, top, width, bottom)})
    free_area.add(std::make_shared<ZoneBox>(box));

  for (Piece& piece : pieces_) {
    math::Rect2<float> box = std::static_pointer_cast<ZoneBox>(free_area.random_child())->box();
    // The point drawn is the piece's top left corner, so its size is taken off the box: between 0
    // and 200, a piece 60 wide starts from 0 to 140. One wider than the box starts at its left
    // edge.
    box.right = std::max(box.left, box.right - static_cast<float>(piece.picture().PixelWidth()));
    box.bottom = std::max(box.top, box.bottom - static_cast<float>(piece.picture().PixelHeight()));
    const auto [x, y] = ZoneBox(box).random_point();
    if (!piece.placed()) piece.set_position({static_cast<int>(x), static_cast<int>(y)});
  }
}

Piece* Puzzle::piece_at_cursor() {
  // The search runs from the back, so the topmost of overlapping pieces is found.
  const auto piece = std::find_if(pieces_.rbegin(), pieces_.rend(), [point = cursor()](const Piece& under) {
    return !under.attaching() && under.is_under(point);
  });
  return piece == pieces_.rend() ? nullptr : &*piece;
}

void Puzzle::on_select_press() {
  Piece* const piece = piece_at_cursor();
  if (!piece) return;
  // What is taken up lies above the others from then on.
  std::rotate(piece, piece + 1, pieces_.data() + pieces_.size());
  // Taking B turns A B C D into A C D B. The pointer now shows C, so the taken piece is reached
  // through back().
  pieces_.back().grab(cursor());
  vantel::play_sound(sounds + "element_catch");
}

void Puzzle::on_select_release() {
  for (Piece& piece : pieces_) {
    if (!piece.dragging()) continue;
    // No time passes here, but the piece gets the present cursor before let_go() judges its
    // distance.
    piece.update(0, cursor(), pace());
    const bool fits = piece.let_go(settings_.attach_distance, pace());
    if (fits) tell_progress();
    vantel::play_sound(sounds + (fits ? "element_release_correct" : "element_release_wrong"));
  }
}

bool Puzzle::is_complete() const {
  return std::ranges::all_of(pieces_, &Piece::placed);
}

void Puzzle::on_update(float dt) {
  const ProfileTimeMeasure section("Puzzle::on_update()");
  for (Piece& piece : pieces_) piece.update(dt, cursor(), pace());
  const auto dragged = std::ranges::find_if(pieces_, &Piece::dragging);
  if (dragged != pieces_.end()) {
    const bool fits = dragged->is_within(settings_.attach_distance);
    set_cursor_hint(fits ? vantel::CursorHint::can_attach : vantel::CursorHint::holding);
  } else if (piece_at_cursor()) {
    set_cursor_hint(vantel::CursorHint::can_take);
  }
}

void Puzzle::draw(const Plim::Graphics& graphics) const {
  const auto [x, y] = settings_.image_pos;
  if (background_) graphics.PasteImage(*background_, x, y);
  // Attaching pieces are drawn first, so loose ones stay above them.
  for (const bool attaching : {true, false}) {
    for (const Piece& piece : pieces_) {
      if (piece.attaching() == attaching)
        piece.draw(graphics, settings_.shadow_shift, settings_.shadow_alpha);
    }
  }
}

}  // namespace zarno::puzzle
