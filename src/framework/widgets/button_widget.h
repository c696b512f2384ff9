#pragma once

#include <memory>
#include <string>

#include "framework/widgets/button_listener.h"
#include "framework/widgets/widget.h"

namespace Plim {

// A button to push, with a label. It looks like its faces, or like a plain grey button when it has none. The
// listener must live longer than the button is in the window.
class ButtonWidget : public Widget {
 public:
  // A picture, or a part of one.
  struct Face {
    std::shared_ptr<const Image> image;
    Rect part = {};  // empty: the whole

    explicit operator bool() const { return image != nullptr; }
    Rect Area() const { return part.IsEmpty() ? image->Bounds() : part; }
  };
  // A face that is missing is taken from the normal one.
  struct Faces {
    Face normal = {}, hovered = {}, pressed = {}, disabled = {};
  };
  enum ColorIndex { label, hovered_label, dark_edge, light_edge, shadow_edge, face };

  ButtonWidget(int id, ButtonListener& listener);

  int Id() const { return id_; }
  void SetLabel(std::u16string text, Justify justify = Justify::center);
  void UseLabelFont(FontPtr font);
  void SetFaces(Faces faces);
  // How much of the hovered face comes and goes in an update, 0 to 1; 0 switches at once.
  void SetFade(double in, double out);
  // Looks pressed when it isn't.
  void SetInverted(bool inverted);
  // Without faces only the label is drawn.
  void SetFrame(bool frame);

  // How far the label moves while the button is pressed, and the face, too, unless it has one for that.
  platform::Point press_offset{1, 1};
  // Where the label stands, from its usual place.
  platform::Point label_offset{0, 0};

 protected:
  void Paint(Graphics& graphics) override;
  void Tick() override;
  void OnMouseEnter() override;
  void OnMouseLeave() override;
  void OnMouseMove(int x, int y) override;
  void OnMousePress(int x, int y, MouseButton button, int clicks) override;
  void OnMouseRelease(int x, int y, MouseButton button) override;

  // Held, with the pointer on it.
  bool IsPressedLook() const { return IsDown() && IsOver() && !IsDisabled(); }
  // What is seen without faces.
  virtual void PaintFrame(const Graphics& graphics, bool pressed) const;

  virtual void PaintFace(const Graphics& graphics, const Face& face) const;

 private:
  void PaintFaces(const Graphics& graphics, bool pressed) const;
  void PaintLabel(Graphics& graphics, bool pressed);

  int id_;
  ButtonListener& listener_;
  std::u16string label_;
  Justify justify_ = Justify::center;
  FontPtr font_;
  Faces faces_;
  double fade_in_ = 0;
  double fade_out_ = 0;
  double hover_alpha_ = 0;
  bool inverted_ = false;
  bool frame_ = true;
};

}  // namespace Plim
