/*
 * Checks what a session saves, tells, takes back and deletes for its player, and how score, fouls
 * and skin values are read and counted. Many tests change a player through a run and then look
 * either at the same run or at a second one, which shows what has reached the files. A player has
 * a slot for the campaign and one for single games, and saves and carry values depend on the slot
 * that is set. Tests that rewrite the skin must clear its cache before they read it.
 */
#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <sstream>

#include "core/session/restart_point.h"
#include "core/skin_vectors.h"
#include "core/small_campaign.h"
#include "lib/io/file_buf.h"
#include "test_level.h"

namespace zarno::game::core {
namespace {

using testing::ElementsAre;

// Plays a level for the player: the rules see his campaign.
class PlayersLevel : public logic::HeadlessCreator {
 public:
  PlayersLevel(logic::ObjsDataReader& objs_data, CampaignPlayer& player)
      : HeadlessCreator(objs_data), player_(player) {}
  // Gives the rules this player as their campaign, so an item that is taken in the level lands in
  // his inventory.
  logic::CampaignProgressData* campaign_data() override { return &player_; }

 private:
  CampaignPlayer& player_;
};

TEST(Session, APlayerFindsAllOfItAgainAfterTheProcessWasKilled) {
  const SmallCampaign game;
  // Runs in the child and doesn't come back: it leaves by _exit(1) or by SIGKILL. If it returned,
  // the child would go on with the parent's checks.
  const auto first_evening = [&game] {
    GameRun run(game);
    run.progress().set_level_id_curr(InternedString("0;0"));
    run.progress().refill_fouls();
    run.progress().level_action_done(InternedString("0;0"), 0);

    logic::TestLevel level;
    level.add_static_obj_data("key").item = true;
    level.add_place("key", {100, 100});
    level.start();
    PlayersLevel creator(level.objs_data, *run.session.player());
    // The search runs on the level that TestLevel has built, but with the player of this run
    // behind it.
    creator.level = level.creator.level;
    logic::Game search;
    search.init(creator);
    search.take_obj(dynamic_cast<logic::MaterialObj&>(*search.objs().front()));
    search.update(0.1f);
    // After a plain exit WIFSIGNALED is false in the parent, so an incomplete search fails the
    // test there.
    if (search.mission().state() != logic::Mission::State::complete) _exit(1);

    run.progress().add_play_time(12.5f);
    run.progress().inc_score(100, ScoreEvent::level_complete_prize);
    run.progress().level_action_done(InternedString("0;0"), 1);
    run.progress().level_complete(InternedString("0;0"));
    run.profiles.save();
    // No destructor runs after this, so what the parent finds must have been written by then.
    raise(SIGKILL);
  };
  const pid_t process = fork();
  if (process == 0) first_evening();
  int status = 0;
  waitpid(process, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));

  GameRun run(game);
  EXPECT_EQ(run.profiles.size(), 1u);
  EXPECT_EQ(run.offered(), "0;1");
  // The player begins with a balance of 50 and a torch. The prize of 100 makes that 150, while the
  // total counts from 0.
  EXPECT_EQ(run.progress().score(ScoreKind::balance), 150);
  EXPECT_EQ(run.progress().score(ScoreKind::total), 100);
  EXPECT_EQ(run.progress().play_time(), 12.5f);
  ASSERT_EQ(run.progress().inventory().size(), 2u);
  EXPECT_EQ(run.progress().inventory()[0].name, "torch");
  EXPECT_EQ(run.progress().inventory()[1].name, "key");
}

TEST(Session, TellsWhoComesAndGoes) {
  const SmallCampaign game;
  ProfilesList profiles(game.profiles_file);
  std::vector<std::string> heard;
  const auto ann = std::make_shared<Profile>("Ann");
  {
    Session session(profiles, game.user_folder);
    for (const auto id : {logic::GameActionId::logged_in, logic::GameActionId::logging_out}) {
      // The handler asks the session for its profile, so that has to be set before logged_in is
      // sent and must still be there during logging_out.
      session.packets_sender().subscribe(id, [&](const logic::GameAction& action) {
        heard.push_back(logic::to_text(action) + " " + session.profile()->name());
      });
    }
    profiles.add(ann);
    session.log_in(ann);
    EXPECT_EQ(ProfilesList(game.profiles_file).size(), 1u) << "a new player is saved at once";
    session.log_in(ann);
    session.log_in(std::make_shared<Profile>("Bob"));
    EXPECT_EQ(Session::last_profile_name(), "Bob");
    session.log_out();
    session.log_out();
    EXPECT_EQ(session.player(), nullptr);
    session.log_in(ann);
  }
  // 40 is a coming and 41 a going. Changing to Bob sends Ann away first, while logging in Ann
  // twice or logging out twice tells nothing the second time. The end of the session isn't heard
  // either.
  EXPECT_THAT(heard, ElementsAre("40 Ann", "41 Ann", "40 Bob", "41 Bob", "40 Ann"));
  EXPECT_TRUE(ann->property<CampaignPlayer>()->progress().available_levels().empty())
      << "the campaign has gone with the session";
}

TEST(Session, ANewCampaignTakesTheSavedLevelsAlong) {
  const SmallCampaign game;
  GameRun run(game);
  CampaignPlayer& player = *run.session.player();
  const InternedString level("0;1");
  run.play("0;0");
  player.set_carry_values(CarryValues{1, 70});
  player.add_trophy({1, 2});
  player.set_lesson_taught(3);
  platform::replace_file(run.session.level_save_path(level), "half played");
  platform::replace_file(run.session.restart_path(level) + "/player_data.dat", "");
  // Save paths and carry values belong to a slot, so in the other one neither is found; back in
  // the campaign slot the save is there again.
  player.set_slot(PlaySlot::single);
  EXPECT_FALSE(run.session.level_save_exists(level)) << "a single game has levels of its own";
  EXPECT_FALSE(player.carry_values());
  player.set_slot(PlaySlot::campaign);
  ASSERT_TRUE(run.session.level_save_exists(level));

  // Has to save by itself: the next run reads the files without any call to save() in between. The
  // folder with the half-played level and its restart point goes as a whole.
  run.session.start_new_campaign();
  EXPECT_FALSE(platform::exists(run.session.profile_dir()));
  GameRun next(game);
  EXPECT_EQ(next.offered(), "0;0");
  // Carry values and trophies go with the old campaign, while the lessons and the id stay with the
  // player.
  EXPECT_FALSE(next.session.player()->carry_values());
  EXPECT_TRUE(next.session.player()->trophies().empty());
  EXPECT_TRUE(next.session.player()->lesson_taught(3));
  EXPECT_FALSE(next.session.player()->lesson_taught(4));
  EXPECT_EQ(next.session.player()->player_id(), player.player_id());
}

TEST(Session, ALevelIsTakenBackWithoutWhatWasWonElsewhere) {
  const SmallCampaign game;
  GameRun run(game);
  run.play("0;0");
  run.play("0;1");
  const InternedString shelf("1;0");
  run.progress().set_level_id_curr(shelf);
  // Marks the start of the level to which the restore goes back. What is won in this level from
  // here on is to be lost: 30 points, the key and later 5 points more.
  save_restart_point(run.session, shelf);
  run.progress().inc_score(30, ScoreEvent::coin);
  run.progress().add_play_time(3);
  run.progress().add_to_inventory("key");
  // Keeps the player as he was when he left the level halfway, before he went on to 1;1.
  std::stringbuf left;
  io::OStream out(left);
  run.session.player()->save(out);

  run.play("1;1");
  run.progress().set_level_id_curr(InternedString("1;1"));
  run.progress().inc_score(100, ScoreEvent::level_complete_prize);
  run.progress().dec_score(60, ScoreEvent::trophy_purchase);
  run.progress().add_to_inventory("lamp");
  run.progress().remove_from_inventory("torch");
  run.session.player()->add_trophy({1, 2});

  run.progress().set_level_id_curr(shelf);
  io::IStream saved(left);
  // Must come before the restore: it takes the save from the middle of the level and carries what
  // has changed elsewhere since then over to the restart point.
  EXPECT_TRUE(follow_restart_point(run.session, shelf, saved));
  run.progress().inc_score(5, ScoreEvent::coin);
  restore_restart_point(run.session, shelf);
  EXPECT_EQ(run.offered(), "1;0");
  EXPECT_EQ(run.progress().score(ScoreKind::level), 0);
  EXPECT_EQ(run.progress().score(ScoreKind::total), 100);
  // The 100 won and the 60 spent elsewhere stay, and the 30 and 5 of this level go, which leaves
  // 90. The total stays at 100, since the price of a trophy comes off the balance alone.
  EXPECT_EQ(run.progress().score(ScoreKind::balance), 50 + 100 - 60);
  EXPECT_TRUE(run.session.player()->trophies().contains({1, 2}));
  // The key was won in this level and goes, the lamp stays, and the torch that was given away
  // elsewhere doesn't come back.
  ASSERT_EQ(run.progress().inventory().size(), 1u);
  EXPECT_EQ(run.progress().inventory()[0].name, "lamp");

  // The first reading has used up the bytes, so they are wound back. The same save that was
  // accepted before is now refused, as it no longer fits the restart point.
  left.pubseekpos(0, std::ios::in);
  io::IStream outdated(left);
  EXPECT_FALSE(follow_restart_point(run.session, shelf, outdated))
      << "when the program was killed in between";
}

TEST(Session, ARemovedPlayerTakesHisSavedLevelsAlong) {
  const SmallCampaign game;
  GameRun run(game);
  // A save that belongs to neither of the removed players. It lies in the common folder and must
  // be there at the end.
  const std::string others = game.user_folder + "saves/autosave/another";
  platform::replace_file(others, "");
  std::vector<std::string> saves;
  // Leaves one save in each slot, since removing the player has to delete both, whichever slot is
  // set at the time.
  for (const PlaySlot slot : {PlaySlot::single, PlaySlot::campaign}) {
    run.session.player()->set_slot(slot);
    saves.push_back(run.session.level_save_path(InternedString("0;1")));
    platform::replace_file(saves.back(), "half played");
  }
  run.session.remove_player(run.session.profile());
  EXPECT_FALSE(run.session.logged_in());
  for (const std::string& save : saves) EXPECT_FALSE(platform::exists(save));

  // One who has never been there has nothing that could go.
  const auto stranger = std::make_shared<Profile>("Stranger");
  run.session.profiles().add(stranger);
  // Has a player who never logged in and so has no saves; removing him must not touch the common
  // folder.
  stranger->set_property(std::make_shared<CampaignPlayer>());
  run.session.remove_player(stranger);
  EXPECT_TRUE(run.session.profiles().empty());
  EXPECT_TRUE(platform::exists(others));
}

// A failed level takes the player back to its start, while the rules still hold on to him.
TEST(CampaignPlayer, GoesBackToWhatWasSaved) {
  const SmallCampaign game;
  GameRun run(game);
  CampaignPlayer& player = *run.session.player();
  // Is used again after load(), so the player has to be filled in place and not replaced by
  // another object.
  logic::CampaignProgressData& seen_by_the_rules = player;
  io::MemBuf saved;
  {
    io::OStream out(saved);
    player.save(out);
  }
  const std::string bytes = saved.str();
  player.add_to_inventory("key");
  run.play("0;0");

  // Lacks just the last byte, so reading fails when nearly everything has been read. The player
  // must still be unchanged then, with the torch, the key and level 0;0 complete.
  io::MemBuf damaged(bytes.substr(0, bytes.size() - 1));
  io::IStream in_damaged(damaged);
  EXPECT_THROW(player.load(in_damaged), io::Failure);
  EXPECT_EQ(seen_by_the_rules.inventory().size(), 2u);
  EXPECT_EQ(run.offered(), "0;1");

  io::IStream in(saved);
  player.load(in);
  EXPECT_EQ(seen_by_the_rules.inventory().size(), 1u);
  EXPECT_EQ(run.offered(), "0;0");
  // The loaded progress has to be tied to the campaign again, or playing 0;0 would not open 0;1.
  run.play("0;0");
  EXPECT_EQ(run.offered(), "0;1");
}

TEST(Score, IsEarnedAndSpent) {
  const SmallCampaign game;
  GameRun run(game);
  const struct {
    ScoreEvent event;
    int balance, total, level;
  } cases[] = {
      {ScoreEvent::coin, 150, 100, 100},       {ScoreEvent::tip_purchase, 50, 0, 0},
      {ScoreEvent::bonus_task, 150, 100, 100}, {ScoreEvent::trophy_purchase, 50, 100, 100},
      {ScoreEvent::foul, -50, 0, 0},
  };
  run.progress().set_level_id_curr(InternedString("0;0"));
  // The figures run on from row to row, starting at a balance of 50. An event counts in one
  // direction only: the call with 100 goes the right way, and the one with 1 goes the wrong way
  // and must change nothing. So a coin makes 150, a tip brings it back to 50, and the foul at the
  // end takes it to -50.
  for (const auto& [event, balance, total, level] : cases) {
    run.progress().inc_score(event < ScoreEvent::foul ? 100 : 1, event);
    run.progress().dec_score(event < ScoreEvent::foul ? 1 : 100, event);
    EXPECT_EQ(run.progress().score(ScoreKind::balance), balance);
    EXPECT_EQ(run.progress().score(ScoreKind::total), total);
    EXPECT_EQ(run.progress().score(ScoreKind::level), level);
  }
  // The level ends with a score of 0. The coin after it goes into the total but not into the
  // record of the finished level.
  run.progress().level_complete(InternedString("0;0"));
  run.progress().inc_score(10, ScoreEvent::coin);
  EXPECT_EQ(run.progress().score(ScoreKind::total), 10);
  EXPECT_EQ(run.progress().level_record(InternedString("0;0")).score, 0);
}

TEST(Foul, IsWhatTheSkinSays) {
  const SmallCampaign game;
  const Foul score = Foul::read();
  // The penalty is 30, but no more than the player has: 80 loses 30, 20 loses 20, and a score
  // below zero loses nothing.
  EXPECT_EQ(score.score_penalty(80), 30);
  EXPECT_EQ(score.score_penalty(20), 20);
  EXPECT_EQ(score.score_penalty(-20), 0);
  const struct {
    const char* type;
    FoulsType fouls_type;
  } cases[] = {
      {"cursor_hide", FoulsType::cursor_hide}, {"ghosts", FoulsType::ghosts}, {"Ghosts", FoulsType::empty}};
  for (const auto& [type, fouls_type] : cases) {
    game.write("common_skin.xml",
               "<menu><game><fouls value=\"2.5\" type=\"" + std::string(type) + "\"/></game></menu>");
    // Without this the values of the file before would still be read from the cache.
    vantel::common_skin().clear_cache();
    const Foul foul = Foul::read();
    EXPECT_EQ(foul.fouls_type, fouls_type) << type;
    // The value is the same in each case but counts as a time just for cursor_hide; the other
    // types leave it at 0.
    EXPECT_EQ(foul.cursor_hide_time, fouls_type == FoulsType::cursor_hide ? 2.5f : 0);
  }
}

TEST(SkinVectors, AreTheTwoNumbersOfAValue) {
  const SmallCampaign game;
  game.write("common_skin.xml", R"(<menu><a shift="1.5;-2"/><b shift="7"/><c shift="3;4;5"/></menu>)");
  vantel::common_skin().clear_cache();
  const struct {
    const char* path;
    math::Vector2<float> vector;
  } cases[] = {{"menu/a", {1.5f, -2}}, {"menu/b", {7, 0}}, {"menu/c", {3, 4}}, {"menu/d", {0, 0}}};
  for (const auto& [path, vector] : cases) {
    // The cast cuts toward zero, so 1.5 becomes 1 for the whole-number reading. A missing second
    // number gives 0, a third is passed over, and the path menu/d, which isn't in the file, gives
    // two zeros.
    const math::Vector2<int> whole{static_cast<int>(vector.x), static_cast<int>(vector.y)};
    EXPECT_EQ(read_skin_vector2f(path, "shift"), vector) << path;
    EXPECT_EQ(read_skin_vector2i(path, "shift"), whole) << path;
  }
}

}  // namespace
}  // namespace zarno::game::core
