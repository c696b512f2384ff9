#include "framework/app/web_link.h"

#include <gtest/gtest.h>

namespace Plim {
namespace {

TEST(WebLink, ArrivesWhenTheBrowserTakesTheFocusOrIsGivenUp) {
  using End = WebLink::End;
  WebLink link;
  EXPECT_EQ(link.NoticeFocusLost(), End::none);
  link.Launch("https://example.org", true, 1000);
  EXPECT_TRUE(link.IsOnItsWay("https://example.org"));
  EXPECT_EQ(link.NoticeTime(13'000), End::none);
  EXPECT_EQ(link.NoticeFocusLost(), End::arrived);
  EXPECT_TRUE(link.ClosesProgram());
  EXPECT_EQ(link.NoticeFocusLost(), End::none);

  link.Launch("https://example.org", true, 20'000);
  EXPECT_EQ(link.NoticeTime(32'001), End::given_up);
  EXPECT_FALSE(link.IsOnItsWay("https://example.org"));
  EXPECT_EQ(link.NoticeTime(32'002), End::none);
}

}  // namespace
}  // namespace Plim
