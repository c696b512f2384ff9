/*
 * Rebuilds the objects of a file from keys. read_shared() takes an object and then its count of
 * holders. A key met before stands alone; a new one is followed by the class, a length if the file
 * has them, and the body, whose load() comes back here for what it holds. read_header() has to run
 * first, since it decides the form that all this is read in. The tables belong to one file, and
 * reset() empties them.
 */
#include "lib/io/istream.h"

#include "lib/io/factory.h"
#include "lib/io/format.h"
#include "lib/log.h"

namespace zarno::io {
namespace {

void log_warning(const std::string& text) {
  static LogChannel channel("zarno.io", LogLevel::warning);
  channel.record() << text;
}

}  // namespace

void IStream::reset(unsigned exceptions) {
  Stream::reset(exceptions);
  depth_ = 0;
  objects_.clear();
  counts_.clear();
  factories_.clear();
}

void IStream::read_header() {
  const std::int64_t start = tell();
  char text[header_text.size()];
  // Straight from the buffer, so that a file shorter than the header sets no failure and can still
  // be read in the old form.
  const auto size = buffer().sgetn(text, sizeof text);
  const std::string_view found(text, static_cast<std::size_t>(size));
  // A file that is cut off inside the header is no older one.
  is_old_form_ = size < 4 || !header_text.starts_with(found);
  has_lengths_ = !is_old_form_ && (read_u32() & with_lengths) != 0;
  if (is_old_form_ && seek(start) != start) set_state(fail, "Failed to open legacy stream.");
}

std::int64_t IStream::tell() {
  return good() ? std::int64_t{buffer().pubseekoff(0, std::ios::cur, std::ios::in)} : -1;
}

std::int64_t IStream::seek(std::int64_t position) {
  const std::int64_t before = tell();
  if (before < 0 || position < 0) return -1;
  const std::int64_t reached = buffer().pubseekpos(position, std::ios::in);
  // Keeps the count in step with the place: going back 4 adds a wrapped -4, so read_body() still
  // gets the net length.
  if (reached >= 0) bytes_read_ += static_cast<std::uint64_t>(reached - before);
  return reached;
}

IStream& IStream::read_bytes(void* data, std::size_t size) {
  if (read_some(data, size) != size) set_state(fail);
  return *this;
}

std::size_t IStream::read_some(void* data, std::size_t size) {
  if (!good()) {
    set_state(fail);
    return 0;
  }
  const auto read =
      static_cast<std::size_t>(buffer().sgetn(static_cast<char*>(data), static_cast<std::streamsize>(size)));
  bytes_read_ += read;
  // With 3 of 8 bytes there it is only eof, with none a failure too; read_bytes() adds the failure
  // in the first case.
  if (read < size) set_state(read > 0 ? eof : eof | fail);
  return read;
}

IStream& IStream::read_string(std::string& text) {
  text.clear();
  const std::uint32_t size = read_u32();
  return size == no_text ? *this : read_items(text, size);
}

std::uint32_t IStream::read_count() {
  const std::uint32_t count = read_u32();
  return count == count_follows ? read_u32() : count;
}

std::shared_ptr<Object> IStream::read_shared() {
  std::shared_ptr<Object> object = read_object();
  if (good()) read_count_of_holders();
  return good() ? object : nullptr;
}

std::shared_ptr<Object> IStream::read_object() {
  const std::uint32_t key = read_u32();
  if (!good() || key == no_object) return nullptr;
  // Also finds the null kept for an object left out. Key 1 is never stored, so an object under it
  // is read anew each time.
  if (const auto known = objects_.find(key); known != objects_.end()) return known->second;
  const Factory* const factory = read_factory(true);
  // Null means either a failure or an unknown class; only the second goes on to skipping.
  if (!good()) return nullptr;
  if (factory) return read_body(*factory, key);
  skip_body();
  if (!good()) return nullptr;
  if (key != unshared_object) objects_[key] = nullptr;
  log_warning("Object skipped.");
  set_state(skipped, "The class of an object isn't known.");
  return nullptr;
}

std::shared_ptr<Object> IStream::read_body(const Factory& factory, std::uint32_t key) {
  const std::uint32_t length = has_lengths_ ? read_u32() : unknown_length;
  if (!good()) return nullptr;
  if (depth_ == deepest_object) {
    refuse("Objects are nested too deeply.");
    return nullptr;
  }
  std::shared_ptr<Object> object = factory.create_obj();
  // Known before it is loaded: what it holds may refer back to it.
  if (key != unshared_object) objects_[key] = object;
  // Starts after the length, as the writer measured it: a length of 56 must match 56 bytes loaded,
  // held objects included.
  const std::uint64_t start = bytes_read_;
  ++depth_;
  try {
    object->load(*this);
  } catch (...) {
    add_state_silently(bad | fail);
    throw;
  }
  --depth_;
  const std::uint64_t loaded = bytes_read_ - start;
  if (good() && length != unknown_length && loaded != length) {
    refuse("Object: " + factory.name + " - loaded " + (loaded > length ? "more" : "less") + " than must",
           bad | fail);
  }
  return object;
}

void IStream::skip_body() {
  if (!has_lengths_) return refuse("Failed to skip object.");
  std::uint32_t length = read_u32();
  if (good() && length == unknown_length) return refuse("Data length is not available for skipping.");
  char passed_over[4096];
  // 10000 bytes pass as 4096, 4096 and 1808. A failed read of the length gives 0, and nothing is
  // passed over.
  for (std::uint32_t piece = 0; length != 0 && good(); length -= piece) {
    piece = std::min<std::uint32_t>(length, sizeof passed_over);
    read_bytes(passed_over, piece);
  }
}

void IStream::read_count_of_holders() {
  const std::uint32_t key = read_u32();
  if (!good() || key == no_object || counts_.contains(key)) return;
  // The result doesn't matter, but the name has to be taken in because it gets an id as a class
  // does.
  read_factory(false);
  if (good() && read_u32() != count_size) return refuse("A count of holders has a wrong size.", bad | fail);
  if (good()) read_u32();
  if (key != unshared_object) counts_.insert(key);
}

void IStream::refuse(const std::string& error, unsigned bits) {
  static LogChannel channel("zarno.io", LogLevel::error);
  channel.record() << error;
  set_state(bits, error);
}

const Factory* IStream::read_factory(bool report_missing) {
  // Newer files write 0, 4, "long" and later just the id, say 3; older ones write 4, "long" and
  // later 0, 3.
  std::uint32_t id = read_u32();
  if (is_old_form_) {
    if (id != 0) return read_factory_name(id, report_missing);
    id = read_u32();
  } else if (id == new_factory) {
    return read_factory_name(read_u32(), report_missing);
  }
  // An id of 0 wraps to 4294967295 and fails the test too.
  if (good() && id - 1 < factories_.size()) return factories_[id - 1];
  if (good()) refuse(InvalidFactoryIdError(id, static_cast<std::uint32_t>(factories_.size())).text);
  return nullptr;
}

const Factory* IStream::read_factory_name(std::uint32_t length, bool report_missing) {
  if (!good()) return nullptr;
  if (length == 0 || length > longest_factory_name) {
    refuse(InvalidFactoryNameLengthError(length).text);
    return nullptr;
  }
  std::string name;
  if (!read_items(name, length).good()) return nullptr;
  const Factory* const factory = find_factory(name);
  if (!factory && report_missing) log_warning("'" + name + "' factory not found.");
  // Unknown names are added as null, or the ids after them would be off by one.
  factories_.push_back(factory);
  return factory;
}

}  // namespace zarno::io
