/*
 * Writes an object's body once and refers to it by key afterwards; class names are handled the
 * same way by id. write_shared() gives out the keys, write_object() adds the class and guards the
 * depth, and write_body() goes back to fill in the length once save() has ended. save() comes back
 * to write_shared() for what the object holds.
 */
#include "lib/io/ostream.h"

#include <algorithm>

#include "lib/exception.h"
#include "lib/io/factory.h"
#include "lib/io/format.h"
#include "lib/log.h"

namespace zarno::io {
namespace {

std::string_view stored_name(const Object& object) {
  if (const Factory* factory = find_factory(typeid(object))) return factory->name;
  LogChannel("zarno.io", LogLevel::error).record()
      << "The class " << typeid(object).name() << " is not registered.";
  throw_logic_error("Invalid attempt to store empty factory name.");
}

}  // namespace

void OStream::reset(unsigned exceptions) {
  Stream::reset(exceptions);
  depth_ = 0;
  objects_.clear();
  factories_.clear();
}

void OStream::write_header() {
  // A sink that can't tell its position can't have lengths filled in later, so the header says 0
  // instead of 2.
  has_lengths_ = tell() >= 0;
  write_raw(header_text.data(), header_text.size()).write_u32(has_lengths_ ? with_lengths : 0);
}

void OStream::use_old_form() {
  has_lengths_ = false;
  is_old_form_ = true;
}

void OStream::flush() {
  if (good() && buffer().pubsync() != 0) set_state(eof | fail);
}

std::int64_t OStream::tell() {
  return good() ? std::int64_t{buffer().pubseekoff(0, std::ios::cur, std::ios::out)} : -1;
}

std::int64_t OStream::seek(std::int64_t position) {
  return good() && position >= 0 ? std::int64_t{buffer().pubseekpos(position, std::ios::out)} : -1;
}

OStream& OStream::write_raw(const void* data, std::size_t size) {
  const auto count = static_cast<std::streamsize>(size);
  if (good() && buffer().sputn(static_cast<const char*>(data), count) != count) set_state(eof | fail);
  return *this;
}

OStream& OStream::write_shared(const std::shared_ptr<const Object>& object) {
  if (!object) return write_u32(no_object).write_u32(no_object);
  // The whole object's address, whichever of its bases the pointer is to.
  const auto [place, is_new] = objects_.try_emplace(dynamic_cast<const void*>(object.get()));
  Written& written = place->second;
  if (is_new) {
    // Entered before the body is written, so an object that holds itself finds its key instead of
    // being saved without end.
    written = {object, ++last_key_, 0};
    write_u32(written.key);
    write_object(*object);
  } else {
    write_u32(written.key);
  }
  // A reference from inside the body may have written the count already; then only its key
  // follows.
  const bool is_counted = written.count_key != 0;
  if (!is_counted) written.count_key = ++last_key_;
  write_u32(written.count_key);
  if (!is_counted) {
    write_factory(count_name);
    write_u32(count_size).write_u32(0);
  }
  return *this;
}

void OStream::write_object(const Object& object) {
  if (!good()) return;
  try {
    write_factory(stored_name(object));
    if (depth_ == deepest_object) return set_state(fail, "Objects are nested too deeply.");
    ++depth_;
    write_body(object);
    --depth_;
  } catch (...) {
    add_state_silently(bad | fail);
    throw;
  }
}

void OStream::write_body(const Object& object) {
  if (!has_lengths_) return object.save(*this);
  const std::int64_t start = tell();
  write_u32(unknown_length);
  object.save(*this);
  if (!good()) return;
  const std::int64_t end = tell();
  // When going back fails, the length stays unknown_length: the object still loads but can't be
  // skipped.
  if (start < 0 || seek(start) != start)
    return set_state(skipped, "The length of an object can't be stored.");
  // The length's own 4 bytes don't count: from 100 to 160 gives 56.
  write_u32(static_cast<std::uint32_t>(end - start - count_size));
  // Without the return to the end, the next write would land on the body.
  if (seek(end) != end) set_state(fail);
}

// The name at its first appearance, later only its id.
void OStream::write_factory(std::string_view name) {
  const auto known = std::ranges::find(factories_, name);
  if (known != factories_.end()) {
    if (is_old_form_) write_u32(new_factory);
    // Ids start at 1, because 0 announces a name in the newer form.
    write_u32(static_cast<std::uint32_t>(known - factories_.begin() + 1));
    return;
  }
  if (!is_old_form_) write_u32(new_factory);
  write_sized(name);
  factories_.push_back(name);
}

}  // namespace zarno::io
