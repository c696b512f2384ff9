/*
 * Walks a WebLink through its ends with invented times in milliseconds, so nothing is really
 * waited for.
 */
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
  EXPECT_EQ(link.NoticeTime(13'000, true), End::none);
  EXPECT_EQ(link.NoticeFocusLost(), End::arrived);
  EXPECT_TRUE(link.ClosesProgram());
  EXPECT_EQ(link.NoticeFocusLost(), End::none);

  link.Launch("https://example.org", true, 20'000);
  // After exactly 12 seconds, as above, the link is still on its way; one millisecond more gives
  // it up.
  EXPECT_EQ(link.NoticeTime(32'001, true), End::given_up);
  EXPECT_FALSE(link.IsOnItsWay("https://example.org"));
  EXPECT_EQ(link.NoticeTime(32'002, true), End::none);

  // Nobody saw the focus go when the program didn't have it.
  link.Launch("https://example.org", false, 40'000);
  EXPECT_EQ(link.NoticeTime(48'000, false), End::none);
  // Here time alone decides: past 8 seconds the link counts as arrived.
  EXPECT_EQ(link.NoticeTime(48'001, false), End::arrived);
}

}  // namespace
}  // namespace Plim
