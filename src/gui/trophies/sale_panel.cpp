/*
 * Slides a panel of goods in and out sideways. toggle() starts a motion, update() carries it on,
 * and settle() ends it in one of the two resting states and changes the button's faces. The offset
 * x_ ties it together: the background, the goods, the button and the search under the cursor all
 * use it, so they stay aligned during the slide.
 */
#include "gui/trophies/sale_panel.h"

#include <string>

#include "core/skin_vectors.h"
#include "framework/memory_image.h"
#include "lib/log.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using vantel::ButtonFace;
using vantel::common_skin;
using vantel::skin;

const std::string path = "menu/trophy-room";
const std::string background = "data/Gui/trophy/buy_interface";
const std::string sounds = "data/sound/game/TrophyScreen/";

// Pixels and seconds.
constexpr float slide_speed = 100, slide_acceleration = 100;

// Between two pixels, as the pictures beside it.
void write_at(const Plim::Graphics& graphics, const std::u16string& text, const Plim::Font& font,
              const Plim::Color& color, math::Point2<float> corner) {
  // Room on each side for strokes that reach beyond the measured text. It is taken off again when
  // pasting: with a margin of 2 the picture begins 2 pixels before the corner and the text right
  // at it.
  const int margin = font.Overhang();
  Plim::MemoryImage picture(font.TextWidth(text) + 2 * margin, font.HeightPixels() + 2 * margin);
  font.Draw(picture, text, margin, margin + font.AscentPixels(), picture.Bounds(), color);
  graphics.PasteImageAt(picture, corner.x - static_cast<float>(margin),
                        corner.y - static_cast<float>(margin));
}

}  // namespace

SalePanel::SalePanel(const core::CampaignPlayer& player, vantel::ImagePushButton& toggle_button)
    : slots_(player),
      toggle_button_(toggle_button),
      button_offset_(toggle_button.position()),
      price_middle_(core::read_skin_vector2i(path + "/BuyInterface/Slot", "text_position_center")),
      price_color_(common_skin().color(path + "/BuyInterface/Slot/price")),
      price_font_(skin().text_font(path + "/BuyInterface/price/font")) {
  const auto picture = images_.image(background);
  // Unless the skin says otherwise, hidden means moved left by the background's own width: a
  // picture 300 wide goes to -300.
  hidden_x_ = common_skin().int_number_or(path + "/BuyInterface", "position_hide_x",
                                          picture ? -picture->CellWidth() : 0);
  for (const Trophy& trophy : slots_.all_trophies()) images_.image(trophy_icon(trophy));
  settle(State::shown);
}

const Trophy* SalePanel::item_at(math::Point2<int> cursor) const {
  // The slots do not know about the slide, so it is taken out of the cursor: with x_ at -100, a
  // cursor at 20 looks at 120.
  return slots_.item_at({cursor.x - static_cast<int>(x_), cursor.y});
}

void SalePanel::toggle() {
  // A press during the slide turns it round, starting from wherever the panel is. The button keeps
  // its faces until the panel has settled.
  const bool leaves = state_ == State::appearing || state_ == State::shown;
  state_ = leaves ? State::disappearing : State::appearing;
  // It leaves at full speed and brakes when it comes.
  motion_.start(x_, leaves ? static_cast<float>(hidden_x_) : 0, slide_acceleration, slide_speed,
                leaves ? 0 : slide_acceleration);
  vantel::play_sound(sounds + (leaves ? "BuyInterface_start_disappear" : "BuyInterface_start_appear"));
}

void SalePanel::settle(State state) {
  state_ = state;
  // The faces show what the next press will do, so a shown panel gets the hiding ones.
  const std::string faces = path + (state == State::shown ? "/hide_buy_interface/" : "/show_buy_interface/");
  for (const ButtonFace face : {ButtonFace::normal, ButtonFace::active, ButtonFace::selected}) {
    toggle_button_.set_face_image(
        face, skin().node_image(faces + vantel::face_names[static_cast<std::size_t>(face)]));
  }
}

void SalePanel::update(float dt) {
  slots_.update(dt);
  if (state_ == State::shown || state_ == State::hidden) return;
  motion_.update(dt);
  x_ = motion_.position();
  // Added to the button's original position, not its last one, so the truncation does not build
  // up: from 310 with x_ at -99.6 it stands at 211.
  toggle_button_.set_position({button_offset_.x + static_cast<int>(x_), button_offset_.y});
  // Comes after the position has been taken over, so panel and button reach the end of the motion
  // before the state rests and updates stop moving them.
  if (motion_.finished()) settle(state_ == State::appearing ? State::shown : State::hidden);
}

void SalePanel::draw(const Plim::Graphics& graphics) {
  if (const auto picture = images_.image(background)) graphics.PasteImageAt(*picture, x_, 0);
  // The background is drawn even when hidden, at its hidden offset; the goods are not.
  if (state_ == State::hidden) return;
  for (const TrophySlots::Slot& slot : slots_.all()) {
    if (const Trophy* const trophy = slots_.for_sale(slot)) draw_item(graphics, slot, *trophy);
  }
}

void SalePanel::draw_item(const Plim::Graphics& graphics, const TrophySlots::Slot& slot,
                          const Trophy& trophy) {
  const auto icon = images_.image(trophy_icon(trophy));
  // Without an icon the price is left out as well.
  if (!icon) return;
  const float x = x_ + slot.box.left, y = slot.box.top;
  const auto [width, height] = slot.box.dimensions();
  // Whole pixels, so that it is sharp when nothing moves.
  const int margin_x = (static_cast<int>(width) - icon->CellWidth()) / 2;
  const int margin_y = (static_cast<int>(height) - icon->CellHeight()) / 2;
  graphics.PasteImageAt(*icon, x + static_cast<float>(margin_x), y + static_cast<float>(margin_y));
  if (!price_font_) return;
  const std::u16string price = platform::to_wide(std::to_string(trophy.price));
  // price_middle_ counts from the slot's corner: with a middle of 45, a text 31 wide begins at 45
  // - 15 = 30.
  const int price_x = price_middle_.x - price_font_->TextWidth(price) / 2;
  // write_at() puts the baseline one ascent below the corner, so taking the ascent off here makes
  // price_middle_.y the baseline of the price.
  const int price_y = price_middle_.y - price_font_->AscentPixels();
  write_at(graphics, price, *price_font_, price_color_,
           {x + static_cast<float>(price_x), y + static_cast<float>(price_y)});
}

}  // namespace zarno::game::gui
