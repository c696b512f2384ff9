/*
 * Draws boxes, lines, pictures and text on a MemoryImage with the pen's own colour, mode, font,
 * offset and clip. Callers give positions relative to the offset (x_, y_); it is added once, in
 * the method that hands the work to the destination or the font, so methods that build on others
 * pass their positions on without it. The clip is kept in the destination's coordinates. The pen
 * holds only a pointer to the destination, which must outlive it.
 */
#include "framework/graphics.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <string>

#include "framework/coded_text.h"

namespace Plim {

Graphics::Graphics(MemoryImage& destination) : destination_(&destination), clip_(destination.Bounds()) {}

void Graphics::Offset(int dx, int dy) {
  x_ += dx;
  y_ += dy;
}

// The area is moved by the offset of this moment, and a later Offset leaves the clip where it is.
// The clip can only shrink here.
void Graphics::NarrowClip(const Rect& area) {
  clip_ = IntersectRect(clip_, OnDestination(area));
}

Rect Graphics::OnDestination(const Rect& area) const {
  return {area.x + x_, area.y + y_, area.width, area.height};
}

void Graphics::FillBox(const Rect& box) const {
  destination_->FillArea(IntersectRect(OnDestination(box), clip_), color_, mode_);
}

// The right and lower edges lie just past the box: {0, 0, 10, 5} covers columns 0 to 10 and rows 0
// to 5. The sides leave the corners to the upper and lower edge, so no pixel is drawn twice, which
// would show with a translucent colour.
void Graphics::OutlineBox(const Rect& box) const {
  if (box.width < 0 || box.height < 0) return;
  FillBox({box.x, box.y, box.width + 1, 1});
  if (box.height == 0) return;
  FillBox({box.x, box.y + box.height, box.width + 1, 1});
  FillBox({box.x, box.y + 1, 1, box.height - 1});
  if (box.width > 0) FillBox({box.x + box.width, box.y + 1, 1, box.height - 1});
}

void Graphics::Line(int x0, int y0, int x1, int y1) const {
  // Drawn as the straight runs of pixels that it is made of.
  const bool steep = std::abs(y1 - y0) > std::abs(x1 - x0);
  // Swapped so that x is the longer way, and then so that it grows; the boxes below get their axes
  // swapped back.
  if (steep) {
    std::swap(x0, y0);
    std::swap(x1, y1);
  }
  if (x0 > x1) {
    std::swap(x0, x1);
    std::swap(y0, y1);
  }
  const double slope = x1 == x0 ? 0 : static_cast<double>(y1 - y0) / (x1 - x0);
  // From (0, 0) to (5, 2) the slope is 0.4, which gives the sides 0, 0, 1, 1, 2, 2 and so three
  // boxes of two pixels.
  const auto side = [&](int along) { return y0 + static_cast<int>(std::lround(slope * (along - x0))); };
  for (int begin = x0; begin <= x1;) {
    const int across = side(begin);
    int end = begin + 1;
    while (end <= x1 && side(end) == across) ++end;
    FillBox(steep ? Rect{across, begin, 1, end - begin} : Rect{begin, across, end - begin, 1});
    begin = end;
  }
}

void Graphics::PasteImage(const Image& image, int x, int y) const {
  PasteImagePart(image, x, y, image.Bounds());
}

void Graphics::PasteImageAt(const Image& image, float x, float y) const {
  PasteImagePartAt(image, x, y, image.Bounds());
}

void Graphics::PasteImagePart(const Image& image, int x, int y, const Rect& part) const {
  PasteImagePartAt(image, static_cast<float>(x), static_cast<float>(y), part);
}

void Graphics::PasteImagePartAt(const Image& image, float x, float y, const Rect& part) const {
  destination_->CopyAtF(image, x + static_cast<float>(x_), y + static_cast<float>(y_), part, clip_,
                        ImageColor(), mode_);
}

void Graphics::PasteImageStretched(const Image& image, const Rect& target) const {
  PasteImagePartStretched(image, target, image.Bounds());
}

void Graphics::PasteImagePartStretched(const Image& image, const Rect& target, const Rect& part) const {
  destination_->CopyStretched(image, OnDestination(target), part, clip_, ImageColor(), mode_, quick_stretch_);
}

void Graphics::PasteImageRotated(const Image& image, float x, float y, double angle, float center_x,
                                 float center_y, const std::optional<Rect>& part, float scale) const {
  const Rect taken = part.value_or(image.Bounds());
  // PasteImageTransformed passes no draw mode on, so only normal drawing can go this way.
  if (quick_stretch_ && scale != 1 && mode_ == DrawMode::normal) {
    const float along = scale * static_cast<float>(std::cos(angle));
    const float across = scale * static_cast<float>(std::sin(angle));
    // The way from the turning point to the middle of the part; the matrix's last column turns and
    // scales it. A part of 40 x 20 turned about (0, 0) with angle 0 and scale 2 gives (20, 10)
    // here and a shift of (40, 20) there.
    const float middle_x = static_cast<float>(taken.width) / 2 - center_x;
    const float middle_y = static_cast<float>(taken.height) / 2 - center_y;
    return PasteImageTransformed(image, x + center_x, y + center_y,
                                 {{{along, across, along * middle_x + across * middle_y},
                                   {-across, along, along * middle_y - across * middle_x},
                                   {0, 0, 1}}},
                                 taken);
  }
  destination_->CopyRotated(image, x + static_cast<float>(x_), y + static_cast<float>(y_), taken, clip_,
                            ImageColor(), mode_, angle, center_x, center_y, scale);
}

void Graphics::PasteImageTransformed(const Image& image, float x, float y, const Matrix3x3& matrix,
                                     const Rect& part) const {
  destination_->CopyTransformed(image, x + static_cast<float>(x_), y + static_cast<float>(y_), matrix, part,
                                clip_, ImageColor(), bilinear_);
}

void Graphics::PasteBoxImage(const Image& image, const Rect& target, const std::optional<Rect>& part) const {
  struct Strip {
    int from, size;  // in the picture
    int to, room;    // on the target
  };
  // Three strips along one axis; what doesn't divide by 3 goes to the middle. A picture of 32 on a
  // room of 100 gives strips of 10, 12, 10 on rooms of 10, 80, 10: the middle is laid six times
  // whole and a last time 8 wide.
  const auto cut = [](int from, int size, int to, int room) {
    const int third = size / 3;
    return std::array{Strip{from, third, to, third},
                      Strip{from + third, size - 2 * third, to + third, room - 2 * third},
                      Strip{from + size - third, third, to + room - third, third}};
  };
  const Rect whole = part.value_or(image.Bounds());
  for (const Strip& row : cut(whole.y, whole.height, target.y, target.height)) {
    for (const Strip& column : cut(whole.x, whole.width, target.x, target.width)) {
      // A size of 0 would keep the loops below from moving on.
      if (row.size <= 0 || column.size <= 0) continue;
      for (int y = 0; y < row.room; y += row.size) {
        for (int x = 0; x < column.room; x += column.size) {
          const Rect tile{column.from, row.from, std::min(column.size, column.room - x),
                          std::min(row.size, row.room - y)};
          PasteImagePart(image, column.to + x, row.to + y, tile);
        }
      }
    }
  }
}

// The digits stand in ten equal columns from 0 to 9: in a picture 250 wide, the 3 begins at 75.
void Graphics::PasteNumber(unsigned number, int x, int y, const Image& digits, int spacing) const {
  const int width = digits.PixelWidth() / 10;
  for (const char digit : std::to_string(number)) {
    PasteImagePart(digits, x, y, {(digit - '0') * width, 0, width, digits.PixelHeight()});
    x += width + spacing;
  }
}

void Graphics::WriteText(std::u16string_view text, int x, int y) const {
  if (font_) font_->Draw(*destination_, text, x + x_, y + y_, clip_, color_, mode_);
}

int Graphics::WriteCodedText(std::u16string_view text, int x, int y, int width, Justify justify) const {
  Color color = color_;
  return WriteLine(text, x, y, width, justify, color);
}

int Graphics::WriteLine(std::u16string_view text, int x, int y, int width, Justify justify,
                        Color& color) const {
  const int text_width = CodedTextWidth(text);
  if (justify == Justify::center) x += (width - text_width) / 2;
  if (justify == Justify::right) x += width - text_width;
  Graphics pen = *this;
  while (font_ && !text.empty()) {
    const CodedRun run = color_codes_ ? FirstRun(text) : CodedRun{text, text.size(), {}, false};
    pen.color_ = color;
    pen.WriteText(run.text, x, y);
    x += font_->TextWidth(run.text);
    if (run.changes_color) {
      // A code that names no colour returns to the pen's. The pen's alpha holds for all of them,
      // so faded text stays faded.
      color = run.next_color.value_or(color_);
      color.alpha = color_.alpha;
    }
    text.remove_prefix(run.length);
  }
  return text_width;
}

int Graphics::CodedTextWidth(std::u16string_view text) const {
  if (!font_) return 0;
  return color_codes_ ? CodedWidth(*font_, text) : font_->TextWidth(text);
}

// The box's height isn't used; longer text runs on below it as far as the clip allows.
int Graphics::WrapText(const Rect& box, std::u16string_view text, int line_spacing, Justify justify) const {
  if (!font_) return 0;
  // Capital letters touch the top.
  int y = box.y + font_->AscentPixels() - font_->AscentPadding();
  const std::vector<std::u16string_view> lines = BreakLines(*font_, text, box.width, color_codes_);
  // Kept across the lines, so a colour set in one holds on in the next.
  Color color = color_;
  for (const std::u16string_view line : lines) {
    WriteLine(line, box.x, y, box.width, justify, color);
    y += line_spacing < 0 ? font_->LineAdvance() : line_spacing;
  }
  return TextHeight(lines.size(), line_spacing);
}

int Graphics::WrappedTextHeight(int width, std::u16string_view text, int line_spacing) const {
  return font_ ? TextHeight(BreakLines(*font_, text, width, color_codes_).size(), line_spacing) : 0;
}

// Needs a font, for which the callers check. A negative spacing stands for the font's own.
// Measured from the top of the capitals: a height of 20, a padding of 4 and an advance of 22 make
// 16 + 2 * 22 = 60 for three lines.
int Graphics::TextHeight(std::size_t lines, int line_spacing) const {
  if (lines == 0) return 0;
  const int advance = line_spacing < 0 ? font_->LineAdvance() : line_spacing;
  return font_->HeightPixels() - font_->AscentPadding() + static_cast<int>(lines - 1) * advance;
}

}  // namespace Plim
