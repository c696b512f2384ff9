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

// A program on a desktop of its own, for a player without any files yet. What is done to its window can be
// recorded, and another process must then come to the same end.
class DemoTest : public ::testing::Test {
 protected:
  // `files` is the folder of the player's files below the user's data folder.
  DemoTest(std::string program, std::string files) : program_(std::move(program)), files_(std::move(files)) {
    for (const char* name : folders) {
      platform::create_folders(folder_ / name);
      setenv(name, (folder_ / name).c_str(), 1);
    }
  }
  ~DemoTest() override {
    for (const char* name : folders) unsetenv(name);
  }

  Program Start(std::vector<std::string> parameters = {}) const {
    parameters.insert(parameters.begin(), {program_, "-demofile=" + Demo()});
    return Program(parameters);
  }
  Program StartRecording(std::vector<std::string> parameters = {}) const {
    parameters.push_back("-record");
    return Start(parameters);
  }

  // The program was closed by its player. `title` is a pattern for the window's title.
  void ExpectSameRun(Program& recorded, const std::string& title) const {
    const std::string end = recorded.wait_for("The demo ended");
    EXPECT_EQ(recorded.finish(), EXIT_SUCCESS);
    Program played = Start({"-play"});
    screen_.act("search --sync --name '" + title + "' windowfocus --sync key m");
    EXPECT_EQ(played.wait_for("The demo ended"), end);
    EXPECT_EQ(played.finish(), EXIT_SUCCESS);
    EXPECT_EQ(FilesIn(Demo() + ".files"), FilesIn(platform::user_data_folder() + "/" + files_));
  }

  std::string Demo() const { return folder_ / "run.dmo"; }

  TemporaryFolder folder_;
  VirtualScreen screen_{1280, 1024};

 private:
  static constexpr const char* folders[] = {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"};

  static std::map<std::string, std::string> FilesIn(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : platform::list_folder(folder)) {
      const std::string path = folder + "/" + entry.name;
      if (!entry.status.is_folder) files[entry.name] = platform::read_file(path).value_or("?");
      // A report for developers, or made anew by every run.
      const bool is_players = !entry.name.starts_with('_') && entry.name != "cached";
      if (entry.status.is_folder && is_players)
        for (auto& [name, content] : FilesIn(path)) files[entry.name + "/" + name] = std::move(content);
    }
    return files;
  }

  std::string program_;
  std::string files_;
};
