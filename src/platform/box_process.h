#pragma once

#include <signal.h>
#include <sys/types.h>

namespace platform {

// SDL shows a message box in a process of its own. While this object lives, such a box ends with the program,
// and also when the program is asked to end.
class BoxProcess {
 public:
  BoxProcess();
  ~BoxProcess();
  BoxProcess(const BoxProcess&) = delete;
  BoxProcess& operator=(const BoxProcess&) = delete;

  // Nobody has answered.
  bool was_ended() const;

 private:
  static constexpr int signals[] = {SIGTERM, SIGINT, SIGHUP};
  static void end_box(int signal);
  static void join_parent();

  static inline BoxProcess* open = nullptr;
  pid_t* const id_;  // seen by both processes
  volatile sig_atomic_t ended_ = 0;
  struct sigaction before_[3];
};

}  // namespace platform
