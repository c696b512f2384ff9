#pragma once

#include <sys/types.h>

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Another program, which ends with this object or with the test, however that ends.
class Program {
 public:
  explicit Program(std::vector<std::string> words);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  std::string next_line();
  // The first line from now on that holds the text.
  std::string wait_for(const std::string& text);
  void send(int signal) const;
  // Waits until it ends by itself; returns its exit status, or less than 0 for the signal that ended it.
  int finish();

 private:
  std::string name_;
  pid_t id_ = -1;
  int output_ = -1;
};

// A screen of the test's own on which nothing else stands. DISPLAY names it while it lives.
class VirtualScreen {
 public:
  VirtualScreen(int width, int height, bool has_window_manager = true);
  ~VirtualScreen();
  VirtualScreen(const VirtualScreen&) = delete;
  VirtualScreen& operator=(const VirtualScreen&) = delete;

  // Moves, clicks and types as a person would; the words are those of xdotool.
  void act(const std::string& actions) const;

  // Has the screen saver hide everything, or bring it back.
  void rest(bool on) const;

  // What is seen in a box of the screen, as 0xRRGGBB.
  std::vector<std::uint32_t> look(int x, int y, int width, int height) const;

 private:
  std::optional<Program> server_;
  std::optional<Program> window_manager_;
};
