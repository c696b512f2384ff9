#include <gmock/gmock.h>
#include <signal.h>

#include "demo_test.h"
#include "framework/app/program_texts.h"
#include "framework/crash/report_form.h"
#include "http_server.h"

namespace Plim {
namespace {

using ::testing::AllOf;
using ::testing::HasSubstr;

TEST(ReportFormTest, EveryEndOfTheSendingIsToldApart) {
  setenv("no_proxy", "*", 1);
  const struct {
    std::string answer;
    std::string failure;
  } cases[] = {
      {"HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok", ""},
      {"HTTP/1.1 200 OK\r\ntransfer-encoding: chunked\r\n\r\n2\r\nok\r\n0\r\n\r\n", ""},
      {"HTTP/1.1 404 Not Found\r\n\r\n", "The server has no place for reports."},
      {"HTTP/1.1 500 Broken\r\n\r\n", "The server answered with the error 500"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nok", "The connection broke off."},
  };
  const std::string boundary = "---------------------------7d3e1f30eec";
  std::string last_server;
  for (const auto& [answer, failure] : cases) {
    HttpServer server(answer, "--\r\n");
    const std::string address = server.address("");
    last_server = address.substr(address.find("127"));
    const auto request =
        ReportRequest(last_server, {{"usertext", ""}, {"demofile", "1" + boundary, "x.dmo"}});
    EXPECT_EQ(DescribeFailure(platform::send_request(request.value()), DefaultTexts()), failure);
    EXPECT_THAT(server.request(),
                AllOf(HasSubstr("POST /brassel_error.php"),
                      HasSubstr("--" + boundary +
                                "1\r\nContent-Disposition: form-data; name=\"usertext\"\r\n\r\n\r\n"),
                      HasSubstr("name=\"demofile\"; filename=\"x.dmo\"\r\n"),
                      HasSubstr("\r\n\r\n1" + boundary + "\r\n")));
  }
  EXPECT_EQ(DescribeFailure(platform::send_request(ReportRequest(last_server, {}).value()), DefaultTexts()),
            "The server can't be reached.");

  EXPECT_TRUE(ReportRequest("reports.example", {})->address.starts_with("https://reports.example/"));
  for (const char* name : {"", "a b", "a\r\nHost: b", "user@host", "host/path"})
    EXPECT_FALSE(ReportRequest(name, {})) << name;
}

class CrashTest : public DemoTest {
 protected:
  CrashTest() : DemoTest(platform::program_folder() + "/names") {}
};

TEST_F(CrashTest, ThePlayerSeesTheReportAndMaySendItWithTheDemo) {
  HttpServer server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", "--\r\n");
  const std::string address = server.address("");
  Program names =
      Start({"-record", "-changedir=" + folder_.path(), "-server=" + address.substr(address.find("127"))});
  names.wait_for("in front");
  screen_.act("type Anna");
  names.wait_for("'Anna'");
  names.send(SIGABRT);
  EXPECT_EQ(names.finish(), -SIGABRT);

  const std::string window = "sleep 0.5 search --sync --onlyvisible --name '^Fatal Error!$' ";
  const std::string click_left_button = "windowfocus --sync mousemove --window %1 100 280 click 1";
  screen_.act(window + click_left_button);
  screen_.act("sleep 0.5 type 'It was dark.'");
  screen_.act("key Return type 'And cold.'");
  screen_.act(window + click_left_button);
  const std::string report = platform::read_file(folder_ / "crash.txt").value();
  EXPECT_THAT(report, AllOf(HasSubstr("The program gave up"), HasSubstr("Plim::PlimAppBase::RunApp()"),
                            HasSubstr("plim_app_loop.cpp line "), HasSubstr("Product: Names\nVersion: 1.0\n"),
                            HasSubstr("Names: 12\n")));
  EXPECT_THAT(server.request(), AllOf(HasSubstr("name=\"usertext\"\r\n\r\nIt was dark.\nAnd cold.\r\n"),
                                      HasSubstr("name=\"place\"\r\n\r\nthe attic\r\n"), HasSubstr(report),
                                      HasSubstr(platform::read_file(demo_).value())));

  Program played = Start({"-play"});
  played.wait_for("'Anna'");
}

TEST_F(CrashTest, EachCrashHasItsOwnWindow) {
  const auto wait_for_windows = [](int count) {
    const std::string shown = "$(xdotool search --onlyvisible --name '^Fatal Error!$' | wc -l)";
    const std::string wait = "until [ " + shown + " = " + std::to_string(count) + " ]; do sleep 0.1; done";
    EXPECT_EQ(std::system(wait.c_str()), 0);
  };
  for (int run = 1; run <= 2; ++run) {
    Program names = Start({"-changedir=" + folder_.path()});
    names.wait_for("in front");
    names.send(SIGABRT);
    EXPECT_EQ(names.finish(), -SIGABRT);
    wait_for_windows(run);
  }
  for (const int left : {1, 0}) {
    screen_.act(
        "sleep 0.5 search --onlyvisible --name '^Fatal Error!$' "
        "windowraise windowfocus --sync mousemove --window %1 200 280 sleep 0.2 click 1");
    wait_for_windows(left);
  }
}

}  // namespace
}  // namespace Plim
