/*
 * Runs helper programs as child processes and builds a private X screen from them. Program joins
 * the child's standard output to a pipe, and next_line() reads it, which also tells when a child
 * is ready. VirtualScreen starts Xvfb first, since its printed display number goes into DISPLAY,
 * through which the window manager, xdotool and connect() find the screen.
 */
#include "platform/virtual_screen.h"

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <utility>

Program::Program(std::vector<std::string> words) : name_(words[0]) {
  int output[2];
  if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to " + name_);
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  id_ = fork();
  if (id_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    dup2(output[1], STDOUT_FILENO);
    execvp(arguments[0], arguments.data());
    // _exit skips the exit handlers and output buffers that fork copied from the test.
    _exit(127);
  }
  // While the parent holds a writing end, read would not report the end of the output when the
  // child dies.
  close(output[1]);
  output_ = output[0];
}

Program::~Program() {
  // A failed fork and finish() both leave -1 here, which kill would take as every process it may
  // signal.
  if (id_ > 0) {
    kill(id_, SIGTERM);
    waitpid(id_, nullptr, 0);
  }
  close(output_);
}

std::string Program::next_line() {
  std::string line;
  for (char letter; read(output_, &letter, 1) == 1; line += letter)
    if (letter == '\n') return line;
  throw std::runtime_error(name_ + " has ended; is its package installed?");
}

std::string Program::wait_for(const std::string& text) {
  while (true) {
    const std::string line = next_line();
    if (line.find(text) != line.npos) return line;
  }
}

void Program::send(int signal) const {
  kill(id_, signal);
}

int Program::finish() {
  int status = 0;
  waitpid(std::exchange(id_, -1), &status, 0);
  // Exit status 3 gives 3; an end by SIGTERM, signal 15, gives -15.
  return WIFSIGNALED(status) ? -WTERMSIG(status) : WEXITSTATUS(status);
}

namespace {

using Connection = std::unique_ptr<Display, decltype(&XCloseDisplay)>;

Connection connect() {
  Connection connection(XOpenDisplay(nullptr), XCloseDisplay);
  if (!connection) throw std::runtime_error("the virtual screen can't be reached");
  return connection;
}

}  // namespace

VirtualScreen::VirtualScreen(int width, int height, bool has_window_manager) {
  const std::string size = std::to_string(width) + "x" + std::to_string(height) + "x24";
  server_.emplace(
      std::vector<std::string>{"Xvfb", "-displayfd", "1", "-screen", "0", size, "-nolisten", "tcp"});
  setenv("DISPLAY", (":" + server_->next_line()).c_str(), 1);
  // Mesa would keep files in the home folder, by a thread that can disturb the leak check at the end.
  setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
  if (!has_window_manager) return;
  // It runs this command once it answers to new windows; one that comes earlier can be lost.
  window_manager_.emplace(std::vector<std::string>{"openbox", "--sm-disable", "--startup", "echo ready"});
  while (window_manager_->next_line() != "ready") {
  }
}

// The members go after this body in reverse order, so the window manager ends before its server.
VirtualScreen::~VirtualScreen() {
  unsetenv("DISPLAY");
}

void VirtualScreen::act(const std::string& actions) const {
  if (std::system(("xdotool " + actions).c_str()) != 0)
    throw std::runtime_error("xdotool can't do: " + actions);
}

void VirtualScreen::rest(bool on) const {
  const Connection connection = connect();
  XForceScreenSaver(connection.get(), on ? ScreenSaverActive : ScreenSaverReset);
  XSync(connection.get(), False);
}

std::vector<std::uint32_t> VirtualScreen::look(int x, int y, int width, int height) const {
  const Connection connection = connect();
  XImage* image = XGetImage(connection.get(), DefaultRootWindow(connection.get()), x, y,
                            static_cast<unsigned>(width), static_cast<unsigned>(height), AllPlanes, ZPixmap);
  if (!image) throw std::runtime_error("the screen can't be read");
  // Row by row: in a box 10 wide, the pixel at column 2 of row 1 has index 12. The mask drops what
  // lies above the 24 colour bits.
  std::vector<std::uint32_t> pixels;
  for (int row = 0; row < height; ++row)
    for (int column = 0; column < width; ++column)
      pixels.push_back(static_cast<std::uint32_t>(XGetPixel(image, column, row)) & 0xFFFFFF);
  XDestroyImage(image);
  return pixels;
}
