/*
 * Sends one HTTP request with libcurl and gathers status, headers and body into an answer.
 * send_request sets up an easy handle, puts it into a multi handle of its own and lets perform
 * drive it; the multi interface hands control back between steps, so the cancel flag can be looked
 * at. Meanwhile curl calls take_header and take_body, which both write into the one Transfer on
 * send_request's stack. At the end outcome_of turns curl's code into an outcome, unless cancelling
 * or the size limit has settled it already.
 */
#include "platform/http.h"

#include <curl/curl.h>

#include <memory>
#include <optional>
#include <utility>

namespace platform {
namespace {

// The request is held by reference, so it must live as long as the transfer. curl keeps pointers
// to this object and to its error buffer, so it is declared before the handles and thus destroyed
// after them.
struct Transfer {
  const HttpRequest& request;
  HttpAnswer answer;
  char error[CURL_ERROR_SIZE] = "";
};

// curl calls this once for each header line, with an element size of 1, so `count` alone is the
// length. The data has no terminating zero.
std::size_t take_header(char* data, std::size_t, std::size_t count, void* transfer) {
  std::string line(data, count);
  while (line.ends_with('\n') || line.ends_with('\r')) line.pop_back();
  auto& headers = static_cast<Transfer*>(transfer)->answer.headers;
  if (line.starts_with("HTTP/")) {
    headers.clear();  // those before belonged to an interim answer
  } else if (!line.empty()) {
    headers.push_back(std::move(line));
  }
  // Any other number would make curl break off the transfer.
  return count;
}

std::size_t take_body(char* data, std::size_t, std::size_t count, void* pointer) {
  auto& transfer = *static_cast<Transfer*>(pointer);
  // The body never grows past the limit, so the subtraction can't wrap around, while a sum of the
  // two sizes could. With a limit of 100 and 90 bytes held, a piece of 11 is refused whole and the
  // 90 stay.
  if (count > transfer.request.largest_answer - transfer.answer.body.size()) {
    transfer.answer.outcome = HttpOutcome::too_large;
    // Taking fewer bytes than offered makes curl stop with a write error. The outcome set before
    // keeps send_request from reporting that as broken_off.
    return 0;
  }
  transfer.answer.body.append(data, count);
  return count;
}

HttpOutcome outcome_of(CURLcode code) {
  switch (code) {
    case CURLE_OK:
      return HttpOutcome::answered;
    case CURLE_URL_MALFORMAT:
    case CURLE_UNSUPPORTED_PROTOCOL:
      return HttpOutcome::bad_address;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY:
      return HttpOutcome::unknown_host;
    case CURLE_OPERATION_TIMEDOUT:
      return HttpOutcome::timed_out;
    case CURLE_COULDNT_CONNECT:
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
      return HttpOutcome::not_connected;
    default:
      return HttpOutcome::broken_off;
  }
}

// Runs the one transfer to its end; none when it was cancelled.
std::optional<CURLcode> perform(CURLM* transfers, const std::atomic<bool>* cancel) {
  int running = 1;
  while (!cancel || !*cancel) {
    // A failure of the multi handle itself has no code of the easy kind; this one ends up as
    // broken_off in outcome_of.
    if (curl_multi_perform(transfers, &running) != CURLM_OK) return CURLE_FAILED_INIT;
    int left;
    // There is a single handle, so the first message is the end of this transfer.
    if (const CURLMsg* message = curl_multi_info_read(transfers, &left)) return message->data.result;
    // Sleeps until there is traffic, but no longer than 50 ms, which bounds how late a cancel is
    // noticed.
    curl_multi_poll(transfers, nullptr, 0, 50, nullptr);
  }
  return std::nullopt;
}

}  // namespace

HttpAnswer send_request(const HttpRequest& request, const std::atomic<bool>* cancel) {
  // A static local is initialised once even when several threads come here first, and later calls
  // see the same result.
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  Transfer transfer{request, {}};
  HttpAnswer& answer = transfer.answer;
  const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> transfers(curl_multi_init(),
                                                                        curl_multi_cleanup);
  const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> easy(curl_easy_init(), curl_easy_cleanup);
  if (ready != CURLE_OK || !transfers || !easy) {
    answer.error = "out of memory";
    return answer;
  }

  // A header name with nothing after the colon tells curl to leave out its own header of that
  // name.
  curl_slist* list = curl_slist_append(nullptr, "Expect:");  // small servers don't know how to answer it
  for (const std::string& header : request.headers) list = curl_slist_append(list, header.c_str());
  // curl doesn't copy the list, so it has to stay until the transfer is over.
  const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(list, curl_slist_free_all);

  CURL* const curl = easy.get();
  curl_easy_setopt(curl, CURLOPT_URL, request.address.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_DEFAULT_PROTOCOL, "none");  // an address without one is refused
  // Without this curl may use signals for timeouts, which doesn't go together with several
  // threads.
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_TIMEOUT, static_cast<long>(request.timeout_seconds));
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, transfer.error);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, take_header);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, take_body);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
  // An empty POST comes here too, so that it is sent with a length of 0. The size is given because
  // the body may contain zero bytes; curl reads it from the request without copying.
  if (!request.body.empty() || request.method == "POST") {
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
  }
  // The custom method below changes just the word that is sent. Without this option curl would
  // wait for the body that a HEAD answer announces but doesn't carry.
  if (request.method == "HEAD") curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
  curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());

  curl_multi_add_handle(transfers.get(), curl);
  const std::optional<CURLcode> result = perform(transfers.get(), cancel);
  curl_multi_remove_handle(transfers.get(), curl);

  // Stays 0 when no status line came.
  long status = 0;
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  answer.status = static_cast<int>(status);
  if (!result) {
    answer.outcome = HttpOutcome::cancelled;
  } else if (answer.outcome != HttpOutcome::too_large) {
    answer.outcome = outcome_of(*result);
    // curl doesn't fill the buffer for every error; the general text for the code stands in then.
    if (*result != CURLE_OK) answer.error = *transfer.error ? transfer.error : curl_easy_strerror(*result);
  }
  return answer;
}

}  // namespace platform
