#pragma once

#include <functional>
#include <memory>
#include <string>

#include "vantel/controls/control.h"

namespace zarno::vantel {

// A value from 0 to 100 percent that the player sets by dragging a thumb along a track.
class Slidebar : public Control {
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
  class Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace zarno::vantel
