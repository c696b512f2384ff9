/*
 * Centres the planes, scrolls them together and saves them. The first plane's move is limited by
 * its own edges; the others get a share of it, by how much wider than the screen they are. Planes
 * that start centred thus reach their edges together.
 */
#include "logic/objs/plane.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "logic/config.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

// A plane wider than the screen starts with a negative offset: 1200 on a screen of 800 gives -200.
Plane::Plane(math::Dimensions2<float> size)
    : offset_{(static_cast<float>(config::screen_lx.value()) - size.width) / 2,
              (static_cast<float>(config::screen_ly.value()) - size.height) / 2},
      size_(size) {}

void Plane::save(io::OStream& out) const {
  out.write_u8(0) << offset_ << size_;
}

void Plane::load(io::IStream& in) {
  in.read_u8();
  read_numbers(in, offset_, size_.width, size_.height);
}

Planes::Planes(const std::vector<math::Dimensions2<float>>& sizes) {
  for (const auto& size : sizes) planes_.push_back(std::make_shared<Plane>(size));
}

const Plane* Planes::at(int index) const {
  return index >= 0 && index < size() ? planes_[index].get() : nullptr;
}

void Planes::scroll(float dx) {
  if (planes_.empty()) return;
  const auto screen_width = static_cast<float>(config::screen_lx.value());
  const Plane& first = *planes_.front();
  const float width = first.size().width;
  const float old_offset = first.offset().x;
  // The view stops at the edges of the first plane.
  float offset = std::min(old_offset - dx, 0.0f);
  // With those numbers, a `dx` of 300 asks for -500, but the right edge allows -400, so the move
  // is -200.
  if (offset + width < screen_width) offset = screen_width - width;
  const float move = offset - old_offset;
  for (const auto& plane : planes_) {
    if (plane == planes_.front()) {
      plane->move(move);
    } else if (width != screen_width) {
      // A second plane 1000 wide then moves by -200 * 200 / 400 = -100. The check above avoids a
      // division by zero.
      plane->move(move * (plane->size().width - screen_width) / (width - screen_width));
    }
  }
}

void Planes::save(io::OStream& out) const {
  out.write_u8(0) << planes_;
}

void Planes::load(io::IStream& in) {
  in.read_u8();
  in >> planes_;
  // `scroll()` uses the pointers unchecked.
  if (std::ranges::count(planes_, nullptr) != 0) refuse(in, "A plane is missing.");
}

}  // namespace zarno::game::logic
