/*
 * Checks how a campaign file is read and which levels it offers as the player goes on. The first
 * tests open a run on a small campaign, play levels and compare what is offered next. A second run
 * on the same game acts as a restart, so what it offers comes from the saved progress. The last
 * two read a campaign file directly, one with gaps in its numbers and one with errors.
 */
#include <gmock/gmock.h>

#include <set>

#include "core/small_campaign.h"
#include "lib/exception.h"
#include "lib/random.h"

namespace zarno::game::core {
namespace {

using testing::ElementsAre;

// Plays whatever is offered first; the levels in their order.
std::vector<std::string> play_to_the_end(GameRun& run) {
  int ends = 0;
  run.session.packets_sender().subscribe<logic::GameActionId::campaign_complete>([&] { ++ends; });
  std::vector<std::string> levels;
  for (auto offered = run.progress().available_levels(); !offered.empty();
       offered = run.progress().available_levels()) {
    // The end must not be told while a level is still offered; after the loop it must have been
    // told once.
    EXPECT_EQ(ends, 0);
    levels.push_back(offered.front().text());
    run.play(offered.front());
  }
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(run.progress().unfinished_chapter(), nullptr);
  return levels;
}

TEST(GraphCampaign, OpensLevelsWhenThoseBeforeAreComplete) {
  const SmallCampaign game;
  GameRun run(game);
  EXPECT_EQ(run.offered(), "0;0");
  run.progress().set_level_id_curr(InternedString("0;0"));
  // Moves the level on to its action 1. The second call names action 0 again and changes nothing,
  // so the index below is 1 and not 2.
  run.progress().level_action_done(InternedString("0;0"), 0);
  run.progress().level_action_done(InternedString("0;0"), 0);  // it isn't the next one any more
  EXPECT_EQ(run.offered(), "0;0") << "the search is still to come";
  EXPECT_EQ(run.progress().level_action_index(InternedString("0;0")), 1);
  run.play("0;0");
  EXPECT_EQ(run.offered(), "0;1");
  EXPECT_EQ(run.progress().unfinished_chapter()->background, "attic");
  run.play("0;1");
  EXPECT_EQ(run.offered(), "1;0 1;1");
  run.play("1;1");
  EXPECT_EQ(run.offered(), "1;0");
  EXPECT_THAT(play_to_the_end(run), ElementsAre("1;0"));
}

TEST(RandomLevelCampaign, OffersOneDrawnLevelUntilItIsDone) {
  const SmallCampaign game("random_level");
  std::set<std::vector<std::string>> ways;
  for (std::uint32_t seed = 0; seed < 20; ++seed) {
    game_random().seed(seed * 1'000'003);
    std::string first;
    {
      // Draws a level and goes out of scope. The next run must offer the same one, so the draw has
      // to be saved and not made again.
      GameRun run(game);
      run.session.start_new_campaign();
      first = run.offered();
    }
    GameRun run(game);
    EXPECT_EQ(run.offered(), first) << "it is the same after a restart";
    const std::vector<std::string> way = play_to_the_end(run);
    ASSERT_EQ(way.size(), 4u);
    EXPECT_TRUE(way[1].starts_with("0;") && way[2].starts_with("1;")) << "chapter by chapter";
    ways.insert(way);
  }
  // Two levels in each of two chapters can come in 2 * 2 = 4 orders, and twenty seeds bring up all
  // four.
  EXPECT_EQ(ways.size(), 4u);
}

// A new version of the game has other levels than the one in which the player began.
TEST(Campaign, GoesOnWhenItsLevelsHaveChanged) {
  const SmallCampaign game("random_level");
  {
    GameRun run(game);
    run.play("0;0");
    run.play("0;1");
    run.progress().set_level_id_curr(InternedString(run.offered()));
  }
  // Keeps 0;0 and 0;1, which are done, adds 0;2 and has no chapter 1, where the current level was.
  // So 0;2 alone is left to offer, and the current level must be forgotten.
  game.write_campaign("random_level", R"(<chapter0 background="attic">
      <level0 level_button_id="trunk"><action0 type="game" fname="trunk"/><action1 type="game" fname="more"/></level0>
      <level1 level_button_id="desk"><action0 type="game" fname="desk"/></level1>
      <level2 level_button_id="new"><action0 type="game" fname="new"/></level2>
    </chapter0>)");
  {
    GameRun run(game);
    EXPECT_EQ(run.offered(), "0;2");
    EXPECT_TRUE(run.progress().level_id_curr().empty());
  }
  game.write_campaign("graph", small_chapters);
  GameRun run(game);
  EXPECT_EQ(run.offered(), "") << "the progress is one of another kind of campaign";
  // With progress of the other kind this call has to pass without an exception. A new campaign
  // then brings progress that fits.
  run.progress().level_action_done(InternedString("0;0"), 0);
  run.session.start_new_campaign();
  EXPECT_EQ(run.offered(), "0;0");
}

TEST(Campaign, IsReadAsFarAsItsNumbersGo) {
  const SmallCampaign game;
  // Numbered entries are read from 0 up to the first gap: score_group_4 is passed over for want of
  // a 3, chapter3 for want of chapter2, level2 for want of level1, and action5 with its unknown
  // type for want of action4.
  game.write("campaign.xml", R"(<root><campaign type="graph" num_fouls_for_level="2"
      score_group_0="30;10" score_group_1="12" score_group_2="-5;5" score_group_4="1;2">
    <chapter0 background="first">
      <level0 level_button_id="a">
        <action0 type="dialog" id="d" background_level="yard" need_for_open_0="7" need_for_open_2="9"/>
        <action1 type="scenario_action" id="without a picture"/>
        <action2 type="mini_game" mini_game_type="gears" id="clock"/>
        <action3 type="game"/>
        <action5 type="nonsense"/>
      </level0>
      <level2 level_button_id="c"/>
    </chapter0>
    <chapter1 background="second"><level0/></chapter1>
    <chapter3 background="fourth"/>
  </campaign></root>)");
  const auto campaign = read_campaign(game.folder / "campaign.xml");
  EXPECT_EQ(campaign->num_fouls_for_level(), 2);
  ASSERT_EQ(campaign->score_groups().size(), 3u);
  // The low end is the smaller number, whichever comes first: 30;10 gives 10 and -5;5 gives -5. A
  // missing second number counts as 0, so 12 gives 0.
  EXPECT_EQ(campaign->score_groups()[0].low, 10);
  EXPECT_EQ(campaign->score_groups()[1].low, 0);
  EXPECT_EQ(campaign->score_groups()[2].low, -5);
  EXPECT_EQ(campaign->chapters().size(), 2u);
  EXPECT_THAT(campaign->level_ids(), ElementsAre(InternedString("0;0")));

  const std::vector<LevelAction>& actions = campaign->level(InternedString("0;0")).actions;
  ASSERT_EQ(actions.size(), 4u);
  EXPECT_EQ(std::get<LevelActionData_Dialog>(actions[0]).background, "/dialogs/yard");
  EXPECT_THAT(std::get<LevelActionData_Dialog>(actions[0]).need_for_open, ElementsAre(7u));
  EXPECT_EQ(std::get<LevelActionData_ScenarioAction>(actions[1]).id, "");
  EXPECT_EQ(std::get<LevelActionData_MiniGame>(actions[2]).id, "clock");
  EXPECT_EQ(std::get<LevelActionData_Game>(actions[3]).fname, "");
  // Ids that are empty, negative, beyond the last entry or followed by a tail give a level without
  // actions, not an exception.
  for (const char* id : {"", "-1;0", "0;-1", "0;1", "2;0", "0;0/.."}) {
    EXPECT_TRUE(campaign->level(InternedString(id)).actions.empty()) << id;
  }
}

TEST(Campaign, TellsWhatIsWrongWithItsFile) {
  const SmallCampaign game;
  const struct {
    const char* text;
    const char* error;
  } cases[] = {
      {"<root", "Cannot open campaign file"},
      {"<root/>", "campaign_empty"},
      {R"(<root><campaign type="Graph"/></root>)", "campaign_empty"},
      {R"(<root><campaign type="graph" num_fouls_for_level="few"/></root>)", "Cannot convert value to UInt"},
      {R"(<root><campaign type="graph"><chapter0 background=""><level0 level_button_id="">
        <action0 type="Dialog"/></level0></chapter0></campaign></root>)",
       "Did not find type: Dialog LevelAction::path = campaign/chapter0/level0/action0"},
  };
  // Upper and lower case count in type names, so Graph and Dialog are unknown. A case that throws
  // nothing is marked as failed, and the next one still runs.
  for (const auto& [text, error] : cases) {
    game.write("campaign.xml", text);
    try {
      read_campaign(game.folder / "campaign.xml");
      ADD_FAILURE() << text;
    } catch (const std::exception& exception) {
      EXPECT_THAT(exception.what(), testing::HasSubstr(error));
    }
  }
}

}  // namespace
}  // namespace zarno::game::core
