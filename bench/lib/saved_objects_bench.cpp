// How fast objects are saved and loaded, beside a plain copy and a checksum of the same bytes.

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <zlib.h>

#include <cstring>

#include "lib/io/factory.h"
#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/math/geometry.h"

namespace zarno::io {
namespace {

// Like a thing in a level: a name, its place in each state of the drawer it lies in, and the drawer.
class Thing : public Object {
 public:
  void save(OStream& out) const override {
    out.write_u8(0) << name << offset << lit << drawer;
    out << corners;
  }
  void load(IStream& in) override {
    in.read_u8();
    in >> name >> offset >> lit >> drawer >> corners;
  }

  std::string name;
  math::Vector2<float> offset;
  bool lit = false;
  std::weak_ptr<Thing> drawer;
  std::vector<math::Point2<float>> corners;
};

using Things = std::vector<std::shared_ptr<Thing>>;

Things level_things() {
  register_class<Thing>("class bench::Thing");
  // As in a game that has run for a while, memory doesn't have to be fetched from the system each time.
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  mallopt(M_MMAP_THRESHOLD, 1 << 30);
  Things things;
  for (int i = 0; i < 20'000; ++i) {
    const auto thing = std::make_shared<Thing>();
    thing->name = "thing_" + std::to_string(i) + "_in_the_attic";
    thing->corners.resize(32);
    if (i % 10 != 0) thing->drawer = things[i / 10 * 10];
    things.push_back(thing);
  }
  return things;
}

std::string saved(const Things& things) {
  MemBuf memory;
  OStream out(memory);
  out << things;
  return memory.str();
}

const std::string& file() {
  static const std::string bytes = saved(level_things());
  return bytes;
}

void count_bytes(benchmark::State& state) {
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file().size()));
}

void copy_memory(benchmark::State& state) {
  const std::vector<char> source(256 << 20, 'x');  // more than the processor keeps at hand
  std::vector<char> target(source.size());
  for (auto _ : state) {
    std::memcpy(target.data(), source.data(), target.size());
    benchmark::ClobberMemory();
  }
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * source.size()));
}
BENCHMARK(copy_memory);

void checksum(benchmark::State& state) {
  for (auto _ : state) {
    benchmark::DoNotOptimize(
        crc32(0, reinterpret_cast<const Bytef*>(file().data()), static_cast<uInt>(file().size())));
  }
  count_bytes(state);
}
BENCHMARK(checksum);

void save_objects(benchmark::State& state) {
  const Things things = level_things();
  for (auto _ : state) {
    MemBuf memory;
    OStream out(memory);
    out << things;
  }
  count_bytes(state);
}
BENCHMARK(save_objects);

void load_objects(benchmark::State& state) {
  for (auto _ : state) {
    Things things;
    {
      MemBuf memory(file());
      IStream in(memory);
      in >> things;
    }
    state.PauseTiming();
    things.clear();
    state.ResumeTiming();
  }
  count_bytes(state);
}
BENCHMARK(load_objects);

}  // namespace
}  // namespace zarno::io
