/*
 * Fills a modal dialog with a won level's score, bonus table, total and rank, and wires its three
 * buttons. The constructor turns the result into text spots once, with fonts, colours and places
 * read from skin nodes under one path; drawing then repeats them over the base screen. Continue
 * and the answered restart question both close this screen before control passes on, while the
 * records button puts another modal screen on top and leaves this one open.
 */
#include "gui/level_end/level_complete_screen.h"

#include "gui/dialogs/confirm_screen.h"
#include "gui/play_field/game_desktop.h"
#include "gui/results/level_records_screen.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using vantel::skin;

const std::string path = "menu/LevelCompleteScreen";
constexpr int last_place = 10;  // of the best results

std::u16string number(int value) {
  return platform::to_wide(std::to_string(value));
}

}  // namespace

LevelCompleteScreen::LevelCompleteScreen(ScreenSystem& screens, GameDesktop& desktop, const Result& result,
                                         std::function<void()> on_continue)
    : ModalScreenWithText(screens, path),
      continue_button_(control(), path + "/continue"),
      restart_button_(control(), path + "/restart"),
      records_button_(control(), path + "/records") {
  add_line("/level_score", skin().text(path + "/level_score"));
  add_line("/level_score/value", number(result.score_before));
  add_line("/table_bonuses/title", skin().text(path + "/table_bonuses/title"));
  const auto [dx, dy] = skin().dimensions(path + "/table_bonuses/strings_interval");
  // Both columns shift by the same multiple of the interval, which keeps a row's text and amount
  // together: with an interval of (0, 20) the third row has i = 2 and lies 40 lower.
  for (int i = 0; const BonusRow& row : result.rows) {
    add_line("/table_bonuses/column0", row.text, {i * dx, i * dy});
    add_line("/table_bonuses/column1", number(row.amount), {i * dx, i * dy});
    ++i;
  }
  add_line("/result", skin().text(path + "/result/total_level_score"));
  add_line("/result/value", number(result.total));
  // Places beyond the tenth share the text for no place: 10 selects place10, while 11 and 0 both
  // select place0.
  const int place = result.place <= last_place ? result.place : 0;
  add_line("/result/top_rank", skin().text(path + "/result/top_rank/place" + std::to_string(place)));

  continue_button_.set_callback([this, on_continue = std::move(on_continue)] {
    close();
    on_continue();
  });
  restart_button_.set_callback([this, &desktop] { ask_for_restart(desktop); });
  // The level's id is taken now, so the callback has no need of the desktop.
  records_button_.set_callback([this, level = desktop.level_info().id] {
    screen_system().push_modal_screen(std::make_shared<LevelRecordsScreen>(screen_system(), level));
  });
}

void LevelCompleteScreen::add_line(const std::string& node, const std::u16string& text,
                                   math::Vector2<int> offset) {
  vantel::TextSpot& line = lines_.emplace_back();
  line.set_font(skin().text_font(path + node + "/font"));
  line.set_color(skin().color(path + node));
  line.set_center_lines(skin().bool_value(path + node, "centering"));
  // The offset lets all rows of a column share one skin node.
  line.set_position(skin().position(path + node) + offset);
  line.set_dimensions(skin().dimensions(path + node));
  line.set_text(text);
}

void LevelCompleteScreen::ask_for_restart(GameDesktop& desktop) {
  const auto question = std::make_shared<ConfirmScreen>(screen_system(), "menu/ConfirmLevelRestartScreen");
  question->set_notify([this, &desktop] {
    close();
    desktop.restart();
  });
  screen_system().push_modal_screen(question);
}

void LevelCompleteScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  ModalScreenWithText::on_screen_control_draw(graphics);
  for (const vantel::TextSpot& line : lines_) line.draw(graphics);
}

}  // namespace zarno::game::gui
