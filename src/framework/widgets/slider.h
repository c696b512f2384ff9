#pragma once

#include <memory>

#include "framework/widgets/slider_listener.h"
#include "framework/widgets/widget.h"

namespace Plim {

// A thumb on a track, which the player moves between 0 and 1. The track's picture has three cells, of which
// the middle one is repeated. The listener must live longer than the slider is in the window.
class Slider : public Widget {
 public:
  // Each picture may be missing.
  Slider(std::shared_ptr<const Image> track, std::shared_ptr<const Image> thumb, int id,
         SliderListener& listener);

  int Id() const { return id_; }
  double SliderPosition() const { return position_; }
  // The listener isn't told.
  void SetSliderPosition(double position);
  bool IsDragging() const { return dragging_; }
  // It is at first.
  void SetHorizontal(bool horizontal);

 protected:
  void Paint(Graphics& graphics) override;
  void OnMouseLeave() override;
  void OnMouseMove(int x, int y) override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseDrag(int x, int y) override;
  void OnMouseRelease(int x, int y, MouseButton button) override;

  Rect ThumbArea() const;

 private:
  void PaintTrack(const Graphics& graphics) const;
  // The way that the thumb can go.
  int FreeLength() const;
  bool IsOnThumb(int x, int y) const;

  int id_;
  SliderListener& listener_;
  std::shared_ptr<const Image> track_;
  std::shared_ptr<const Image> thumb_;
  double position_ = 0;
  bool horizontal_ = true;
  bool dragging_ = false;
  int grab_ = 0;
};

}  // namespace Plim
