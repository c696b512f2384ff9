/*
 * Checks the file functions on real folders: finding names in any spelling, access modes, locks,
 * listing, deleting, moving and the folders given by the environment. in() puts a short name below
 * the fixture's folder_, replace_file mostly supplies the content, and read_file, exists or a
 * listing judges the result. Many tests build on the state their earlier lines left, so their
 * steps can't be reordered. The last one changes variables of the whole process and resets HOME
 * and removes the others before it ends.
 */
#include "platform/files.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "temporary_folder.h"

namespace platform {
namespace {

using testing::ElementsAre;

// Keeps the order of list_folder, so that ElementsAre checks the sorting too.
std::vector<std::string> names(std::string_view folder, std::string_view pattern = "*") {
  std::vector<std::string> result;
  for (const FolderEntry& entry : list_folder(folder, pattern)) result.push_back(entry.name);
  return result;
}

class Files : public testing::Test {
 protected:
  std::string in(const std::string& name) const { return folder_ / name; }

  TemporaryFolder folder_;
};

TEST_F(Files, DataIsFoundInAnySpelling) {
  ASSERT_TRUE(replace_file(in("data/Gui/x.png"), "picture"));
  EXPECT_EQ(read_file(folder_.path() + "\\DATA\\Gui//x.PNG"), "picture");
  // Parts that exist take their spelling from the disk, and backslashes and double slashes become
  // single slashes.
  EXPECT_EQ(resolve(in("DATA\\Gui//x.PNG")), in("data/Gui/x.png"));
  // "New" and "Y.png" don't exist and stay as they were asked for; the parts before them are still
  // corrected.
  EXPECT_EQ(resolve(in("DATA/GUI/New/Y.png")), in("data/Gui/New/Y.png"));
  // ".." and the slash at the end are kept, not folded away.
  EXPECT_EQ(resolve(in("Data/../DATA/gui/")), in("data/../data/Gui/"));
  EXPECT_TRUE(is_folder(in("Data/GUI")));
  EXPECT_FALSE(exists(in("data/Gui/x.png/y")));
  EXPECT_FALSE(exists(""));
}

TEST_F(Files, FoldersThatDifferInCaseAreSearchedBoth) {
  ASSERT_TRUE(replace_file(in("Data/gui/a.xml"), "a"));
  std::filesystem::create_directories(in("data/Gui"));
  OpenFile file;
  ASSERT_TRUE(file.open(in("data/Gui/b.xml"), Access::create_new));
  // data/Gui exists exactly as spelled but has no such file, so the search has to go on in
  // Data/gui.
  EXPECT_EQ(resolve(in("data/Gui/A.xml")), in("Data/gui/a.xml"));
  EXPECT_EQ(resolve(in("Data/gui/B.xml")), in("data/Gui/b.xml"));
  // A name found in neither folder stays as given, so a new file lands where the caller said.
  EXPECT_EQ(resolve(in("data/Gui/new.xml")), in("data/Gui/new.xml"));
}

TEST_F(Files, ChangesInAFolderAreSeenAtOnce) {
  for (int i = 0; i < 50; ++i) {
    const std::string number = std::to_string(i);
    // Each answer comes right after a change to the same folder, so a listing remembered from
    // before would give a wrong one.
    EXPECT_FALSE(exists(in("X" + number)));
    ASSERT_TRUE(replace_file(in("x" + number), ""));
    EXPECT_TRUE(exists(in("X" + number)));
    ASSERT_TRUE(delete_file(in("X" + number)));
    EXPECT_FALSE(exists(in("X" + number)));
  }
}

TEST_F(Files, AnOpenFileDoesWhatItsAccessSays) {
  const std::string name = in("f");
  OpenFile file;
  EXPECT_FALSE(file.open(name, Access::read));
  EXPECT_EQ(file.error(), ENOENT);
  // The system itself lets a folder be opened for reading, so open has to refuse it on its own.
  EXPECT_FALSE(file.open(folder_.path(), Access::read));
  EXPECT_EQ(file.error(), EISDIR);

  ASSERT_TRUE(file.open(name, Access::create_new));
  EXPECT_EQ(file.write("0123456789", 10), 10u);
  // A seek that fails moves nothing and loses nothing, so the close after it still succeeds.
  EXPECT_EQ(file.seek(-1), -1);
  ASSERT_TRUE(file.close());
  EXPECT_FALSE(file.close());
  EXPECT_FALSE(file.open(name, Access::create_new));
  EXPECT_EQ(file.error(), EEXIST);

  // Opening for writing keeps the old content: two bytes are overwritten and the other eight stay.
  ASSERT_TRUE(file.open(name, Access::write));
  EXPECT_EQ(file.write("ab", 2), 2u);
  ASSERT_TRUE(file.close());
  EXPECT_EQ(read_file(name), "ab23456789");

  ASSERT_TRUE(file.open(name, Access::read));
  char text[20];
  EXPECT_EQ(file.seek(8), 8);
  // From position 8 of 10 two bytes are left. A short read at the end is no error.
  EXPECT_EQ(file.read(text, sizeof text), 2u);
  EXPECT_EQ(file.error(), 0);
  EXPECT_EQ(file.tell(), 10);
  EXPECT_EQ(file.write("x", 1), 0u);
  EXPECT_NE(file.error(), 0);
  // close() fails if a write failed before, so a caller who checks it alone still learns of the
  // loss.
  EXPECT_FALSE(file.close()) << "the lost byte is told again";

  // Unlike create_new, this accepts a file that exists, and empties it.
  ASSERT_TRUE(file.open(name, Access::create));
  EXPECT_EQ(file.size(), 0);
}

TEST_F(Files, OneHolderLocksAFile) {
  OpenFile first, second;
  ASSERT_TRUE(first.open(in("lock"), Access::write));
  ASSERT_TRUE(second.open(in("lock"), Access::write));
  EXPECT_TRUE(first.try_lock());
  // The lock belongs to the open file and not to the process, so a second holder is refused even
  // here.
  EXPECT_FALSE(second.try_lock());
  first.close();
  EXPECT_TRUE(second.try_lock());
}

TEST_F(Files, ListsByPatternSorted) {
  for (const char* name : {"b.PNG", "A.png", "a", "c.txt", "ключ.png"})
    ASSERT_TRUE(replace_file(in(name), "12"));
  ASSERT_TRUE(create_folders(in("Sub.d")));
  // As on Windows, "*.*" also matches names without a dot. The order ignores case, which puts
  // "Sub.d" after "c.txt".
  EXPECT_THAT(names(folder_.path(), "*.*"), ElementsAre("a", "A.png", "b.PNG", "c.txt", "Sub.d", "ключ.png"));
  EXPECT_THAT(names(folder_.path(), "*.Png"), ElementsAre("A.png", "b.PNG", "ключ.png"));
  EXPECT_THAT(names(folder_.path(), "A.*"), ElementsAre("a", "A.png"));
  EXPECT_THAT(names(folder_.path(), "?.png"), ElementsAre("A.png", "b.PNG"));
  // A question mark stands for one letter, not one byte: the four letters of this name take eight
  // bytes in UTF-8.
  EXPECT_THAT(names(folder_.path(), "????.p*g"), ElementsAre("ключ.png"));
  EXPECT_THAT(names(in("missing")), ElementsAre());
  const auto entries = list_folder(folder_.path(), "c*");
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0].status.size, 2u);
  EXPECT_FALSE(entries[0].status.is_folder);
}

TEST_F(Files, DeletesATreeButNothingItLinksTo) {
  ASSERT_TRUE(replace_file(in("outside/kept"), "kept"));
  ASSERT_TRUE(replace_file(in("tree/a/b/file"), ""));
  std::filesystem::create_symlink(in("outside"), in("tree/a/link"));
  std::filesystem::create_symlink(in("outside/kept"), in("tree/link"));
  std::filesystem::create_symlink(in("outside"), in("link"));
  EXPECT_TRUE(delete_folder_tree(in("Tree\\")));
  EXPECT_FALSE(exists(in("tree")));
  // Even with a slash behind it, the link itself is removed and not the folder it leads to.
  EXPECT_TRUE(delete_folder_tree(in("link/")));
  EXPECT_EQ(read_file(in("outside/kept")), "kept");

  EXPECT_FALSE(delete_folder_tree(in("missing")));
  EXPECT_FALSE(delete_folder_tree(in("outside/kept")));
  // An empty name, "." and ".." are refused, for they would delete something other than a folder
  // that was named.
  for (const std::string& name : {std::string(), in("outside/."), in("outside/..")}) {
    EXPECT_FALSE(delete_folder_tree(name)) << name;
  }
  EXPECT_EQ(read_file(in("outside/kept")), "kept");
}

TEST_F(Files, MovesAndCopiesReplaceOnlyWhenTold) {
  ASSERT_TRUE(replace_file(in("a"), "a"));
  ASSERT_TRUE(replace_file(in("b"), "b"));
  // "B" is found as "b", so the move would replace a file and is refused.
  EXPECT_FALSE(move_file(in("a"), in("B")));
  EXPECT_FALSE(copy_file(in("a"), in("b"), false));
  EXPECT_EQ(read_file(in("b")), "b");
  EXPECT_TRUE(copy_file(in("a"), in("b"), true));
  EXPECT_TRUE(copy_file(in("a"), in("c"), false));
  // The folders new/sub are created on the way.
  EXPECT_TRUE(move_file(in("a"), in("new/sub\\d")));
  EXPECT_TRUE(move_file(in("new/sub/d"), in("d")));
  EXPECT_TRUE(delete_folder_tree(in("new")));
  EXPECT_EQ(set_aside(in("b")), in("b.bad"));
  EXPECT_EQ(set_aside(in("c")), in("c.bad"));
  ASSERT_TRUE(replace_file(in("c"), "c"));
  // "c.bad" is taken by the file set aside before, so the next one gets a number, and neither is
  // lost.
  EXPECT_EQ(set_aside(in("c")), in("c.bad2"));
  EXPECT_EQ(set_aside(in("missing")), "");
  EXPECT_THAT(names(folder_.path()), ElementsAre("b.bad", "c.bad", "c.bad2", "d"));
  // "b" had been overwritten by the copy of "a" before it was set aside.
  EXPECT_EQ(read_file(in("b.bad")), "a");
}

TEST_F(Files, MovesToAnotherFileSystem) {
  struct stat here, there;
  // The test needs two devices: only between them does a plain rename fail, so that the content
  // must be copied and the old file removed.
  if (stat("/dev/shm", &there) != 0 || access("/dev/shm", W_OK) != 0 ||
      stat(folder_.path().c_str(), &here) != 0 || here.st_dev == there.st_dev) {
    GTEST_SKIP() << "there is only one file system";
  }
  const std::string target = "/dev/shm/" + std::filesystem::path(folder_.path()).filename().string();
  ASSERT_TRUE(replace_file(in("a"), "content"));
  EXPECT_TRUE(move_file(in("a"), target));
  EXPECT_FALSE(exists(in("a")));
  EXPECT_EQ(read_file(target), "content");
  EXPECT_TRUE(delete_file(target));
}

TEST_F(Files, FoldersFollowTheEnvironment) {
  const struct {
    const char* variable;
    std::string (*folder)();
    const char* in_home;
  } cases[] = {{"XDG_DATA_HOME", user_data_folder, "/.local/share"},
               {"XDG_CONFIG_HOME", user_config_folder, "/.config"}};
  // Copied into a string, for the pointer from getenv may not outlive the setenv below.
  const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
  setenv("HOME", in("home/").c_str(), 1);
  for (const auto& [variable, folder, in_home] : cases) {
    setenv(variable, in("own/").c_str(), 1);
    EXPECT_EQ(folder(), in("own"));
    // A relative path counts as if the variable weren't set, so the folder below HOME is used.
    setenv(variable, "relative", 1);
    EXPECT_EQ(folder(), in("home") + in_home);
    unsetenv(variable);
    EXPECT_EQ(folder(), in("home") + in_home);
  }
  setenv("HOME", home.c_str(), 1);

  setenv("TMPDIR", folder_.path().c_str(), 1);
  const std::string own = temporary_folder();
  ASSERT_TRUE(own.starts_with(folder_.path()));
  // The second call has to accept the folder that the first one made.
  EXPECT_EQ(temporary_folder(), own);
  chmod(own.c_str(), 0777);
  EXPECT_EQ(temporary_folder(), "") << "others could write there";
  unsetenv("TMPDIR");
  EXPECT_TRUE(program_file().starts_with(program_folder() + "/"));
}

}  // namespace
}  // namespace platform
