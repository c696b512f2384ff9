#include "lib/xml/xml_parser.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "lib/pak.h"
#include "lib/xml/characters.h"
#include "lib/xml/entities.h"
#include "lib/xml/file_text.h"

namespace Plim {
namespace {

inline bool precedes(std::string_view one, std::string_view other) {
  const auto first = [](std::string_view text) { return static_cast<unsigned char>(text[0]); };
  return first(one) == first(other) ? one < other : first(one) < first(other);
}

// Moves the last attribute to its place in the order of names; of equal names the last one stays. Gives the
// new end.
XmlAttribute* order_last(XmlAttribute* begin, XmlAttribute* last) {
  const XmlAttribute moved = *last;
  XmlAttribute* place = last;
  for (; place != begin && !precedes(place[-1].name, moved.name); --place) {
    if (place[-1].name == moved.name) {
      place[-1] = moved;
      return std::move(place + 1, last + 1, place);
    }
    *place = place[-1];
  }
  *place = moved;
  return last + 1;
}

}  // namespace

int XmlAttribute::as_int() const {
  const char* place = value.data();
  const char* const end = place + value.size();
  while (place != end && has(*place, blank)) ++place;
  if (place != end && *place == '+') ++place;
  int number = 0;
  std::from_chars(place, end, number);
  return number;
}

bool XMLParser::OpenXmlFile(std::string_view name) {
  name_ = name;
  std::optional<std::string> bytes = ReadPakFile(name);
  if (!bytes) return Fail(nullptr, "Unable to open file " + name_);
  FileText file = decode_file_text(std::move(*bytes));
  content_ = std::move(file.text);
  is_cut_ = file.is_cut;
  place_ = content_.data();
  if (content_.starts_with("\xEF\xBB\xBF")) place_ += 3;
  end_ = content_.data() + content_.size();
  memory_.reserve(3 * content_.size());
  return true;
}

std::string XMLParser::ErrorMessage() const {
  const std::string line = place_ ? " on Line " + std::to_string(CurrentLine()) : "";
  return error_ + line + " in File '" + name_ + "'";
}

int XMLParser::CurrentLine() const {
  return place_ ? 1 + static_cast<int>(std::count(content_.data(), place_, '\n')) : 0;
}

std::string XMLParser::Section() const {
  std::string section;
  for (const std::string_view name : open_elements_) {
    if (!section.empty()) section += '/';
    section += name;
  }
  return section;
}

bool XMLParser::ReadElement(ParsedXmlElement& element) {
  element.kind = XmlElementKind::none;
  element.value = {};
  element.instruction = {};
  element.attributes = {};
  if (!place_ || HasFailed()) return false;
  if (std::exchange(is_closed_by_slash_, false)) return CloseElement(element);

  while (true) {
    const char* place = place_;
    if (*place == '\n') place = leap(place + 1, end_, [](std::uint64_t bytes) { return bytes ^ 0x2020202020202020; });
    place = skip_blanks(place);
    if (place == end_) {
      place_ = place;
      return is_cut_ ? Fail(place, "Illegal Character") : false;
    }
    if (*place != '<') return ReadText(place, element);
    place = skip_blanks(place + 1);
    if (*place == '/') return ReadEndTag(place + 1, element);
    if (*place == '?') return ReadInstruction(place + 1, element);
    const std::string_view rest(place, end_);
    if (!rest.starts_with("!--")) return ReadStartTag(place, element);
    const std::size_t comment_end = rest.find("-->", 3);
    if (comment_end == rest.npos) return FailAtCharacter(end_);
    place_ = place + comment_end + 3;
  }
}

bool XMLParser::Fail(const char* place, std::string error) {
  place_ = place;
  error_ = std::move(error);
  return false;
}

bool XMLParser::FailAtCharacter(const char* place) {
  if (place == end_) return Fail(place, "Unexpected End of File");
  if (has(*place, opens | closes)) return Fail(place, std::string("Unexpected '") + *place + "'");
  return Fail(place, "Illegal Character");
}

// Words up to a stop character outside quotes, with one space between them. `place` is left where the run
// ends, which is elsewhere than at the stop character when there is an error.
std::string_view XMLParser::ReadRun(const char*& place, char stop) {
  const char* const begin = place;
  const char* end = place;
  bool is_plain = true;
  while (true) {
    place = find<0xFF & ~(slash | equals)>(place);
    if (*place == '&') {
      is_plain = false;
      ++place;
      continue;
    }
    if (*place == '"') {
      const char* const quoted = place + 1;
      place = std::find(quoted, end_, '"');
      is_plain = is_plain && std::find(quoted, place, '&') == place;
      if (*place == '"') ++place;
      continue;
    }
    end = place;
    place = skip_blanks(place);
    if (has(*place, control | opens | closes)) break;
    is_plain = is_plain && place - end == 1 && *end == ' ';
  }
  if (is_plain || *place != stop) return {begin, end};

  std::string squeezed;
  bool in_quotes = false;
  for (const char* at = begin; at != end; ++at) {
    if (*at == '"') in_quotes = !in_quotes;
    if (in_quotes || !has(*at, blank)) {
      squeezed += *at;
    } else if (!has(at[1], blank)) {
      squeezed += ' ';
    }
  }
  return Decode(squeezed);
}

// The attribute at a place in a tag; gives the place after it. Almost all are written as name="value".
inline const char* XMLParser::ReadAttribute(const char* place, XmlAttribute& attribute) {
  const char* const name_end = find<0xFF>(place);
  if (name_end[0] == '=' && name_end[1] == '"') {
    const char* const value = name_end + 2;
    const char* value_end = find_value_end(value, end_);
    const bool has_entities = *value_end == '&';
    if (has_entities) value_end = std::find(value_end, end_, '"');
    if (*value_end == '"' && is_word_end(value_end + 1)) {
      attribute.name = {place, name_end};
      attribute.value = {value, value_end};
      if (has_entities) attribute.value = Decode(attribute.value);
      return value_end + 1;
    }
  }
  return ReadOddAttribute(place, attribute);
}

const char* XMLParser::ReadOddAttribute(const char* place, XmlAttribute& attribute) {
  attribute.name = ReadWord(place, false);
  attribute.value = {};
  const char* const after_name = skip_blanks(place);
  if (*after_name != '=') return place;
  place = skip_blanks(after_name + 1);
  attribute.value = ReadWord(place, true);
  return place;
}

// A name or value in a tag. Quotes may stand around any part of it and aren't kept.
std::string_view XMLParser::ReadWord(const char*& place, bool is_value) {
  const char* const end = find<0xFF>(place);
  if (is_word_end(end)) return {std::exchange(place, end), end};
  std::string word;
  while (!has(*place, control | opens) && !is_word_end(place) && (is_value || *place != '=')) {
    if (*place == '"') {
      const char* const begin = place + 1;
      place = std::find(begin, end_, '"');
      word.append(begin, place);
      if (*place == '"') ++place;
    } else {
      if (*place != '=') word += *place;
      ++place;
    }
  }
  return Decode(word);
}

std::string_view XMLParser::Decode(std::string_view text) {
  char* const decoded = memory_.allocate<char>(text.size());
  return {decoded, decode_entities(text, decoded)};
}

bool XMLParser::ReadText(const char* place, ParsedXmlElement& element) {
  const std::string_view text = ReadRun(place, '<');
  if (*place != '<') return FailAtCharacter(place);
  place_ = place;
  element.kind = XmlElementKind::text;
  element.value = text;
  return true;
}

bool XMLParser::ReadInstruction(const char* place, ParsedXmlElement& element) {
  const std::string_view rest(place, end_);
  const std::size_t end = rest.find("?>");
  if (end == rest.npos) return FailAtCharacter(end_);
  place_ = place + end + 2;
  const char* const first_blank = std::find_if(place, place + end, [](char c) { return has(c, blank); });
  element.kind = XmlElementKind::instruction;
  element.value = {place, first_blank};
  element.instruction = {first_blank, place + end};
  return true;
}

bool XMLParser::ReadStartTag(const char* place, ParsedXmlElement& element) {
  const std::string_view name = ReadWord(place, false);
  XmlAttribute* begin = free_attributes_.data();
  XmlAttribute* next = begin;
  while (true) {
    place = skip_blanks(place);
    if (has(*place, 0xFF)) {
      if (is_word_end(place)) break;
      if (has(*place, control | opens)) return FailAtCharacter(place);
    }
    if (next == free_attributes_.data() + free_attributes_.size()) {
      const std::size_t count = free_attributes_.size();
      XmlAttribute* const larger = memory_.allocate<XmlAttribute>(2 * count + 256);
      next = std::uninitialized_copy(begin, next, larger);
      begin = larger;
      free_attributes_ = {larger, 2 * count + 256};
    }
    place = ReadAttribute(place, *next);
    if (next->name.empty()) continue;
    next = next == begin || precedes(next[-1].name, next->name) ? next + 1 : order_last(begin, next);
  }
  is_closed_by_slash_ = *place == '/';
  place_ = is_closed_by_slash_ ? skip_blanks(place + 1) + 1 : place + 1;
  open_elements_.push_back(name);
  element.kind = XmlElementKind::start;
  element.value = name;
  element.attributes = {begin, next};
  free_attributes_ = free_attributes_.subspan(element.attributes.size());
  return true;
}

bool XMLParser::ReadEndTag(const char* place, ParsedXmlElement& element) {
  place = skip_blanks(place);
  const std::string_view name = ReadRun(place, '>');
  if (*place != '>') return FailAtCharacter(place);
  place_ = place + 1;
  if (open_elements_.empty()) return Fail(place_, "Unexpected End");
  const std::string_view innermost = open_elements_.back();
  if (name != innermost) {
    return Fail(place_,
                "End '" + std::string(name) + "' Doesn't Match Start '" + std::string(innermost) + "'");
  }
  return CloseElement(element);
}

bool XMLParser::CloseElement(ParsedXmlElement& element) {
  element.kind = XmlElementKind::end;
  element.value = open_elements_.back();
  open_elements_.pop_back();
  return true;
}

}  // namespace Plim
