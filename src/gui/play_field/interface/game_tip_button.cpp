/*
 * Gives one button three answers to a click: a hint that everything is found, an offer to sell a
 * tip, or the tip itself. update() swaps the faces to match, but on_click() asks the game again,
 * so the answer doesn't depend on when the faces were last set.
 */
#include "gui/play_field/interface/game_tip_button.h"

#include "gui/dialogs/confirm_screen.h"
#include "gui/play_field/game_desktop.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

GameTipButton::GameTipButton(GameDesktop& desktop, const std::string& skin_path)
    : ImageTextPushButton(desktop, skin_path),
      desktop_(desktop),
      tip_faces_(load_faces("")),
      buy_faces_(load_faces("buy-")) {
  set_callback([this] { on_click(); });
}

bool GameTipButton::is_all_found() const {
  const auto& tasks = desktop_.game().tasks_list();
  // Without a list of tasks everything counts as found, so no tip is sold or used then.
  return !tasks || tasks->num_left() == 0;
}

bool GameTipButton::is_for_sale() const {
  const vantel::Skin& skin = vantel::common_skin();
  return !is_all_found() && desktop_.game().tip_progress() < 1 && skin.value_exist("menu/game", "tip_buy") &&
         skin.bool_value("menu/game", "tip_buy");
}

void GameTipButton::update() {
  const Faces& faces = is_for_sale() ? buy_faces_ : tip_faces_;
  for (std::size_t i = 0; i < faces.size(); ++i) set_face_image(static_cast<vantel::ButtonFace>(i), faces[i]);
  // The mask follows the set of faces in use, since the two may differ in outline.
  set_input_mask(faces[0]);
}

void GameTipButton::on_click() {
  if (is_all_found()) return desktop_.hover_hint().say("menu/tips/all_found");
  if (is_for_sale()) return offer_tip();
  // A tip that isn't fully charged gets here too if the skin doesn't sell any.
  desktop_.show_tip(desktop_.game().use_tip());
}

void GameTipButton::offer_tip() {
  const std::string path = "menu/TipBuyScreen";
  const int cost = desktop_.game().tips_buy_cost();
  const auto question = std::make_shared<ConfirmScreen>(desktop_.screen_system(), path);
  question->set_text(
      vantel::skin().formatted_text(path + "/@text", {{u"%cost%", platform::to_wide(std::to_string(cost))}}));
  const auto can_pay = [this](int price) {
    return desktop_.player().progress().score(core::ScoreKind::level) >= price;
  };
  question->set_ok_enabled(can_pay(cost));
  // Price and score are read again when the player agrees, as either may have changed since the
  // question was put.
  question->set_notify([this, can_pay] {
    const int price = desktop_.game().tips_buy_cost();
    if (!can_pay(price)) return;
    desktop_.player().progress().dec_score(price, core::ScoreEvent::tip_purchase);
    desktop_.game().add_tip_charge(1);
  });
  desktop_.screen_system().push_modal_screen(question);
}

}  // namespace zarno::game::gui
