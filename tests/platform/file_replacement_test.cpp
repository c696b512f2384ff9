/*
 * Checks that replacing a file is all or nothing: afterwards there is either the old content or
 * the new, even if the writer is killed or the disk is full. replace_file saves in one call; a
 * FileReplacement is written through file() and takes effect with commit(). Where a process has to
 * be killed or limited, a child is forked and judged by its exit status or by the file it leaves
 * behind. Counting the entries of "saves" shows whether temporary files were left over.
 */
#include <gmock/gmock.h>
#include <sched.h>
#include <signal.h>
#include <sys/mount.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>

#include "platform/clock.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace platform {
namespace {

// 200,000 bytes that tell by their first what all the others are.
std::string state(int number) {
  // The remainder keeps the letters within a to z, so 27 gives 'b' just as 1 does. Two numbers in
  // a row differ in their letter, which makes a change visible.
  return std::string(200'000, static_cast<char>('a' + number % 26));
}

class Saving : public testing::Test {
 protected:
  TemporaryFolder folder_;
  // Nothing here creates "saves"; the tests rely on the replacement to do it.
  const std::string file_ = folder_ / "saves/profiles.dat";
};

TEST_F(Saving, AKilledProcessLeavesAWholeFile) {
  const std::int64_t start = clock_count();
  for (int i = 0; i < 5; ++i) ASSERT_TRUE(replace_file(file_, state(0)));
  // The mean of five saves, doubled and brought from nanoseconds to microseconds: 10,000,000
  // counted for five gives 4,000.
  const auto two_saves_us = static_cast<unsigned>((clock_count() - start) * 2 / 5 / 1000);
  std::mt19937 random(1);
  int changed = 0;
  for (int kill_number = 0; kill_number < 200; ++kill_number) {
    const auto before = read_file(file_);
    const pid_t child = fork();
    if (child == 0) {
      // The loop has no end of its own, so the child saves until it is killed and never gets back
      // into the test.
      for (int i = kill_number + 1;; ++i) replace_file(file_, state(i));
    }
    ASSERT_GT(child, 0);
    // Spreads the kills over the time of about two saves, so that they hit different moments of a
    // save.
    usleep(static_cast<unsigned>(random()) % two_saves_us);
    kill(child, SIGKILL);
    // Until the child is gone it could still change the file that is read next.
    waitpid(child, nullptr, 0);
    const auto after = read_file(file_);
    ASSERT_TRUE(after && after->size() == state(0).size());
    // One other letter would mean that two saves were mixed.
    ASSERT_EQ(after->find_first_not_of(after->front()), std::string::npos);
    changed += after != before;
  }
  EXPECT_GT(changed, 0) << "the children were killed before they could save";
  ASSERT_TRUE(replace_file(file_, "last"));
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder_ / "saves"), {}), 1) << "litter stays";
}

// Both run in a child process, for they hold until its end.
bool fill_disk(const std::string& folder) {
  // The ids are read before unshare, for in the new namespace they aren't mapped yet and would
  // read as the overflow id.
  const std::string user = std::to_string(geteuid()), group = std::to_string(getegid());
  if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0) return false;
  std::ofstream("/proc/self/uid_map") << "0 " << user << " 1";
  // Without privileges the kernel refuses a gid_map until setgroups is denied, so this has to come
  // first.
  std::ofstream("/proc/self/setgroups") << "deny";
  std::ofstream("/proc/self/gid_map") << "0 " << group << " 1";
  // The mount covers the test's folder for this child alone. It holds 102,400 bytes: enough for
  // "old", too little for the 200,000 of state().
  return mount("tmpfs", folder.c_str(), "tmpfs", 0, "size=100k") == 0;
}
bool limit_file_size(const std::string&) {
  // Otherwise the signal would end the child at the limit, and no write could return EFBIG.
  signal(SIGXFSZ, SIG_IGN);
  const rlimit limit{100'000, 100'000};
  return setrlimit(RLIMIT_FSIZE, &limit) == 0;
}

TEST_F(Saving, AFullDiskLeavesTheOldFile) {
  enum { as_it_should = 0, went_wrong = 1, not_allowed = 2 };
  const struct {
    bool (*prepare)(const std::string&);
    int error;
  } cases[] = {{fill_disk, ENOSPC}, {limit_file_size, EFBIG}};
  for (const auto& [prepare, error] : cases) {
    const pid_t child = fork();
    if (child == 0) {
      // _exit runs no destructors, so the child leaves the fixture's folder to its parent.
      if (!prepare(folder_.path())) _exit(not_allowed);
      bool right = replace_file(file_, "old");
      {
        FileReplacement save(file_);
        // The result of the write isn't looked at: commit() has to fail because of it and still
        // know the error.
        save.file().write(state(0).data(), state(0).size());
        right = right && !save.commit() && save.error() == error;
      }
      right = right && !replace_file(file_, state(0)) && read_file(file_) == "old";
      right = right && std::distance(std::filesystem::directory_iterator(folder_ / "saves"), {}) == 1;
      _exit(right ? as_it_should : went_wrong);
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_TRUE(WIFEXITED(status));
    // A system may forbid user namespaces or the mount, but lowering its own limit is open to any
    // process.
    const bool may_be_refused = prepare == fill_disk;
    EXPECT_TRUE(WEXITSTATUS(status) == as_it_should || (may_be_refused && WEXITSTATUS(status) == not_allowed))
        << error_text(error);
    if (WEXITSTATUS(status) == not_allowed) std::cout << "[ no tmpfs here ]\n";
  }
}

TEST_F(Saving, NothingHappensWithoutACommit) {
  {
    FileReplacement save(file_);
    save.file().write("half", 4);
  }
  // The destructor dropped the four bytes, while the folder made for them stays.
  EXPECT_FALSE(exists(file_));
  EXPECT_TRUE(is_folder(folder_ / "saves"));
}

TEST_F(Saving, TwoSavesAtOnceDontMix) {
  FileReplacement first(file_), second(file_);
  EXPECT_NE(first.temporary_name(), second.temporary_name());
  first.file().write("first", 5);
  second.file().write("second", 6);
  EXPECT_TRUE(list_folder(folder_ / "saves").empty()) << "an unfinished file is no file yet";
  EXPECT_TRUE(second.commit());
  EXPECT_EQ(read_file(file_), "second");
  // The last commit wins, whichever replacement was begun first.
  EXPECT_TRUE(first.commit());
  EXPECT_EQ(read_file(file_), "first");
  // A replacement can be committed once; a repeated commit fails and doesn't pass for a second
  // save.
  EXPECT_FALSE(first.commit());
}

TEST_F(Saving, TakesWhatOthersWroteUnderTheTemporaryName) {
  FileReplacement save(file_);
  std::ofstream(save.temporary_name()) << "theirs";
  // What counts is the content under the temporary name at the time of the commit, whoever wrote
  // it.
  EXPECT_TRUE(save.commit());
  EXPECT_EQ(read_file(file_), "theirs");
}

TEST_F(Saving, KeepsLinksAndRights) {
  ASSERT_TRUE(replace_file(folder_ / "elsewhere/real", "old"));
  chmod((folder_ / "elsewhere/real").c_str(), 0600);
  std::filesystem::create_symlink(folder_ / "elsewhere/real", folder_ / "link");
  // Renaming onto the link itself would turn it into a plain file, so the save has to go to its
  // target and take over the rights 0600 from there.
  ASSERT_TRUE(replace_file(folder_ / "link", "new"));
  EXPECT_TRUE(std::filesystem::is_symlink(folder_ / "link"));
  EXPECT_EQ(read_file(folder_ / "elsewhere/real"), "new");
  EXPECT_EQ(std::filesystem::status(folder_ / "elsewhere/real").permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(Saving, TellsWhyItCantSave) {
  ASSERT_TRUE(replace_file(folder_ / "file", "x"));
  // "file" is no folder, so this fails before a byte is written; commit() has to report that early
  // error.
  FileReplacement below_a_file(folder_ / "file/y");
  EXPECT_FALSE(below_a_file.commit());
  EXPECT_EQ(below_a_file.error(), ENOTDIR);
  EXPECT_FALSE(replace_file(folder_.path(), "a folder stands there"));
}

}  // namespace
}  // namespace platform
