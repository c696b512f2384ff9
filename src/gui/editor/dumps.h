#pragma once

#include <functional>
#include <memory>

#include "core/campaign/campaign_base.h"
#include "framework/memory_image.h"
#include "logic/level_files/level_marking.h"
#include "logic/tasks/tasks_list_images.h"

namespace zarno::game::gui {

using Picture = std::shared_ptr<const Plim::Image>;

// For a level's designer: "!contours/<picture>.png" has the picture of every object that is marked for it,
// beside the one by which the tasks list asks for it.
void dump_object_contours(const logic::LevelMarking& marking, const logic::ObjsDataReader& objs_data,
                          const std::function<Picture(const logic::TasksListImages::Image&)>& task_picture);

// A page, "items.html", of all things that have a title, with their pictures in "images/". The objects that
// single levels bring are read first.
void dump_items_catalogue(logic::ObjsDataReader& objs_data, const core::CampaignBase& campaign);

}  // namespace zarno::game::gui
