#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "platform/files.h"
#include "platform/virtual_screen.h"
#include "temporary_folder.h"

// What a folder holds of the player's: no reports for developers, and nothing that every run makes anew.
inline std::map<std::string, std::string> PlayersFiles(const std::string& folder) {
  std::map<std::string, std::string> files;
  for (const auto& entry : platform::list_folder(folder)) {
    const std::string path = folder + "/" + entry.name;
    if (!entry.status.is_folder) {
      files[entry.name] = platform::read_file(path).value_or("?");
    } else if (!entry.name.starts_with('_') && entry.name != "cached") {
      for (auto& [name, content] : PlayersFiles(path)) files[entry.name + "/" + name] = std::move(content);
    }
  }
  return files;
}

// A recorded run. Its last words tell how long it was and what was seen at its end.
struct RecordedRun {
  std::string demo;
  std::string last_words;
  std::string files;  // the player's folder
};

inline std::string LastWords(const std::string& output) {
  const std::size_t start = output.find("The demo ended");
  return start == std::string::npos ? "" : output.substr(start, output.find('\n', start) - start);
}

// Another process must come to the same end and the same files. `title` is a pattern for its window's title.
inline void ExpectSameRun(const RecordedRun& run, const std::string& program, const VirtualScreen& screen,
                          const std::string& title) {
  Program played({program, "-play", "-demofile=" + run.demo});
  screen.act("search --sync --onlyvisible --name '" + title + "'");
  // Quickly. The window may not hear the first keys yet.
  screen.act("sleep 0.5 key --delay 250 m m m m m m m m");
  EXPECT_EQ(played.wait_for("The demo ended"), run.last_words);
  EXPECT_EQ(played.finish(), EXIT_SUCCESS);
  EXPECT_EQ(PlayersFiles(run.demo + ".files"), PlayersFiles(run.files));
}

// A program on a desktop of its own, for a player without any files yet.
class DemoTest : public ::testing::Test {
 protected:
  explicit DemoTest(std::string program) : program_(std::move(program)) {
    for (const char* name : folders) {
      platform::create_folders(folder_ / name);
      setenv(name, (folder_ / name).c_str(), 1);
    }
  }
  ~DemoTest() override {
    for (const char* name : folders) unsetenv(name);
  }

  Program Start(std::vector<std::string> parameters = {}) const {
    parameters.insert(parameters.begin(), {program_, "-demofile=" + demo_});
    return Program(parameters);
  }

  std::string program_;
  TemporaryFolder folder_;
  std::string demo_ = folder_ / "run.dmo";
  VirtualScreen screen_{1280, 1024};

 private:
  static constexpr const char* folders[] = {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"};
};
