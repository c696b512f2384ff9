/*
 * Checks what becomes of the player's files when the process is killed, the disk is full or a file
 * is cut, and that results and old players are read back as they were written. Most tests bring
 * the files into some state and then open a new run on the same game to see what it finds. The
 * first does its saving in child processes, and the second limits file sizes for the whole
 * process, so that limit has to be lifted again.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>

#include <fstream>
#include <set>

#include "core/campaign/campaign_graph.h"
#include "core/killed_child.h"
#include "core/small_campaign.h"
#include "lib/io/file_buf.h"

namespace zarno::game::core {
namespace {

using testing::ElementsAre;

std::vector<std::string> names(const std::vector<ResultEntry>& entries) {
  std::vector<std::string> names;
  for (const ResultEntry& entry : entries) {
    const int score = std::dynamic_pointer_cast<GameScoreResult>(entry.result)->score();
    names.push_back(entry.name + " " + std::to_string(score));
  }
  return names;
}

ResultEntry result(const std::string& name, int score) {
  return {name, std::make_shared<GameScoreResult>(score)};
}

class SavedFiles : public testing::Test {
 protected:
  // The names of the player's files, without folders.
  std::vector<std::string> files() const {
    std::vector<std::string> files;
    for (const auto& entry : platform::list_folder(game_.user_folder + "saves")) files.push_back(entry.name);
    return files;
  }
  std::string path(const std::string& name) const { return game_.user_folder + "saves/" + name; }

  const SmallCampaign game_;
};

TEST_F(SavedFiles, AreWholeWheneverTheProcessIsKilled) {
  GameRun run(game_);
  const std::string old_file = *platform::read_file(game_.profiles_file);
  // Runs in the child on a copy of the run, so the parent's stays unplayed. The watch begins at
  // the SIGSTOP, so the moments of death fall into save() and not into the play.
  const auto finish_level = [&run] {
    run.play("0;0");
    raise(SIGSTOP);
    run.profiles.save();
  };
  std::set<std::string> seen;
  int moment = 0;
  // Moment 0 kills at the stop itself, before save(), and each round goes one stop further. The
  // child that comes to its end closes the loop and leaves the new file behind for the last check.
  for (bool killed = true; killed; ++moment) {
    std::ofstream(game_.profiles_file) << old_file;
    killed = kill_at(moment, finish_level);
    seen.insert(*platform::read_file(game_.profiles_file));
  }
  // Makes sure that the kills were spread over many stops, or seeing two contents would prove
  // little.
  EXPECT_GT(moment, 30);
  EXPECT_EQ(seen.size(), 2u) << "the old file or the new one";
  EXPECT_EQ(GameRun(game_).offered(), "0;1");
}

TEST_F(SavedFiles, StandWhenTheDiskIsFull) {
  GameRun run(game_);
  run.session.add_game_result(result("Ann", 10));
  run.play("0;0");
  rlimit old_limit;
  getrlimit(RLIMIT_FSIZE, &old_limit);
  // Going over the limit raises SIGXFSZ, which ends a process by default; when it is ignored, the
  // write fails with an error instead.
  const auto old_handler = signal(SIGXFSZ, SIG_IGN);
  for (const rlim_t limit : {0, 30, 100}) {
    // The hard limit stays as it is, since an ordinary process can't raise it again.
    const rlimit full{limit, old_limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    // The second save is tried when the first has failed, so false means that both did.
    const bool saved = run.profiles.save() || run.session.results_manager().save();
    const int place = run.session.add_game_result(result("Bob", static_cast<int>(limit)));
    run.session.log_in(std::make_shared<Profile>("New"));
    run.session.log_in(run.profiles.at(0));
    // Lifted before the checks, because the limit holds for other files that the process writes
    // too, such as a test log.
    setrlimit(RLIMIT_FSIZE, &old_limit);
    EXPECT_FALSE(saved) << limit;
    EXPECT_GT(place, 0) << "the game goes on";
    GameRun next(game_);
    EXPECT_EQ(next.offered(), "0;0") << limit;
    EXPECT_THAT(names(next.session.best_results(9)), ElementsAre("Ann 10"));
  }
  signal(SIGXFSZ, old_handler);
  EXPECT_TRUE(run.profiles.save());
  EXPECT_EQ(GameRun(game_).offered(), "0;1");
}

TEST_F(SavedFiles, LoseNothingSilentlyWhenTheyAreCut) {
  {
    GameRun run(game_);
    run.profiles.add(std::make_shared<Profile>("Bob"));
    run.session.log_in(run.profiles.find("Bob"));
    for (const char* name : {"Ann", "Bob"}) run.session.add_game_result(result(name, 10));
    run.session.results_manager().add(
        std::make_shared<ScoreLevelResult>(InternedString("Ann"), InternedString("0;0"), 5));
  }
  const struct {
    std::string name;
    std::set<std::size_t> kept;  // players or results, by the length of what is left
  } cases[] = {{"profiles.dat", {0, 1}}, {"results.bin", {0, 1, 2}}, {"stats.dat", {}}};
  for (const auto& [name, kept] : cases) {
    const std::string whole = *platform::read_file(path(name));
    std::set<std::size_t> seen;
    // Starts one byte short and goes down by 37. Below zero the unsigned size wraps to a huge
    // number, which ends the loop: a file of 100 bytes is tried with 99, 62 and 25.
    for (std::size_t size = whole.size() - 1; size < whole.size(); size -= 37) {
      platform::replace_file(path(name), whole.substr(0, size));
      ProfilesList profiles(game_.profiles_file);
      const Session session(profiles, game_.user_folder);
      ASSERT_EQ(platform::read_file(path(name + ".bad")), whole.substr(0, size)) << name;
      platform::delete_file(path(name + ".bad"));
      if (name == "profiles.dat") seen.insert(profiles.size());
      if (name == "results.bin") seen.insert(session.best_results(9).size());
    }
    // Both results can be left when the cut falls behind them. For stats.dat nothing is counted;
    // there the .bad copy is what matters.
    EXPECT_EQ(seen, kept) << name;
    platform::replace_file(path(name), whole);
  }
}

TEST_F(SavedFiles, KeepElevenResultsInTheirOrder) {
  const int scores[] = {30, 50, 30, 70, 10, 50, 30, 20, 70, 40, 30};
  std::vector<int> places;
  {
    GameRun run(game_);
    char name = 'a';
    // A result goes behind its equals but gets the place of the first of them: c with 30 finds b
    // 50 and a 30 and gets 2, as a has. Ten are kept, so the eleventh pushes out e with 10.
    for (const int score : scores) places.push_back(run.session.add_game_result(result({name++}, score)));
    EXPECT_EQ(run.session.add_game_result(result("worst", 10)), 0);
    EXPECT_EQ(run.session.add_game_result(result("last", 20)), 10) << "the place of its equal";
    ResultsManager& results = run.session.results_manager();
    const InternedString level("0;0");
    for (const int score : {5, 9, 5}) {
      results.add(std::make_shared<ScoreLevelResult>(InternedString("Ann"), level, score));
    }
    EXPECT_EQ(results.rank_of(results.level_scores(level, 3)[2]), 2);
    // The same values in another object aren't found: a rank belongs to the entry itself.
    EXPECT_EQ(results.rank_of(std::make_shared<ScoreLevelResult>(InternedString("Ann"), level, 9)), -1);
  }
  EXPECT_THAT(places, ElementsAre(1, 1, 2, 1, 5, 2, 4, 7, 1, 5, 6));
  for (int restart = 0; restart < 2; ++restart) {
    GameRun run(game_);
    EXPECT_THAT(names(run.session.best_results(99)),
                ElementsAre("d 70", "i 70", "b 50", "f 50", "j 40", "a 30", "c 30", "g 30", "k 30", "h 20"));
    EXPECT_EQ(run.session.best_results(3).size(), 3u);
    const auto level_scores = run.session.results_manager().level_scores(InternedString("0;0"), 2);
    ASSERT_EQ(level_scores.size(), 2u);
    EXPECT_EQ(level_scores[0]->score(), 9);
  }
  GameRun run(game_);
  run.session.clear_results();
  run.session.load_default_best_results();
  EXPECT_THAT(names(run.session.best_results(99)), ElementsAre("Zoë 300", "Bob 100"));
}

// Every field has a value of its own, so that none can take another's place.
TEST_F(SavedFiles, OfOlderGamesComeBackAsTheyWere) {
  io::MemBuf bytes;
  io::OStream out(bytes);
  std::int32_t next = 1;
  // Counts on through all blocks, so a number shows which field it was written for.
  const auto numbers = [&](int count) {
    for (int i = 0; i < count; ++i) out << next++;
  };
  // Takes 12 * 4 + 3 = 51 numbers, so the first block ends at 51 and the second at 102.
  const auto run = [&] {
    out.write_u8(0) << true;
    for (int entry = 0; entry < 12; ++entry) {
      out.write_u8(0);
      numbers(4);
      out << "text " + std::to_string(next);
    }
    numbers(3);
  };
  out.write_u8(0) << false << std::string("0123456789ABCDEF0123456789ABCDEF");
  run();
  run();
  out << true;
  out.write_u8(0);
  numbers(2);
  run();
  out.write_u32(1) << std::string("a run");
  run();
  out << std::int32_t{1} << true;
  numbers(72);
  for (int slot = 0; slot < 2; ++slot) {
    out.write_u8(0);
    numbers(3);
    out << false << true;
    out.write_u32(2);
    numbers(2);
  }
  numbers(24 + 1 + 3);
  out.write_u32(2) << true << 8 << false << 9;
  out.write_u32(2) << std::string("hello-0") << std::string("hello-1");
  out << std::shared_ptr<CampaignProgressBase>(std::make_shared<CampaignGraphProgress>());
  out.write_u32(2) << 1 << 5 << 2 << 3;
  out.flush();

  CampaignPlayer player;
  io::IStream in(bytes);
  player.load(in);
  // The S is not in the bytes: the id was written without it, and saving again must give the same
  // bytes.
  EXPECT_EQ(player.player_id(), "0123456789ABCDEF0123456789ABCDEFS");
  EXPECT_TRUE(player.single_mode_open());
  EXPECT_EQ(player.lesson_count(1), 9);
  EXPECT_TRUE(player.seen().contains("hello-1"));
  EXPECT_TRUE(player.trophies().contains({2, 3}));
  // The last three numbers of the second block are 100, 101 and 102, and the start score is the
  // middle one.
  EXPECT_EQ(player.run_record().start_score, 101);
  io::MemBuf again;
  io::OStream out_again(again);
  player.save(out_again);
  out_again.flush();
  EXPECT_TRUE(again.str() == bytes.str());
}

}  // namespace
}  // namespace zarno::game::core
