/*
 * Fills a table from the session's best results and lets the player wipe them. Construction and
 * activation both go through fill(), so the session is read again each time the screen is
 * activated. Clearing puts the default results in place of the player's.
 */
#include "gui/results/best_results_screen.h"

#include "gui/dialogs/confirm_screen.h"
#include "lib/log.h"

namespace zarno::game::gui {
namespace {

const std::string path = "menu/best-results";

}  // namespace

BestResultsScreen::BestResultsScreen(ScreenSystem& screens)
    : BasicScreen(screens, path),
      cancel_button_(control(), path + "/cancel"),
      clear_button_(control(), path + "/clear"),
      table_(path) {
  cancel_button_.set_callback([this] { on_back(); });
  clear_button_.set_callback([this] { ask_whether_to_clear(); });
  fill();
}

void BestResultsScreen::on_activated() {
  BasicScreen::on_activated();
  fill();
}

void BestResultsScreen::fill() {
  // add() appends below what is there, so without this a second fill would show the rows twice.
  table_.clear();
  const auto entries = screen_system().session().best_results(ResultsTable::max_rows);
  clear_button_.set_enabled(!entries.empty());
  for (const core::ResultEntry& entry : entries) {
    const auto* const result = dynamic_cast<const core::GameScoreResult*>(entry.result.get());
    // An entry whose result isn't a game score has no number to show and is left out.
    if (ZARNO_EXPECT(result)) table_.add(entry.name, result->score());
  }
}

void BestResultsScreen::ask_whether_to_clear() {
  const auto question = std::make_shared<ConfirmScreen>(screen_system(), "menu/confirm-remove-results");
  question->set_notify([this] {
    screen_system().session().clear_results();
    screen_system().session().load_default_best_results();
  });
  screen_system().push_modal_screen(question);
}

}  // namespace zarno::game::gui
