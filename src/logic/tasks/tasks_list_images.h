#pragma once

#include "logic/tasks/tasks_list_labels.h"

namespace zarno::game::logic {

// Shows the objects to find.
class TasksListImages : public TasksListLabels {
 public:
  // A picture that lies in the list as it lies in the scene.
  struct Image {
    std::string presentation;
    float angle = 0;  // radians
    bool mirror_x = false;
    bool mirror_y = false;

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  TasksListImages() : TasksListLabels(by_image) {}

  const Image& image_at(int index) const { return images_[static_cast<std::size_t>(index)]; }

  void add_task(const std::string& presentation, const Place& place) override;
  const std::string& label_at(int index) const override { return image_at(index).presentation; }
  int size() const override { return static_cast<int>(images_.size()); }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::vector<Image> images_;
};

}  // namespace zarno::game::logic
