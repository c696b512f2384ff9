#pragma once

#include <functional>
#include <memory>
#include <string>

#include "vantel/controls/widget_control.h"

namespace Plim {
class Slider;
}  // namespace Plim

namespace zarno::vantel {

// A value from 0 to 100 percent that the player sets by dragging a thumb along a track: the pictures "/thumb"
// and "/track". The track's has three equal parts, of which the middle one is repeated.
class Slidebar : public WidgetControl {
 public:
  Slidebar(Control& parent, const std::string& skin_path);
  ~Slidebar() override;

  // Nobody is told of it.
  void set_percent(int percent);
  bool dragging() const;
  // While the thumb is dragged, and once more when it is let go.
  void set_on_change(std::function<void(int percent)> callback);

 protected:
  void on_resized() override;

 private:
  class Listener;

  std::unique_ptr<Listener> listener_;
  std::shared_ptr<Plim::Slider> slider_;
};

}  // namespace zarno::vantel
