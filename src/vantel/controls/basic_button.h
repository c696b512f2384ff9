#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "framework/image.h"
#include "vantel/controls/control.h"

namespace zarno::vantel {

enum class ButtonFace { normal, active, selected, disabled };
inline constexpr std::array face_names{"normal", "active", "selected", "disabled"};

// Something to click. What it looks like is up to the derived class. Its node in the skin may name a type,
// whose node "menu/buttons/<type>" gives everything that the button's own node doesn't.
class BasicButton : public Control {
 public:
  BasicButton(Control& parent, const std::string& skin_path);

  // A click: pressed and released over the button.
  void set_callback(std::function<void()> callback) { callback_ = std::move(callback); }
  // Only where the picture isn't transparent is the button; without one it is all of its rectangle.
  void set_input_mask(std::shared_ptr<const Plim::Image> mask) { input_mask_ = std::move(mask); }
  // "%state%" in it becomes "selected", "deselected", "activated" or "deactivated". Empty: silent.
  void set_sound_path(std::string pattern) { sound_path_ = std::move(pattern); }

  bool cursor_over() const { return cursor_over_; }
  // How it should look now.
  ButtonFace state_kind() const;

 protected:
  bool filter_event(const Event& event) const override;
  bool on_event(const Event& event) override;
  void on_input_lost() override;

  // Pressed and let go, the pointer has come and gone. The base plays the sound.
  virtual void on_selected();
  virtual void on_deselected();
  virtual void on_activated();
  virtual void on_deactivated();

  // What a part of the button, such as "/normal", has in the skin: in its own node, or else in that of its
  // type. Nothing when it has neither.
  std::shared_ptr<const Plim::Image> part_image(const std::string& part) const;
  Plim::FontPtr part_font(const std::string& part) const;
  std::string part_value(const std::string& part, const std::string& attribute) const;
  std::u16string part_text(const std::string& part) const;

  using Faces = std::array<std::shared_ptr<const Plim::Image>, 4>;
  // The pictures "/normal", "/active", "/selected" and "/disabled" with the prefix before their names. The
  // button gets the size of the first, unless it has one.
  Faces load_faces(const std::string& prefix);
  // The one of its state, or else the normal one.
  void draw_face(const Plim::Graphics& graphics, const Faces& faces) const;

 private:
  bool is_hit(Point2<int> point) const;
  void set_cursor_over(bool over);
  void play_state_sound(const std::string& state) const;

  std::string type_path_;
  std::function<void()> callback_;
  std::shared_ptr<const Plim::Image> input_mask_;
  std::string sound_path_;
  bool cursor_over_ = false;
  bool pressed_ = false;
};

}  // namespace zarno::vantel
