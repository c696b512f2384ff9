#pragma once

#include <cstdint>
#include <streambuf>
#include <string>

#include "lib/io/error_info.h"  // the Failure that streams throw

namespace zarno::io {

// Whether a file begins with the words by which a reader knows its format.
enum class Header { expected, none };

// What reading and writing have in common: the state that a failure leaves behind, and which failures throw.
class Stream {
 public:
  enum StateBit : unsigned {
    bad = 1,
    eof = 2,
    fail = 4,
    skipped = 8,  // an object of an unknown class was left out, or the length of one; the rest is fine
  };
  static constexpr unsigned every_failure = bad | fail | skipped;

  Stream(const Stream&) = delete;
  Stream& operator=(const Stream&) = delete;

  unsigned state() const { return state_; }
  bool good() const { return (state_ & ~skipped) == 0; }

  // Adds the bits and throws io::Failure when the state then has one of those that throw.
  void set_state(unsigned bits, const std::string& error = {});

 protected:
  Stream(std::streambuf& buffer, unsigned exceptions) : buffer_(&buffer), exceptions_(exceptions) {}
  ~Stream() = default;

  std::streambuf& buffer() { return *buffer_; }
  void reset(unsigned exceptions);
  // For a failure whose own exception is already on its way.
  void add_state_silently(unsigned bits) { state_ |= bits; }

  bool has_lengths_ = true;   // objects tell how long their bodies are
  bool is_old_form_ = false;  // from before there were headers

 private:
  [[noreturn]] void throw_failure_(const std::string& text) const;

  std::streambuf* buffer_;
  unsigned exceptions_;
  unsigned state_ = 0;
};

// An object inside an object inside an object: neither read nor written beyond this depth.
inline constexpr int deepest_object = 200;

}  // namespace zarno::io
