/*
 * Asks for a name, makes a profile of it and logs it in. name() is the one judge of the input: it
 * decides whether the OK button is enabled while the player types, and on_forward asks it again
 * before anything is created. The profile is added to the session's list, then logged in, and the
 * callback runs only after close.
 */
#include "gui/players/new_player_screen.h"

#include "lib/config/config_value.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/new-player";

// In pixels, as written in the dialog. So wide it fits the tables of results, too.
const vantel::ConfigValueReadOnly<int> name_max_width("new_player_screen/@name_max_width", 140);

}  // namespace

NewPlayerScreen::NewPlayerScreen(ScreenSystem& screens, bool cancel_allowed)
    : BasicScreen(screens, path),
      cancel_allowed_(cancel_allowed),
      name_edit_(control(), path + "/edit"),
      ok_button_(control(), path + "/ok"),
      cancel_button_(control(), path + "/cancel") {
  const int width = dimensions().width;
  ok_button_.set_callback([this] { on_forward(); });
  ok_button_.set_enabled(false);
  cancel_button_.set_callback([this] { on_back(); });
  if (!cancel_allowed) {
    cancel_button_.set_visible(false);
    ok_button_.set_position({(width - ok_button_.dimensions().width) / 2, ok_button_.position().y});
  }
  name_edit_.set_max_width(name_max_width.value());
  name_edit_.set_on_char([this] { ok_button_.set_enabled(!name().empty()); });

  const std::string text = path + "/text";
  prompt_text_.set_font(skin().text_font(text));
  prompt_text_.set_color(skin().color(text));
  prompt_text_.set_text(skin().text(text));
  prompt_text_.fit(0);
  prompt_text_.set_position(
      {(width - prompt_text_.dimensions().width) / 2, skin().int_value(text, "position_y")});
}

// Gives an empty string for text that is empty or all spaces, or that equals an existing player's
// name apart from case. Other text comes back as typed, with any spaces around it.
std::string NewPlayerScreen::name() const {
  const std::string name = platform::to_narrow(name_edit_.text());
  if (name.find_first_not_of(' ') == name.npos) return {};
  const core::ProfilesList& profiles = screen_system().session().profiles();
  for (std::size_t i = 0; i < profiles.size(); ++i) {
    // Files that are named after players don't tell "Anna" from "anna".
    if (platform::fold_case(profiles.at(i)->name()) == platform::fold_case(name)) return {};
  }
  return name;
}

void NewPlayerScreen::on_activated() {
  BasicScreen::on_activated();
  name_edit_.take_focus();
}

void NewPlayerScreen::on_forward() {
  const std::string name = this->name();
  if (name.empty()) return;
  const auto profile = std::make_shared<core::Profile>(name);
  core::Session& session = screen_system().session();
  session.profiles().add(profile);
  session.log_in(profile);
  close();
  if (notify_) notify_();
}

// Hiding the button isn't the whole rule: without cancel_allowed_ a call from elsewhere does
// nothing either.
void NewPlayerScreen::on_back() {
  if (cancel_allowed_) close();
}

}  // namespace zarno::game::gui
