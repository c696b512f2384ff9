#include "platform/virtual_screen.h"

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <thread>

namespace {

// A program that ends with the test, however that ends. `kept` stays open in it.
pid_t start(std::vector<std::string> words, int kept = -1) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  const pid_t child = fork();
  if (child != 0) return child;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  for (int file = 3; file < 256; ++file)
    if (file != kept) close(file);
  execvp(arguments[0], arguments.data());
  _exit(127);
}

void stop(pid_t program) {
  if (program <= 0) return;
  kill(program, SIGTERM);
  waitpid(program, nullptr, 0);
}

using Connection = std::unique_ptr<Display, decltype(&XCloseDisplay)>;

Connection connect() {
  Connection connection(XOpenDisplay(nullptr), XCloseDisplay);
  if (!connection) throw std::runtime_error("the virtual screen can't be reached");
  return connection;
}

}  // namespace

VirtualScreen::VirtualScreen(int width, int height) {
  int answer[2];
  if (pipe(answer) != 0) throw std::runtime_error("no pipe to the virtual screen");
  const std::string size = std::to_string(width) + "x" + std::to_string(height) + "x24";
  server_ = start({"Xvfb", "-displayfd", std::to_string(answer[1]), "-screen", "0", size, "-nolisten", "tcp"},
                  answer[1]);
  close(answer[1]);
  std::string number;
  for (char digit; read(answer[0], &digit, 1) == 1 && digit != '\n';) number += digit;
  close(answer[0]);
  if (number.empty()) throw std::runtime_error("Xvfb doesn't start; is the package xvfb installed?");
  setenv("DISPLAY", (":" + number).c_str(), 1);
  window_manager_ = start({"openbox", "--sm-disable"});
  wait_for_window_manager();
}

VirtualScreen::~VirtualScreen() {
  stop(window_manager_);
  stop(server_);
  unsetenv("DISPLAY");
}

void VirtualScreen::wait_for_window_manager() const {
  const Connection connection = connect();
  const Atom sign = XInternAtom(connection.get(), "_NET_SUPPORTING_WM_CHECK", False);
  for (int i = 0; i < 1000; ++i) {
    int count = 0;
    if (Atom* atoms = XListProperties(connection.get(), DefaultRootWindow(connection.get()), &count)) {
      const bool ready = std::find(atoms, atoms + count, sign) != atoms + count;
      XFree(atoms);
      if (ready) return;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  throw std::runtime_error("openbox doesn't start; is the package openbox installed?");
}

void VirtualScreen::act(const std::string& actions) const {
  if (std::system(("xdotool " + actions).c_str()) != 0)
    throw std::runtime_error("xdotool can't do: " + actions);
}

std::vector<std::uint32_t> VirtualScreen::look(int x, int y, int width, int height) const {
  const Connection connection = connect();
  XImage* image = XGetImage(connection.get(), DefaultRootWindow(connection.get()), x, y,
                            static_cast<unsigned>(width), static_cast<unsigned>(height), AllPlanes, ZPixmap);
  if (!image) throw std::runtime_error("the screen can't be read");
  std::vector<std::uint32_t> pixels;
  for (int row = 0; row < height; ++row)
    for (int column = 0; column < width; ++column)
      pixels.push_back(static_cast<std::uint32_t>(XGetPixel(image, column, row)) & 0xFFFFFF);
  XDestroyImage(image);
  return pixels;
}
