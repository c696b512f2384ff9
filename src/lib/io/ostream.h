#pragma once

#include <cstdint>
#include <cstring>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "lib/io/object.h"
#include "lib/io/stream.h"
#include "lib/io/values.h"
#include "lib/io/written_objects.h"

namespace zarno::io {

// Writes values one after the other, with nothing between them; `<<` takes numbers, texts, containers, shared
// and weak pointers to objects, and whatever has a `save` of its own.
//
// After a failure that doesn't throw, further writing does nothing.
class OStream : public Stream {
 public:
  explicit OStream(std::streambuf& sink, unsigned exceptions = every_failure);
  // Hands over what is left. Who must know that it arrived calls `flush` before.
  ~OStream();

  // The words by which a reader knows this format; the first thing in every file.
  void write_header();
  void flush();

  OStream& write_u8(std::uint8_t value) { return write_plain(value); }
  OStream& write_u32(std::uint32_t value) { return write_plain(value); }
  OStream& write_raw(const void* data, std::size_t size) {
    if (good() && reserve(size)) append(data, size);
    return *this;
  }
  // The size, then the bytes.
  OStream& write_sized(std::string_view text) {
    return write_u32(static_cast<std::uint32_t>(text.size())).write_raw(text.data(), text.size());
  }

  template <PlainValue T>
  OStream& write_plain(T value) {
    if (good() && reserve(sizeof value)) append(&value, sizeof value);
    return *this;
  }

  // The object itself at its first appearance, later only its key.
  OStream& write_shared(const std::shared_ptr<const Object>& object);

 private:
  bool reserve(std::size_t size) { return size <= block_.size() - used_ || make_room(size); }
  void append(const void* data, std::size_t size) {
    if (size != 0) std::memcpy(block_.data() + used_, data, size);
    used_ += size;
  }
  bool make_room(std::size_t size);
  bool send();

  void write_object(const Object& object);
  void write_count(WrittenObjects::Entry& written);
  void write_factory(const std::type_info& type);

  std::vector<char> block_;
  std::size_t used_ = 0;
  int depth_ = 0;  // inside an object nothing is sent: its length is filled in at its end

  std::uint32_t last_key_ = 1;
  WrittenObjects objects_;
  std::vector<const std::type_info*> factories_;  // the first has the id 1
};

template <PlainValue T>
OStream& operator<<(OStream& out, T value) {
  return out.write_plain(value);
}

inline OStream& operator<<(OStream& out, std::string_view text) {
  return out.write_sized(text);
}

template <class T>
OStream& operator<<(OStream& out, const std::shared_ptr<T>& object) {
  return out.write_shared(object);
}

template <class T>
OStream& operator<<(OStream& out, const std::weak_ptr<T>& object) {
  return out.write_shared(object.lock());
}

// A value that saves itself stands in the stream with nothing around it.
template <class T>
requires requires(const T& value, OStream& out) {
  value.save(out);
}
OStream& operator<<(OStream& out, const T& value) {
  value.save(out);
  return out;
}

template <class First, class Second>
OStream& operator<<(OStream& out, const std::pair<First, Second>& pair) {
  return out << pair.first << pair.second;
}

// How many items, then each.
template <Container T>
OStream& operator<<(OStream& out, const T& items) {
  out.write_u32(static_cast<std::uint32_t>(items.size()));
  if constexpr (PlainArray<T>) {
    out.write_raw(items.data(), items.size() * sizeof(typename T::value_type));
  } else {
    for (const typename T::value_type& item : items) out << item;
  }
  return out;
}

}  // namespace zarno::io
