/*
 * Runs a page of comic pictures as a small state machine. The constructor collects the fragments
 * and presents the first one, and from then on the button and the frame update both push the page
 * forward through present(). One picture fades in, flies to its place and gives way to the next
 * until none is left. Drawing reads the same index, state and progress: landed pictures lie below
 * a dark veil, the current one above it.
 */
#include "gui/stories/comics_screen.h"

#include <algorithm>
#include <cmath>

#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/comics";

const vantel::ConfigValueReadOnly<bool> skip_comics("debug/@skip_comics", false);

}  // namespace

ComicsScreen::ComicsScreen(ScreenSystem& screens, const std::string& images_folder,
                           const std::string& fragments_path, std::function<void()> on_finished)
    : BasicScreen(screens, path),
      on_finished_(std::move(on_finished)),
      next_button_(control(), path + "/next"),
      text_(control(), path + "/text") {
  next_button_.set_callback([this] { on_next(); });
  text_.set_typewriter(1, skin().float_value(path + "/text", "char_appear_speed"));
  // The first number without a picture ends the list, so the numbering must have no gap: with
  // image0, image1 and image3, two fragments are made.
  for (int i = 0;; ++i) {
    const std::string number = std::to_string(i);
    auto picture = skin().image_ptr(images_folder + "/image" + number, true);
    if (!picture) break;
    const std::string node = fragments_path + "/fragment" + number;
    const auto [x, y] = skin().position(node);
    const auto [width, height] = skin().dimensions(node);
    fragments_.push_back(
        {std::move(picture), {x, y, width, height}, skin().text(fragments_path + "/@text" + number)});
  }
  present(0);
}

void ComicsScreen::on_activated() {
  BasicScreen::on_activated();
  // An empty page has been complete since the constructor, but it is closed here, on activation.
  if (fragments_.empty() || skip_comics.value()) finish();
}

// An index equal to the number of fragments is valid and means complete; current_ then makes the
// drawing show all of them as landed.
void ComicsScreen::present(std::size_t fragment) {
  current_ = fragment;
  state_ = fragment < fragments_.size() ? State::presenting : State::complete;
  text_.set_visible(state_ == State::presenting);
  alpha_ = 0;
  if (state_ == State::presenting) text_.set_text(fragments_[fragment].text);
}

// Passing a picture by hand takes two presses: the first starts its flight, the second cuts the
// flight short and presents the next.
void ComicsScreen::on_next() {
  switch (state_) {
    case State::presenting:
      state_ = State::moving;
      text_.set_visible(false);
      progress_ = 0;
      break;
    case State::moving:
      present(current_ + 1);
      break;
    case State::complete:
      finish();
      break;
  }
}

void ComicsScreen::finish() {
  profiler_reset();
  close();
  // The callback is taken out of the member before it is called, so a second finish() does not
  // tell again.
  if (const auto tell = std::exchange(on_finished_, nullptr)) tell();
}

void ComicsScreen::on_play(float dt) {
  if (state_ == State::presenting) {
    text_.advance_typewriter(dt);
    // Counted in frames, not in seconds: from 0 it takes 128 calls to reach 255.
    alpha_ = std::min(alpha_ + 2, 255);
  } else if (state_ == State::moving) {
    // The flight speeds up as it goes. The dt term gets it away from 0, where multiplying alone
    // would keep it. With dt 0.02 the first calls give 0.01075 and then about 0.0223.
    progress_ = progress_ * 1.075f + dt * 0.5375f;
    if (progress_ >= 1) present(current_ + 1);
  }
}

// Needs a current fragment, so the drawing returns before this when the page is complete.
Plim::Rect ComicsScreen::moving_place() const {
  const auto& [picture, place, text] = fragments_[current_];
  const Plim::Rect start{(dimensions().width - picture->CellWidth()) / 2,
                         skin().int_value(path, "position_y"), picture->CellWidth(), picture->CellHeight()};
  if (state_ == State::presenting) return start;
  const auto between = [this](int from, int to) {
    return static_cast<int>(
        std::lround(std::lerp(static_cast<float>(from), static_cast<float>(to), progress_)));
  };
  const int left = between(start.x, place.x);
  const int top = between(start.y, place.y);
  // The edges are interpolated and the size is their difference, so each edge is rounded once.
  // Halfway, a left edge going from 100 to 40 is at 70 and a right one going from 300 to 141 is at
  // 221, which makes the width 151.
  return {left, top, between(start.x + start.width, place.x + place.width) - left,
          between(start.y + start.height, place.y + place.height) - top};
}

void ComicsScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  const Plim::Rect whole{0, 0, dimensions().width, dimensions().height};
  Plim::Graphics pen = graphics;
  pen.UseColor({0, 0, 0});
  pen.FillBox(whole);
  for (std::size_t i = 0; i < current_ && i < fragments_.size(); ++i)
    graphics.PasteImageStretched(*fragments_[i].picture, fragments_[i].place);
  if (state_ == State::complete) return;

  pen.UseColor({0, 0, 0, 128});
  pen.FillBox(whole);
  // A picture sent off before it has faded in flies fully opaque.
  pen.UseColor({255, 255, 255, state_ == State::presenting ? alpha_ : 255});
  pen.UseImageTint(true);
  pen.PasteImageStretched(*fragments_[current_].picture, moving_place());
}

}  // namespace zarno::game::gui
