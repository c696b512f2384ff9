/*
 * Keeps a value between 0 and the range minus the visible span, and turns it into the thumb's
 * place and back. Track presses, thumb drags, the end buttons and outside callers all meet in
 * SetScrollValue, which clamps, repaints and tells the listener. Changes of range or span go
 * through ApplyRange, which calls the listener only if the value has to come back into range. One
 * counter times the repeats of both the held track and the held buttons.
 */
#include "framework/widgets/scrollbar_widget.h"

#include <algorithm>

namespace Plim {

namespace {

enum ButtonId { up_button, down_button };

constexpr int shortest_thumb = 8;
// What is held repeats after this many updates.
constexpr int repeat_delay = 25;
constexpr int updates_a_page = 5;

}  // namespace

// The casts are made here because make_shared has no access to the private base. Range and span
// start at 0, so ApplyRange disables the bar without calling the listener.
ScrollbarWidget::ScrollbarWidget(int id, ScrollListener& listener)
    : id_(id),
      listener_(listener),
      up_(std::make_shared<ScrollbuttonWidget>(up_button, static_cast<ButtonListener&>(*this),
                                               ScrollbuttonWidget::Arrow::up)),
      down_(std::make_shared<ScrollbuttonWidget>(down_button, static_cast<ButtonListener&>(*this),
                                                 ScrollbuttonWidget::Arrow::down)) {
  AddChild(up_);
  AddChild(down_);
  ApplyRange();
}

void ScrollbarWidget::SetScrollValue(double value) {
  // With a span above the range LastValue is negative; the inner max keeps clamp's upper limit
  // from falling below its lower one.
  value_ = std::clamp(value, 0.0, std::max(LastValue(), 0.0));
  Invalidate();
  listener_.OnScrolled(id_, value_);
}

void ScrollbarWidget::SetRangeMax(double maximum) {
  maximum_ = maximum;
  ApplyRange();
}

void ScrollbarWidget::SetVisibleSpan(double span) {
  span_ = span;
  ApplyRange();
}

void ScrollbarWidget::ApplyRange() {
  const bool needed = span_ < maximum_;
  SetDisabledState(!needed);
  up_->SetDisabledState(!needed);
  down_->SetDisabledState(!needed);
  SetShown(needed || !invisible_when_unneeded_);
  Invalidate();
  if (value_ > std::max(LastValue(), 0.0)) SetScrollValue(value_);
}

void ScrollbarWidget::SetInvisibleWhenUnneeded(bool invisible) {
  invisible_when_unneeded_ = invisible;
  ApplyRange();
}

void ScrollbarWidget::SetOrientationHorizontal(bool horizontal) {
  using Arrow = ScrollbuttonWidget::Arrow;
  horizontal_ = horizontal;
  up_->SetArrow(horizontal ? Arrow::left : Arrow::up);
  down_->SetArrow(horizontal ? Arrow::right : Arrow::down);
  // SetBounds calls this only for a changed rectangle, so a mere turn has to place the buttons
  // itself.
  OnBoundsChanged();
  Invalidate();
}

void ScrollbarWidget::OnBoundsChanged() {
  const int size = horizontal_ ? Height() : Width();
  up_->SetBounds({0, 0, size, size});
  down_->SetBounds(horizontal_ ? Rect{Width() - size, 0, size, size} : Rect{0, Height() - size, size, size});
}

int ScrollbarWidget::ThumbLength() const {
  if (span_ > maximum_ || maximum_ <= 0) return 0;
  // A track of 200, a range of 400 and a span of 100 give 50. A span of 2 would give 1 and is
  // raised to 8.
  return std::max(static_cast<int>(TrackLength() / maximum_ * span_ + 0.5), shortest_thumb);
}

int ScrollbarWidget::ThumbOffset() const {
  const int free = TrackLength() - ThumbLength();
  // Equal span and range would make LastValue 0 in the division below. Otherwise, with 150 pixels
  // free, value 150 of 300 puts the thumb 75 pixels behind the first button.
  if (span_ >= maximum_ || free <= 0) return ButtonLength();
  return static_cast<int>(free * value_ / LastValue() + 0.5) + ButtonLength();
}

ScrollbarWidget::Hold ScrollbarWidget::HitTestThumb(int pixel) const {
  const int offset = ThumbOffset();
  return pixel < offset ? Hold::before : pixel < offset + ThumbLength() ? Hold::thumb : Hold::behind;
}

void ScrollbarWidget::Paint(Graphics& graphics) {
  const int length = Along(Width(), Height());
  const int offset = ThumbOffset();
  const int thumb = ThumbLength();
  const auto part = [&](int begin, int end) {
    return horizontal_ ? Rect{begin, 0, end - begin, Height()} : Rect{0, begin, Width(), end - begin};
  };
  PaintTrack(graphics, part(0, offset), hold_ == Hold::before);
  if (thumb > 0) PaintThumb(graphics, part(offset, offset + thumb));
  PaintTrack(graphics, part(offset + thumb, length), hold_ == Hold::behind);
}

void ScrollbarWidget::PaintTrack(const Graphics& graphics, const Rect& area, bool pressed) const {
  const int grey = pressed ? 48 : 232;
  Graphics pen = graphics;
  pen.UseColor({grey, grey, grey});
  pen.FillBox(area);
}

void ScrollbarWidget::PaintThumb(const Graphics& graphics, const Rect& area) const {
  PaintScrollBlock(graphics, area);
}

void ScrollbarWidget::Page(Hold direction) {
  SetScrollValue(direction == Hold::before ? value_ - span_ : value_ + span_);
}

void ScrollbarWidget::OnMousePress(int x, int y, MouseButton /*button*/, int /*clicks*/) {
  pointer_ = Along(x, y);
  hold_ = HitTestThumb(pointer_);
  held_updates_ = 0;
  if (hold_ == Hold::thumb)
    grab_ = pointer_ - ThumbOffset();
  else
    Page(hold_);
}

void ScrollbarWidget::OnMouseDrag(int x, int y) {
  pointer_ = Along(x, y);
  if (hold_ != Hold::thumb) return;
  const int free = TrackLength() - ThumbLength();
  // The reverse of ThumbOffset: how far the thumb's start is along the track. It may lie past
  // either end, as SetScrollValue clamps the result.
  const int way = pointer_ - grab_ - ButtonLength();
  SetScrollValue(free > 0 ? LastValue() * way / free : 0);
}

void ScrollbarWidget::OnMouseRelease(int /*x*/, int /*y*/, MouseButton /*button*/) {
  hold_ = Hold::none;
  Invalidate();
}

void ScrollbarWidget::Tick() {
  if (hold_ != Hold::before && hold_ != Hold::behind) return;
  // Paging ends once the thumb has reached the pointer, and only a new press starts it again.
  if (HitTestThumb(pointer_) != hold_) {
    hold_ = Hold::none;
    Invalidate();
  } else if (++held_updates_ >= repeat_delay) {
    // The count drops from 25 to 20, so further pages follow every 5 updates.
    held_updates_ -= updates_a_page;
    Page(hold_);
  }
}

void ScrollbarWidget::OnButtonDown(int id, int /*clicks*/) {
  held_updates_ = 0;
  SetScrollValue(id == up_button ? value_ - 1 : value_ + 1);
}

void ScrollbarWidget::OnButtonHeldTick(int id) {
  // The count isn't set back here, so after the delay the value moves by 1 in every update.
  if (++held_updates_ >= repeat_delay) SetScrollValue(id == up_button ? value_ - 1 : value_ + 1);
}

}  // namespace Plim
