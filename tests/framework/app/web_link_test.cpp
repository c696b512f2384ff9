#include "framework/app/web_link.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "temporary_folder.h"

namespace Plim {
namespace {

TEST(WebLink, ArrivesWhenTheBrowserTakesTheFocus) {
  const TemporaryFolder folder;
  const std::string path = std::getenv("PATH");
  setenv("PATH", folder.path().c_str(), 1);
  std::filesystem::create_symlink("/bin/true", folder / "xdg-open");

  WebLink link;
  EXPECT_FALSE(link.NoticeFocusLost(0));
  EXPECT_TRUE(link.Launch("https://example.org", true, 1000));
  std::filesystem::remove(folder / "xdg-open");
  EXPECT_TRUE(link.Launch("https://example.org", true, 2000)) << "it is on its way already";
  EXPECT_TRUE(link.NoticeFocusLost(3000));
  EXPECT_FALSE(link.NoticeFocusLost(4000));
  EXPECT_FALSE(link.Launch("https://example.org", true, 5000));
  EXPECT_FALSE(link.NoticeFocusLost(6000));
  setenv("PATH", path.c_str(), 1);
}

}  // namespace
}  // namespace Plim
