/*
 * Finds the M(value) constants in C++ source and reads their values without a full parser.
 * FindModValue stops just after the opening bracket, where ReadValue then begins, so the two are
 * called in turn. Movement goes through Step, which keeps the line number, except in Fail: that
 * jumps to the end, which stops the search, and leaves error_ to tell a failure from a plain end.
 */
#include "framework/developer/source_reader.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <optional>

#include "platform/text.h"

namespace Plim {

namespace {

// The two tables run side by side: n is the third letter and the line feed the third meaning. Any
// other escape gives no text. In a text that SkipText has passed, a backslash has a letter after
// it, since they are skipped in pairs.
std::optional<std::string> Unescape(std::string_view text) {
  constexpr std::string_view letters = "\"\\nt";
  constexpr std::string_view meanings = "\"\\\n\t";
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '\\') {
      result += text[i];
      continue;
    }
    const std::size_t letter = letters.find(text[++i]);
    if (letter == letters.npos) return std::nullopt;
    result += meanings[letter];
  }
  return result;
}

std::optional<int> ParseHexadecimal(std::string_view text) {
  const bool negative = text.starts_with('-');
  text.remove_prefix(negative);
  if (!text.starts_with("0x") && !text.starts_with("0X")) return std::nullopt;
  text.remove_prefix(2);
  // Unsigned, so that all 32 bits may be used: 0xFFFFFFFF becomes -1 and -0x10 becomes -16.
  std::uint32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
  if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  return static_cast<int>(negative ? 0 - number : number);
}

}  // namespace

// Outside the source counts as a space, which also covers positions that wrapped around below 0.
bool SourceReader::IsPartOfWord(std::size_t position) const {
  const char c = position < source_.size() ? source_[position] : ' ';
  return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

// Whether M, or M and a digit from 1 on, ends there.
bool SourceReader::IsMacro(std::size_t end) const {
  if (end < source_.size() && source_[end] >= '1' && source_[end] <= '9') --end;
  return end < source_.size() && source_[end] == 'M' && !IsPartOfWord(end - 1);
}

void SourceReader::Step() {
  if (position_ < source_.size()) line_ += source_[position_++] == '\n';
}

void SourceReader::Fail(const char* error) {
  position_ = source_.size();
  error_ = error;
}

bool SourceReader::FindModValue() {
  while (position_ < source_.size()) {
    const std::size_t before = position_ - 1;  // far outside at the very start
    const char c = source_[position_];
    if (SkipComment()) continue;
    // Between digits it is no quotation mark.
    if (c == '"' || (c == '\'' && !IsPartOfWord(before))) {
      SkipText(c);
      continue;
    }
    Step();
    if (c == '(' && IsMacro(before)) return true;
  }
  return false;
}

// True also after a failure, so that FindModValue looks at the position again and finds the end.
bool SourceReader::SkipComment() {
  const std::string_view rest = source_.substr(position_);
  std::size_t length = 0;
  if (rest.starts_with("/*")) {
    // Searched from 2 on, so that the star of the opening can't close the comment as well.
    length = rest.find("*/", 2);
    if (length == rest.npos) {
      Fail("Error parsing c comment");
      return true;
    }
    length += 2;
  } else if (rest.starts_with("//")) {
    // A backslash at the end of the line carries the comment on to the next one.
    do {
      length = std::min(rest.find('\n', length + 1), rest.size());
    } while (length < rest.size() && rest[length - 1] == '\\');
  }
  for (std::size_t i = 0; i < length; ++i) Step();
  return length > 0;
}

void SourceReader::SkipText(char quote) {
  Step();
  while (position_ < source_.size() && source_[position_] != quote) {
    // The letter after a backslash is passed unseen, so an escaped quote doesn't end the text.
    if (source_[position_] == '\\') Step();
    Step();
  }
  if (position_ >= source_.size()) return Fail("Error parsing quotes");
  Step();
}

bool SourceReader::ReadValue(SourceValue& value, const std::map<std::string, int, std::less<>>& names) {
  const std::size_t begin = position_;
  if (source_.substr(begin).starts_with('"')) {
    SkipText('"');
    // Leaves out both quotes: over "ab" the position has moved by 4, and 4 - 2 letters remain.
    const auto text =
        error_.empty() ? Unescape(source_.substr(begin + 1, position_ - begin - 2)) : std::nullopt;
    value = {.text = text.value_or("")};
    return text.has_value();
  }
  std::string_view text = source_.substr(begin, source_.find(')', begin) - begin);
  auto integer = ParseHexadecimal(text);
  // A listed name wins over a hexadecimal reading, and the decimal one is tried only when both
  // give nothing.
  if (const auto name = names.find(text); name != names.end()) integer = name->second;
  if (!integer) integer = platform::parse_number<int>(text);
  if (integer) {
    // Both forms are filled, so a plain 5 also serves a constant of floating type.
    value = {.integer = *integer, .number = static_cast<double>(*integer)};
    return true;
  }
  if (text.ends_with('f')) text.remove_suffix(1);
  const auto number = platform::parse_number<double>(text);
  value = {.number = number.value_or(0)};
  return number.has_value();
}

}  // namespace Plim
