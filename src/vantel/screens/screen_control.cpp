/*
 * Sizes, places and paints the background of a screen and turns the input that reaches it into
 * calls to that screen. The size must be settled before center() runs, which works from it. Events
 * are weighed by the screen's place on the stack first, and drawing ends with the screen's own
 * hook, so that it paints over the background.
 */
#include "vantel/screens/screen_control.h"

#include <utility>

#include "framework/widgets/widget.h"
#include "platform/keys.h"
#include "vantel/screens/basic_screen.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {
namespace {

bool is_solid(const Plim::Image* image) {
  if (!image) return false;
  const Plim::PixelTexture texture = image->Texture();
  return !texture.has_transparency && !texture.has_partial_alpha;
}

}  // namespace

ScreenControl::ScreenControl(BasicScreen& screen, const std::string& skin_path)
    : Control(skin_path), screen_(screen) {
  const Plim::WidgetManager& window = screen.screen_system().widgets();
  if (!skin_path.empty()) background_ = skin().node_image(skin_path + "/background-image");
  // Zero by zero counts as no size given. A background counts with one cell, not with the whole
  // picture.
  if (dimensions() == Dimensions2<int>{}) {
    set_dimensions(background_ ? Dimensions2<int>{background_->CellWidth(), background_->CellHeight()}
                               : Dimensions2<int>{window.Width(), window.Height()});
  }
  center();
}

void ScreenControl::center() {
  if (!skin_path().empty() && skin().value_exist(skin_path(), "position")) return;
  const Plim::WidgetManager& window = screen_.screen_system().widgets();
  set_position({(window.Width() - dimensions().width) / 2, (window.Height() - dimensions().height) / 2});
}

void ScreenControl::set_background_image(std::shared_ptr<const Plim::Image> image) {
  background_ = std::move(image);
  // Without an image the old size stays.
  if (background_) set_dimensions({background_->CellWidth(), background_->CellHeight()});
  center();
  update_widget();
}

bool ScreenControl::on_event(const Event& event) {
  // A screen beneath another gets no calls from here; the answer then depends only on whether it
  // is modal itself.
  if (!screen_.is_top()) return screen_.modal();
  if (event.handled) return true;
  switch (event.kind) {
    case EventKind::select_press:
      screen_.on_screen_click();
      break;
    case EventKind::position:
      if (contains(event.position)) screen_.on_screen_cursor(event.position);
      break;
    case EventKind::key_press:
      // Holding Enter or Esc down counts once.
      if (event.repeat) break;
      if (event.key == platform::key::enter) screen_.on_forward();
      if (event.key == platform::key::escape) screen_.on_back();
      break;
    default:
      break;
  }
  return true;
}

void ScreenControl::draw(Plim::Graphics& graphics) {
  const Plim::Rect whole{0, 0, dimensions().width, dimensions().height};
  // An opaque control has to cover all its pixels. A solid background does that by itself; a
  // missing or partly transparent one needs the box beneath it.
  if (widget().opaque && !is_solid(background_.get())) graphics.FillBox(whole);
  if (background_) {
    const Plim::Rect cell = background_->CellRect(0);
    if (cell == whole) {
      graphics.PasteImagePart(*background_, 0, 0, cell);
    } else {
      graphics.PasteImagePartStretched(*background_, whole, cell);
    }
  }
  screen_.on_screen_control_draw(graphics);
}

}  // namespace zarno::vantel
