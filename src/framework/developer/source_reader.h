#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace Plim {

// A value as it stands in the source; each of its forms is there for whoever needs it.
struct SourceValue {
  int integer = 0;
  double number = 0;
  std::string text = {};
};

// Goes through C++ source from one M(value) to the next, past comments and texts; M1( to M9( count, too.
class SourceReader {
 public:
  explicit SourceReader(std::string_view source) : source_(source) {}

  // False at the end of the source, and when it can't be understood.
  bool FindModValue();
  // The value found. False when it is no plain number, text or one of the names.
  bool ReadValue(SourceValue& value, const std::map<std::string, int, std::less<>>& names = {});

  int Line() const { return line_; }
  // Why the source can't be understood; empty when it can.
  const std::string& Error() const { return error_; }

 private:
  bool IsMacro(std::size_t end) const;
  bool IsPartOfWord(std::size_t position) const;
  void Step();
  void Fail(const char* error);
  bool SkipComment();
  void SkipText(char quote);

  std::string_view source_;
  std::size_t position_ = 0;
  int line_ = 1;
  std::string error_;
};

}  // namespace Plim
