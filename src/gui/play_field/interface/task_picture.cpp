/*
 * Turns the picture of a task into what the list shows: copied, mirrored, turned, then scaled into
 * the room. For an outline the scaled picture serves twice, as the source of the contour and as
 * the thing shown once it is found.
 */
#include "gui/play_field/interface/task_picture.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::gui {
namespace {

using Picture = std::shared_ptr<Plim::MemoryImage>;

// The canvas is the box around the turned picture, plus one pixel against the cut to whole
// numbers: 100 by 50 at a quarter turn gives 51 by 101.
Picture turned(const Plim::MemoryImage& picture, float angle) {
  const auto width = static_cast<float>(picture.PixelWidth()),
             height = static_cast<float>(picture.PixelHeight());
  const float cosine = std::cos(angle), sine = std::sin(angle);
  auto canvas = std::make_shared<Plim::MemoryImage>(
      static_cast<int>(std::abs(width * cosine) + std::abs(height * sine)) + 1,
      static_cast<int>(std::abs(width * sine) + std::abs(height * cosine)) + 1);
  canvas->CopyRotated(picture, (static_cast<float>(canvas->PixelWidth()) - width) / 2,
                      (static_cast<float>(canvas->PixelHeight()) - height) / 2, picture.Bounds(),
                      canvas->Bounds(), Plim::white, Plim::DrawMode::normal, angle, width / 2, height / 2);
  return canvas;
}

// As high as the room, unless that makes it too wide.
Picture fitted(const Plim::MemoryImage& picture, math::Dimensions2<int> room) {
  // The product is taken in 64 bits against overflow, and a very thin picture keeps at least one
  // pixel.
  const auto scaled = [](int side, int to, int from) {
    return std::max(1, static_cast<int>(static_cast<std::int64_t>(side) * to / from));
  };
  // 200 by 100 in a room of 80 by 60 first becomes 120 by 60, which is too wide, and ends as 80 by
  // 40.
  int width = scaled(picture.PixelWidth(), room.height, picture.PixelHeight());
  int height = room.height;
  if (width > room.width) {
    height = scaled(height, room.width, width);
    width = room.width;
  }
  auto canvas = std::make_shared<Plim::MemoryImage>(width, height);
  canvas->CopyStretched(picture, canvas->Bounds(), picture.Bounds(), canvas->Bounds());
  return canvas;
}

}  // namespace

TaskPicture make_task_picture(logic::ObjsDataReader& objs_data, const logic::TasksListImages::Image& task,
                              logic::ImageType type, math::Dimensions2<int> room,
                              const logic::ContourStyle& contour) {
  const bool outlined = type == logic::ImageType::contour;
  const Picture source = outlined ? objs_data.load_image(task.presentation)
                                  : objs_data.image_representation(task.presentation, type);
  // Stopping at an empty picture also keeps fitted from dividing by a height of zero.
  if (!source || source->Bounds().IsEmpty()) return {};
  // Mirror works in place, so it gets a copy and the loaded source stays as it was.
  auto picture = std::make_shared<Plim::MemoryImage>(*source);
  picture->Mirror(task.mirror_x, task.mirror_y);
  if (task.angle != 0) picture = turned(*picture, task.angle);
  if (!outlined) return {fitted(*picture, room), nullptr, {}};

  const int margin = contour.width;
  // The contour needs its width on both sides: 100 by 60 with a width of 3 leaves 94 by 54.
  picture = fitted(*picture, {std::max(room.width - 2 * margin, 1), std::max(room.height - 2 * margin, 1)});
  return {logic::create_weighted_contour(*picture, contour), picture, {margin, margin}};
}

}  // namespace zarno::game::gui
