/*
 * Checks the binary form of single values and what streams do when reading or writing fails.
 * written and read pass a value through a buffer in memory, and expect_form uses both to compare
 * in each direction. The later tests use real files, where an old file must survive until a new
 * one has been written completely. The exceptions argument picks the failures that throw; with 0
 * they show in the state alone.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <list>
#include <map>
#include <set>
#include <sstream>

#include "lib/interned_string.h"
#include "lib/io/file_streams.h"
#include "lib/math/geometry.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::io {
namespace {

using namespace std::string_literals;

template <class Value>
std::string written(const Value& value) {
  std::stringbuf file;
  OStream out(file);
  out << value;
  // Without this, the last bytes could still be in the stream when the buffer is read.
  out.flush();
  return file.str();
}

// value is both the start and the result, so a test can see what a failed read leaves in it.
template <class Value>
Value read(const std::string& bytes, Value value = {}, unsigned exceptions = Stream::every_failure) {
  std::stringbuf source(bytes);
  IStream in(source, exceptions);
  in >> value;
  return value;
}

template <class Value>
void expect_form(const Value& value, const std::string& bytes) {
  EXPECT_EQ(written(value), bytes);
  EXPECT_EQ(read<Value>(bytes), value);
  for (std::size_t size = 0; size < bytes.size(); ++size) {
    EXPECT_THROW(read<Value>(bytes.substr(0, size)), Failure) << size << " of " << bytes.size();
  }
}

TEST(Streams, KeepEachKindOfValue) {
  expect_form(true, "\1"s);
  expect_form<std::uint8_t>(200, "\xC8"s);
  expect_form(-2, "\xFE\xFF\xFF\xFF"s);
  // The low byte comes first: 2^40 has its 1 in the sixth of eight bytes.
  expect_form(std::int64_t{1} << 40, "\0\0\0\0\0\1\0\0"s);
  expect_form(1.5f, "\0\0\xC0\x3F"s);
  expect_form(-2.0, "\0\0\0\0\0\0\0\xC0"s);
  expect_form("a\0b"s, "\3\0\0\0a\0b"s);
  expect_form(InternedString("hall"), "\4\0\0\0hall"s);
  expect_form(InternedString(), "\0\0\0\0"s);
  expect_form(math::Point2<float>{1.5f, 0}, "\0\0\xC0\x3F\0\0\0\0"s);
  expect_form(math::Rect2<int>{1, 2, 3, 4}, "\1\0\0\0\2\0\0\0\3\0\0\0\4\0\0\0"s);
  expect_form(std::vector<std::uint8_t>{7, 8}, "\2\0\0\0\7\x8"s);
  expect_form(std::set<std::string>{"b", "a"}, "\2\0\0\0\1\0\0\0a\1\0\0\0b"s);
  expect_form(std::map<std::string, std::list<bool>>{{"a", {true, false}}}, "\1\0\0\0\1\0\0\0a\2\0\0\0\1\0"s);
}

TEST(Streams, ReadWhatOlderWritersLeft) {
  // For a string, a length of 0xFFFFFFFF means empty text. For the vector, 0xFFFFFFFE in place of
  // the count says that the count follows, here 3.
  EXPECT_EQ(read<std::string>("\xFF\xFF\xFF\xFF", "before"), "");
  EXPECT_EQ(read<std::vector<std::uint8_t>>("\xFE\xFF\xFF\xFF\3\0\0\0abc"s).size(), 3u);
}

TEST(Streams, GoOnlyAsFarAsTheyAreGood) {
  EXPECT_EQ(read<int>("\1\2", 5, 0), 5);
  EXPECT_EQ(read<InternedString>("\5\0\0\0ab"s, InternedString("old"), 0).text(), "old");
  // Five bytes for three numbers of two bytes: the two whole ones are kept and the half one is
  // dropped.
  EXPECT_EQ(read<std::vector<std::uint16_t>>("\3\0\0\0a\0b\0c"s, {}, 0),
            (std::vector<std::uint16_t>{'a', 'b'}));

  std::stringbuf source("\1");
  IStream in(source);
  EXPECT_THROW(in.read_u32(), Failure);
  EXPECT_EQ(in.state(), Stream::eof | Stream::fail);
  EXPECT_THROW(in.read_u8(), Failure);
}

TEST(Streams, TellAFileWithAHeaderFromAnOlderOne) {
  const std::string header = "zarno::io::Stream";
  const struct {
    std::string file;
    std::string first_text;  // "-" for none
  } cases[] = {
      {header + "\2\0\0\0\1\0\0\0x"s, "x"},
      {header + "\3\0\0\0\1\0\0\0x"s, "x"},
      {"\1\0\0\0x"s, "x"},
      {"", "-"},
      {"zarn", "-"},
      {header + "\2\0", "-"},
  };
  for (const auto& [file, first_text] : cases) {
    std::stringbuf source(file);
    IStream in(source, 0);
    std::string text;
    // Where no header is found, the bytes looked at must still be there for the text: \1\0\0\0x
    // gives "x".
    in.read_header();
    in >> text;
    EXPECT_EQ(in.good() ? text : "-", first_text) << file;
  }
}

TEST(Streams, GoToAnyPlaceAndFromFileToFile) {
  const TemporaryFolder folder;
  OFStream out(folder / "a");
  out << 1 << 2;
  const std::int64_t end = out.tell();
  // Positions include the header, so the first number is at end - 8, not at 0. The 3 overwrites
  // the 1 there, and the file holds 3, 2.
  EXPECT_EQ(out.seek(end - 8), end - 8);
  out << 3;
  out.open(folder / "b", Stream::every_failure, Header::none);
  out << 4;
  out.close();

  IFStream in(folder / "a");
  in.seek(end - 8);
  EXPECT_EQ(in.read_u32(), 3u);
  EXPECT_EQ(in.read_u32(), 2u);
  EXPECT_EQ(in.tell(), end);
  EXPECT_THROW(in.read_u8(), Failure);
  // Opening also clears the failure left by the read past the end.
  in.open(folder / "b", Stream::every_failure, Header::none);
  EXPECT_EQ(in.read_u32(), 4u);
}

// While it lives, no file can grow beyond the size.
class SmallDisk {
 public:
  // Going over the limit raises SIGXFSZ, which by default ends the process. Ignored, it lets the
  // write fail with an error instead.
  explicit SmallDisk(rlim_t size) : old_handler_(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &old_limit_);
    // The hard limit stays as it was, because the soft one can be raised again only up to it.
    const rlimit limit{size, old_limit_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~SmallDisk() {
    setrlimit(RLIMIT_FSIZE, &old_limit_);
    std::signal(SIGXFSZ, old_handler_);
  }

 private:
  void (*old_handler_)(int);
  rlimit old_limit_;
};

TEST(Streams, LeaveTheOldFileWhenANewOneCantBeWritten) {
  const TemporaryFolder folder;
  const std::string name = folder / "player/progress.dat";
  const auto save = [&](const std::string& text, unsigned exceptions = Stream::every_failure) {
    OFStream out(name, exceptions);
    out << text;
    out.close();
    return out.good();
  };
  const auto saved = [&] {
    std::string text;
    IFStream in(name);
    in >> text;
    return text;
  };
  EXPECT_THROW(saved(), Failure);
  save("old");
  EXPECT_EQ(saved(), "old");
  for (const std::size_t size : {5'000, 500'000}) {
    const SmallDisk disk(4'096);
    EXPECT_THROW(save(std::string(size, 'x')), Failure);
    EXPECT_FALSE(save(std::string(size, 'x'), 0));
    EXPECT_EQ(saved(), "old");
  }
  {
    OFStream out(name);
    out << "half";
    // A failed stream must not put its half file in place of the old one when it ends.
    EXPECT_THROW(out.set_state(Stream::fail), Failure);
  }
  EXPECT_EQ(saved(), "old");
  EXPECT_EQ(platform::list_folder(folder / "player").size(), 1u);
  save("new");
  EXPECT_EQ(saved(), "new");
}

}  // namespace
}  // namespace zarno::io
