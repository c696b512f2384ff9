#pragma once

#include "core/campaign/campaign_base.h"
#include "vantel/controls/basic_button.h"

namespace zarno::game::gui {

// A level on the campaign's map. It lights up slowly and can be pressed from the first moment.
class LevelButton final : public vantel::BasicButton {
 public:
  LevelButton(vantel::Control& parent, const core::LevelDescriptor& level);

  void update(float dt);
  // The map paints its buttons itself: something of it may lie before them.
  void paint(const Plim::Graphics& graphics) const;

 private:
  void on_selected() override;
  void on_activated() override;
  bool lit() const { return alpha_ >= 255; }

  std::shared_ptr<const Plim::Image> normal_;
  std::shared_ptr<const Plim::Image> active_;
  float alpha_ = 0;
};

}  // namespace zarno::game::gui
