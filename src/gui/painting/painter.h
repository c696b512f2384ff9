#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/session/session.h"
#include "gui/controls/input_control.h"
#include "gui/painting/paint_board.h"
#include "logic/game/game_packet_client.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::game::gui {

// A board on a screen to paint on, with tubes of colour and an eraser. Every player has a picture of his own,
// which is there again when he comes back.
class Painter {
 public:
  // Its node is one of the common skin.
  Painter(vantel::BasicScreen& screen, core::Session& session, const std::string& skin_path);

  // In every step of the screen.
  void step();
  void draw(const Plim::Graphics& graphics) const;

 private:
  struct ColourTube {
    std::optional<Plim::Color> color;  // none: an eraser
    std::shared_ptr<const Plim::Image> cursor_image;
    math::Vector2<int> cursor_shift;  // the pixel of it that paints
    std::unique_ptr<vantel::ImagePushButton> button;
  };

  std::vector<ColourTube> make_tubes(const std::string& path);
  void select_tube(std::size_t index);
  void clear();
  void on_press();
  void on_release();
  // Where the pointer is on the board.
  math::Point2<int> cursor() const;
  void show_cursor(bool over_board);

  void on_log_in();
  void on_log_out();
  void load_image();
  void save_image();

  vantel::BasicScreen& screen_;
  core::Session& session_;
  math::Point2<int> position_;
  PaintBoard board_;
  bool changed_ = false;  // since it was loaded
  std::shared_ptr<const Plim::Image> surface_lighting_;
  BrushParams brush_;
  BrushParams eraser_;
  math::Point2<int> last_cursor_;

  vantel::ImageTextPushButton clear_button_;
  std::vector<ColourTube> tubes_;
  std::size_t selected_tube_ = 0;
  InputControl input_control_;
  logic::GamePacketClient action_client_;
};

// What a player has painted stands in a folder of his own, as this file.
std::string painter_folder(const std::string& player_name);
std::string painter_image_path(const std::string& player_name);

}  // namespace zarno::game::gui
