#include "lib/pak.h"

#include <gmock/gmock.h>
#include <zip.h>

#include <filesystem>

#include "platform/files.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

void write_archive(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
  zip_t* const archive = zip_open(name.c_str(), ZIP_CREATE | ZIP_EXCL, nullptr);
  ASSERT_TRUE(archive);
  for (const auto& [file, content] : files) {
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
  write_archive(folder / "main.pak", {{"data/Gui/x.png", "picture"}, {"data/big", big}, {disk_file, "pak"}});

  PakInterface& archives = LookupPakInterface();
  EXPECT_FALSE(archives.MountArchive(folder / "missing.pak"));
  EXPECT_FALSE(archives.MountArchive(disk_file));
  EXPECT_EQ(ReadPakFile(disk_file), "disk");
  std::filesystem::last_write_time(folder / "main.pak", std::filesystem::file_time_type());
  const auto archive_time = platform::file_status(folder / "main.pak")->modified;
  EXPECT_NE(PakFileModified(disk_file), archive_time);
  ASSERT_TRUE(archives.MountArchive(folder / "MAIN.pak"));
  EXPECT_EQ(PakFileModified(disk_file), archive_time);
  EXPECT_EQ(PakFileModified("data/none"), std::nullopt);
  EXPECT_EQ(ReadPakFile(disk_file), "pak");
  EXPECT_EQ(ReadPakFile("DATA\\Gui//X.png"), "picture");
  EXPECT_EQ(ReadPakFile("data/big"), big);
  EXPECT_EQ(ReadPakFile("data/Gui"), std::nullopt);
  EXPECT_EQ(ReadPakFile("data/none"), std::nullopt);
}

TEST(Pak, ADamagedEntryIsMissing) {
  const TemporaryFolder folder;
  write_archive(folder / "a.pak", {{"x", "some content"}});
  std::string bytes = *platform::read_file(folder / "a.pak");
  bytes[bytes.find("some")] = 'S';
  ASSERT_TRUE(platform::replace_file(folder / "a.pak", bytes));
  PakInterface archives;
  ASSERT_TRUE(archives.MountArchive(folder / "a.pak"));
  EXPECT_EQ(archives.Read("x"), std::nullopt);
}

}  // namespace
}  // namespace Plim
