#pragma once

#include <functional>
#include <string>
#include <vector>

#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/controls/static_text.h"

namespace zarno::game::gui {

// A page that fills with pictures: each is first seen large, while its text is being written, and then flies
// to its place. Without pictures it is over at once.
class ComicsScreen final : public BasicScreen {
 public:
  // The pictures are "image0", "image1", ... in the folder. Their places are the nodes "fragment0", ... below
  // the path in the skin, their texts its "@text0", ...
  ComicsScreen(ScreenSystem& screens, const std::string& images_folder, const std::string& fragments_path,
               std::function<void()> on_finished);

 private:
  struct Fragment {
    std::shared_ptr<const Plim::Image> picture;
    Plim::Rect place;
    std::u16string text;
  };
  enum class State { presenting, moving, complete };

  void on_activated() override;
  void on_play(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void on_next();
  // Behind the last one the page is complete.
  void present(std::size_t fragment);
  void finish();
  // Where the presented one is now.
  Plim::Rect moving_place() const;

  std::function<void()> on_finished_;
  vantel::ImageTextPushButton next_button_;
  vantel::StaticText text_;
  std::vector<Fragment> fragments_;
  State state_ = State::complete;
  std::size_t current_ = 0;
  int alpha_ = 0;
  float progress_ = 0;  // of the flight, 0 to 1
};

}  // namespace zarno::game::gui
