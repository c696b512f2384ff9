/*
 * Lets a test talk to a real HTTP client without leaving the machine. The constructor opens the
 * port and starts a thread that serves one client, address gives the URL to call, and request
 * waits for the thread and returns what it received.
 */
#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <thread>
#include <utility>

// Takes one request on a port of this machine and gives the answer it was built with. An empty answer is held
// back until the client leaves.
class HttpServer {
 public:
  explicit HttpServer(std::string answer, std::string request_end = "\r\n\r\n")
      : answer_(std::move(answer)), request_end_(std::move(request_end)) {
    listener_ = socket(AF_INET, SOCK_STREAM, 0);
    // The port stays zero, so the system picks a free one. getsockname then tells which.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    EXPECT_EQ(bind(listener_, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(listen(listener_, 1), 0);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { serve(); });
  }
  ~HttpServer() {
    if (thread_.joinable()) thread_.join();
    close(listener_);
  }

  std::string address(const std::string& path = "/") const {
    return "http://127.0.0.1:" + std::to_string(port_) + path;
  }
  // Joining first makes it safe to read request_ without a lock. Call it once only: a second join
  // on the same thread throws.
  const std::string& request() {
    thread_.join();
    return request_;
  }

 private:
  void serve() {
    pollfd waiting{listener_, POLLIN, 0};
    // If no client comes within a minute the thread ends, so the join in the destructor does not
    // wait forever.
    if (poll(&waiting, 1, 60'000) != 1) return;
    const int client = accept(listener_, nullptr, nullptr);
    char block[4096];
    // A request may arrive in several pieces, so reading goes on until its end text is there. A
    // test that sends a body passes its own request_end.
    while (!request_.ends_with(request_end_)) {
      const ssize_t count = recv(client, block, sizeof block, 0);
      if (count <= 0) break;
      request_.append(block, static_cast<std::size_t>(count));
    }
    if (answer_.empty()) {
      recv(client, block, sizeof block, 0);
    } else {
      // Without MSG_NOSIGNAL a client that has already left would end the whole test program with
      // SIGPIPE.
      send(client, answer_.data(), answer_.size(), MSG_NOSIGNAL);
    }
    close(client);
  }

  std::string answer_;
  std::string request_end_;
  std::string request_;
  int listener_;
  int port_;
  std::thread thread_;
};
