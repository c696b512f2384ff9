/*
 * A map button that fades in and hands selection and activation on to BasicButton once it is fully
 * opaque; the screen calls update and paint for it.
 */
#include "gui/campaign/level_button.h"

#include <algorithm>

#include "lib/log.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

constexpr vantel::Dimensions2<int> size_without_picture{50, 50};

// A missing picture is logged and comes back as null, which the constructor and paint both allow
// for.
std::shared_ptr<const Plim::Image> load_picture(const std::string& name) {
  auto picture = vantel::skin().image_ptr("data/Gui/Buttons/Levels/" + name, true);
  if (!picture) log_error("The picture of a level's button is missing: " + name);
  return picture;
}

}  // namespace

LevelButton::LevelButton(vantel::Control& parent, const core::LevelDescriptor& level)
    : BasicButton(parent, "menu/campaign/level-button/" + level.level_button_id) {
  const std::string name = vantel::skin().string(skin_path(), "image");
  normal_ = load_picture(name + "-normal");
  active_ = load_picture(name + "-normal-active");
  set_dimensions(normal_ ? vantel::Dimensions2<int>{normal_->CellWidth(), normal_->CellHeight()}
                         : size_without_picture);
  set_sound_path("data/gui/sound/level_button_%state%");
}

void LevelButton::update(float dt) {
  // A dt of 0.1 adds 25.5, so full opacity takes a total of 1; the cap keeps the colour's alpha
  // within 255.
  alpha_ = std::min(alpha_ + 255 * dt, 255.f);
}

void LevelButton::on_selected() {
  if (lit()) BasicButton::on_selected();
}

void LevelButton::on_activated() {
  if (lit()) BasicButton::on_activated();
}

void LevelButton::paint(const Plim::Graphics& graphics) const {
  const auto [x, y] = position();
  const auto& picture = cursor_over() ? active_ : normal_;
  Plim::Graphics pen = graphics;
  // Without a picture the button's outline is drawn instead, red under the cursor and green
  // otherwise.
  if (!picture) {
    pen.UseColor(cursor_over() ? Plim::Color{255, 0, 0} : Plim::Color{0, 255, 0});
    return pen.OutlineBox({x, y, dimensions().width, dimensions().height});
  }
  pen.UseColor({255, 255, 255, static_cast<int>(alpha_)});
  pen.UseImageTint(true);
  pen.PasteImage(*picture, x, y);
}

}  // namespace zarno::game::gui
