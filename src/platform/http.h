#pragma once

// One HTTP request at a time, with TLS.

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace platform {

struct HttpRequest {
  std::string address;  // http or https
  std::string method = "GET";
  std::vector<std::string> headers = {};  // "Name: value"
  std::string body = {};
  int timeout_seconds = 30;
  std::size_t largest_answer = 16 << 20;
};

enum class HttpOutcome {
  answered,  // with any status; redirections are not followed
  bad_address,
  unknown_host,
  not_connected,  // refused, unreachable or without a trusted certificate
  broken_off,
  timed_out,
  too_large,
  cancelled,
};

// When the answer didn't come whole, status, headers and body hold what came.
struct HttpAnswer {
  HttpOutcome outcome = HttpOutcome::not_connected;
  int status = 0;
  std::vector<std::string> headers;  // "Name: value"
  std::string body;
  std::string error;  // for the log
};

// Waits for the answer. Setting `cancel` from another thread ends it early.
HttpAnswer send_request(const HttpRequest& request, const std::atomic<bool>* cancel = nullptr);

}  // namespace platform
