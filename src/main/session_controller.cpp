/*
 * Chains the screens together by callbacks: a screen is given the function that opens what
 * follows, so logo, loading screen and main menu come in this order. "Play" leads by way of the
 * slot and its progress to a new campaign or the saved one, and on to the map, from which the
 * campaign manager starts the levels. That manager is created together with the main menu, so
 * nothing that plays a level may run earlier. Leaving goes through a question, then saving, then
 * the exit messages.
 */
#include "session_controller.h"

#include "gui/campaign/campaign_screen.h"
#include "gui/config.h"
#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/gallery/gallery_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/results/best_results_screen.h"
#include "gui/start/loading_screen.h"
#include "gui/start/logo_screen.h"
#include "gui/stories/comics_screen.h"
#include "gui/trophies/trophy_screen.h"
#include "lib/log.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game {

using gui::ChoiceScreen;
using logic::GameActionId;

namespace {

const vantel::ConfigValueReadOnly<std::string> start_level_id("debug/@start_level_id", "");

void log_stage(const char* stage) {
  static LogChannel channel("Quomb.SingleSessionController");
  channel.record() << stage;
}

// The skin decides this, and with it which screen open_map() shows and what the trophy room is
// for.
bool has_map() {
  return vantel::skin().bool_value("menu/campaign", "enable");
}

}  // namespace

void SessionController::start() {
  log_stage("The logo comes.");
  screens_.push_screen(std::make_shared<gui::LogoScreen>(screens_, [this] { show_loading(); }));
}

void SessionController::show_loading() {
  log_stage("The game is loaded.");
  screens_.push_screen(std::make_shared<gui::LoadingScreen>(screens_, [this] { show_main_menu(); }));
}

void SessionController::show_main_menu() {
  log_stage("The main menu comes.");
  screens_.cursor_manager().set_custom_cursors(gui::config::custom_cursors.value());
  core::Session& session = screens_.session();
  // Asking for a single entry is enough to see whether there are any results.
  if (session.best_results(1).empty()) session.load_default_best_results();
  campaign_manager_.emplace(screens_);
  // The map may be gone by the time a level is left, hence the weak pointer.
  campaign_manager_->set_on_exit([this] {
    if (const auto map = map_.lock()) map->close();
  });
  client_.set_sender(&session.packets_sender());
  client_.subscribe<GameActionId::logged_in>([this] { start_quickly(); });
  screens_.push_screen(std::make_shared<gui::MainMenuScreen>(
      screens_,
      gui::MainMenuScreen::Ways{
          .play = [this] { play(); },
          .trophy_room = [this] { open_trophy_room(); },
          .gallery = [this] { screens_.push_screen(std::make_shared<gui::GalleryScreen>(screens_)); },
          .exit = [this] { confirm_close(); }}));
}

void SessionController::play() {
  // With only one mode open there is nothing to choose.
  if (!screens_.session().player()->single_mode_open()) return play_as(core::PlaySlot::campaign);
  const std::vector<ChoiceScreen::Choice> choices = {
      {"campaign", [this] { play_as(core::PlaySlot::campaign); }},
      {"single", [this] { play_as(core::PlaySlot::single); }},
      {"back"}};
  screens_.push_modal_screen(
      std::make_shared<ChoiceScreen>(screens_, "menu/select-gamemode", choices, ChoiceScreen::Keys{}));
}

void SessionController::play_as(core::PlaySlot slot) {
  core::Session& session = screens_.session();
  session.player()->set_slot(slot);
  core::CampaignProgressBase& progress = session.player()->progress();
  // No level is available either before a campaign has begun or after it has ended. The play time
  // tells the two apart: at 0 nothing can be lost, so a new campaign starts without a question.
  if (progress.available_levels().empty()) {
    if (progress.play_time() == 0) return start_campaign();
    // The story is over, but its treasures are still there.
    const auto question = std::make_shared<gui::ConfirmScreen>(screens_, "menu/confirm-new-campaign");
    question->set_notify([this] { start_campaign(); });
    return screens_.push_modal_screen(question);
  }
  // There are levels but no time has been played: the campaign is ready and only its opening
  // comics are still to come.
  if (progress.play_time() == 0) return show_start_comics();

  const auto go_on = [this, &session] {
    // The map comes first so that it lies below the level. Without a save for the current level
    // the player stays on the map.
    open_map();
    const InternedString level = session.player()->progress().level_id_curr();
    if (session.level_save_exists(level)) campaign_manager_->start_level(level);
  };
  // Entry 2, counted from 0, is "cancel", which has no function to call.
  const std::vector<ChoiceScreen::Choice> choices = {
      {"load-saved-game", go_on}, {"start-new-game", [this] { start_campaign(); }}, {"cancel"}};
  screens_.push_modal_screen(std::make_shared<ChoiceScreen>(screens_, "menu/continue-saved-game", choices,
                                                            ChoiceScreen::Keys{.back = 2}));
}

void SessionController::start_campaign() {
  screens_.session().start_new_campaign();
  show_start_comics();
}

void SessionController::show_start_comics() {
  screens_.push_screen(std::make_shared<gui::ComicsScreen>(screens_, "data/Gui/Comics/start",
                                                           "menu/comics/start", [this] { open_map(); }));
}

void SessionController::open_map() {
  const auto play_level = [this](InternedString level) { campaign_manager_->start_level(level); };
  const auto show_results = [this] {
    screens_.push_modal_screen(std::make_shared<gui::BestResultsScreen>(screens_));
  };
  std::shared_ptr<gui::BasicScreen> map;
  if (has_map()) {
    map = std::make_shared<gui::CampaignScreen>(
        screens_, gui::CampaignScreen::Ways{.play_level = play_level, .finished = show_results});
  } else {
    map = std::make_shared<gui::TrophyScreen>(
        screens_, gui::TrophyScreen::Use::play,
        gui::TrophyScreen::Ways{.play_level = play_level, .finished = show_results});
  }
  // Only watched here, while the screen system gets the owning pointer. The callback for leaving a
  // level closes the map through it.
  map_ = map;
  screens_.push_screen(map);
}

// Who plays from the trophy room buys there, too; beside the map this is where he does.
void SessionController::open_trophy_room() {
  using Use = gui::TrophyScreen::Use;
  screens_.push_screen(std::make_shared<gui::TrophyScreen>(
      screens_, has_map() ? Use::shop : Use::look,
      gui::TrophyScreen::Ways{
          .play_level = [this](InternedString level) { campaign_manager_->start_level(level); },
          .finished = nullptr}));
}

void SessionController::start_quickly() {
  // A login may happen again, but the flag lets the quick start through once. It also takes
  // cheating switched on and a level named in the settings.
  if (started_quickly_ || !logic::config::cheating.value() || start_level_id.value().empty()) return;
  started_quickly_ = true;
  screens_.session().start_new_campaign();
  // Works on the campaign just begun, and throws before the map is opened when nothing leads to
  // the level.
  campaign_manager_->skip_to_level(start_level_id.value());
  open_map();
  campaign_manager_->start_level(InternedString(start_level_id.value()));
}

void SessionController::confirm_close() {
  // A question just pushed may still wait among the actions and not be on top yet, so it counts as
  // asked. One that is covered by another screen, with no action waiting, is asked anew.
  if (const auto asked = question_.lock(); asked && (asked->is_top() || !screens_.actions_empty())) return;
  const auto question = std::make_shared<gui::ConfirmScreen>(screens_, "menu/confirm-close-game");
  question->set_notify([this] { leave(); });
  question_ = question;
  screens_.push_modal_screen(question);
}

void SessionController::leave() {
  screens_.session().profiles().save();
  if (campaign_manager_) campaign_manager_->save_level();
  // With bad news to show the game goes on, and exiting_ stays false, so the player can try again.
  if (!screens_.has_bad_news()) do_exit();
}

bool SessionController::may_close() {
  const vantel::BasicScreen* const top = screens_.top_screen();
  // Nothing needs asking once the game is exiting, while no screen is there or while the loading
  // screen is on top. Otherwise the window stays open, and a yes to the question leads to leave().
  if (exiting_ || !top || dynamic_cast<const gui::LoadingScreen*>(top)) return true;
  confirm_close();
  return false;
}

void SessionController::do_exit() {
  static LogChannel channel("Quomb.SessionController");
  channel.record() << "The game ends.";
  // Set before the messages go out, so that may_close() agrees from here on and the app's
  // destructor doesn't call this again.
  exiting_ = true;
  logic::GamePacketSender& sender = screens_.session().packets_sender();
  sender.send<GameActionId::level_screen_left>();
  sender.send<GameActionId::exit>();
}

}  // namespace zarno::game
