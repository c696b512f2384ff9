/*
 * Runs the album: shows a page, slides pages when they are turned, and lets a picture grow from
 * its box to the whole screen and back. Clicks start a motion, on_calculate() drives it and
 * drawing uses where it has got to. old_page_ exists only during a turn and state_ tells where the
 * picture is; turn() and on_screen_click() check both, so that a turn and a zoom don't overlap.
 */
#include "gui/gallery/gallery_screen.h"

#include <utility>

#include "gui/gallery/finished_scenes.h"
#include "lib/log.h"
#include "lib/math/pair_text.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;
using vantel::skin;

const std::string path = "menu/GalleryScreen";

// The spine is at the outer side of every other page.
std::array<std::shared_ptr<const Plim::Image>, 2> load_papers() {
  const auto paper = skin().image_ptr(common_skin().string(path, "background_image"));
  // Without the image both papers stay null, and draw_page() leaves them out.
  if (!ZARNO_EXPECT(paper)) return {};
  const auto mirrored = std::make_shared<Plim::MemoryImage>(*paper);
  mirrored->Mirror(true, false);
  return {paper, mirrored};
}

int between(int from, int to, float way) {
  // The cast drops the fraction: from 100 to 201, way 0.5 gives 150.
  return from + static_cast<int>(static_cast<float>(to - from) * way);
}

}  // namespace

// make_page(0) already uses scenes_ and papers_, so page_ has to stay declared after them.
GalleryScreen::GalleryScreen(ScreenSystem& screens)
    : BasicScreen(screens, path),
      scenes_(finished_scenes(screens.session())),
      papers_(load_papers()),
      back_(control(), path + "/back"),
      next_(control(), path + "/next"),
      previous_(control(), path + "/prev"),
      page_(make_page(0)) {
  back_.button.set_callback([this] { on_back(); });
  next_.button.set_callback([this] { turn(1); });
  previous_.button.set_callback([this] { turn(-1); });
  update_buttons();
}

// by_box is the position the button has right after construction, which is why button must be
// declared before it.
GalleryScreen::MovingButton::MovingButton(vantel::Control& parent, const std::string& node)
    : button(parent, node),
      by_box(button.position()),
      by_screen(pair_from_text<math::Point2<int>>(skin().string(node, "position_when_picture_by_screen"))) {}

void GalleryScreen::MovingButton::place(float way) {
  button.set_position({between(by_screen.x, by_box.x, way), between(by_screen.y, by_box.y, way)});
}

GalleryScreen::Page GalleryScreen::make_page(int number) {
  Page page{.paper = papers_[static_cast<std::size_t>(number % 2)]};
  // With no finished scenes even page 0 stops here and consists of paper alone.
  if (!ZARNO_EXPECT(static_cast<std::size_t>(number) < scenes_.size())) return page;
  const std::string& name = scenes_[static_cast<std::size_t>(number)];
  if (const auto scene = scene_picture(screen_system().session().objs_data_reader(), name))
    page.picture.emplace(scene, path + "/picture_box_dst");

  const std::string text = path + "/text";
  page.title.set_font(skin().text_font(text));
  page.title.set_color(common_skin().color(text));
  page.title.set_center_lines(true);
  page.title.set_position(common_skin().position(text));
  page.title.set_dimensions(common_skin().dimensions(text));
  const std::string title = "menu/ScalingGameScreen/" + name;
  if (ZARNO_EXPECT(skin().text_exist(title))) page.title.set_text(skin().text(title));
  return page;
}

void GalleryScreen::update_buttons() {
  previous_.button.set_enabled(!is_turning() && number_ > 0);
  // Adding 1 on the left avoids size() - 1, which would wrap around for an empty album.
  next_.button.set_enabled(!is_turning() && static_cast<std::size_t>(number_) + 1 < scenes_.size());
}

// Pages

void GalleryScreen::turn(int direction) {
  // The buttons are not disabled while the picture zooms, so a turn in that time is refused here.
  if (is_turning() || !(state_ == PictureState::by_box || state_ == PictureState::by_screen)) return;
  direction_ = direction;
  number_ += direction;
  // Filling old_page_ is what makes is_turning() true, so update_buttons() has to run after this.
  old_page_ = std::exchange(page_, make_page(number_));
  // The new picture takes over the state of the old one: leafing with the picture on the whole
  // screen goes on that way.
  if (page_.picture) page_.picture->place(state_ == PictureState::by_box ? 1 : 0);
  turn_.start(static_cast<float>(direction), 0, 2, 1, 2);
  update_buttons();
}

// The picture

void GalleryScreen::on_screen_click() {
  // No zoom starts on a page without a picture, which place_picture() relies on when it
  // dereferences it.
  if (is_turning() || !page_.picture) return;
  switch (state_) {
    case PictureState::by_box:
      if (!page_.picture->box().contains(screen_system().input_router().cursor_position())) return;
      zoom_.start(1, 0, 2, 1, 2);
      return enter(PictureState::from_box_to_screen);
    case PictureState::by_screen:
      zoom_.start(0, 1, 2, 1, 2);
      return enter(PictureState::from_screen_to_box);
    // A click during a zoom skips to its end, where enter() puts everything in its final place.
    case PictureState::from_box_to_screen:
      return enter(PictureState::by_screen);
    case PictureState::from_screen_to_box:
      return enter(PictureState::by_box);
  }
}

void GalleryScreen::enter(PictureState state) {
  // Indexed by the enum's value, so the names must keep the order of PictureState.
  static constexpr std::array names{"by_box", "by_screen", "from_box_to_screen", "from_screen_to_box"};
  state_ = state;
  if (state == PictureState::by_box) place_picture(1);
  if (state == PictureState::by_screen) place_picture(0);
  vantel::play_sound(std::string("data/sound/game/GalleryScreen/picture_state__") +
                     names[static_cast<std::size_t>(state)]);
}

void GalleryScreen::place_picture(float way) {
  page_.picture->place(way);
  next_.place(way);
  previous_.place(way);
  back_.place(way);
}

void GalleryScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  if (is_turning()) {
    turn_.update(dt);
    if (!turn_.finished()) return;
    // The old page has to go first, or update_buttons() would still find a turn going on and leave
    // the buttons disabled.
    old_page_.reset();
    update_buttons();
  } else if (state_ == PictureState::from_box_to_screen || state_ == PictureState::from_screen_to_box) {
    zoom_.update(dt);
    place_picture(zoom_.position());
    if (!zoom_.finished()) return;
    // enter() places the picture once more with exactly 0 or 1; AlbumPicture::draw() needs the
    // exact 1 to change to its small copy.
    enter(state_ == PictureState::from_box_to_screen ? PictureState::by_screen : PictureState::by_box);
  }
}

// Drawing

void GalleryScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  if (!old_page_) return draw_page(graphics, page_);
  const float width = static_cast<float>(logic::config::screen_lx.value());
  const int x = static_cast<int>(turn_.position() * width);
  Plim::Graphics pen = graphics;
  pen.Offset(x, 0);
  draw_page(pen, page_);
  // The old page lies one screen width from the new one, on the side it leaves by. Turning forward
  // at position 0.25 with width 1024, the new page is at 256 and the old one at -768.
  pen.Offset(-direction_ * logic::config::screen_lx.value(), 0);
  draw_page(pen, *old_page_);
}

void GalleryScreen::draw_page(const Plim::Graphics& graphics, const Page& page) const {
  // Paper and title are skipped under a picture that fills the screen, but a page without a
  // picture shows them in that state too.
  if (state_ != PictureState::by_screen || !page.picture) {
    if (page.paper) graphics.PasteImage(*page.paper, 0, 0);
    page.title.draw(graphics);
  }
  if (page.picture) page.picture->draw(graphics);
}

}  // namespace zarno::game::gui
