#pragma once

#include <memory>
#include <string>

#include "gui/play_field/image_cache.h"
#include "gui/trophies/trophy_slots.h"
#include "vantel/controls/image_push_button.h"

namespace zarno::game::gui {

// Slides in from the left edge of the trophy room and shows what is for sale, with the prices. Its button
// sticks to it and sends it away or back.
class SalePanel {
 public:
  // Both must live longer.
  SalePanel(const core::CampaignPlayer& player, vantel::ImagePushButton& toggle_button);

  const TrophySlots& slots() const { return slots_; }
  // Null when nothing is offered at that point of the screen.
  const Trophy* item_at(math::Point2<int> cursor) const;

  void toggle();
  void update(float dt);
  void draw(const Plim::Graphics& graphics);

 private:
  enum class State { appearing, shown, disappearing, hidden };

  void settle(State state);
  void draw_item(const Plim::Graphics& graphics, const TrophySlots::Slot& slot, const Trophy& trophy);

  TrophySlots slots_;
  vantel::ImagePushButton& toggle_button_;
  math::Point2<int> button_offset_;  // on the panel
  ImageCache images_;
  math::Vector2<int> price_middle_;  // its base line, in a slot
  Plim::Color price_color_;
  Plim::FontPtr price_font_;
  int hidden_x_;

  State state_ = State::shown;
  float x_ = 0;
  logic::AcceleratedMotion motion_;
};

}  // namespace zarno::game::gui
