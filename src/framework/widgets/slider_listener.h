#pragma once

namespace Plim {

// Hears where the player moves sliders, which it knows by their ids.
class SliderListener {
 public:
  virtual ~SliderListener() = default;

  // From 0 to 1. Comes while the thumb is dragged and once more when it is let go.
  virtual void OnSliderMoved(int id, double position) = 0;
};

}  // namespace Plim
