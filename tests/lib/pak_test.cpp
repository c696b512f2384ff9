/*
 * Checks how packed files are looked up: first in the mounted archives, then on the disk. The
 * first test packs an archive, mounts it in the shared PakInterface and asks the free functions
 * before and after, so one name gives the disk's copy at first and the archive's later. The second
 * test mounts a damaged archive in a PakInterface of its own.
 */
#include "lib/pak.h"

#include <gmock/gmock.h>
#include <zip.h>

#include <filesystem>

#include "lib/io/file_streams.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

void write_archive(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
  zip_t* const archive = zip_open(name.c_str(), ZIP_CREATE | ZIP_EXCL, nullptr);
  ASSERT_TRUE(archive);
  for (const auto& [file, content] : files) {
    // With 0 as the last argument libzip neither copies nor frees the content, and it reads it in
    // zip_close, so files must live until then.
    zip_source_t* const source = zip_source_buffer(archive, content.data(), content.size(), 0);
    ASSERT_GE(zip_file_add(archive, file.c_str(), source, 0), 0);
  }
  ASSERT_EQ(zip_close(archive), 0);
}

TEST(Pak, FilesAreFoundInTheArchivesAndThenOnTheDisk) {
  const TemporaryFolder folder;
  const std::string disk_file = folder / "only_here.txt";
  const std::string big(300000, 'b');
  ASSERT_TRUE(platform::replace_file(disk_file, "disk"));
  zarno::io::MemBuf saved;
  {
    zarno::io::OStream out(saved);
    out.write_header();
    out << 41;
  }
  write_archive(
      folder / "main.pak",
      {{"data/Gui/x.png", "picture"}, {"data/big", big}, {disk_file, "pak"}, {"data/saved", saved.str()}});

  PakInterface& archives = LookupPakInterface();
  EXPECT_FALSE(archives.MountArchive(folder / "missing.pak"));
  EXPECT_FALSE(archives.MountArchive(disk_file));
  EXPECT_EQ(ReadPakFile(disk_file), "disk");
  // The clock's epoch can't equal the time of the disk file written just now, so the times tell
  // which copy was found.
  std::filesystem::last_write_time(folder / "main.pak", std::filesystem::file_time_type());
  const auto archive_time = platform::file_status(folder / "main.pak")->modified;
  EXPECT_NE(PakFileStatus(disk_file)->modified, archive_time);
  EXPECT_THROW(zarno::io::IArcStream("data/saved"), zarno::io::Failure);
  // The file is main.pak: the case of the archive's own name doesn't matter either.
  ASSERT_TRUE(archives.MountArchive(folder / "MAIN.pak"));
  EXPECT_EQ(PakFileStatus(disk_file)->modified, archive_time);
  EXPECT_EQ(PakFileStatus("data/big")->size, big.size());
  EXPECT_TRUE(PakFileExists("data/BIG"));
  EXPECT_FALSE(PakFileExists("data/none"));
  EXPECT_EQ(ReadPakFile(disk_file), "pak");
  EXPECT_EQ(ReadPakFile("DATA\\Gui//X.png"), "picture");
  EXPECT_EQ(ReadPakFile("data/big"), big);
  EXPECT_EQ(ReadPakFile("data/Gui"), std::nullopt);
  EXPECT_EQ(ReadPakFile("data/none"), std::nullopt);
  zarno::io::IArcStream in("data/saved");
  EXPECT_EQ(in.read_u32(), 41u);
}

TEST(Pak, ADamagedEntryIsMissing) {
  const TemporaryFolder folder;
  write_archive(folder / "a.pak", {{"x", "some content"}});
  std::string bytes = *platform::read_file(folder / "a.pak");
  // So short a text lies uncompressed in the archive, where find needs it. One changed byte leaves
  // the sizes right but not the checksum.
  bytes[bytes.find("some")] = 'S';
  ASSERT_TRUE(platform::replace_file(folder / "a.pak", bytes));
  PakInterface archives;
  ASSERT_TRUE(archives.MountArchive(folder / "a.pak"));
  EXPECT_EQ(archives.Read("x"), std::nullopt);
}

}  // namespace
}  // namespace Plim
