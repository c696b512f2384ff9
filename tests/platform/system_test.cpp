/*
 * Checks services around the program: stored settings, a single running copy, opening web
 * addresses, loading libraries and readable type names. SettingsStore reads its file when
 * constructed and saves with each change, so a second store on the same file stands for a restart.
 * SingleInstance is tested between threads and between processes, where the first copy has to keep
 * looking with was_asked() for a later one to hand over. Two groups change environment variables
 * of the whole process and undo it at the end.
 */
#include "platform/system.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "platform/clock.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace platform {
namespace {

TEST(Settings, SurviveARestart) {
  const TemporaryFolder folder;
  const std::string file = folder / "config/settings";
  // Percent sign, tab, line break and backslash have a meaning in the file or could break its
  // lines, so they have to survive being written and read.
  const std::string difficult = "100%\ttab\nline\\ Ключ";
  {
    SettingsStore store(file);
    EXPECT_TRUE(store.set("Game\\", "Volume", 0xFFFFFFFFu));
    // A backslash in the name leads into a key below: this is the value "Error" of "Game\Test3D",
    // as it is read further down.
    EXPECT_TRUE(store.set("Game", "Test3D\\Error", 3u));
    EXPECT_TRUE(store.set("Game", "Name", difficult));
    EXPECT_TRUE(store.set("Game", "Old", 1u));
    EXPECT_TRUE(store.erase("game", "OLD"));
    EXPECT_FALSE(store.erase("Game", "Old"));
  }
  const SettingsStore store(file);
  EXPECT_EQ(store.number("GAME", "volume"), 0xFFFFFFFFu);
  EXPECT_EQ(store.number("Game\\Test3D", "Error"), 3u);
  EXPECT_EQ(store.text("Game", "Name"), difficult);
  // Numbers and texts aren't converted into each other; asking for the wrong kind finds nothing.
  EXPECT_EQ(store.number("Game", "Name"), std::nullopt);
  EXPECT_EQ(store.text("Game", "Volume"), std::nullopt);
  EXPECT_EQ(store.number("Game", "Old"), std::nullopt);
}

TEST(Settings, ADamagedFileIsSetAside) {
  const TemporaryFolder folder;
  const std::string file = folder / "settings";
  // Among them are a missing line end, a number that is none, an escape cut short and a line
  // without its fields.
  for (const std::string damage :
       {"", "settings 1", "settings 1\nnumber\ta\t12", "settings 1\nnumber\ta\tx\n",
        "settings 1\ntext\ta\t%4\n", "settings 1\nnumber\n",
        "\x7F"
        "ELF\n"}) {
    ASSERT_TRUE(replace_file(file, damage));
    SettingsStore store(file);
    EXPECT_FALSE(exists(file)) << damage;
    EXPECT_EQ(read_file(file + ".bad"), damage);
    // Frees the name, or the next damaged file would be set aside under another.
    ASSERT_TRUE(delete_file(file + ".bad"));
    EXPECT_TRUE(store.set("", "a", 1u));
  }
}

TEST(Settings, AFailedSaveChangesNothing) {
  const TemporaryFolder folder;
  ASSERT_TRUE(replace_file(folder / "file", ""));
  for (const std::string& file : {std::string(), folder / "file/settings"}) {
    SettingsStore store(file);
    EXPECT_FALSE(store.set("key", "name", 1u));
    // The value mustn't stay in memory either, or the program would see a setting that is gone
    // after a restart.
    EXPECT_EQ(store.number("key", "name"), std::nullopt);
  }
}

class OneCopy : public testing::Test {
 protected:
  // Copies find each other through this folder, so the tests don't meet a program that is really
  // running.
  OneCopy() { setenv("XDG_RUNTIME_DIR", folder_.path().c_str(), 1); }
  ~OneCopy() override { unsetenv("XDG_RUNTIME_DIR"); }

  TemporaryFolder folder_;
};

TEST_F(OneCopy, ALaterCopyHandsOver) {
  SingleInstance first("game");
  ASSERT_TRUE(first.is_first());
  EXPECT_FALSE(first.was_asked());
  std::atomic<bool> done = false, came = false;
  std::thread later([&] {
    SingleInstance second("game");
    came = !second.is_first() && second.hand_over();
    done = true;
  });
  int asked = 0;
  // hand_over() waits in the other thread for somebody to look, so this loop has to run until it
  // is done. The sum shows that one request is told once.
  while (!done) {
    asked += first.was_asked();
    sleep_ms(1);
  }
  later.join();
  EXPECT_TRUE(came);
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(SingleInstance("another game").is_first());
  EXPECT_FALSE(SingleInstance("game").hand_over()) << "nobody looked";
}

TEST_F(OneCopy, AKilledCopyDoesntStandInTheWay) {
  int ready[2];
  ASSERT_EQ(pipe(ready), 0);
  const pid_t child = fork();
  if (child == 0) {
    SingleInstance first("game");
    // The byte tells the parent that the child has made its claim; without it the parent could
    // come first. pause() then holds the claim until the kill.
    write(ready[1], first.is_first() ? "y" : "n", 1) == 1 ? pause() : 0;
    _exit(0);
  }
  char was_first = 0;
  ASSERT_EQ(read(ready[0], &was_first, 1), 1);
  EXPECT_EQ(was_first, 'y');
  EXPECT_FALSE(SingleInstance("game").is_first());
  // No destructor runs after this signal, so the claim must end with the process itself.
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
  EXPECT_TRUE(SingleInstance("game").is_first());
  close(ready[0]);
  close(ready[1]);
}

TEST(OpenAddress, HandsOnlyWebAddressesToTheBrowserAndUnchanged) {
  const TemporaryFolder folder;
  const std::string path = std::getenv("PATH");
  // The folder comes first, so the script below is found in place of a real browser.
  setenv("PATH", (folder.path() + ":" + path).c_str(), 1);
  const std::string seen = folder / "seen";
  // The script writes under another name and then renames, so "seen" is complete as soon as it
  // exists. The stroke after each argument shows that exactly one arrived.
  ASSERT_TRUE(replace_file(folder / "xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > '" + seen + ".part'\nmv '" +
                                                    seen + ".part' '" + seen + "'\n"));
  chmod((folder / "xdg-open").c_str(), 0700);
  for (const char* address : {"", "file:///etc/passwd", "/bin/sh", "--help", "https://a b", "http://a\n"}) {
    EXPECT_FALSE(open_address(address)) << address;
  }
  // The scheme may be in capitals, and a shell on the way would change or run the rest.
  const std::string address = "HTTPS://example.org/?a=$(touch%20x)&b=`id`;'\"";
  EXPECT_TRUE(open_address(address));
  // open_address doesn't wait for the browser, so its trace may take a while: up to 500 times 10
  // ms.
  for (int i = 0; i < 500 && !exists(seen); ++i) sleep_ms(10);
  EXPECT_EQ(read_file(seen), address + "|");
  // Now this folder is the whole path, so a browser installed on the system can't be found either.
  setenv("PATH", folder.path().c_str(), 1);
  ASSERT_TRUE(delete_file(folder / "xdg-open"));
  EXPECT_FALSE(open_address(address)) << "there is no browser";
  setenv("PATH", path.c_str(), 1);
}

TEST(Library, FindsItsFunctions) {
  const DynamicLibrary library("libm.so.6");
  ASSERT_TRUE(library.loaded());
  const auto cosine = reinterpret_cast<double (*)(double)>(library.find("cos"));
  ASSERT_TRUE(cosine);
  EXPECT_EQ(cosine(0), 1);
  EXPECT_EQ(library.find("no_such_function"), nullptr);
  const DynamicLibrary missing("editor");
  EXPECT_FALSE(missing.loaded());
  // A library that wasn't loaded can still be asked and finds nothing.
  EXPECT_EQ(missing.find("cos"), nullptr);
}

TEST(Debugging, NamesTypesReadably) {
  struct Local {};
  EXPECT_EQ(readable_type_name(typeid(SettingsStore).name()), "platform::SettingsStore");
  // What isn't an encoded type name comes back unchanged.
  EXPECT_EQ(readable_type_name("no type"), "no type");
}

}  // namespace
}  // namespace platform
