#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "framework/image.h"
#include "lib/math/geometry.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/controls/tooltip.h"

namespace zarno::game::gui {

// What stays bright while the tutor speaks: wherever the picture isn't transparent.
struct Highlight {
  math::Point2<int> position;  // of the picture's corner, on the screen
  std::shared_ptr<const Plim::Image> picture;
};

// What the tutor says, with a button to go on.
class TutorTooltip final : public vantel::TextTooltip {
 public:
  TutorTooltip(const std::string& skin_path, std::u16string text, Highlight highlight = {});

  const Highlight& highlight() const { return highlight_; }

  void set_on_closed(std::function<void()> callback) { on_closed_ = std::move(callback); }
  // As its button does. To close it twice does no harm.
  void close();
  bool is_closed() const { return !enabled(); }

 private:
  void relayout() override;

  Highlight highlight_;
  vantel::ImageTextPushButton ok_;
  std::function<void()> on_closed_;
};

// In the middle of the control.
std::shared_ptr<TutorTooltip> make_centred_tooltip(std::u16string text, const vantel::Control& around);
// Points at a place on the screen.
std::shared_ptr<TutorTooltip> make_pointer_tooltip(std::u16string text, math::Point2<int> target,
                                                   Highlight highlight);

}  // namespace zarno::game::gui
