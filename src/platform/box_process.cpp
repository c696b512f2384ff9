/*
 * Passes the box's process id to the program through shared memory. A fork handler writes it in
 * the child; a signal handler in the parent reads it, kills the box, puts the former handler back
 * and raises the signal again.
 */
#include "platform/box_process.h"

#include <pthread.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <cstddef>
#include <iterator>

namespace platform {

namespace {

pid_t* shared_number() {
  void* const memory =
      mmap(nullptr, sizeof(pid_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  return memory == MAP_FAILED ? nullptr : static_cast<pid_t*>(memory);
}

}  // namespace

BoxProcess::BoxProcess() : id_(shared_number()) {
  // Fork handlers can't be removed, so this one is registered once and does nothing while open is
  // null.
  static const int prepared = pthread_atfork(nullptr, nullptr, join_parent);
  static_cast<void>(prepared);
  open = this;
  struct sigaction action {};
  action.sa_handler = end_box;
  for (std::size_t i = 0; i < std::size(signals); ++i) sigaction(signals[i], &action, &before_[i]);
}

BoxProcess::~BoxProcess() {
  for (std::size_t i = 0; i < std::size(signals); ++i) sigaction(signals[i], &before_[i], nullptr);
  open = nullptr;
  if (id_) munmap(id_, sizeof *id_);
}

bool BoxProcess::was_ended() const {
  return ended_ != 0;
}

// In the new process.
void BoxProcess::join_parent() {
  if (!open) return;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  if (open->id_) *open->id_ = getpid();
}

// What the signal does otherwise follows.
void BoxProcess::end_box(int signal) {
  open->ended_ = 1;
  if (open->id_ && *open->id_ > 0) kill(*open->id_, SIGKILL);
  for (std::size_t i = 0; i < std::size(signals); ++i) {
    if (signals[i] == signal) sigaction(signal, &open->before_[i], nullptr);
  }
  // Stays blocked until this handler returns; then the former one gets it.
  raise(signal);
}

}  // namespace platform
