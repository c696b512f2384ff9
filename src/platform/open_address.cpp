/*
 * Hands a web address to xdg-open as a process of its own and reports whether that could be
 * started, not whether a page opened.
 */
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <thread>

#include "platform/system.h"
#include "platform/text.h"

namespace platform {

bool open_address(const std::string& address) {
  const std::string folded = fold_case(address);
  const bool is_web = folded.starts_with("http://") || folded.starts_with("https://");
  // Spaces and control characters are refused. Bytes above 127 pass, which is why the parameter is
  // unsigned: as negative numbers they would fail the comparison.
  const auto is_printed = [](unsigned char c) { return c > ' ' && c != 127; };
  if (!is_web || !std::all_of(address.begin(), address.end(), is_printed)) return false;

  // The browser outlives the game and its signals.
  posix_spawnattr_t own_session;
  posix_spawnattr_init(&own_session);
  posix_spawnattr_setflags(&own_session, POSIX_SPAWN_SETSID | POSIX_SPAWN_SETSIGMASK);
  // A new process inherits the signals its parent thread has blocked; the empty set unblocks them.
  sigset_t none;
  sigemptyset(&none);
  posix_spawnattr_setsigmask(&own_session, &none);
  std::string opener = "xdg-open", argument = address;
  char* const arguments[] = {opener.data(), argument.data(), nullptr};
  pid_t process;
  const int error = posix_spawnp(&process, opener.c_str(), nullptr, &own_session, arguments, environ);
  posix_spawnattr_destroy(&own_session);
  if (error) return false;
  // An ended child stays in the process table until it is waited for. A thread does that, so the
  // caller isn't held up.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
  return true;
}

}  // namespace platform
