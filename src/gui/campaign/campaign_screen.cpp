/*
 * Runs the campaign map: on_calculate compares the levels that can be played with those shown and
 * rebuilds the buttons when they differ, a press hands the level to ways_.play_level, and on_play
 * closes the map once no level is left. levels_, level_buttons_ and background_ belong together
 * and are replaced in show_levels alone.
 */
#include "gui/campaign/campaign_screen.h"

#include "gui/data_path.h"
#include "gui/dialogs/leave_dialog.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/campaign";

}  // namespace

// The profiler's report is written for the first map of the program's run alone, as a local static
// is set up once.
CampaignScreen::CampaignScreen(ScreenSystem& screens, Ways ways)
    : BasicScreen(screens, path),
      ways_(std::move(ways)),
      back_button_(control(), path + "/back"),
      first_plane_(skin().image_ptr("data/Gui/Backgrounds/campaign-first-plane", true)),
      brackets_("campaign-bracket") {
  // Where the time has gone on the way here.
  [[maybe_unused]] static const bool reported = (profiler_write_report(0), true);
  back_button_.set_callback([this] { ask_whether_to_leave(*this); });

  const std::string text = path + "/text_choose_level";
  choose_level_text_.set_font(skin().text_font(text));
  choose_level_text_.set_color(skin().color(text));
  choose_level_text_.set_position(skin().position(text + "/position_center_by_x"));
  choose_level_text_.set_centered(true);
  choose_level_text_.set_text(skin().text(text));
}

void CampaignScreen::on_activated() {
  BasicScreen::on_activated();
  set_playlist("data/music/campaign.txt", true);
}

void CampaignScreen::on_calculate(float dt) {
  const ProfileTimeMeasure section("CampaignScreen::on_calculate()");
  BasicScreen::on_calculate(dt);
  const std::vector<InternedString> levels = player().progress().available_levels();
  // New buttons start transparent, so rebuilding on an unchanged list would keep them from
  // lighting up. An empty list leaves the last map standing until on_play closes it.
  if (!levels.empty() && levels != levels_) show_levels(levels);
  for (LevelButton& button : level_buttons_) button.update(dt);
}

void CampaignScreen::on_play(float) {
  if (!player().progress().available_levels().empty()) return;
  close();
  ways_.finished();
}

void CampaignScreen::show_levels(const std::vector<InternedString>& levels) {
  levels_ = levels;
  level_buttons_.clear();
  for (const InternedString id : levels) {
    level_buttons_.emplace_back(control(), screen_system().session().campaign().level(id))
        .set_callback([this, id] {
          // The slot is looked at when the button is pressed, not when it is made.
          if (player().slot() == core::PlaySlot::campaign) ways_.play_level(id);
        });
  }
  // Without an unfinished chapter background_ is null, and drawing skips it.
  const core::ChapterDescriptor* const chapter = player().progress().unfinished_chapter();
  background_ =
      chapter ? skin().image_ptr(data_path("Gui/backgrounds/" + chapter->background), true) : nullptr;
}

void CampaignScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  if (background_) graphics.PasteImage(*background_, 0, 0);
  for (const LevelButton& button : level_buttons_) button.paint(graphics);
  // Lies over the buttons, along the bottom edge: a picture 200 high on a screen of 768 starts at
  // 568.
  if (first_plane_)
    graphics.PasteImage(*first_plane_, 0, logic::config::screen_ly.value() - first_plane_->CellHeight());
  choose_level_text_.draw(graphics);
  brackets_.draw(graphics, back_button_);
}

}  // namespace zarno::game::gui
