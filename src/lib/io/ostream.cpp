#include "lib/io/ostream.h"

#include <algorithm>

#include "lib/exception.h"
#include "lib/io/factory.h"
#include "lib/io/format.h"
#include "lib/log.h"

namespace zarno::io {
namespace {

constexpr std::size_t block_size = 64 * 1024;

// The name that files give the class. The count of an object's holders was a `long` to the first writers.
std::string_view stored_name(const std::type_info& type) {
  if (type == typeid(long)) return count_name;
  if (const Factory* factory = find_factory(type)) return factory->name;
  LogChannel("zarno.io", LogLevel::error).record() << "The class " << type.name() << " is not registered.";
  throw_logic_error("Invalid attempt to store empty factory name.");
}

}  // namespace

OStream::OStream(std::streambuf& sink, unsigned exceptions) : Stream(sink, exceptions), block_(block_size) {}

OStream::~OStream() {
  if (good()) send();
}

void OStream::write_header() {
  write_raw(header_text.data(), header_text.size()).write_u32(with_lengths);
}

void OStream::flush() {
  if (!good()) return;
  if (!send() || buffer().pubsync() != 0) set_state(eof | fail);
}

bool OStream::send() {
  const auto size = static_cast<std::streamsize>(used_);
  used_ = 0;
  return buffer().sputn(block_.data(), size) == size;
}

bool OStream::make_room(std::size_t size) {
  if (depth_ == 0 && !send()) {
    set_state(eof | fail);
    return false;
  }
  if (size > block_.size() - used_) block_.resize(std::max(2 * block_.size(), used_ + size));
  return true;
}

OStream& OStream::write_shared(const std::shared_ptr<const Object>& object) {
  if (!object) return write_u32(no_object).write_u32(no_object);
  if (!good()) return *this;
  const std::size_t index = objects_.find_or_add(object);
  if (objects_[index].key != 0) {
    write_u32(objects_[index].key);
  } else {
    write_u32(objects_[index].key = ++last_key_);
    write_object(*object);
  }
  write_count(objects_[index]);
  return *this;
}

void OStream::write_object(const Object& object) {
  try {
    write_factory(typeid(object));
    if (depth_ == deepest_object) return set_state(fail, "Objects are nested too deeply.");
    ++depth_;
    const std::size_t start = used_;
    write_u32(0);
    object.save(*this);
    const auto length = static_cast<std::uint32_t>(used_ - start - sizeof(std::uint32_t));
    std::memcpy(block_.data() + start, &length, sizeof length);
    --depth_;
  } catch (...) {
    add_state_silently(bad | fail);
    throw;
  }
}

void OStream::write_count(WrittenObjects::Entry& written) {
  if (written.count_key != 0) {
    write_u32(written.count_key);
    return;
  }
  write_u32(written.count_key = ++last_key_);
  write_factory(typeid(long));
  write_u32(count_size).write_u32(0);
}

void OStream::write_factory(const std::type_info& type) {
  const auto known = std::ranges::find(factories_, &type);
  if (known != factories_.end()) {
    write_u32(static_cast<std::uint32_t>(known - factories_.begin() + 1));
    return;
  }
  write_u32(new_factory).write_sized(stored_name(type));
  factories_.push_back(&type);
}

}  // namespace zarno::io
