#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "lib/math/geometry.h"
#include "logic/necessary/necessary_objects_images.h"
#include "logic/objs_data/contour.h"
#include "logic/tasks/tasks_list_images.h"

namespace zarno::game::logic {
class ObjsDataReader;
}

namespace zarno::game::gui {

// How a task that isn't put into words looks in the list. Where only an outline is given away, the thing
// itself shows inside it once it is found.
struct TaskPicture {
  std::shared_ptr<const Plim::MemoryImage> image;  // none when the picture is missing
  std::shared_ptr<const Plim::MemoryImage> found;
  math::Point2<int> found_position;  // in the image
};

// As large as the room allows, and lying as the thing lies in the scene.
TaskPicture make_task_picture(logic::ObjsDataReader& objs_data, const logic::TasksListImages::Image& task,
                              logic::ImageType type, math::Dimensions2<int> room,
                              const logic::ContourStyle& contour);

}  // namespace zarno::game::gui
