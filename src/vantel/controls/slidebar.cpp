/*
 * Translates between percentages and the positions of a framework slider, where 1 is 100 percent.
 * The slider tells the Listener of each move, and the Listener rounds the position and hands it to
 * the callback that it holds.
 */
#include "vantel/controls/slidebar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "framework/widgets/slider.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {

class Slidebar::Listener final : public Plim::SliderListener {
 public:
  std::function<void(int)> on_change;

 private:
  void OnSliderMoved(int /*id*/, double position) override {
    // Works on a copy, so the callback may replace itself through set_on_change while it runs. A
    // position of 0.426 is told as 43.
    if (const auto callback = on_change) callback(static_cast<int>(std::lround(position * 100)));
  }
};

Slidebar::Slidebar(Control& parent, const std::string& skin_path)
    : WidgetControl(parent, skin_path), listener_(std::make_unique<Listener>()) {
  const auto track = skin().node_image(skin_path + "/track");
  const auto thumb = skin().node_image(skin_path + "/thumb");
  slider_ = std::make_shared<Plim::Slider>(track, thumb, 0, *listener_);
  widget().AddChild(slider_);
  if (dimensions() == Dimensions2<int>{} && track && thumb) {
    set_dimensions({track->PixelWidth(), std::max(track->PixelHeight(), thumb->PixelHeight())});
  }
  // The base class may have taken its size from the skin before the slider existed, so the slider
  // gets it here.
  Slidebar::on_resized();
}

Slidebar::~Slidebar() {
  // The slider holds a reference to the listener, so it leaves the widget before the listener is
  // destroyed.
  widget().RemoveChild(*slider_);
}

void Slidebar::set_percent(int percent) {
  slider_->SetSliderPosition(percent * 0.01);
}

bool Slidebar::dragging() const {
  return slider_->IsDragging();
}

void Slidebar::set_on_change(std::function<void(int)> callback) {
  listener_->on_change = std::move(callback);
}

void Slidebar::on_resized() {
  slider_->SetBounds({0, 0, dimensions().width, dimensions().height});
}

}  // namespace zarno::vantel
