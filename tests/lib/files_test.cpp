#include "lib/files.h"

#include <gtest/gtest.h>

#include "temporary_folder.h"

namespace zarno {
namespace {

TEST(Files, SplitsPaths) {
  const struct {
    const char *path, *folder, *name, *extension;
  } cases[] = {
      {"a/b.c/d", "a/b.c", "d", ""},       {"x.tar.gz", "", "x.tar", ".gz"}, {".cfg", "", "", ".cfg"},
      {"a\\b/f.txt", "a\\b", "f", ".txt"}, {"a/b/", "a/b", "", ""},
  };
  for (const auto& [path, folder, name, extension] : cases) {
    const auto parts = split_path(path);
    EXPECT_EQ(parts.folder, folder) << path;
    EXPECT_EQ(parts.name, name) << path;
    EXPECT_EQ(parts.extension, extension) << path;
  }
}

TEST(Files, CopiesIntoMissingFolders) {
  const TemporaryFolder folder;
  platform::replace_file(folder / "from", "text");
  EXPECT_TRUE(copy_file(folder / "from", folder / "a\\b/to", false));
  EXPECT_FALSE(copy_file(folder / "from", folder / "a\\b/to", false));
  EXPECT_EQ(platform::read_file(folder / "a/b/to"), "text");
}

TEST(Files, TakesANumberedNameWhenTheOldReportCannotMakeWay) {
  const TemporaryFolder folder;
  platform::replace_file(folder / "x.log", "old");
  platform::replace_file(folder / "x.prev.log/in the way", "");
  platform::OpenFile file;
  EXPECT_EQ(open_file_anywhere(file, folder / "x.log"), folder / "x_1.log");
  EXPECT_TRUE(file.is_open());
  EXPECT_EQ(platform::read_file(folder / "x.log"), "old");
}

}  // namespace
}  // namespace zarno
