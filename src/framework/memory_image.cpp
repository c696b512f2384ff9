/*
 * Holds pictures as one 32-bit word a pixel, row after row without gaps, and draws rectangles,
 * other pictures and triangles into them. A copy of a rectangle cuts the part to the source and
 * the clip to this picture, moves or scales the goal by what was cut off, lets the blit functions
 * work on the rows and then reports the change through MarkPixelsDirty. Triangles go through
 * DrawPolygon to the rasteriser instead. All constructors pass through the default one, which
 * enters the picture in a shared set under a mutex; the destructor takes it out again.
 */
#include "framework/memory_image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <set>

#include "framework/blit/mirror.h"
#include "framework/blit/rows.h"
#include "framework/blit/stretch.h"
#include "framework/blit/turn.h"
#include "framework/matrix3x3.h"
#include "framework/raster/rasterize_polygon.h"

namespace Plim {

namespace {

// Never destroyed, since pictures may live until the program's very end.
struct LivePictures {
  // Recursive, because VisitAll holds it while the visitor runs, and a visitor that creates or
  // destroys a picture locks it again on the same thread.
  std::recursive_mutex mutex;
  // Not owned; each picture enters and removes itself.
  std::set<const MemoryImage*> pictures;

  static LivePictures& All() {
    static auto* const all = new LivePictures;
    return *all;
  }
};

// Where positions can still be counted in pixels and their fractions.
bool IsReachable(float position) {
  // NaN fails the comparison too, so it counts as out of reach. Near the limit neighbouring floats
  // are 1/16 apart, and rounded positions still fit an int.
  return std::abs(position) < 1e6f;
}

}  // namespace

// Once this has run the object counts as constructed, so if a delegating constructor throws
// afterwards, the destructor still runs and removes the entry.
MemoryImage::MemoryImage() {
  LivePictures& live = LivePictures::All();
  const std::lock_guard lock(live.mutex);
  live.pictures.insert(this);
}

MemoryImage::~MemoryImage() {
  LivePictures& live = LivePictures::All();
  // Waits while another thread is inside VisitAll; pixels_ is destroyed only after this body, so a
  // visitor there can still read it.
  const std::lock_guard lock(live.mutex);
  live.pictures.erase(this);
}

void MemoryImage::VisitAll(const std::function<void(std::vector<const MemoryImage*>)>& visit) {
  LivePictures& live = LivePictures::All();
  const std::lock_guard lock(live.mutex);
  // The visitor gets a copy of the list, so changes it makes to the set don't disturb its loop.
  visit({live.pictures.begin(), live.pictures.end()});
}

MemoryImage::MemoryImage(int width, int height) : MemoryImage() {
  CreateBlank(width, height);
}

MemoryImage::MemoryImage(std::vector<std::uint32_t> pixels, int width, int height) : MemoryImage() {
  pixels_ = std::move(pixels);
  // Missing pixels become 0 and surplus ones are dropped: three words for a 2 by 2 picture get a
  // fourth that is 0.
  pixels_.resize(static_cast<std::size_t>(width) * height);
  SetSize(width, height);
}

MemoryImage::MemoryImage(const Image& other) : MemoryImage() {
  Image::operator=(other);
  AssignBits(other.PixelBits(), other.PixelWidth(), other.PixelHeight());
}

// Without the cast this constructor would call itself.
MemoryImage::MemoryImage(const MemoryImage& other) : MemoryImage(static_cast<const Image&>(other)) {}

MemoryImage& MemoryImage::operator=(const MemoryImage& other) {
  // A vector can't be assigned from a range of its own elements, so assigning a picture to itself
  // has to stop here.
  if (this == &other) return *this;
  Image::operator=(other);
  AssignBits(other.PixelBits(), other.PixelWidth(), other.PixelHeight());
  return *this;
}

void MemoryImage::CreateBlank(int width, int height) {
  // A negative size counts as 0; turned into std::size_t it would become huge.
  width = std::max(width, 0);
  height = std::max(height, 0);
  pixels_.assign(static_cast<std::size_t>(width) * height, 0);
  SetSize(width, height);
  PixelsChanged();
}

// The caller gives width times height words without gaps between rows. They must not lie in this
// picture's own pixels, since the vector may overwrite or free them while copying.
void MemoryImage::AssignBits(const std::uint32_t* pixels, int width, int height) {
  pixels_.assign(pixels, pixels + static_cast<std::size_t>(width) * height);
  SetSize(width, height);
  PixelsChanged();
}

// The pointer holds until the picture is given new pixels by CreateBlank, AssignBits or an
// assignment.
std::uint32_t* MemoryImage::PixelBits() {
  return pixels_.data();
}

const std::uint32_t* MemoryImage::PixelBits() const {
  return pixels_.data();
}

void MemoryImage::MarkPixelsDirty() {
  PixelsChanged();
}

void MemoryImage::Mirror(bool horizontally, bool vertically) {
  blit::Mirror(PixelBits(), PixelWidth(), PixelHeight(), horizontally, vertically);
  MarkPixelsDirty();
}

void MemoryImage::EraseArea(const Rect& area) {
  const Rect box = IntersectRect(area, Bounds());
  if (box.IsEmpty()) return;
  const blit::Target target{PixelBits(), PixelWidth()};
  for (int y = box.y; y < box.y + box.height; ++y) std::fill_n(target.At(box.x, y), box.width, 0);
  MarkPixelsDirty();
}

void MemoryImage::FillArea(const Rect& area, const Color& color, DrawMode mode) {
  const Rect box = IntersectRect(area, Bounds());
  const blit::RowPen draw(mode, blit::Weighing::straight, white);
  if (box.IsEmpty() || !draw || color.alpha == 0) return;
  // One row of the colour serves for every line. The colour is in the row already, so the pen
  // itself gets white.
  const std::vector<std::uint32_t> row(box.width, color.PackArgb());
  const blit::Target target{PixelBits(), PixelWidth()};
  for (int y = box.y; y < box.y + box.height; ++y) draw(target.At(box.x, y), row.data(), box.width);
  MarkPixelsDirty();
}

void MemoryImage::CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                          const Color& color, DrawMode mode) {
  if (!IsReachable(x) || !IsReachable(y)) return;
  const Rect taken = IntersectRect(part, source.Bounds());
  const Rect bounds = IntersectRect(clip, Bounds());
  if (taken.IsEmpty() || bounds.IsEmpty()) return;
  // What was cut off at the left or top moves the goal: a part starting at -3 and cut to start at
  // 0 moves x from 10 to 13.
  x += static_cast<float>(taken.x - part.x);
  y += static_cast<float>(taken.y - part.y);
  const blit::Source pixels{source.PixelBits(), source.PixelWidth()};
  const blit::Target target{PixelBits(), PixelWidth()};
  const int whole_x = static_cast<int>(std::lround(x));
  const int whole_y = static_cast<int>(std::lround(y));
  // A difference that no colour shows.
  constexpr float nothing = 1.0f / 512;
  // Mixing in 1/512 of a neighbour changes a channel by at most 255 / 512, less than half a step.
  // So 10.001 is copied row by row as 10, while 10.25 needs the smooth way.
  if (std::abs(x - static_cast<float>(whole_x)) < nothing &&
      std::abs(y - static_cast<float>(whole_y)) < nothing) {
    const Rect box = IntersectRect({whole_x, whole_y, taken.width, taken.height}, bounds);
    const blit::RowPen draw(mode, blit::Weighing::straight, color);
    if (box.IsEmpty() || !draw) return;
    for (int row = box.y; row < box.y + box.height; ++row) {
      // Columns lost at the target's edge are skipped in the source as well: with whole_x -5 and
      // box.x 0, reading starts 5 pixels into the taken part.
      draw(target.At(box.x, row), pixels.At(taken.x + box.x - whole_x, taken.y + row - whole_y), box.width);
    }
  } else {
    const blit::Area area{x, y, static_cast<double>(taken.width), static_cast<double>(taken.height)};
    blit::StretchSmooth(target, bounds, pixels, taken, area, mode, color);
  }
  MarkPixelsDirty();
}

void MemoryImage::CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                                const Color& color, DrawMode mode, bool quick) {
  const Rect taken = IntersectRect(part, source.Bounds());
  const Rect bounds = IntersectRect(clip, Bounds());
  if (taken.IsEmpty() || bounds.IsEmpty() || target.IsEmpty()) return;
  // Reckoned from the uncut part, so that cutting doesn't change the scale. A part from -2, 10
  // wide, drawn 20 wide at 100 has scale 2; cut to 8 columns from 0, it covers 16 from 104.
  const double scale_x = static_cast<double>(target.width) / part.width;
  const double scale_y = static_cast<double>(target.height) / part.height;
  const blit::Area area{target.x + (taken.x - part.x) * scale_x, target.y + (taken.y - part.y) * scale_y,
                        taken.width * scale_x, taken.height * scale_y};
  const auto stretch = quick ? blit::StretchQuick : blit::StretchSmooth;
  stretch({PixelBits(), PixelWidth()}, bounds, {source.PixelBits(), source.PixelWidth()}, taken, area, mode,
          color);
  MarkPixelsDirty();
}

void MemoryImage::CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                              const Color& color, DrawMode mode, double angle, float center_x, float center_y,
                              float scale) {
  const Rect taken = IntersectRect(part, source.Bounds());
  const Rect bounds = IntersectRect(clip, Bounds());
  constexpr float smallest = 0.001f;
  constexpr float largest = 1000;
  if (taken.IsEmpty() || bounds.IsEmpty() || !std::isfinite(angle)) return;
  // Written as a negation so that NaN is refused as well.
  if (!(scale >= smallest && scale <= largest)) return;
  for (const float position : {x, y, center_x, center_y}) {
    if (!IsReachable(position)) return;
  }
  // The first pair is the centre's place in this picture, the second its place in the cut part. If
  // two columns were cut off at the left, a center_x of 5 becomes 3 in the second pair, while the
  // first stays.
  const blit::Turn turn{x + center_x,
                        y + center_y,
                        center_x - static_cast<float>(taken.x - part.x),
                        center_y - static_cast<float>(taken.y - part.y),
                        angle,
                        scale};
  blit::DrawTurned({PixelBits(), PixelWidth()}, bounds, {source.PixelBits(), source.PixelWidth()}, taken,
                   turn, mode, color);
  MarkPixelsDirty();
}

void MemoryImage::CopyTransformed(const Image& source, float x, float y, const Matrix3x3& matrix,
                                  const Rect& part, const Rect& clip, const Color& color, bool bilinear) {
  // The texture places below are divided by the source's size, which must not be 0.
  if (source.Bounds().IsEmpty()) return;
  std::array<PolygonVertex, 4> corners;
  for (int i = 0; i < 4; ++i) {
    // The bits of i give the corners in strip order: top left, top right, bottom left, bottom
    // right.
    const int right = i & 1;
    const int bottom = i >> 1;
    const Point at =
        matrix.MapVector({static_cast<float>(part.width) * (static_cast<float>(right) - 0.5f),
                          static_cast<float>(part.height) * (static_cast<float>(bottom) - 0.5f)});
    // The rasteriser looks at the pixels' corners instead of their middles.
    corners[i].x = at.x + x - 0.5f;
    corners[i].y = at.y + y - 0.5f;
    // Texture places are fractions of the whole source: a part from 16, 16 wide, in a source 64
    // wide runs from 0.25 to 0.5. The part isn't cut to the source here.
    corners[i].u = static_cast<float>(part.x + right * part.width) / static_cast<float>(source.PixelWidth());
    corners[i].v =
        static_cast<float>(part.y + bottom * part.height) / static_cast<float>(source.PixelHeight());
  }
  DrawPolygon(&source, corners, clip, {color, bilinear, false});
}

void MemoryImage::CopyTriangles(const Image* source, std::span<const PolygonVertex> vertices, float dx,
                                float dy, const Rect& clip, const Color& color, bool bilinear) {
  // One or two vertices left over at the end are ignored.
  for (; vertices.size() >= 3; vertices = vertices.subspan(3)) {
    std::array<PolygonVertex, 3> triangle;
    bool vertex_colors = false;
    for (int i = 0; i < 3; ++i) {
      triangle[i] = vertices[i];
      triangle[i].x += dx;
      triangle[i].y += dy;
      // Decided for each triangle: one colour other than 0 makes all three count, even those that
      // are 0. With three zeros and no source nothing is drawn.
      vertex_colors |= triangle[i].color != 0;
    }
    DrawPolygon(source, triangle, clip, {color, bilinear, vertex_colors});
  }
}

void MemoryImage::DrawPolygon(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                              const PolygonStyle& style) {
  const PixelTexture texture = source ? source->Texture() : PixelTexture{};
  // The pitch is in bytes, 4 a pixel, so an override of TriangleFormat has to name a 32-bit
  // format.
  RasterizePolygon(vertices, source ? &texture : nullptr, {style.color, style.bilinear, style.vertex_colors},
                   clip, {PixelBits(), PixelWidth(), PixelHeight(), PixelWidth() * 4, TriangleFormat()});
  MarkPixelsDirty();
}

PixelFormat MemoryImage::TriangleFormat() const {
  return PixelFormat::argb8888;
}

}  // namespace Plim
