/*
 * Maps a position from 0 to 1 onto the pixels that the thumb can travel, and mouse drags back onto
 * that position. ThumbArea is the common ground of painting and hit tests, so both agree on where
 * the thumb is. A press on the thumb starts a drag, which reports each change; a press beside it
 * moves the thumb silently, and the release reports the result.
 */
#include "framework/widgets/slider.h"

#include <algorithm>
#include <utility>

namespace Plim {

Slider::Slider(std::shared_ptr<const Image> track, std::shared_ptr<const Image> thumb, int id,
               SliderListener& listener)
    : id_(id), listener_(listener), track_(std::move(track)), thumb_(std::move(thumb)) {}

void Slider::SetSliderPosition(double position) {
  position_ = std::clamp(position, 0.0, 1.0);
  Invalidate();
}

void Slider::SetHorizontal(bool horizontal) {
  horizontal_ = horizontal;
  Invalidate();
}

int Slider::FreeLength() const {
  // Without a thumb picture the whole length is free, and IsOnThumb is never true.
  const Rect thumb = thumb_ ? thumb_->Bounds() : Rect{};
  return std::max(horizontal_ ? Width() - thumb.width : Height() - thumb.height, 0);
}

Rect Slider::ThumbArea() const {
  Rect area = thumb_ ? thumb_->Bounds() : Rect{};
  const int way = static_cast<int>(FreeLength() * position_);
  area.x = horizontal_ ? way : (Width() - area.width) / 2;
  area.y = horizontal_ ? (Height() - area.height) / 2 : way;
  return area;
}

void Slider::Paint(Graphics& graphics) {
  if (track_) PaintTrack(graphics);
  const Rect thumb = ThumbArea();
  if (thumb_) graphics.PasteImage(*thumb_, thumb.x, thumb.y);
}

void Slider::PaintTrack(const Graphics& graphics) const {
  const Rect whole = track_->Bounds();
  const int cell = (horizontal_ ? whole.width : whole.height) / 3;
  const int length = horizontal_ ? Width() : Height();
  // A picture less than 3 pixels long has no cells, and the loop below would never advance.
  if (cell == 0) return;
  const int x = (Width() - whole.width) / 2;
  const int y = (Height() - whole.height) / 2;
  const auto paste = [&](const Graphics& pen, int number, int place) {
    if (horizontal_)
      pen.PasteImagePart(*track_, place, y, {number * cell, 0, cell, whole.height});
    else
      pen.PasteImagePart(*track_, x, place, {0, number * cell, whole.width, cell});
  };
  paste(graphics, 0, 0);
  Graphics middle = graphics;
  middle.NarrowClip(horizontal_ ? Rect{cell, 0, length - 2 * cell, Height()}
                                : Rect{0, cell, Width(), length - 2 * cell});
  // With cells of 10 and a length of 95, copies start at 10, 20 and so on up to 80. The clip ends
  // at 85 and cuts the last one where the end cell begins.
  for (int place = cell; place < length - cell; place += cell) paste(middle, 1, place);
  paste(graphics, 2, length - cell);
}

bool Slider::IsOnThumb(int x, int y) const {
  const Rect thumb = ThumbArea();
  // Only the direction of travel counts, so a press above or below a narrow horizontal thumb still
  // takes hold of it.
  return horizontal_ ? x >= thumb.x && x < thumb.x + thumb.width : y >= thumb.y && y < thumb.y + thumb.height;
}

void Slider::OnMouseMove(int x, int y) {
  UseCursor(IsOnThumb(x, y) ? CursorNumber::dragging : CursorNumber::arrow);
}

void Slider::OnMouseLeave() {
  // A drag goes on outside the slider and keeps its cursor until the release.
  if (!dragging_) UseCursor(CursorNumber::arrow);
}

void Slider::OnMousePress(int x, int y, MouseButton /*button*/, int /*clicks*/) {
  const Rect thumb = ThumbArea();
  if (IsOnThumb(x, y)) {
    UseCursor(CursorNumber::dragging);
    grab_ = horizontal_ ? x - thumb.x : y - thumb.y;
    dragging_ = true;
  } else {
    // The point counts as a share of the whole length: 50 of 200 gives 0.25.
    SetSliderPosition(horizontal_ ? static_cast<double>(x) / Width() : static_cast<double>(y) / Height());
  }
}

void Slider::OnMouseDrag(int x, int y) {
  if (!dragging_) return;
  const int free = FreeLength();
  const int way = (horizontal_ ? x : y) - grab_;
  const double position = free > 0 ? std::clamp(static_cast<double>(way) / free, 0.0, 1.0) : 0;
  // A pointer that moves on past an end keeps giving 0 or 1, and the listener hears that only
  // once.
  if (position == position_) return;
  SetSliderPosition(position);
  listener_.OnSliderMoved(id_, position);
}

void Slider::OnMouseRelease(int /*x*/, int /*y*/, MouseButton /*button*/) {
  dragging_ = false;
  UseCursor(CursorNumber::arrow);
  // Sent even if nothing moved, so the listener can take it as the end of the player's action.
  listener_.OnSliderMoved(id_, position_);
}

}  // namespace Plim
