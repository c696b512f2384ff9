#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace zarno {

// A text that is kept once for the whole program, so that names of levels, objects and pictures compare in
// one step. Ordered by the text. Can be made on every thread.
class InternedString {
 public:
  InternedString() = default;  // the empty text
  explicit InternedString(std::string_view text);

  const std::string& text() const { return *text_; }
  bool empty() const { return text_->empty(); }

  friend bool operator==(InternedString a, InternedString b) { return a.text_ == b.text_; }
  friend std::strong_ordering operator<=>(InternedString a, InternedString b) {
    return a.text_ == b.text_ ? std::strong_ordering::equal : *a.text_ <=> *b.text_;
  }

  template <class Stream>
  void save(Stream& out) const {
    out << text();
  }
  // After a failure that doesn't throw, the text is what it was.
  template <class Stream>
  void load(Stream& in) {
    std::string text;
    if ((in >> text).good()) *this = InternedString(text);
  }

 private:
  static const std::string empty_text;

  const std::string* text_ = &empty_text;
};

}  // namespace zarno
