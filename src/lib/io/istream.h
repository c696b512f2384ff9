#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "lib/io/key_map.h"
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
  // Reads ahead: while the stream lives, the source is its alone.
  explicit IStream(std::streambuf& source, unsigned exceptions = every_failure);
  ~IStream();

  // The first thing to do with a file. One from before there were headers is read from its start, in the form
  // of that time.
  void read_header();

  // 0 after a failure.
  std::uint8_t read_u8() { return read_plain<std::uint8_t>(); }
  std::uint32_t read_u32() { return read_plain<std::uint32_t>(); }

  IStream& read_bytes(void* data, std::size_t size) {
    if (good() && size <= left()) {
      if (size != 0) std::memcpy(data, next_, size);
      next_ += size;
    } else {
      read_over_blocks(static_cast<char*>(data), size);
    }
    return *this;
  }
  IStream& read_string(std::string& text);
  // How many items a container has.
  std::uint32_t read_count();

  template <PlainValue T>
  T read_plain() {
    T value{};
    read_bytes(&value, sizeof value);
    return good() ? value : T{};
  }

  // Adds at most `count` numbers, those that can be had without waiting for the source; how many.
  template <PlainArray T>
  std::uint32_t read_at_hand(T& items, std::uint32_t count) {
    constexpr std::size_t item_size = sizeof(typename T::value_type);
    const std::size_t old_size = items.size();
    count = static_cast<std::uint32_t>(std::min<std::size_t>(count, left() / item_size));
    items.resize(old_size + count);
    read_bytes(items.data() + old_size, count * item_size);
    return count;
  }

  std::shared_ptr<Object> read_shared();

 private:
  // What a key or a class's name stands for: an object, or the count that follows each.
  struct Known {
    std::shared_ptr<Object> object;  // null when its class isn't known
    bool is_count = false;
  };
  struct StoredClass {
    const Factory* factory = nullptr;  // null when the program doesn't know it
    bool is_count = false;
  };

  std::size_t left() const { return static_cast<std::size_t>(end_ - next_); }
  std::uint64_t position() const { return block_start_ + static_cast<std::size_t>(next_ - block_.data()); }
  bool next_block();
  // Calls `use(data, size)` for the next `size` bytes, piece by piece.
  template <class Use>
  void pass_over(std::size_t size, Use use);
  void read_over_blocks(char* data, std::size_t size);

  // Both an object and a count are a key, and what it stands for when it is new.
  std::shared_ptr<Object> read_record(bool is_count);
  std::shared_ptr<Object> read_body(const Factory& factory, std::uint32_t key);
  void skip_body(std::uint32_t key);
  void read_count_body(std::uint32_t key);
  void remember(std::uint32_t key, Known known);
  void refuse(const std::string& error, unsigned bits = fail);
  StoredClass read_factory();
  StoredClass read_factory_name(std::uint32_t length);

  std::vector<char> block_;
  const char* next_;
  const char* end_;
  std::uint64_t block_start_ = 0;

  bool has_lengths_ = true;
  bool is_old_form_ = false;  // from before there were headers
  int depth_ = 0;
  KeyMap<Known> known_;
  std::vector<StoredClass> factories_;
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
  while (count != 0 && in.good()) {
    if constexpr (PlainArray<T>) count -= in.read_at_hand(items, count);
    if (count == 0) break;
    typename ItemOf<T>::type item{};
    in >> item;
    if (in.good()) items.insert(items.end(), std::move(item));
    --count;
  }
  return in;
}

}  // namespace zarno::io
