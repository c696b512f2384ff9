/*
 * Small value types that keep positions and offsets apart: two points subtract to a vector, a
 * vector moves a point, and adding two points doesn't compile. `StoredAsItLies` lets the object
 * streams copy them as raw memory, so reordering, adding or resizing fields changes the file
 * format.
 */
#pragma once

// Positions, offsets, sizes and rectangles of a scene. In saved files they are their fields, one after the
// other.

namespace zarno::math {

template <class T>
struct Vector2 {
  using StoredAsItLies = void;
  T x{}, y{};
  friend bool operator==(const Vector2&, const Vector2&) = default;
};

template <class T>
struct Point2 {
  using StoredAsItLies = void;
  T x{}, y{};
  friend bool operator==(const Point2&, const Point2&) = default;
};

template <class T>
struct Dimensions2 {
  using StoredAsItLies = void;
  T width{}, height{};
  friend bool operator==(const Dimensions2&, const Dimensions2&) = default;
};

// The right and the bottom edge lie outside.
template <class T>
struct Rect2 {
  using StoredAsItLies = void;
  T left{}, top{}, right{}, bottom{};
  // Negative when the edges are swapped; nothing here puts them in order.
  Dimensions2<T> dimensions() const { return {right - left, bottom - top}; }
  // The sums must fit in T. Whole numbers lose the half: 0 and 5 give 2.
  Point2<T> center() const { return {(left + right) / 2, (top + bottom) / 2}; }
  // Of two rectangles that share an edge, 0 to 10 and 10 to 20, the second alone has x = 10.
  bool contains(Point2<T> point) const {
    return left <= point.x && point.x < right && top <= point.y && point.y < bottom;
  }
  // False when they only touch.
  bool overlaps(const Rect2& other) const {
    return right > other.left && other.right > left && bottom > other.top && other.bottom > top;
  }
  friend bool operator==(const Rect2&, const Rect2&) = default;
};

template <class T>
Vector2<T> operator-(Point2<T> a, Point2<T> b) {
  return {a.x - b.x, a.y - b.y};
}
template <class T>
Point2<T> operator+(Point2<T> point, Vector2<T> offset) {
  return {point.x + offset.x, point.y + offset.y};
}
template <class T>
Point2<T> operator-(Point2<T> point, Vector2<T> offset) {
  return {point.x - offset.x, point.y - offset.y};
}
template <class T>
Vector2<T> operator+(Vector2<T> a, Vector2<T> b) {
  return {a.x + b.x, a.y + b.y};
}
template <class T>
Vector2<T> operator-(Vector2<T> a, Vector2<T> b) {
  return {a.x - b.x, a.y - b.y};
}
template <class T>
Vector2<T> operator*(Vector2<T> vector, T factor) {
  return {vector.x * factor, vector.y * factor};
}

}  // namespace zarno::math
