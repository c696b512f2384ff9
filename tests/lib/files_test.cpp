/*
 * Checks how paths are taken apart and how a free file name is found when the wanted one is taken.
 */
#include "lib/files.h"

#include <gtest/gtest.h>

#include "temporary_folder.h"

namespace zarno {
namespace {

TEST(Files, SplitsPaths) {
  // The extension begins at the last dot of the name and keeps it. A dot in a folder does not
  // count, and ".cfg" is all extension with no name.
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

TEST(Files, NumberNamesUntilOneIsFree) {
  const TemporaryFolder folder;
  std::vector<std::string> names;
  for (int i = 0; i < 3; ++i) {
    platform::OpenFile file;
    // All three rounds start at 9. The second finds it taken and goes on in hexadecimal to a, and
    // the third asks for six digits, where 000009 is still free.
    names.push_back(open_unique_file(file, folder / "shot_", ".png", 9, i == 2));
  }
  EXPECT_EQ(names, (std::vector{folder / "shot_9.png", folder / "shot_a.png", folder / "shot_000009.png"}));
  platform::OpenFile file;
  // Where no file can be made at all the name comes back empty.
  EXPECT_EQ(open_unique_file(file, folder / "missing/shot_", ".png"), "");
}

TEST(Files, TakesANumberedNameWhenTheOldReportCannotMakeWay) {
  const TemporaryFolder folder;
  platform::replace_file(folder / "x.log", "old");
  // This makes a folder with something in it out of the name the old log should move to, so the
  // move fails. The old log must then stay as it is.
  platform::replace_file(folder / "x.prev.log/in the way", "");
  platform::OpenFile file;
  EXPECT_EQ(open_file_anywhere(file, folder / "x.log"), folder / "x_1.log");
  EXPECT_TRUE(file.is_open());
  EXPECT_EQ(platform::read_file(folder / "x.log"), "old");
}

}  // namespace
}  // namespace zarno
