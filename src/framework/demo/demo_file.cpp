/*
 * Turns what stands in a demo file into a DemoFile and its header back into bytes, and finds
 * numbered demos in their folder. Load takes the fields in the order in which Header writes them:
 * mark, file version, seed, program version, markers, end; the events are whatever follows. Demo
 * writes the events itself and overwrites the end as the run goes on, so the order of the header
 * matters to it too.
 */
#include "framework/demo/demo_file.h"

#include <algorithm>
#include <optional>

#include "framework/demo/buffer.h"
#include "lib/exception.h"
#include "lib/files.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr std::uint32_t magic = 0x42BEEF78;
// From 2 on, a block of markers stands between the program's version and the end.
constexpr std::uint32_t current_version = 2;

std::vector<DemoMarker> ReadMarkers(Buffer block) {
  std::vector<DemoMarker> markers;
  for (std::uint32_t left = block.ReadLong(); left > 0; --left) {
    // A marker takes at least 48 bits: 16 for the length of its name and 32 for its update.
    // Reading past the end gives zeros, so without this a damaged count could add empty markers by
    // the million.
    if (block.BitsLeft() < 48) zarno::throw_runtime_error("Invalid demo file.");
    std::string name = block.ReadString();
    markers.push_back({std::move(name), static_cast<int>(block.ReadLong())});
  }
  return markers;
}

// In rising order.
std::vector<int> DemoNumbers(const std::string& base) {
  const auto [folder, name, extension] = zarno::split_path(base);
  // What follows a dot in the base is part of the name here. For "demo1.5" the stem is "demo1.5",
  // and "demo1.512.dmo" leaves "12" as its number.
  const std::string stem = std::string(name) + std::string(extension);
  std::vector<int> numbers;
  for (const auto& entry : platform::list_folder(folder, stem + "*.dmo")) {
    const std::string_view number = zarno::split_path(entry.name).name.substr(stem.size());
    if (const auto value = platform::parse_number<int>(number)) numbers.push_back(*value);
  }
  // By value, so that 9 comes before 10; the callers take the first as the oldest and the last as
  // the latest.
  std::ranges::sort(numbers);
  return numbers;
}

}  // namespace

DemoFile DemoFile::Load(const std::string& name, const std::string& version) {
  std::optional<std::string> content = platform::read_file(name);
  if (!content) zarno::throw_runtime_error("Demo file not found: " + name);
  Buffer file(std::move(*content));
  const auto take_block = [&](std::size_t length) {
    // At least one byte must remain behind a block, since the end and the events still follow:
    // with 10 bytes left, a length of 9 passes and 10 doesn't.
    if (length >= file.BitsLeft() / 8) zarno::throw_runtime_error("Invalid demo file.");
    return file.ReadBytes(length);
  };
  if (file.ReadLong() != magic) zarno::throw_runtime_error("Invalid demo file.");
  const std::uint32_t file_version = file.ReadLong();
  DemoFile demo;
  demo.seed = file.ReadLong();
  demo.version = take_block(file.ReadNumBits(16));
  // Checked before the markers and events are read, and only the very same version will do.
  if (demo.version != version)
    zarno::throw_runtime_error("This demo file appears to be for '" + demo.version + "'");
  if (file_version >= current_version) demo.markers = ReadMarkers(Buffer(take_block(file.ReadLong())));
  demo.end = static_cast<int>(file.ReadLong());
  demo.events = file.ReadBytes(file.BitsLeft() / 8);
  if (demo.events.empty()) zarno::throw_runtime_error("Invalid demo file.");
  return demo;
}

std::string DemoFile::Header() const {
  // The markers go into a buffer of their own first, because their length in bytes has to stand
  // before them.
  Buffer block;
  block.WriteLong(static_cast<std::uint32_t>(markers.size()));
  for (const DemoMarker& marker : markers) {
    block.WriteString(marker.name);
    block.WriteLong(static_cast<std::uint32_t>(marker.update));
  }
  Buffer header;
  header.WriteLong(magic);
  header.WriteLong(current_version);
  header.WriteLong(seed);
  header.WriteString(version);
  header.WriteBlock(block.GetData());
  header.WriteLong(static_cast<std::uint32_t>(end));
  return header.GetData();
}

int FindLatestDemo(const std::string& base) {
  const std::vector<int> numbers = DemoNumbers(base);
  return numbers.empty() ? 0 : numbers.back();
}

void DeleteOldestDemo(const std::string& base, std::size_t count) {
  // Takes away one file at most. With a count of 5 and the demos 3 to 7, number 3 goes and four
  // are left.
  const std::vector<int> numbers = DemoNumbers(base);
  if (!numbers.empty() && numbers.size() >= count)
    platform::delete_file(base + std::to_string(numbers.front()) + ".dmo");
}

}  // namespace Plim
