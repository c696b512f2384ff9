/*
 * Copies a level's best scores, at most ResultsTable::max_rows of them, into the table once, at
 * construction; the screen doesn't read them again while it is open.
 */
#include "gui/results/level_records_screen.h"

namespace zarno::game::gui {
namespace {

const std::string path = "menu/LevelRecordsScreen";

}  // namespace

LevelRecordsScreen::LevelRecordsScreen(ScreenSystem& screens, InternedString level)
    : BasicScreen(screens, path), ok_button_(control(), path + "/ok"), table_(path) {
  ok_button_.set_callback([this] { on_back(); });
  for (const auto& result : screens.session().results_manager().level_scores(level, ResultsTable::max_rows))
    table_.add(result->player().text(), result->score());
}

}  // namespace zarno::game::gui
