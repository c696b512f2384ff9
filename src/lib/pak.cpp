/*
 * Serves files from mounted zip archives and falls back to the disk for the rest. Mounting enters
 * an archive's files under their cleaned names in two maps, one exact and one without case;
 * reading and status clean the asked name the same way, so that it matches. An archive mounted
 * later replaces entries of the same name. One mutex covers the maps and the libzip handles, which
 * two threads can't use at once.
 */
#include "lib/pak.h"

#include <zip.h>

#include <algorithm>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "lib/log.h"
#include "lib/profiler.h"
#include "platform/files.h"
#include "platform/text.h"

namespace Plim {

struct PakInterface::Archives {
  // Doesn't own the archive; it is valid as long as `open` keeps that.
  struct Entry {
    zip_t* archive;
    zip_uint64_t index;
    std::int64_t modified;  // the archive
  };

  std::mutex mutex;
  // zip_discard closes an archive without writing anything back.
  std::vector<std::unique_ptr<zip_t, decltype(&zip_discard)>> open;
  std::unordered_map<std::string, Entry> entries;
  std::unordered_map<std::string, Entry> entries_without_case;

  // Call it and use the result with the mutex held. An exact match comes first, so "Map.dat" and
  // "map.dat" stay two files; "MAP.dat" gets whichever of them was entered last.
  const Entry* find(const std::string& name) const {
    if (const auto found = entries.find(name); found != entries.end()) return &found->second;
    const auto found = entries_without_case.find(platform::fold_case(name));
    return found == entries_without_case.end() ? nullptr : &found->second;
  }
};

namespace {

// Nothing when the entry is damaged.
std::optional<std::string> read_entry(zip_t* archive, zip_uint64_t index) {
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive, index, 0),
                                                                &zip_fclose);
  if (!file) return std::nullopt;
  std::string content;
  std::size_t size = 0;
  while (true) {
    // Leaves room at each turn, since a request for no bytes would return 0 and look like the end.
    // The buffer has 65536 bytes at first and 131072 once those are full.
    content.resize(std::max<std::size_t>(2 * size, 1 << 16));
    const zip_int64_t count = zip_fread(file.get(), content.data() + size, content.size() - size);
    if (count < 0) return std::nullopt;
    size += static_cast<std::size_t>(count);
    if (count == 0) break;
  }
  content.resize(size);
  return content;
}

}  // namespace

PakInterface::PakInterface() : archives_(std::make_unique<Archives>()) {}
PakInterface::~PakInterface() = default;

bool PakInterface::MountArchive(std::string_view name) {
  zip_t* const archive = zip_open(platform::resolve(name).c_str(), ZIP_RDONLY, nullptr);
  if (!archive) return false;
  const std::scoped_lock lock(archives_->mutex);
  archives_->open.emplace_back(archive, &zip_discard);
  const auto status = platform::file_status(name);
  // All entries carry the archive's time, or 0 when it can't be told.
  const std::int64_t modified = status ? status->modified : 0;
  const zip_int64_t count = zip_get_num_entries(archive, 0);
  for (zip_int64_t i = 0; i < count; ++i) {
    const auto index = static_cast<zip_uint64_t>(i);
    const char* const entry = zip_get_name(archive, index, 0);
    if (!entry) continue;
    const std::string clean = platform::clean_name(entry);
    // Folders can have entries of their own, with a slash at the end; they are no files to read.
    if (clean.ends_with('/')) continue;
    archives_->entries.insert_or_assign(clean, Archives::Entry{archive, index, modified});
    archives_->entries_without_case.insert_or_assign(platform::fold_case(clean),
                                                     Archives::Entry{archive, index, modified});
  }
  return true;
}

std::optional<std::string> PakInterface::Read(std::string_view name) {
  const std::scoped_lock lock(archives_->mutex);
  if (archives_->open.empty()) return std::nullopt;
  const Archives::Entry* const entry = archives_->find(platform::clean_name(name));
  if (!entry) return std::nullopt;
  // The mutex stays locked while the entry is unpacked, so reads wait for one another.
  std::optional<std::string> content = read_entry(entry->archive, entry->index);
  if (!content) zarno::log_error("Damaged in its archive: " + std::string(name));
  return content;
}

std::optional<platform::FileStatus> PakInterface::Status(std::string_view name) {
  const std::scoped_lock lock(archives_->mutex);
  const Archives::Entry* const entry = archives_->find(platform::clean_name(name));
  if (!entry) return std::nullopt;
  zip_stat_t status;
  zip_stat_init(&status);
  zip_stat_index(entry->archive, entry->index, 0, &status);
  // The size is the unpacked one, not what the entry takes up in the archive.
  return platform::FileStatus{.size = status.size, .modified = entry->modified};
}

PakInterface& LookupPakInterface() {
  static PakInterface archives;
  return archives;
}

std::optional<std::string> ReadPakFile(std::string_view name) {
  const zarno::ProfileTimeMeasure section("ReadPakFile", false, true);
  std::optional<std::string> content = LookupPakInterface().Read(name);
  // A damaged entry is looked for on the disk as well, but an empty file in an archive counts as
  // found.
  return content ? std::move(content) : platform::read_file(name);
}

std::optional<platform::FileStatus> PakFileStatus(std::string_view name) {
  const auto status = LookupPakInterface().Status(name);
  return status ? status : platform::file_status(name);
}

bool PakFileExists(std::string_view name) {
  return PakFileStatus(name).has_value();
}

}  // namespace Plim
