#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "gui/gallery/album_picture.h"
#include "gui/screens/basic_screen.h"
#include "logic/places/accelerated_motion.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

// The album with the scenes of all levels that the player has finished. He leafs through it, and a click
// brings a picture near until it fills the screen.
class GalleryScreen final : public BasicScreen {
 public:
  explicit GalleryScreen(ScreenSystem& screens);

 private:
  enum class PictureState { by_box, by_screen, from_box_to_screen, from_screen_to_box };
  struct Page {
    std::shared_ptr<const Plim::Image> paper;
    std::optional<AlbumPicture> picture = {};
    vantel::TextSpot title = {};
  };
  // It goes along when the picture grows.
  struct MovingButton {
    MovingButton(vantel::Control& parent, const std::string& node);
    void place(float way);

    vantel::ImageTextPushButton button;
    math::Point2<int> by_box;
    math::Point2<int> by_screen;
  };

  void on_back() override { close(); }
  void on_calculate(float dt) override;
  void on_screen_click() override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  Page make_page(int number);
  bool is_turning() const { return old_page_.has_value(); }
  void turn(int direction);
  void update_buttons();
  void enter(PictureState state);
  void place_picture(float way);
  void draw_page(const Plim::Graphics& graphics, const Page& page) const;

  std::vector<std::string> scenes_;
  std::array<std::shared_ptr<const Plim::Image>, 2> papers_;  // of even and odd pages
  MovingButton back_;
  MovingButton next_;
  MovingButton previous_;

  int number_ = 0;
  Page page_;
  PictureState state_ = PictureState::by_box;
  logic::AcceleratedMotion zoom_;  // 0: the picture fills the screen; 1: it is in the album

  std::optional<Page> old_page_;  // while it is turned
  int direction_ = 0;
  logic::AcceleratedMotion turn_;  // how far the new page still has to go, in pages
};

}  // namespace zarno::game::gui
