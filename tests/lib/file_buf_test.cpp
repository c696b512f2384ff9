/*
 * Compares FileBuf with what ends up on the disk: the open modes, text and binary reading, moving
 * about, appending and errors. Most tests write through the buffer, close it or let it go out of
 * scope, and then read the file by another way through content_of. That order matters, as written
 * bytes may wait in the buffer until then.
 */
#include "lib/io/file_buf.h"

#include <gtest/gtest.h>

#include <istream>
#include <ostream>
#include <random>

#include "temporary_folder.h"

namespace zarno::io {
namespace {

using std::ios;

std::string content_of(const std::string& file) {
  return platform::read_file(file).value_or("(missing)");
}

TEST(FileBuf, OpensByTheMode) {
  const TemporaryFolder folder;
  const auto old_file = folder / "old", new_file = folder / "new";
  // Unlike std::filebuf, ios::out alone keeps the old content and writes over its start, so
  // "12345" becomes "xy345", and ios::in | ios::out makes a missing file. ios::in | ios::trunc
  // opens nothing and leaves the file untouched.
  const struct {
    ios::openmode mode;
    std::string old_content_after, new_content_after;  // after writing "xy" where that is possible
  } cases[] = {
      {ios::in, "12345", "(missing)"},
      {ios::out, "xy345", "xy"},
      {ios::out | ios::ate, "12345xy", "xy"},
      {ios::out | ios::app, "12345xy", "xy"},
      {ios::in | ios::out, "xy345", "xy"},
      {ios::out | ios::trunc, "xy", "xy"},
      {ios::in | ios::out | ios::trunc, "xy", "xy"},
      {ios::in | ios::trunc, "12345", "(missing)"},
  };
  for (const auto& [mode, old_content_after, new_content_after] : cases) {
    platform::replace_file(old_file, "12345");
    platform::delete_file(new_file);
    for (const auto& file : {old_file, new_file}) {
      // The result of sputn is not checked, since some modes cannot write. The buffer ends with
      // each round, so both files are finished before they are compared.
      FileBuf buffer(file, mode | ios::binary);
      buffer.sputn("xy", 2);
    }
    EXPECT_EQ(content_of(old_file), old_content_after) << mode;
    EXPECT_EQ(content_of(new_file), new_content_after) << mode;
  }
}

TEST(FileBuf, ReadsTextWithPlainLineEnds) {
  const TemporaryFolder folder;
  const auto file = folder / "text";
  const std::string long_line(40000, 'x');
  // Only the pair \r\n becomes \n, a lone \r stays, and \x1a ends the text. That literal is split
  // in two because \x1ab would be read as one escape.
  const std::pair<std::string, std::string> cases[] = {
      {"a\r\nb", "a\nb"},
      {"a\rb\r", "a\rb\r"},
      {"a\x1a"
       "b",
       "a"},
      {long_line + "\r\n" + long_line, long_line + "\n" + long_line},
      {"", ""},
  };
  for (const auto& [stored, text] : cases) {
    platform::replace_file(file, stored);
    FileBuf buffer(file, ios::in);
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(&buffer), {}), text);
  }
}

// Any mix of writing, reading and moving does to the file what it does to a string.
TEST(FileBuf, ActsLikeBytesInARow) {
  const TemporaryFolder folder;
  const auto file = folder / "bytes";
  // The fixed seed gives the same steps on every run, so a failure can be repeated.
  std::mt19937 random(7);
  std::string expected, chunk;
  std::size_t position = 0;
  FileBuf buffer(file, ios::in | ios::out | ios::trunc | ios::binary);
  for (int step = 0; step < 3000; ++step) {
    // Every fiftieth step may move up to 39999 bytes, the others up to 299, so that small and very
    // large transfers mix.
    chunk.assign(random() % (step % 50 ? 300 : 40000), static_cast<char>('a' + step % 26));
    switch (random() % 4) {
      case 0:
        ASSERT_EQ(buffer.sputn(chunk.data(), chunk.size()), chunk.size());
        // Writes over what is there and grows the string by the rest: with 6 bytes, position 4 and
        // a chunk of 5, two bytes are replaced by five and 9 remain.
        expected.replace(position, std::min(chunk.size(), expected.size() - position), chunk);
        position += chunk.size();
        break;
      case 1: {
        // Near the end sgetn gives fewer bytes than asked for, so the chunk is cut to what came.
        chunk.resize(buffer.sgetn(chunk.data(), chunk.size()));
        ASSERT_EQ(chunk, expected.substr(position, chunk.size()));
        position += chunk.size();
        break;
      }
      case 2:
        position = random() % (expected.size() + 1);
        ASSERT_EQ(buffer.pubseekpos(position), position);
        break;
      default:
        const auto back = std::min<std::size_t>(random() % 200, expected.size());
        position = expected.size() - back;
        ASSERT_EQ(buffer.pubseekoff(-static_cast<off_t>(back), ios::end), position);
    }
    // Reading and writing share one position. Asking for it after every step shows a slip at once
    // and not thousands of bytes later.
    ASSERT_EQ(buffer.pubseekoff(0, ios::cur), position);
  }
  // One byte before the start is refused with -1.
  EXPECT_EQ(buffer.pubseekoff(-static_cast<off_t>(expected.size()) - 1, ios::end), -1);
  ASSERT_TRUE(buffer.close());
  EXPECT_EQ(content_of(file), expected);
}

TEST(FileBuf, AddsToAFileThatGrowsMeanwhile) {
  const TemporaryFolder folder;
  const auto file = folder / "list";
  FileBuf first(file, ios::out | ios::app | ios::binary), second(file, ios::out | ios::app | ios::binary);
  first.sputn("a", 1);
  second.sputn("bc", 2);
  first.pubsync();
  second.pubsync();
  // The other buffer has added "bc" in the meantime, so "d" has to go behind it. The position is
  // then 4, although this buffer wrote only two bytes.
  first.sputn("d", 1);
  EXPECT_EQ(first.pubseekoff(0, ios::cur), 4);
  first.close();
  EXPECT_EQ(content_of(file), "abcd");
}

TEST(FileBuf, KeepsTheOldFileWhenTheWriterFails) {
  const TemporaryFolder folder;
  const auto file = folder / "save";
  platform::replace_file(file, "old");
  try {
    // Leaving by an exception must not replace the old file, while leaving normally does, as the
    // trunc cases of OpensByTheMode show.
    FileBuf buffer(file, ios::out | ios::trunc | ios::binary);
    buffer.sputn("half", 4);
    throw Failure();
  } catch (const Failure& failure) {
    EXPECT_STREQ(failure.what(), "i/o error");
  }
  EXPECT_EQ(content_of(file), "old");
}

TEST(FileBuf, TellsWhatWentWrong) {
  const TemporaryFolder folder;
  const auto missing = folder / "missing";
  FileBuf absent(missing, ios::in);
  EXPECT_FALSE(absent.is_open());
  EXPECT_EQ(Failure(ErrorInfo{absent.error_info().format(), absent.name()}).what(),
            "No such file or directory ('" + missing + "')");
  platform::replace_file(missing, "");
  // The same buffer can be opened again after a failure, and a successful open clears the old
  // error.
  ASSERT_TRUE(absent.open(missing, ios::in));
  EXPECT_EQ(absent.error_info().format(), "");

  // Linux refuses every write to /dev/full for lack of space. The error has to come out of close
  // at the latest, even if sputn only put the bytes aside.
  FileBuf full("/dev/full", ios::out | ios::binary);
  full.sputn("lost", 4);
  EXPECT_FALSE(full.close());
  EXPECT_EQ(full.error_info().format(), "No space left on device");
}

}  // namespace
}  // namespace zarno::io
