#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "lib/io/object.h"
#include "lib/io/stream.h"
#include "lib/io/values.h"

namespace zarno::io {

// Writes values one after the other, with nothing between them; `<<` takes numbers, texts, containers, shared
// and weak pointers to objects, and whatever has a `save` of its own.
//
// After a failure that doesn't throw, further writing does nothing.
class OStream : public Stream {
 public:
  explicit OStream(std::streambuf& sink, unsigned exceptions = every_failure) : Stream(sink, exceptions) {}

  // The words by which a reader knows this format; the first thing in every file.
  void write_header();
  // In place of a header: what follows is written as the first files were.
  void use_old_form();
  void flush();

  // From the sink's start; -1 when it can't tell or after a failure.
  std::int64_t tell();
  std::int64_t seek(std::int64_t position);

  OStream& write_u8(std::uint8_t value) { return write_plain(value); }
  OStream& write_u32(std::uint32_t value) { return write_plain(value); }
  OStream& write_raw(const void* data, std::size_t size);
  // The size, then the bytes.
  OStream& write_sized(std::string_view text) {
    return write_u32(static_cast<std::uint32_t>(text.size())).write_raw(text.data(), text.size());
  }

  template <PlainValue T>
  OStream& write_plain(T value) {
    return write_raw(&value, sizeof value);
  }

  // The object itself at its first appearance, later only its key.
  OStream& write_shared(const std::shared_ptr<const Object>& object);

 protected:
  // What was written before doesn't count any more.
  void reset(unsigned exceptions);

 private:
  struct Written {
    std::shared_ptr<const Object> object;  // kept, so that no other object can get its address
    std::uint32_t key;
    std::uint32_t count_key;  // of the count of its holders
  };

  void write_object(const Object& object);
  void write_body(const Object& object);
  void write_factory(std::string_view name);

  int depth_ = 0;
  std::uint32_t last_key_ = 1;
  std::unordered_map<const void*, Written> objects_;
  std::vector<std::string_view> factories_;  // the first has the id 1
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
