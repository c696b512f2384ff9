#pragma once

#include "logic/necessary/necessary_objects_singles.h"

namespace zarno::game::logic {

using ImageType = PresentationData::Representation;

// For levels that show pictures of what to find.
class NecessaryObjectsImages : public NecessaryObjectsSingles {
 public:
  explicit NecessaryObjectsImages(ImageType type = {}) : NecessaryObjectsSingles(by_image), type_(type) {}

  // How the tasks list draws them.
  ImageType image_type() const { return type_; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::shared_ptr<TasksListLabels> create_tasks_list() const override;

  ImageType type_;
};

}  // namespace zarno::game::logic
