/*
 * Keeps a list of pictures to find, each with the angle and mirroring of its place in state 0. The
 * matching is left to TasksListLabels, which gets the presentation as the label.
 */
#include "logic/tasks/tasks_list_images.h"

#include "lib/io/ostream.h"
#include "logic/places/checked_reading.h"
#include "logic/places/place.h"

namespace zarno::game::logic {

void TasksListImages::add_task(const std::string& presentation, const Place& place) {
  const PlaceQuad& quad = position_in_state(place.positions, 0).image;
  images_.push_back({presentation, quad.angle, quad.mirror_x, quad.mirror_y});
}

void TasksListImages::Image::save(io::OStream& out) const {
  out.write_u8(0) << presentation << angle << mirror_x << mirror_y;
}

// Reads the fields in the order in which save writes them.
void TasksListImages::Image::load(io::IStream& in) {
  in.read_u8();
  in >> presentation;
  read_number(in, angle);
  in >> mirror_x >> mirror_y;
}

void TasksListImages::save(io::OStream& out) const {
  out.write_u8(0);
  TasksList::save(out);
  out << images_;
}

void TasksListImages::load(io::IStream& in) {
  in.read_u8();
  TasksList::load(in);
  in >> images_;
}

}  // namespace zarno::game::logic
