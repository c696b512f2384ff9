#pragma once

#include <memory>
#include <vector>

#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// Who made the game: pictures with a few words each, one fading into the next, round and round.
class CreditsScreen final : public BasicScreen {
 public:
  explicit CreditsScreen(ScreenSystem& screens);

 private:
  struct Slide {
    std::shared_ptr<const Plim::Image> picture;
    std::shared_ptr<const Plim::Image> words;
  };

  void on_back() override { close(); }
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void load_slides();
  void draw_slide(const Plim::Graphics& graphics, const Slide& slide, float alpha) const;

  vantel::ImageTextPushButton ok_button_;
  std::shared_ptr<const Plim::Image> background_;
  std::vector<Slide> slides_;
  float fade_time_ = 0;   // seconds
  float slide_time_ = 0;  // from one slide to the next
  std::size_t coming_ = 0;
  const Slide* going_ = nullptr;
  float alpha_ = 0;  // of the one that comes, 0 to 255
  float time_ = 0;   // since it began
};

}  // namespace zarno::game::gui
