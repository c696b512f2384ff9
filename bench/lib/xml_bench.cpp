// How fast XML files are read and written, beside a well-kept library and a checksum on the same file.

#include <benchmark/benchmark.h>
#include <zlib.h>

#include <filesystem>
#include <pugixml.hpp>
#include <random>

#include "lib/config/config_store.h"
#include "lib/xml/xml_document.h"
#include "lib/xml/xml_reader.h"
#include "platform/files.h"

namespace zarno::vantel {
namespace {

// A file as the game has them: some thousand objects with their pictures, titles and descriptions.
std::string objects_xml() {
  // Two of the words have letters outside ASCII, which take two bytes each in UTF-8, so the
  // readers meet such text as well.
  constexpr const char* words[] = {
      "lantern", "attic", "mirror",     "silver", "key",
      "broken",  "clock", "k\u00fcche", "candle", "\u043a\u043d\u0438\u0433\u0430"};
  // The seed is fixed, so each benchmark works on the same text.
  std::minstd_rand random(1);
  const auto word = [&] { return std::string(words[random() % std::size(words)]); };
  const auto number = [&](unsigned int limit) { return std::to_string(random() % limit); };
  std::string xml = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<root>\n  <objects>\n";
  for (int i = 0; i < 2000; ++i) {
    // The words come back again and again, and the number is what makes a name unique.
    const std::string name = word() + "_" + std::to_string(i);
    xml += "    <obj name=\"" + name + "\" group=\"" + word() + "\" item=\"false\" randomable=\"true\">\n";
    xml += "      <presentation file_name=\"data\\Gui\\Objects\\" + name + ".png\" title_key=\"objs/" + name +
           "\" x=\"" + number(2000) + "\" y=\"" + number(768) + "\"/>\n";
    // i % 4 is 0 for one object in four, so 500 of the 2000 titles hold an escaped ampersand that
    // a reader has to decode.
    xml += "      <title text=\"" + word() + (i % 4 ? " " : " &amp; ") + word() + "\"/>\n    </obj>\n";
  }
  return xml + "  </objects>\n</root>\n";
}

// The file in the memory's own file system, so that no disk is measured; gone at the end.
class BenchFile {
 public:
  // The random number keeps programs running at the same time off each other's file. The object
  // owns the file from here to its destructor, so it has to live through the whole benchmark.
  BenchFile() : name_("/dev/shm/xml_bench_" + std::to_string(std::random_device()()) + ".xml") {
    platform::replace_file(name_, objects_xml());
  }
  ~BenchFile() { std::filesystem::remove(name_); }

  const std::string& name() const { return name_; }
  // The size is asked for at the call, after the loop. A benchmark that saves therefore counts the
  // bytes of the file it wrote last, not of the one made at the start.
  void count_bytes(benchmark::State& state) const {
    state.SetBytesProcessed(state.iterations() *
                            static_cast<std::int64_t>(std::filesystem::file_size(name_)));
  }

 private:
  std::string name_;
};

void ReadDocument(benchmark::State& state) {
  const BenchFile file;
  for (auto _ : state) {
    // Each round has a new document, so building and destroying it are both timed, just as in the
    // pugixml benchmark below.
    xml::Document document;
    if (!document.load(file.name())) state.SkipWithError("not read");
  }
  file.count_bytes(state);
}
BENCHMARK(ReadDocument);

void ReadDocumentWithPugixml(benchmark::State& state) {
  const BenchFile file;
  for (auto _ : state) {
    pugi::xml_document document;
    if (!document.load_file(file.name().c_str())) state.SkipWithError("not read");
  }
  file.count_bytes(state);
}
BENCHMARK(ReadDocumentWithPugixml);

void ReadWithChecksumAlone(benchmark::State& state) {
  const BenchFile file;
  for (auto _ : state) {
    const std::string content = *platform::read_file(file.name());
    // Reading the file and going over each byte once gives a yardstick for the parsers, which have
    // to do more. DoNotOptimize keeps the compiler from dropping a checksum that nobody uses.
    benchmark::DoNotOptimize(
        crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size())));
  }
  file.count_bytes(state);
}
BENCHMARK(ReadWithChecksumAlone);

void ReadKeysAndValues(benchmark::State& state) {
  const BenchFile file;
  for (auto _ : state) {
    XmlReader reader;
    if (!reader.load(file.name())) state.SkipWithError("not read");
  }
  file.count_bytes(state);
}
BENCHMARK(ReadKeysAndValues);

void SaveSettings(benchmark::State& state) {
  const BenchFile file;
  ConfigStore store;
  // Loaded once, before the timing, so the loop measures writing alone. It writes over the file
  // that was loaded, which isn't read again.
  store.load(file.name());
  for (auto _ : state) {
    if (!store.save(file.name())) state.SkipWithError("not written");
  }
  file.count_bytes(state);
}
BENCHMARK(SaveSettings);

void SaveSettingsWithPugixml(benchmark::State& state) {
  const BenchFile file;
  ConfigStore store;
  store.load(file.name());
  // The store writes the file first, so pugixml loads what SaveSettings would have written, and
  // both benchmarks save the same content.
  store.save(file.name());
  pugi::xml_document document;
  document.load_file(file.name().c_str());
  for (auto _ : state) {
    if (!document.save_file(file.name().c_str())) state.SkipWithError("not written");
  }
  file.count_bytes(state);
}
BENCHMARK(SaveSettingsWithPugixml);

}  // namespace
}  // namespace zarno::vantel
