/*
 * Gives a level its tasks list of pictures, and stores the image type as a number that must be 0,
 * 1 or 2 when it is loaded.
 */
#include "logic/necessary/necessary_objects_images.h"

#include "logic/tasks/tasks_list_images.h"

namespace zarno::game::logic {

std::shared_ptr<TasksListLabels> NecessaryObjectsImages::create_tasks_list() const {
  return std::make_shared<TasksListImages>();
}

void NecessaryObjectsImages::save(io::OStream& out) const {
  save_with_kind(out, static_cast<std::int32_t>(type_));
}

void NecessaryObjectsImages::load(io::IStream& in) {
  type_ = static_cast<ImageType>(load_with_kind(in, 3));
}

}  // namespace zarno::game::logic
