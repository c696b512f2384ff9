/*
 * Lists the players, logs in the chosen one and opens the dialogs that add or remove one. The
 * lines stand in the order of the session's profiles, so the index of a line is also that of its
 * profile; choosing and removing both depend on this. The list is filled in the constructor and
 * again at each activation, and the buttons follow the selection in on_calculate.
 */
#include "gui/players/select_player_screen.h"

#include "gui/painting/painter.h"
#include "gui/players/confirm_remove_player_screen.h"
#include "gui/players/new_player_screen.h"
#include "gui/screens/centered_text.h"
#include "platform/files.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

const std::string path = "menu/select-player";

}  // namespace

SelectPlayerScreen::SelectPlayerScreen(ScreenSystem& screens)
    : BasicScreen(screens, path),
      ok_button_(control(), path + "/ok"),
      new_player_button_(control(), path + "/new-player"),
      remove_player_button_(control(), path + "/remove-player"),
      players_list_(control(), path + "/list-box"),
      title_(centered_text(path + "/title", vantel::skin().text(path + "/title"))) {
  ok_button_.set_callback([this] { on_forward(); });
  new_player_button_.set_callback([this] { open_new_player(); });
  remove_player_button_.set_callback([this] { open_remove_player(); });
  players_list_.set_on_select([this](int index) { select_player(index); });
  fill_list();
}

void SelectPlayerScreen::on_activated() {
  BasicScreen::on_activated();
  fill_list();
}

void SelectPlayerScreen::fill_list() {
  const core::ProfilesList& profiles = screen_system().session().profiles();
  players_list_.clear();
  for (std::size_t i = 0; i < profiles.size(); ++i)
    players_list_.add_line(platform::to_wide(profiles.at(i)->name()));
  const std::size_t last = profiles.index_of(core::Session::last_profile_name());
  if (profiles.empty()) return;
  // If the last player isn't in the list, the first one is selected. The return above has made
  // sure that there is one.
  const int line = last < profiles.size() ? static_cast<int>(last) : 0;
  players_list_.select_line(line);
  players_list_.show_line(line);
}

void SelectPlayerScreen::on_calculate(float dt) {
  BasicScreen::on_calculate(dt);
  const bool selected = players_list_.selected_index() >= 0;
  ok_button_.set_enabled(selected);
  remove_player_button_.set_enabled(selected);
}

void SelectPlayerScreen::select_player(int index) {
  if (index < 0) return;
  core::Session& session = screen_system().session();
  session.log_in(session.profiles().at(static_cast<std::size_t>(index)));
  close();
}

void SelectPlayerScreen::open_new_player() {
  const auto dialog = std::make_shared<NewPlayerScreen>(screen_system(), true);
  // The new player is already logged in by then, so nothing is left to choose here. Cancelling the
  // dialog doesn't call this, and the selection stays open.
  dialog->set_notify([this] { close(); });
  screen_system().push_modal_screen(dialog);
}

void SelectPlayerScreen::open_remove_player() {
  const int index = players_list_.selected_index();
  if (index < 0) return;
  const auto profile = screen_system().session().profiles().at(static_cast<std::size_t>(index));
  const auto question = std::make_shared<ConfirmRemovePlayerScreen>(screen_system(), profile->name());
  // Keeps the profile and not the index, which could mean another player once the list has
  // changed.
  question->set_notify([this, profile] { remove_player(profile); });
  screen_system().push_modal_screen(question);
}

// The shared pointer keeps the profile alive after the session has removed it, so its name can
// still be asked for the folder.
void SelectPlayerScreen::remove_player(const std::shared_ptr<core::Profile>& profile) {
  screen_system().session().remove_player(profile);
  platform::delete_folder_tree(painter_folder(profile->name()));
}

}  // namespace zarno::game::gui
