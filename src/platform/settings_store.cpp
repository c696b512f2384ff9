/*
 * Keeps numbers and texts in a map and in one text file that holds the whole map. The constructor
 * fills the map through parse, and lookups use the map alone. A change is made on a copy, which
 * keep writes out in full before it takes the map's place, so a failed write leaves the old values
 * standing. With an empty file name nothing is found and changes fail.
 */
#include <utility>

#include "platform/files.h"
#include "platform/system.h"
#include "platform/text.h"

namespace platform {
namespace {

// The file has this line and then one for each value: "number" or "text", its key, the value, with a tab
// between.
constexpr std::string_view first_line = "settings 1";

// One backslash at the key's end is dropped, so "A\" and "A" with the name "B" both give "A\B"
// before folding. An empty key leaves the name alone.
std::string full_key(std::string_view key, std::string_view name) {
  if (key.ends_with('\\')) key.remove_suffix(1);
  return fold_case(key.empty() ? std::string(name) : std::string(key) + "\\" + std::string(name));
}

// A raw tab or line end would split a line of the file, so control characters and the escape sign
// itself become % and two hex digits: a tab turns into %09.
std::string escaped(std::string_view text) {
  constexpr char digits[] = "0123456789abcdef";
  std::string result;
  for (const char c : text) {
    // Where char is signed, bytes above 127 are negative and would pass for control characters.
    const auto byte = static_cast<unsigned char>(c);
    if (byte < ' ' || c == '%') {
      result += {'%', digits[byte >> 4], digits[byte & 15]};
    } else {
      result += c;
    }
  }
  return result;
}

std::optional<std::string> unescaped(std::string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '%') {
      result += text[i];
      continue;
    }
    unsigned char byte = 0;
    // A % at the very end still makes a valid substr, an empty one, which then fails for its size.
    const std::string_view digits = text.substr(i + 1, 2);
    const auto read = std::from_chars(digits.data(), digits.data() + digits.size(), byte, 16);
    // from_chars stops at the first character that is no hex digit, so "%4g" leaves ptr one short
    // and is refused.
    if (digits.size() != 2 || read.ptr != digits.data() + 2) return std::nullopt;
    result += static_cast<char>(byte);
    i += 2;
  }
  return result;
}

std::string_view take_until(std::string_view& text, char end) {
  const std::size_t length = text.find(end);
  const std::string_view part = text.substr(0, length);
  // Without the end character the whole rest is taken. npos + 1 would wrap to 0, and the loop in
  // parse would never end.
  text.remove_prefix(length == text.npos ? text.size() : length + 1);
  return part;
}

}  // namespace

std::optional<SettingsStore::Values> SettingsStore::parse(std::string_view content) {
  // Asking for a line end at the close refuses a file cut off within its last line, whose value
  // could pass for a shorter one.
  if (!content.ends_with('\n') || take_until(content, '\n') != first_line) return std::nullopt;
  Values values;
  while (!content.empty()) {
    std::string_view line = take_until(content, '\n');
    const std::string_view kind = take_until(line, '\t');
    const auto key = unescaped(take_until(line, '\t'));
    const auto text = unescaped(line);
    // The rest of the line is read both ways and the kind decides, so a text "12" stays a text.
    const auto number = parse_number<std::uint32_t>(line);
    if (!key || key->empty()) return std::nullopt;
    if (kind == "number" && number) {
      values[*key] = *number;
    } else if (kind == "text" && text) {
      values[*key] = *text;
    } else {
      // One bad line refuses the whole file.
      return std::nullopt;
    }
  }
  return values;
}

SettingsStore::SettingsStore(std::string file) : file_(std::move(file)) {
  if (file_.empty() || !exists(file_)) return;
  const auto content = read_file(file_);
  auto values = content ? parse(*content) : std::nullopt;
  if (values) {
    values_ = std::move(*values);
  } else {
    set_aside(file_);
  }
}

const SettingsStore::Value* SettingsStore::find(std::string_view key, std::string_view name) const {
  const auto found = values_.find(full_key(key, name));
  return found == values_.end() ? nullptr : &found->second;
}

std::optional<std::uint32_t> SettingsStore::number(std::string_view key, std::string_view name) const {
  // get_if gives null for a null pointer as well as for the other type, so a missing value and a
  // text both end as none.
  const auto* value = std::get_if<std::uint32_t>(find(key, name));
  return value ? std::optional(*value) : std::nullopt;
}

std::optional<std::string> SettingsStore::text(std::string_view key, std::string_view name) const {
  const auto* value = std::get_if<std::string>(find(key, name));
  return value ? std::optional(*value) : std::nullopt;
}

bool SettingsStore::set(std::string_view key, std::string_view name, Value value) {
  const Value* old = find(key, name);
  // An unchanged value counts as kept without writing the file.
  if (old && *old == value) return true;
  Values changed = values_;
  changed[full_key(key, name)] = std::move(value);
  return keep(std::move(changed));
}

bool SettingsStore::erase(std::string_view key, std::string_view name) {
  Values changed = values_;
  return changed.erase(full_key(key, name)) != 0 && keep(std::move(changed));
}

bool SettingsStore::keep(Values values) {
  if (file_.empty()) return false;
  std::string content = std::string(first_line) + "\n";
  for (const auto& [key, value] : values) {
    const auto* number = std::get_if<std::uint32_t>(&value);
    content += (number ? "number\t" : "text\t") + escaped(key) + "\t" +
               (number ? number_text(*number) : escaped(std::get<std::string>(value))) + "\n";
  }
  if (!replace_file(file_, content)) return false;
  values_ = std::move(values);
  return true;
}

}  // namespace platform
