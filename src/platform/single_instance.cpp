#include <sys/socket.h>
#include <sys/time.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "platform/clock.h"
#include "platform/files.h"
#include "platform/system.h"

namespace platform {
namespace {

constexpr std::uint32_t patience_ms = 3000;

class Socket {
 public:
  explicit Socket(int descriptor) : descriptor_(descriptor) {}
  ~Socket() {
    if (descriptor_ >= 0) close(descriptor_);
  }
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;
  operator int() const { return descriptor_; }

 private:
  int descriptor_;
};

// Binds or connects the socket to a path; a path too long for an address fails.
bool reach(int (*call)(int, const sockaddr*, socklen_t), int socket, const std::string& path) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  if (path.size() >= sizeof address.sun_path) return false;
  path.copy(address.sun_path, path.size());
  return call(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
}

}  // namespace

// The lock tells who is first, even when a killed copy has left both files. The socket carries a request: a
// later copy connects, and the first one answers with a byte.
struct SingleInstance::Link {
  explicit Link(const std::string& path) : socket_path(path + ".socket") {
    // Without a place for the lock the game still has to start.
    first = !lock.open(path + ".lock", Access::write) || lock.try_lock() || lock.error() != EWOULDBLOCK;
    if (!first) return;
    unlink(socket_path.c_str());
    if (reach(bind, listener, socket_path)) listen(listener, 8);
  }
  ~Link() {
    if (first) unlink(socket_path.c_str());
  }

  std::string socket_path;
  OpenFile lock;
  bool first;
  Socket listener{socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)};
};

SingleInstance::SingleInstance(const std::string& name)
    : link_(std::make_unique<Link>(runtime_folder() + "/" + name)) {}

SingleInstance::~SingleInstance() = default;

bool SingleInstance::is_first() const {
  return link_->first;
}

bool SingleInstance::hand_over() {
  const std::uint32_t start = machine_ticks();
  while (machine_ticks() - start < patience_ms) {
    const Socket request(socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0));
    const timeval patience{patience_ms / 1000, 0};
    setsockopt(request, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);  // for connecting
    setsockopt(request, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    if (reach(connect, request, link_->socket_path)) {
      char answer;
      return recv(request, &answer, 1, 0) == 1;
    }
    sleep_ms(20);  // the first copy may not listen yet
  }
  return false;
}

bool SingleInstance::was_asked() {
  bool asked = false;
  while (true) {
    const Socket request(accept4(link_->listener, nullptr, nullptr, SOCK_CLOEXEC));
    if (request < 0) return asked;
    send(request, "!", 1, MSG_NOSIGNAL);
    asked = true;
  }
}

}  // namespace platform
