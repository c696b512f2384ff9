#pragma once

#include <memory>
#include <optional>
#include <string>

#include "framework/graphics.h"
#include "vantel/events/event.h"
#include "vantel/skin/skin_properties.h"

namespace Plim {
class Widget;
}  // namespace Plim

namespace zarno::vantel {

class ControlWidget;

// A part of a screen with a place of its own: it draws itself and may answer the player. Whoever makes a
// control owns it, mostly as a member; its parent only shows it, and either may go first. From its own
// handlers, too, a control may be moved, hidden, disabled, detached and destroyed.
class Control {
 public:
  // The path names the control's node in the skin, which gives "position" and "dimensions" and is followed
  // when it changes there. Without one the control is empty and needs no skin.
  explicit Control(std::string skin_path = {});
  explicit Control(Control& parent, std::string skin_path = {});
  virtual ~Control();
  Control(const Control&) = delete;
  Control& operator=(const Control&) = delete;

  const std::string& skin_path() const { return skin_path_; }

  // Above the others; it leaves its old parent.
  void add_child(Control& child);
  void detach();

  // In the parent.
  Point2<int> position() const;
  void set_position(Point2<int> position);
  Dimensions2<int> dimensions() const;
  void set_dimensions(Dimensions2<int> dimensions);
  // The point is one of the window, as in events.
  bool contains(Point2<int> point) const;

  // Whether the control itself was hidden or disabled; it takes its children along.
  bool visible() const;
  void set_visible(bool visible);
  bool enabled() const;
  void set_enabled(bool enabled);

  // It looks different now.
  void update_widget();

  // False when it lies on no screen.
  bool on_top_screen() const;

 protected:
  friend class BasicScreen;
  friend class ControlWidget;
  friend class InputRouter;

  // Whether the control wants to hear the event. It must answer the same for all that it isn't part of.
  virtual bool filter_event([[maybe_unused]] const Event& event) const { return false; }
  // True when it has answered the event. After a callback the control may be gone.
  virtual bool on_event([[maybe_unused]] const Event& event) { return false; }
  // It can't be reached any more: it, or what it lies on, was hidden, disabled or detached.
  virtual void on_input_lost() {}
  // The origin is the control's corner, and nothing is drawn outside of it. Controls may be moved, hidden and
  // disabled meanwhile.
  virtual void draw([[maybe_unused]] Plim::Graphics& graphics) {}
  virtual void on_resized() {}

  // Carries the control in the window; holds the widgets that it is made of.
  Plim::Widget& widget() const;

 private:
  bool can_hear() const;

  std::string skin_path_;
  Control* parent_ = nullptr;
  std::shared_ptr<ControlWidget> widget_;
  std::optional<SkinProperties> properties_;
};

}  // namespace zarno::vantel
