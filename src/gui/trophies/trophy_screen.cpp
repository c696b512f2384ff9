/*
 * Runs the trophy room: it shows what the player owns, lets him try and buy what the panel offers,
 * and in play mode leads on to the next level. Enabling the room accepts free items and builds the
 * renderers, and disabling it drops them with their pictures. In each step the renderers move
 * first, then the panel, then the item under the pointer becomes tried_, which is announced to the
 * renderers and drawn at its depth. A click on an item opens the buy dialog, whose callback ends
 * in buy().
 */
#include "gui/trophies/trophy_screen.h"

#include <algorithm>

#include "gui/dialogs/leave_dialog.h"
#include "gui/trophies/trophy_buy_screen.h"
#include "gui/tutor/lessons.h"
#include "lib/log.h"
#include "logic/config.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using core::ScoreKind;
using vantel::skin;

const std::string path = "menu/trophy-room";
const std::string sounds = "data/sound/game/TrophyScreen/";

const vantel::ConfigValueReadOnly<bool> show_all("debug/@show_all_trophys", false);
const vantel::ConfigValueReadOnly<bool> buttons_for_all_levels("debug/@buttons_for_all_levels", false);

}  // namespace

// The panel is built from *owner_ and panel_button_, so both must stay declared before it. The
// shared owner_ also keeps the player alive for the slots, which hold only a reference to him.
TrophyScreen::TrophyScreen(ScreenSystem& screens, Use use, Ways ways)
    : BasicScreen(screens, path),
      use_(use),
      ways_(std::move(ways)),
      play_button_(control(), path + "/play"),
      done_button_(control(), path + "/done"),
      menu_button_(control(), path + "/menu"),
      back_button_(control(), path + "/back"),
      panel_button_(control(), path + "/show_buy_interface"),
      owner_(screens.session().player()),
      panel_(*owner_, panel_button_) {
  play_button_.set_callback([this] { play_next_level(); });
  done_button_.set_callback([this] { play_next_level(); });
  menu_button_.set_callback([this] { ask_whether_to_leave(*this); });
  back_button_.set_callback([this] { on_back(); });
  panel_button_.set_callback([this] { panel_.toggle(); });

  // Play and done do the same; on_play decides which of the two is seen.
  done_button_.set_visible(false);
  play_button_.set_visible(use == Use::play);
  menu_button_.set_visible(use == Use::play);
  back_button_.set_visible(use != Use::play);
  panel_button_.set_visible(use != Use::look);

  balance_.set_font(skin().text_font(path + "/money"));
  balance_.set_color(skin().color(path + "/money"));
  balance_.set_position(skin().position(path + "/money"));
  if (buttons_for_all_levels.value()) add_level_buttons();
  if (use != Use::look) tutor_.emplace(*this, trophy_room_lessons(*this));
}

void TrophyScreen::add_level_buttons() {
  constexpr int left = 200;
  const auto [width, height] = play_button_.dimensions();
  // Both lower bounds are 1: the inner one avoids a division by zero when the button has no
  // height, the outer one keeps rows usable as a divisor below.
  const int rows = std::max(logic::config::screen_ly.value() / std::max(height, 1), 1);
  const core::CampaignBase& campaign = screen_system().session().campaign();
  for (const InternedString id : campaign.level_ids()) {
    const auto* const game = campaign.level(id).first_game();
    // A level without a game takes no place in the grid, since number counts the buttons made so
    // far.
    if (!game) continue;
    const int number = static_cast<int>(level_buttons_.size());
    vantel::ImageTextPushButton& button = level_buttons_.emplace_back(control(), path + "/play");
    button.set_caption(platform::to_wide(game->fname));
    button.set_callback([this, id] { ways_.play_level(id); });
    // The buttons fill one column after the other. With 10 rows, button 23 gets 23 / 10 = 2 and 23
    // % 10 = 3, so it stands at 2 * width + 200 and 3 * height. The division has to come before
    // the multiplication.
    button.set_position({number / rows * width + left, number % rows * height});
  }
}

// What stands in the room

void TrophyScreen::on_enabled() {
  BasicScreen::on_enabled();
  // Comes before the list is built, so that what was just given is among the owned trophies.
  accept_free_items();
  trophies_.clear();
  const TrophySlots& slots = panel_.slots();
  for (const Trophy& trophy : show_all.value() ? slots.all_trophies() : slots.owned())
    show(trophy, TrophyRenderer::Arrival::at_once);
}

void TrophyScreen::on_disabled() {
  BasicScreen::on_disabled();
  trophies_.clear();
  tried_.reset();
  pictures_ = ImageCache();
}

void TrophyScreen::accept_free_items() {
  const TrophySlots& slots = panel_.slots();
  bool accepted = false;
  for (const TrophySlots::Slot& slot : slots.all()) {
    // Each gift changes what the slot offers, so it is asked again: with prices 0, 0 and 300 the
    // first two are given and the third stays for sale.
    for (const Trophy* item = slots.for_sale(slot); item && item->price == 0; item = slots.for_sale(slot)) {
      player().add_trophy(item->id);
      accepted = true;
    }
  }
  if (accepted) screen_system().session().profiles().save();
}

void TrophyScreen::buy(const Trophy& trophy) {
  core::CampaignProgressBase& progress = player().progress();
  // Nothing is changed when the balance is too low; the score is taken and the trophy added before
  // the one save, so both are stored together.
  if (progress.score(ScoreKind::balance) < trophy.price) return;
  progress.dec_score(trophy.price, core::ScoreEvent::trophy_purchase);
  player().add_trophy(trophy.id);
  screen_system().session().profiles().save();
  // Otherwise the preview would go on being drawn over the trophy that now arrives.
  tried_.reset();
  show(trophy, TrophyRenderer::Arrival::among_stars);
  vantel::play_sound(sounds + "trophy_appear_effect");
}

void TrophyScreen::show(const Trophy& trophy, TrophyRenderer::Arrival arrival) {
  auto picture = pictures_.image(trophy_picture(trophy));
  // A trophy without a picture is still owned, but has no renderer.
  if (!picture) return;
  auto renderer = std::make_unique<TrophyRenderer>(screen_system().session().packets_sender(), trophy,
                                                   std::move(picture), arrival);
  // Keeps the list sorted by level. Among equals the newcomer goes last and so in front: depth 3
  // put into 1, 3, 5 lands just before the 5.
  const auto place =
      std::ranges::upper_bound(trophies_, trophy.depth, {}, [](const auto& other) { return other->level(); });
  trophies_.insert(place, std::move(renderer));
}

// Steps

void TrophyScreen::on_activated() {
  BasicScreen::on_activated();
  // What has just been bought isn't hidden by what may come next.
  cursor_on_arrival_ = screen_system().input_router().cursor_position();
  tried_.reset();
}

void TrophyScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  // Must run before follow_cursor: update() clears aside_, and the preview sent later in the step
  // sets it again. The other way round, an owned trophy would be drawn together with the one tried
  // in its place.
  for (const auto& trophy : trophies_) trophy->update(dt);
  std::erase_if(trophies_, [](const auto& trophy) { return trophy->expired(); });
  if (use_ == Use::look) return;
  if (tutor_) tutor_->update();
  panel_.update(dt);
  follow_cursor();
  balance_.set_text(skin().formatted_text(
      path + "/money",
      {{u"%value%", platform::to_wide(std::to_string(player().progress().score(ScoreKind::balance)))}}));
}

// The item under the pointer is tried at its place. It stays there while the player is asked about it.
void TrophyScreen::follow_cursor() {
  // Under a dialog tried_ is left as it is, while the packet below is still sent in each step.
  if (is_top()) {
    if (cursor_ && cursor_ != cursor_on_arrival_) cursor_on_arrival_.reset();
    // The pointer counts only if it was reported since the last step; without a report, nothing is
    // tried any more.
    const Trophy* const item = cursor_ && !cursor_on_arrival_ ? panel_.item_at(*cursor_) : nullptr;
    cursor_.reset();
    // Heard only when the trial begins, not when the pointer goes straight from one item to
    // another.
    if (item && !tried_) vantel::play_sound(sounds + "trophy_by_cursor");
    tried_ = item ? std::optional(*item) : std::nullopt;
  }
  if (!tried_) return;
  GameActionData_Trophy tried{*tried_};
  screen_system().session().packets_sender().send<logic::GameActionId::trophy_preview>(tried);
}

void TrophyScreen::on_screen_click() {
  if (use_ == Use::look) return;
  const Trophy* const item = panel_.item_at(screen_system().input_router().cursor_position());
  if (!item) return;
  const auto question = std::make_shared<TrophyBuyScreen>(screen_system(), *item);
  // The callback keeps its own copy, because item points into the panel's slots. What is bought is
  // thus what the dialog showed.
  question->set_notify([this, trophy = *item] { buy(trophy); });
  screen_system().push_modal_screen(question);
}

// The campaign

void TrophyScreen::on_play(float) {
  if (use_ != Use::play) return;
  core::CampaignProgressBase& progress = player().progress();
  // With nothing left to play the room closes first and then reports it.
  if (progress.available_levels().empty()) {
    close();
    return ways_.finished();
  }
  const core::ChapterDescriptor* const chapter = progress.unfinished_chapter();
  // The chapter's background serves as a mark here. Without an unfinished chapter the play button
  // stays.
  const bool is_last = chapter && chapter->background == "show_button_done";
  play_button_.set_visible(!is_last);
  done_button_.set_visible(is_last);
}

void TrophyScreen::play_next_level() {
  const std::vector<InternedString> levels = player().progress().available_levels();
  // The check also guards the call: front() of an empty list would be undefined.
  if (ZARNO_EXPECT(!levels.empty())) ways_.play_level(levels.front());
}

// Drawing

void TrophyScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  const auto preview = tried_ ? pictures_.image(trophy_picture(*tried_)) : nullptr;
  const auto draw_preview = [&] {
    if (preview) graphics.PasteImage(*preview, tried_->pos.x, tried_->pos.y);
  };
  bool previewed = false;
  for (const auto& trophy : trophies_) {
    // The preview goes before the first trophy that is deeper, and after those of equal depth,
    // just where show() would put it once bought. With 1, 3 and 5 in the room, a tried 3 is drawn
    // between 3 and 5.
    if (tried_ && !previewed && tried_->depth < trophy->level()) {
      draw_preview();
      previewed = true;
    }
    trophy->draw(graphics);
  }
  // Reached when nothing is deeper, so the preview is in front of all; with nothing tried it draws
  // nothing.
  if (!previewed) draw_preview();
  if (use_ == Use::look) return;
  panel_.draw(graphics);
  balance_.draw(graphics);
}

}  // namespace zarno::game::gui
