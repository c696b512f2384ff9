#include "framework/demo/demo.h"

#include <gmock/gmock.h>

#include <functional>
#include <stdexcept>

#include "framework/demo/playback.h"
#include "platform/clock.h"
#include "platform/keys.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

using platform::Event;
using platform::EventKind;
using platform::MouseButton;
using ::testing::ElementsAre;
using ::testing::ElementsAreArray;
using ::testing::HasSubstr;
using ::testing::ThrowsMessage;

std::string Describe(const Event& event) {
  return std::to_string(static_cast<int>(event.kind)) + " key " + std::to_string(event.key) +
         (event.repeat ? " again" : "") + " unit " + std::to_string(event.unit) + " at " +
         std::to_string(event.x) + "," + std::to_string(event.y) + " button " +
         std::to_string(static_cast<int>(event.button)) + (event.double_click ? " twice" : "") + " notches " +
         std::to_string(event.notches);
}

// The game's part in a demo: it hears events, asks questions and notes everything with its time.
struct Game {
  void Note(const std::string& what) {
    notes.push_back(std::to_string(platform::ticks() - start) + ": " + what);
  }
  void Hear(const std::optional<Event>& live = {}) {
    for (auto event = demo.NextEvent(live); event; event = demo.NextEvent({})) Note(Describe(*event));
  }
  void Update(int count) {
    for (int i = 0; i < count; ++i) {
      if (demo.IsLoadingDone(i == 2)) Note("loaded");
      ASSERT_TRUE(demo.IsUpdateNext());
      demo.BeginUpdate();
    }
  }

  Demo demo;
  std::uint32_t start = 0;
  std::vector<std::string> notes;
};

// The same game, played and recorded. Only in the recording does the machine answer.
void Play(Game& run) {
  const bool live = run.demo.IsRecording();
  run.start = platform::ticks();
  const auto hear = [&](const Event& event) { run.Hear(live ? std::optional(event) : std::nullopt); };
  hear({.kind = EventKind::mouse_move, .x = 300, .y = -20});
  hear({.kind = EventKind::mouse_move, .x = 331, .y = -51});
  run.Update(40);
  hear(
      {.kind = EventKind::mouse_down, .x = 3000, .y = 7, .button = MouseButton::right, .double_click = true});
  hear({.kind = EventKind::mouse_wheel, .x = 3000, .y = 7, .notches = -3});
  hear({.kind = EventKind::key_down, .key = platform::key::quote});
  hear({.kind = EventKind::key_down, .key = platform::key::quote, .repeat = true});
  run.Update(1);
  hear({.kind = EventKind::character, .unit = u'щ'});
  run.Note(run.demo.Answer([&] { return std::string(live ? "a\0b" : "live", 3); }));
  run.Note(
      std::get<std::string>(*run.demo.ReadSetting([&] { return Demo::Setting(live ? "kept" : "live"); })));
  EXPECT_EQ(run.demo.ReadSetting([&] { return live ? std::nullopt : Demo::Setting(7u); }), std::nullopt);
  EXPECT_TRUE(run.demo.WriteSetting([&] { return live; }));
  hear({.kind = EventKind::minimised});
  hear({.kind = EventKind::focus_lost});
  run.Update(500);
}

class DemoFileTest : public ::testing::Test {
 protected:
  TemporaryFolder folder_;
  std::string file_ = folder_ / "run.dmo";
};

TEST_F(DemoFileTest, ARunIsRepeated) {
  std::vector<std::string> notes;
  {
    Game run;
    run.demo.Record(file_, "1.0");
    Play(run);
    notes = run.notes;
    // The program may end here without a word.
    Game other;
    other.demo.Play(file_, "1.0");
    Play(other);
    EXPECT_THAT(other.notes, ElementsAreArray(notes));
    EXPECT_FALSE(other.demo.IsUpdateNext());
  }
  EXPECT_THAT(notes, ::testing::Contains(HasSubstr("400: 3 key 0 unit 0 at 2047,7")));
  const std::uint32_t now = platform::machine_ticks();
  EXPECT_LE(platform::ticks() - now, 1000u) << "without a demo time goes on";
}

TEST_F(DemoFileTest, NumberedOnesMakeRoomForTheNext) {
  const std::string base = folder_ / "run";
  EXPECT_EQ(FindLatestDemo(base), 0);
  for (const char* name : {"3.dmo", "7.dmo", "12.dmo", ".dmo", "x9.dmo", "99.txt"})
    platform::replace_file(base + name, "");
  EXPECT_EQ(FindLatestDemo(base), 12);
  DeleteOldestDemo(base, 4);
  EXPECT_TRUE(platform::exists(base + "3.dmo"));
  DeleteOldestDemo(base, 3);
  EXPECT_FALSE(platform::exists(base + "3.dmo"));
  EXPECT_TRUE(platform::exists(base + "7.dmo"));
}

TEST_F(DemoFileTest, TheWatcherJumps) {
  Game run;
  run.demo.Record(file_, "1.0");
  run.Update(1000);
  run.demo.Finish();
  const struct {
    std::u16string letters;
    int stop;
  } cases[] = {{u"m", 1000},      {u"0", 1000},   {u"9", 500}, {u"n", 1},
               {u"j0:07\r", 200}, {u"j7\x1b", 0}, {u"l1\r", 0}};
  for (const auto& [letters, stop] : cases) {
    Game watched;
    watched.demo.Play(file_, "1.0");
    Playback playback(watched.demo);
    for (const char16_t letter : letters) playback.TakeLetter(letter);
    while (playback.IsFast()) {
      watched.demo.IsLoadingDone(false);
      watched.demo.BeginUpdate();
    }
    EXPECT_EQ(watched.demo.Time(), stop);
  }
}

TEST_F(DemoFileTest, ADamagedOneIsRefusedOrEnds) {
  {
    Game run;
    run.demo.Record(file_, "1.0");
    run.Hear(Event{.kind = EventKind::mouse_move, .x = 300, .y = 20});
    run.Update(3);
    run.demo.Answer([] { return "an answer"; });
  }
  const std::string whole = *platform::read_file(file_);
  const auto play = [&](const std::string& content) {
    platform::replace_file(file_, content);
    Game run;
    run.demo.Play(file_, "1.0");
    run.Hear();
    for (int i = 0; i < 3 && run.demo.IsUpdateNext(); ++i) {
      run.demo.BeginUpdate();
      run.Hear();
      run.demo.IsLoadingDone(false);
    }
    run.demo.Answer([] { return ""; });
  };
  EXPECT_NO_THROW(play(whole));
  for (std::size_t i = 0; i < whole.size(); ++i) {
    std::string flipped = whole;
    flipped[i] = static_cast<char>(~flipped[i]);
    for (const std::string& damaged : {whole.substr(0, i), flipped}) {
      try {
        play(damaged);
      } catch (const std::runtime_error&) {
      }
    }
  }

  Game run;
  EXPECT_THAT([&] { run.demo.Play(folder_ / "none", "1.0"); },
              ThrowsMessage<std::runtime_error>("Demo file not found: " + (folder_ / "none")));
  platform::replace_file(file_, whole);
  EXPECT_THAT([&] { run.demo.Play(file_, "1.1"); },
              ThrowsMessage<std::runtime_error>("This demo file appears to be for '1.0'"));
  EXPECT_FALSE(run.demo.IsPlaying());
}

}  // namespace
}  // namespace Plim
