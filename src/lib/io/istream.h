#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "lib/io/object.h"
#include "lib/io/stream.h"
#include "lib/io/values.h"

namespace zarno {
struct Factory;
}

namespace zarno::io {

// Reads back what an OStream wrote: the same types in the same order.
//
// Nothing in a file is believed: memory grows only with the bytes that are really there. After a failure that
// doesn't throw, a plain value is what it was, a container has the items before the failure and a pointer is
// empty. The objects live at least as long as the stream, so a weak pointer may come before the one that will
// own its object.
class IStream : public Stream {
 public:
  explicit IStream(std::streambuf& source, unsigned exceptions = every_failure)
      : Stream(source, exceptions) {}

  // The first thing to do with a file. One from before there were headers is read from its start, in the form
  // of that time.
  void read_header();

  // From the source's start; -1 when it can't tell or after a failure.
  std::int64_t tell();
  std::int64_t seek(std::int64_t position);

  // Whether nothing is left to read.
  bool at_end() { return buffer().sgetc() == std::streambuf::traits_type::eof(); }

  // 0 after a failure.
  std::uint8_t read_u8() { return read_plain<std::uint8_t>(); }
  std::uint32_t read_u32() { return read_plain<std::uint32_t>(); }

  IStream& read_bytes(void* data, std::size_t size);
  // As many as there are; how many. Only when there are none it is a failure.
  std::size_t read_some(void* data, std::size_t size);
  IStream& read_string(std::string& text);
  // How many items a container has.
  std::uint32_t read_count();

  template <PlainValue T>
  T read_plain() {
    T value{};
    read_bytes(&value, sizeof value);
    return good() ? value : T{};
  }

  // Adds that many numbers or characters.
  template <class T>
  IStream& read_items(T& items, std::size_t count) {
    constexpr std::size_t item_size = sizeof(typename T::value_type);
    while (count != 0 && good()) {
      const std::size_t before = items.size(), piece = std::min(count, largest_piece / item_size);
      items.resize(before + piece);
      const std::size_t read = read_some(items.data() + before, piece * item_size) / item_size;
      items.resize(before + read);
      if (read < piece) set_state(fail);
      count -= piece;
    }
    return *this;
  }

  std::shared_ptr<Object> read_shared();

 protected:
  // What was read before doesn't count any more.
  void reset(unsigned exceptions);

 private:
  static constexpr std::size_t largest_piece = 64 * 1024;

  // An object and the count of its holders are each a key, and what it stands for when it is new.
  std::shared_ptr<Object> read_object();
  std::shared_ptr<Object> read_body(const Factory& factory, std::uint32_t key);
  void skip_body();
  void read_count_of_holders();
  void refuse(const std::string& error, unsigned bits = fail);
  // Null when the program doesn't know the class.
  const Factory* read_factory(bool report_missing);
  const Factory* read_factory_name(std::uint32_t length, bool report_missing);

  std::uint64_t bytes_read_ = 0;
  int depth_ = 0;
  std::unordered_map<std::uint32_t, std::shared_ptr<Object>> objects_;  // by their keys; null when left out
  std::unordered_set<std::uint32_t> counts_;                            // the keys
  std::vector<const Factory*> factories_;                               // the first has the id 1
};

template <PlainValue T>
IStream& operator>>(IStream& in, T& value) {
  if constexpr (std::same_as<T, bool>) {
    const std::uint8_t byte = in.read_u8();
    if (in.good()) value = byte != 0;
  } else {
    const T read = in.read_plain<T>();
    if (in.good()) value = read;
  }
  return in;
}

inline IStream& operator>>(IStream& in, std::string& text) {
  return in.read_string(text);
}

template <class T>
IStream& operator>>(IStream& in, std::shared_ptr<T>& pointer) {
  std::shared_ptr<Object> object = in.read_shared();
  pointer = std::dynamic_pointer_cast<T>(std::move(object));
  if (object) in.set_state(Stream::bad | Stream::fail, "An object of another class stands here.");
  return in;
}

template <class T>
IStream& operator>>(IStream& in, std::weak_ptr<T>& pointer) {
  std::shared_ptr<T> object;
  in >> object;
  pointer = object;
  return in;
}

template <class T>
requires requires(T& value, IStream& in) {
  value.load(in);
}
IStream& operator>>(IStream& in, T& value) {
  value.load(in);
  return in;
}

template <class First, class Second>
IStream& operator>>(IStream& in, std::pair<First, Second>& pair) {
  return in >> pair.first >> pair.second;
}

template <Container T>
IStream& operator>>(IStream& in, T& items) {
  items.clear();
  std::uint32_t count = in.read_count();
  if constexpr (PlainArray<T>) return in.read_items(items, count);
  for (; count != 0 && in.good(); --count) {
    typename ItemOf<T>::type item{};
    in >> item;
    if (in.good()) items.insert(items.end(), std::move(item));
  }
  return in;
}

}  // namespace zarno::io
