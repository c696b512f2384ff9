/*
 * Tells whether a point lies on the visible part of an object's picture, without drawing anything.
 * SeenArea turns a picture in its place into a sorted list of squares, measured from the object's
 * point. SeenAreas keeps these by picture name and place, so objects that share both share one
 * area wherever they stand. SeenShape subtracts its origin from a screen point and asks that area.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "logic/headless_creator.h"

namespace zarno::game {

// What of a picture is seen when it lies in its place, in squares of a few pixels around the object's point.
class SeenArea {
 public:
  static constexpr int square = 4;

  SeenArea() = default;
  SeenArea(const Plim::MemoryImage& picture, int num_rows, const logic::PlaceQuad& quad) {
    const int width = picture.PixelWidth(), height = picture.PixelHeight() / num_rows;
    const std::uint32_t* const pixels = picture.PixelBits();
    // Looks at the first row of the picture only. Every second pixel is enough: unstretched, a
    // square of 4 pixels still gets up to four samples.
    for (int y = 0; y < height; y += 2) {
      for (int x = 0; x < width; x += 2) {
        // The top byte is the alpha; 49 is left out and 50 is kept.
        if (pixels[y * width + x] >> 24 < least_alpha) continue;
        const float across = quad.mirror_x ? width - x : x, down = quad.mirror_y ? height - y : y;
        squares_.push_back(at(quad.map_point({across / width, down / height}, width, height)));
      }
    }
    // Sorted first, because unique only drops equal neighbours, and contains needs the order for
    // its binary search.
    std::ranges::sort(squares_);
    const auto [end, last] = std::ranges::unique(squares_);
    squares_.erase(end, last);
  }

  bool contains(math::Point2<float> point) const { return std::ranges::binary_search(squares_, at(point)); }
  const std::vector<std::pair<int, int>>& squares() const { return squares_; }
  static math::Point2<float> middle(std::pair<int, int> place) {
    return {(place.first + 0.5f) * square, (place.second + 0.5f) * square};
  }

 private:
  static constexpr std::uint32_t least_alpha = 50;
  static std::pair<int, int> at(math::Point2<float> point) {
    // Rounded down, since points left of or above the object's point are negative: x = -1 belongs
    // to column -1, where a plain cast would give 0.
    return {static_cast<int>(std::floor(point.x / square)), static_cast<int>(std::floor(point.y / square))};
  }

  std::vector<std::pair<int, int>> squares_;  // column and row, in order
};

// Each picture in each place is looked at once.
class SeenAreas {
 public:
  explicit SeenAreas(logic::ObjsDataReader& objs_data) : objs_data_(objs_data) {}

  const SeenArea& of(const logic::MaterialObj& obj) {
    const std::string name = obj.presentation_curr_name();
    auto& known = areas_[name];
    const logic::PlaceQuad& quad = obj.position().image;
    const auto found = std::ranges::find(known, quad, &Known::quad);
    if (found != known.end()) return *found->area;
    // Stays empty without data or a picture, so that nothing of the object is hit, and is
    // remembered like any other.
    auto area = std::make_unique<SeenArea>();
    const auto data = obj.presentation_data();
    const auto picture = data ? objs_data_.load_image(name) : nullptr;
    if (picture) *area = SeenArea(*picture, data->num_rows, quad);
    return *known.emplace_back(quad, std::move(area)).area;
  }

 private:
  struct Known {
    logic::PlaceQuad quad;
    // Held by pointer, so that references given out by `of` stay valid when the vector grows.
    std::unique_ptr<SeenArea> area;
  };
  logic::ObjsDataReader& objs_data_;
  std::map<std::string, std::vector<Known>> areas_;
};

// An object is where its picture isn't transparent.
class SeenShape : public logic::BoxShape {
 public:
  SeenShape(const logic::MaterialObj& obj, SeenAreas& areas) : BoxShape(obj), obj_(obj), areas_(areas) {}

  bool contains(math::Point2<float> point) const override {
    const math::Point2<float> origin = this->origin();
    return areas_.of(obj_).contains({point.x - origin.x, point.y - origin.y});
  }
  // Where the object's point is on the screen.
  math::Point2<float> origin() const {
    const math::Rect2<float> box = bounding_rect();
    const auto& corners = obj_.position().image.corners;
    // Undoes the shift in bounding_rect: with a leftmost corner at -30 and the box beginning at
    // 170, the object's point is at 200.
    return {box.left - std::ranges::min(corners, {}, &math::Point2<float>::x).x,
            box.top - std::ranges::min(corners, {}, &math::Point2<float>::y).y};
  }

 private:
  const logic::MaterialObj& obj_;
  SeenAreas& areas_;
};

}  // namespace zarno::game
