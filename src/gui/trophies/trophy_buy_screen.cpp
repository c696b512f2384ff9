/*
 * Fills a confirm dialog with one trophy: its icon, its text from the skin and its price in place
 * of %cost%. It takes no score itself; that is left to the callback that TrophyScreen sets.
 */
#include "gui/trophies/trophy_buy_screen.h"

#include "gui/play_field/image_cache.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/TrophyBuyScreen";

}  // namespace

TrophyBuyScreen::TrophyBuyScreen(ScreenSystem& screens, const Trophy& trophy)
    : ConfirmScreen(screens, path),
      icon_(ImageCache().image(trophy_icon(trophy))),
      icon_position_(skin().position(path + "/icon")) {
  const std::u16string price = platform::to_wide(std::to_string(trophy.price));
  set_text(skin().text("menu/trophies/@" + trophy.fname) + u"\n" +
           skin().formatted_text(path + "/@text", {{u"%cost%", price}}));
  const core::CampaignProgressBase& progress = screens.session().player()->progress();
  // A balance equal to the price is enough: 500 will do for a price of 500. TrophyScreen::buy
  // checks again before it takes the score.
  set_ok_enabled(progress.score(core::ScoreKind::balance) >= trophy.price);
}

void TrophyBuyScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  ConfirmScreen::on_screen_control_draw(graphics);
  if (icon_) graphics.PasteImage(*icon_, icon_position_.x, icon_position_.y);
}

}  // namespace zarno::game::gui
