#pragma once

#include <memory>

#include "framework/widgets/button_listener.h"
#include "framework/widgets/scroll_listener.h"
#include "framework/widgets/scrollbutton_widget.h"
#include "framework/widgets/widget.h"

namespace Plim {

// Shows which part of something long is seen, and moves it. The value is where that part begins. While all
// can be seen the bar is disabled. The listener must live longer than the bar is in the window.
class ScrollbarWidget : public Widget, private ButtonListener {
 public:
  ScrollbarWidget(int id, ScrollListener& listener);

  int Id() const { return id_; }
  double ScrollValue() const { return value_; }
  // The listener is told in any case.
  void SetScrollValue(double value);
  // How long the whole is.
  void SetRangeMax(double maximum);
  // How much of it is seen at once.
  void SetVisibleSpan(double span);
  bool IsAtEnd() const { return LastValue() - value_ <= 1; }
  void GoToEnd() { SetScrollValue(LastValue()); }

  void SetOrientationHorizontal(bool horizontal);
  void SetInvisibleWhenUnneeded(bool invisible);
  // At the start and at the end of the bar.
  ScrollbuttonWidget& UpButton() const { return *up_; }
  ScrollbuttonWidget& DownButton() const { return *down_; }

 protected:
  void Paint(Graphics& graphics) override;
  virtual void PaintTrack(const Graphics& graphics, const Rect& area, bool pressed) const;
  virtual void PaintThumb(const Graphics& graphics, const Rect& area) const;
  void Tick() override;
  // Places the buttons.
  void OnBoundsChanged() override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseDrag(int x, int y) override;
  void OnMouseRelease(int x, int y, MouseButton button) override;

 private:
  // Where the bar is held: on the thumb, or before or behind it.
  enum class Hold { none, before, thumb, behind };

  void OnButtonDown(int id, int clicks) override;
  void OnButtonHeldTick(int id) override;

  double LastValue() const { return maximum_ - span_; }
  void ApplyRange();
  void Page(Hold direction);

  // Pixels along the bar.
  int Along(int x, int y) const { return horizontal_ ? x : y; }
  int ButtonLength() const { return Along(up_->Width(), up_->Height()); }
  int TrackLength() const { return Along(Width(), Height()) - 2 * ButtonLength(); }
  int ThumbLength() const;
  int ThumbOffset() const;
  Hold HitTestThumb(int pixel) const;

  int id_;
  ScrollListener& listener_;
  std::shared_ptr<ScrollbuttonWidget> up_;
  std::shared_ptr<ScrollbuttonWidget> down_;
  double value_ = 0;
  double maximum_ = 0;
  double span_ = 0;
  bool horizontal_ = false;
  bool invisible_when_unneeded_ = false;

  Hold hold_ = Hold::none;
  int pointer_ = 0;
  int grab_ = 0;  // the pointer's place on the thumb
  int held_updates_ = 0;
};

}  // namespace Plim
