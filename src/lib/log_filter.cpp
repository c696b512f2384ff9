/*
 * Turns the filter file into thresholds and judges records by them. FilterReader cuts the text
 * into tokens; `read` remembers the section and a level that came just before, and each number
 * changes the thresholds they select. New entries start as copies of the default one, so a name
 * without a section follows "*". Lookups by name and reading hold `mutex_`; the overload of
 * `passes` that takes an entry does not.
 */
#include "lib/log_filter.h"

#include <algorithm>
#include <optional>

#include "lib/exception.h"

namespace zarno {

namespace {

constexpr int nothing = -LogFilterEntry::unlimited;

bool is_letter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool is_digit(char c) {
  return c >= '0' && c <= '9';
}

struct Token {
  enum Kind { section, level, number, other } kind = other;
  std::string name = {};
  LogLevel log_level = LogLevel::error;
  int value = 0;
};

class FilterReader {
 public:
  explicit FilterReader(std::string_view text) : text_(text) {}

  std::optional<Token> next() {
    while (true) {
      skip_blanks();
      if (text_.empty()) return std::nullopt;
      const char first = take();
      switch (first) {
        case '[':
          return Token{.kind = Token::section, .name = section_name()};
        case 'e':
          return level(LogLevel::error);
        case 'w':
          return level(LogLevel::warning);
        case 'i':
          return level(LogLevel::info);
        case '*':
          return number(LogFilterEntry::unlimited);
        case '+':
        case '-':
          if (peek() == '=') throw_exception("NOT IMPLEMENTED");
          return number(signed_value(first));
        // `=-2` counts like `-2` and `=3` like `+3`; a bare `=` gives 0, which sets the threshold
        // to 0 whatever it was.
        case '=':
          skip_blanks();
          if (peek() == '+' || peek() == '-') return number(signed_value(take()));
          return number(is_digit(peek()) || peek() == '*' ? signed_value('+') : 0);
        // Yields a token, so a level standing before it is forgotten; across a `;` or `//` comment
        // the level still waits for its number.
        case '#':
          skip_line();
          return Token{};
        case ';':
          skip_line();
          break;
        case '/':
          if (take() != '/') return Token{};
          skip_line();
          break;
        default:
          return Token{};
      }
    }
  }

 private:
  static Token number(int value) { return {.kind = Token::number, .value = value}; }

  char peek() const { return text_.empty() ? '\0' : text_.front(); }
  char take() {
    const char c = peek();
    if (!text_.empty()) text_.remove_prefix(1);
    return c;
  }
  void skip_blanks() { text_.remove_prefix(std::min(text_.find_first_not_of(" \t\r\n\v\f"), text_.size())); }
  void skip_line() { text_.remove_prefix(std::min(text_.find('\n'), text_.size())); }

  // The first letter decides: `w`, `warn` and `warning` are the same.
  Token level(LogLevel log_level) {
    while (is_letter(peek())) take();
    return {.kind = Token::level, .log_level = log_level};
  }

  // A sign without a number means all of it.
  int signed_value(char sign) {
    skip_blanks();
    if (!is_digit(peek())) {
      if (peek() == '*') take();
      return sign == '-' ? nothing : LogFilterEntry::unlimited;
    }
    long long value = 0;
    // Capped at each digit, so a long number can't overflow; `-9999999999` ends as `nothing`, just
    // like a bare `-`.
    while (is_digit(peek()))
      value = std::min<long long>(value * 10 + (take() - '0'), LogFilterEntry::unlimited);
    return static_cast<int>(sign == '-' ? -value : value);
  }

  std::string section_name() {
    skip_blanks();
    const char quote = peek() == '"' || peek() == '\'' ? take() : ']';
    std::string name;
    // A `]` ends a quoted name as well; within a name it has to be written `\]`.
    while (!text_.empty() && peek() != quote && peek() != ']') {
      const char c = take();
      name += c == '\\' ? escaped(take()) : c;
    }
    if (take() == quote && quote != ']') {
      skip_blanks();
      take();
    }
    return name;
  }

  static char escaped(char c) {
    constexpr std::string_view letters = "abfnrtv", characters = "\a\b\f\n\r\t\v";
    const auto index = letters.find(c);
    return index == letters.npos ? c : characters[index];
  }

  std::string_view text_;
};

// `+` never lowers a threshold and `-` never raises it. `-3` silences detail 3 and above: from
// unlimited it gives 2, while a threshold of 1 stays 1. A bare `-` gives -1, which stops detail 0
// too.
int narrowed(int threshold, int value) {
  if (value == 0) return 0;
  if (value > 0) return std::max(threshold, value);
  return std::min(threshold, value == nothing ? -1 : -value - 1);
}

}  // namespace

// The caller holds `mutex_`, which can't be locked a second time here.
LogFilterEntry& LogFilter::entry(std::string_view name) {
  if (name == "!") return global_;
  if (name == "*") return default_;
  if (const auto found = entries_.find(name); found != entries_.end()) return found->second;
  return entries_.emplace(name, default_).first->second;
}

const LogFilterEntry& LogFilter::find_or_create(std::string_view name) {
  const std::lock_guard lock(mutex_);
  return entry(name);
}

bool LogFilter::passes(std::string_view name, LogLevel level, int detail) {
  const std::lock_guard lock(mutex_);
  const auto found = entries_.find(name);
  return passes(found == entries_.end() ? default_ : found->second, level, detail);
}

void LogFilter::read(std::string_view text) {
  const std::lock_guard lock(mutex_);
  FilterReader reader(text);
  std::string name;
  std::optional<LogLevel> level;  // that of the token before, if it was one
  while (const auto token = reader.next()) {
    if (token->kind == Token::section) {
      name = token->name;
      entry(name);
    } else if (token->kind == Token::number) {
      auto& thresholds = entry(name).thresholds;
      // `warning -1` changes one threshold, from unlimited to 0; a number without a level before
      // it changes all three.
      for (int i = 0; i < 3; ++i)
        if (!level || static_cast<int>(*level) == i) thresholds[i] = narrowed(thresholds[i], token->value);
      // Overwrites what earlier sections set, so `[*]` belongs before the named ones.
      if (name == "*")
        for (auto& [other, changed] : entries_) changed = default_;
    }
    // A level holds for the next token alone: in `warning -1 -2` the -2 is for all three levels.
    level = token->kind == Token::level ? std::optional(token->log_level) : std::nullopt;
  }
}

}  // namespace zarno
