/*
 * Sends real requests to a small server within the test and checks what comes back. An HttpServer
 * is given the raw text of its answer, send_request goes to its address(), and the HttpAnswer
 * tells by its outcome how the exchange ended, apart from the status the server gave. A 404 is
 * thus an answer like any other, while a connection that breaks off isn't.
 */
#include "platform/http.h"

#include <gmock/gmock.h>

#include <thread>

#include "http_server.h"
#include "platform/clock.h"

namespace platform {
namespace {

class Http : public testing::Test {
 protected:
  // By convention the star exempts all hosts from a proxy set in the environment, which couldn't
  // reach the server here.
  void SetUp() override { setenv("no_proxy", "*", 1); }
};

TEST_F(Http, TellsHowTheAnswerCame) {
  // Without a length or chunks, the end of the connection ends the body. A length of 100 with four
  // bytes sent, or chunks without the closing 0, is broken off, and what came is kept. The 302 is
  // handed back, not followed.
  const struct {
    std::string answer;
    HttpOutcome outcome;
    int status;
    std::string body;
  } cases[] = {
      {"HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", HttpOutcome::answered, 200, "hello"},
      {"HTTP/1.1 200 OK\r\n\r\nuntil the end", HttpOutcome::answered, 200, "until the end"},
      {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n6\r\n world\r\n0\r\n\r\n",
       HttpOutcome::answered, 200, "hello world"},
      {"HTTP/1.1 404 Not Found\r\ncontent-length: 4\r\n\r\nnone", HttpOutcome::answered, 404, "none"},
      {"HTTP/1.1 302 Found\r\nLocation: /other\r\nContent-Length: 0\r\n\r\n", HttpOutcome::answered, 302, ""},
      {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", HttpOutcome::broken_off, 200, "half"},
      {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n", HttpOutcome::broken_off, 200,
       "hello"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 21\r\n\r\nlonger than is allowed", HttpOutcome::too_large, 200,
       ""},
  };
  for (const auto& [text, outcome, status, body] : cases) {
    HttpServer server(text);
    // The limit of 20 is above the longest accepted body, 13 bytes, and one below the announced
    // 21, which is refused with an empty body.
    const HttpAnswer answer = send_request({.address = server.address(), .largest_answer = 20});
    EXPECT_EQ(answer.outcome, outcome) << text;
    EXPECT_EQ(answer.status, status) << text;
    EXPECT_EQ(answer.body, body) << text;
  }
}

TEST_F(Http, SendsWhatItIsGiven) {
  // The length is given because the zero byte would otherwise end the text after seven characters.
  const std::string body("with a \0 inside", 15);
  HttpServer server("HTTP/1.1 200 OK\r\nX-One: 1\r\nContent-Length: 0\r\n\r\n", body);
  const HttpAnswer answer = send_request({.address = server.address("/report?x=1"),
                                          .method = "POST",
                                          .headers = {"Content-Type: text/plain"},
                                          .body = body});
  EXPECT_EQ(answer.outcome, HttpOutcome::answered);
  // The headers keep their order and spelling, without the status line and the line ends.
  EXPECT_THAT(answer.headers, testing::ElementsAre("X-One: 1", "Content-Length: 0"));
  const std::string& request = server.request();
  EXPECT_TRUE(request.starts_with("POST /report?x=1 HTTP/1.1\r\n")) << request;
  EXPECT_THAT(request, testing::HasSubstr("\r\nContent-Type: text/plain\r\n"));
  EXPECT_THAT(request, testing::HasSubstr("\r\nContent-Length: 15\r\n"));
  EXPECT_TRUE(request.ends_with("\r\n\r\n" + body));
}

TEST_F(Http, TellsWhyThereIsNoAnswer) {
  std::string closed;
  {
    HttpServer server("HTTP/1.1 200 OK\r\n\r\n");
    // The address outlives its server, so after the block nobody listens there.
    closed = server.address();
    send_request({.address = closed});
  }
  EXPECT_EQ(send_request({.address = closed}).outcome, HttpOutcome::not_connected);
  // The ending .invalid is reserved and never belongs to a host.
  EXPECT_EQ(send_request({.address = "http://nowhere.invalid/"}).outcome, HttpOutcome::unknown_host);
  // A missing scheme, any other than the web's and a space in the host are refused as addresses,
  // with a text that says why.
  for (const char* address : {"", "127.0.0.1", "file:///etc/passwd", "ftp://127.0.0.1/", "http://a b/"}) {
    const HttpAnswer answer = send_request({.address = address});
    EXPECT_EQ(answer.outcome, HttpOutcome::bad_address) << address;
    EXPECT_NE(answer.error, "") << address;
  }
}

TEST_F(Http, ASilentServerHoldsNobody) {
  {
    HttpServer server("");
    // This server gives no answer, so the one second has to end the request.
    EXPECT_EQ(send_request({.address = server.address(), .timeout_seconds = 1}).outcome,
              HttpOutcome::timed_out);
  }
  HttpServer server("");
  std::atomic<bool> cancel = false;
  std::thread player([&] {
    sleep_ms(100);
    cancel = true;
  });
  const std::uint32_t start = ticks();
  // Here the flag has to end the request, about 100 ms after the start; the limit of 2000 leaves
  // room for a slow machine.
  EXPECT_EQ(send_request({.address = server.address()}, &cancel).outcome, HttpOutcome::cancelled);
  EXPECT_LT(ticks() - start, 2000u);
  // The thread uses cancel by reference, so it must end before cancel does.
  player.join();
}

}  // namespace
}  // namespace platform
