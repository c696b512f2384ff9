#pragma once

#include <optional>
#include <string_view>

#include "framework/color.h"
#include "framework/draw_mode.h"
#include "framework/font.h"
#include "framework/matrix3x3.h"
#include "framework/memory_image.h"
#include "framework/rect.h"

namespace Plim {

enum class Justify { left, center, right };

// A pen over a picture or the frame: where it draws, how far it may reach, in which colour, font and mode.
// A copy draws into the same picture with settings of its own, so whoever changes some for a while works on
// a copy instead of setting them back.
class Graphics {
 public:
  explicit Graphics(MemoryImage& destination);

  MemoryImage& Destination() const { return *destination_; }

  // Moves the origin of everything drawn from now on.
  void Offset(int dx, int dy);
  // The clip rectangle keeps only what lies in the area.
  void NarrowClip(const Rect& area);
  // On the destination, whatever the origin.
  const Rect& ClipRect() const { return clip_; }

  void UseColor(const Color& color) { color_ = color; }
  void UseFont(FontPtr font) { font_ = std::move(font); }
  void UseDrawMode(DrawMode mode) { mode_ = mode; }
  // Pictures are multiplied by the current colour, whose alpha fades them.
  void UseImageTint(bool on) { image_tint_ = on; }
  // Pictures whose size changes take the nearest pixel.
  void UseQuickStretch(bool on) { quick_stretch_ = on; }
  // Pictures drawn through a matrix mix the four nearest pixels instead of taking one.
  void UseBilinear(bool on) { bilinear_ = on; }
  // Coded and wrapped texts may change the colour, see coded_text.h; on at first.
  void UseColorCodes(bool on) { color_codes_ = on; }

  const Color& CurrentColor() const { return color_; }
  const FontPtr& CurrentFont() const { return font_; }
  DrawMode CurrentDrawMode() const { return mode_; }
  bool ImageTint() const { return image_tint_; }
  bool QuickStretch() const { return quick_stretch_; }
  bool ColorCodes() const { return color_codes_; }

  void FillBox(const Rect& box) const;
  // One pixel wide, covering width + 1 by height + 1 pixels.
  void OutlineBox(const Rect& box) const;
  // With both ends.
  void Line(int x0, int y0, int x1, int y1) const;

  void PasteImage(const Image& image, int x, int y) const;
  void PasteImageAt(const Image& image, float x, float y) const;
  void PasteImagePart(const Image& image, int x, int y, const Rect& part) const;
  void PasteImagePartAt(const Image& image, float x, float y, const Rect& part) const;
  void PasteImageStretched(const Image& image, const Rect& target) const;
  void PasteImagePartStretched(const Image& image, const Rect& target, const Rect& part) const;
  // Scaled, and turned by radians counter-clockwise, about a centre given from the part's top left corner.
  void PasteImageRotated(const Image& image, float x, float y, double angle, float center_x, float center_y,
                         const std::optional<Rect>& part = {}, float scale = 1) const;
  // The part, centred on the origin, goes through the matrix and is then moved by (x, y). Always in the
  // normal draw mode.
  void PasteImageTransformed(const Image& image, float x, float y, const Matrix3x3& matrix,
                             const Rect& part) const;
  // As a frame that fits any size: cut in thirds both ways, corners once, edges and centre repeated.
  void PasteBoxImage(const Image& image, const Rect& target, const std::optional<Rect>& part = {}) const;

  // `digits` has those from 0 to 9 side by side; `spacing` lies between two of them.
  void PasteNumber(unsigned number, int x, int y, const Image& digits, int spacing) const;

  // `y` is the base line. Without a font nothing is written.
  void WriteText(std::u16string_view text, int x, int y) const;
  // One line with colour codes, placed between x and x + width. Returns the width it takes.
  int WriteCodedText(std::u16string_view text, int x, int y, int width = 0,
                     Justify justify = Justify::left) const;
  int CodedTextWidth(std::u16string_view text) const;
  // Several lines, broken to the box's width; its height plays no part. Returns the height used. The line
  // spacing is that of the font when negative.
  int WrapText(const Rect& box, std::u16string_view text, int line_spacing = -1,
               Justify justify = Justify::left) const;
  int WrappedTextHeight(int width, std::u16string_view text, int line_spacing = -1) const;

 private:
  Rect OnDestination(const Rect& area) const;
  Color ImageColor() const { return image_tint_ ? color_ : white; }
  int WriteLine(std::u16string_view text, int x, int y, int width, Justify justify, Color& color) const;
  int TextHeight(std::size_t lines, int line_spacing) const;

  MemoryImage* destination_;
  int x_ = 0;
  int y_ = 0;
  Rect clip_;
  Color color_;
  FontPtr font_;
  DrawMode mode_ = DrawMode::normal;
  bool image_tint_ = false;
  bool quick_stretch_ = false;
  bool bilinear_ = false;
  bool color_codes_ = true;
};

}  // namespace Plim
