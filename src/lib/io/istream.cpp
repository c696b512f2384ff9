#include "lib/io/istream.h"

#include <algorithm>

#include "lib/io/factory.h"
#include "lib/io/format.h"
#include "lib/log.h"

namespace zarno::io {
namespace {

constexpr std::size_t block_size = 64 * 1024;

void log_warning(const std::string& text) {
  static LogChannel channel("zarno.io", LogLevel::warning);
  channel.record() << text;
}

}  // namespace

IStream::IStream(std::streambuf& source, unsigned exceptions)
    : Stream(source, exceptions), block_(block_size), next_(block_.data()), end_(next_) {}

IStream::~IStream() = default;

void IStream::read_header() {
  next_block();
  const std::string_view start(next_, std::min(left(), header_text.size()));
  // A file that is cut off inside the header is no older one.
  is_old_form_ = start.size() < 4 || !header_text.starts_with(start);
  if (is_old_form_) {
    has_lengths_ = false;
    return;
  }
  char text[header_text.size()];
  read_bytes(text, sizeof text);
  has_lengths_ = (read_u32() & with_lengths) != 0;
}

bool IStream::next_block() {
  block_start_ = position();
  next_ = block_.data();
  end_ = next_ + buffer().sgetn(block_.data(), static_cast<std::streamsize>(block_.size()));
  return end_ != next_;
}

template <class Use>
void IStream::pass_over(std::size_t size, Use use) {
  if (!good()) return set_state(fail);
  while (size != 0) {
    if (left() == 0 && !next_block()) return set_state(eof | fail);
    const std::size_t piece = std::min(size, left());
    use(next_, piece);
    next_ += piece;
    size -= piece;
  }
}

void IStream::read_over_blocks(char* data, std::size_t size) {
  pass_over(size, [&](const char* from, std::size_t piece) { data = std::copy_n(from, piece, data); });
}

IStream& IStream::read_string(std::string& text) {
  text.clear();
  const std::uint32_t size = read_u32();
  if (good() && size != no_text) {
    pass_over(size, [&](const char* from, std::size_t piece) { text.append(from, piece); });
  }
  return *this;
}

std::uint32_t IStream::read_count() {
  const std::uint32_t count = read_u32();
  return count == count_follows ? read_u32() : count;
}

std::shared_ptr<Object> IStream::read_shared() {
  std::shared_ptr<Object> object = read_record(false);
  if (good()) read_record(true);
  if (!good()) object = nullptr;
  return object;
}

void IStream::refuse(const std::string& error, unsigned bits) {
  static LogChannel channel("zarno.io", LogLevel::error);
  channel.record() << error;
  set_state(bits, error);
}

void IStream::remember(std::uint32_t key, Known known) {
  if (key != unshared_object) known_.add(key, std::move(known));
}

std::shared_ptr<Object> IStream::read_record(bool is_count) {
  const std::uint32_t key = read_u32();
  if (!good() || key == no_object) return nullptr;
  const Known* known = known_.find(key);
  const StoredClass stored = known ? StoredClass{nullptr, known->is_count} : read_factory();
  if (!good()) return nullptr;
  if (stored.is_count != is_count) {
    refuse("An object and a count of holders are mixed up.", bad | fail);
    return nullptr;
  }
  if (known) return known->object;
  if (stored.factory) return read_body(*stored.factory, key);
  is_count ? read_count_body(key) : skip_body(key);
  return nullptr;
}

std::shared_ptr<Object> IStream::read_body(const Factory& factory, std::uint32_t key) {
  const std::uint32_t length = has_lengths_ ? read_u32() : 0;
  if (!good()) return nullptr;
  if (depth_ == deepest_object) {
    refuse("Objects are nested too deeply.");
    return nullptr;
  }
  const std::uint64_t start = position();
  std::shared_ptr<Object> object = factory.create_obj();
  // Known before it is loaded: what it holds may refer back to it.
  remember(key, {object});
  ++depth_;
  try {
    object->load(*this);
  } catch (...) {
    add_state_silently(bad | fail);
    throw;
  }
  --depth_;
  const std::uint64_t loaded = position() - start;
  if (good() && has_lengths_ && loaded != length) {
    refuse("Object: " + factory.name + " - loaded " + (loaded > length ? "more" : "less") + " than must",
           bad | fail);
  }
  return object;
}

void IStream::read_count_body(std::uint32_t key) {
  if (read_u32() != count_size) return refuse("A count of holders has a wrong size.", bad | fail);
  read_u32();
  remember(key, {nullptr, true});
}

void IStream::skip_body(std::uint32_t key) {
  if (!has_lengths_) return refuse("Failed to skip object.");
  const std::uint32_t length = read_u32();
  if (good() && length == unknown_length) return refuse("Data length is not available for skipping.");
  pass_over(length, [](const char*, std::size_t) {});
  if (!good()) return;
  remember(key, {});
  log_warning("Object skipped.");
  set_state(skipped, "The class of an object isn't known.");
}

IStream::StoredClass IStream::read_factory() {
  std::uint32_t id = read_u32();
  if (is_old_form_) {
    if (id != 0) return read_factory_name(id);
    id = read_u32();
  } else if (id == new_factory) {
    return read_factory_name(read_u32());
  }
  if (good() && id - 1 < factories_.size()) return factories_[id - 1];
  if (good()) refuse(InvalidFactoryIdError(id, static_cast<std::uint32_t>(factories_.size())).text);
  return {};
}

IStream::StoredClass IStream::read_factory_name(std::uint32_t length) {
  if (!good()) return {};
  if (length == 0 || length > longest_factory_name) {
    refuse(InvalidFactoryNameLengthError(length).text);
    return {};
  }
  std::string name(length, '\0');
  if (!read_bytes(name.data(), length).good()) return {};
  const StoredClass stored{find_factory(name), name == count_name};
  if (!stored.factory && !stored.is_count) log_warning("'" + name + "' factory not found.");
  factories_.push_back(stored);
  return stored;
}

}  // namespace zarno::io
