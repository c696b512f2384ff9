#include "lib/xml/xml_parser.h"

#include <emmintrin.h>
#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <cstring>
#include <utility>

#include "lib/pak.h"
#include "lib/xml/entities.h"
#include "lib/xml/file_text.h"

namespace Plim {
namespace {

enum Trait : unsigned char {
  blank = 1,
  control = 2,  // the end of the content among them
  opens = 4,
  closes = 8,
  quote = 16,
  slash = 32,
  equals = 64,
  ampersand = 128,
};

constexpr std::array<unsigned char, 256> traits = [] {
  std::array<unsigned char, 256> table{};
  for (int c = 0; c < ' '; ++c) table[c] = control;
  for (char c : {' ', '\t', '\n', '\v', '\f', '\r'}) table[c] = blank;
  table['<'] = opens;
  table['>'] = closes;
  table['"'] = quote;
  table['/'] = slash;
  table['='] = equals;
  table['&'] = ampersand;
  return table;
}();

inline bool has(char c, int wanted) {
  return traits[static_cast<unsigned char>(c)] & wanted;
}

inline const char* skip_blanks(const char* place) {
  while (has(*place, blank)) ++place;
  return place;
}

// Whether the slash here ends its tag.
inline bool is_tag_end(const char* slash) {
  return *skip_blanks(slash + 1) == '>';
}

// The first of the characters that end a name, or a quoted value.
template <int stops>
inline const char* find_stop(const char* place, const char* end) {
#ifdef __SSE2__
  for (; end - place >= 16; place += 16) {
    const __m128i chars = _mm_loadu_si128(reinterpret_cast<const __m128i*>(place));
    const auto is = [](__m128i a, char c) { return _mm_cmpeq_epi8(a, _mm_set1_epi8(c)); };
    __m128i found = is(_mm_and_si128(chars, _mm_set1_epi8(~4)), '"');
    if constexpr (stops == 0xFF) {
      found = _mm_or_si128(found, is(chars, '/'));
      found = _mm_or_si128(found, _mm_cmpeq_epi8(_mm_min_epu8(chars, _mm_set1_epi8(' ')), chars));
      __m128i c2 = _mm_sub_epi8(chars, _mm_set1_epi8('<'));
      found = _mm_or_si128(found, _mm_cmpeq_epi8(_mm_min_epu8(c2, _mm_set1_epi8(2)), c2));
    }
    const unsigned mask = _mm_movemask_epi8(found);
    if (mask) return place + std::countr_zero(mask);
  }
#endif
  while (place != end && !has(*place, stops)) ++place;
  return place;
}

bool precedes(std::string_view one, std::string_view other) {
  if (one.empty() || other.empty() || one[0] == other[0]) return one < other;
  return static_cast<unsigned char>(one[0]) < static_cast<unsigned char>(other[0]);
}

// Keeps the attributes ordered; of equal names the later value stays.
void add_attribute(std::vector<XmlAttribute>& attributes, const XmlAttribute& added) {
  auto place = attributes.end();
  while (place != attributes.begin() && !precedes(place[-1].name, added.name)) --place;
  if (place != attributes.end() && place->name == added.name) {
    place->value = added.value;
  } else {
    attributes.insert(place, added);
  }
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
  element.value = element.instruction = {};
  element.attributes.clear();
  if (!place_ || HasFailed()) return false;
  if (closed_by_slash_) return CloseElement(*std::exchange(closed_by_slash_, {}), element);

  while (true) {
    const char* place = skip_blanks(place_);
    if (place == end_) {
      place_ = place;
      return is_cut_ ? Fail(place, "Illegal Character") : false;
    }
    if (*place != '<') return ReadText(place, element);
    place = skip_blanks(place + 1);
    if (*place == '/') return ReadEndTag(place + 1, element);
    if (*place == '?') return ReadInstruction(place + 1, element);
    if (*place != '!') return ReadStartTag(place, element);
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
    while (!has(*place, blank | control | opens | closes | quote | ampersand)) ++place;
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
  return Keep(decode_entities(squeezed));
}

// The name or value at a place in a tag, without the quotes around it.
inline std::string_view XMLParser::ReadToken(const char*& place, bool is_value) {
  const char* begin = place;
  const char* end = place;
  const char* next = place;
  if (*place == '"') {
    end = ++begin;
    end = find_stop<quote | ampersand>(end, end_);
    next = end + (*end == '"');
  } else {
    while (!has(*end, 0xFF)) ++end;
    next = end;
  }
  const bool is_whole =
      has(*next, blank | closes) || (*next == '/' && is_tag_end(next)) || (*next == '=' && !is_value);
  if (!is_whole) return JoinToken(place, is_value);
  place = next;
  return {begin, end};
}

// The same for one with entities, quoted in parts, or with an equals sign or a slash outside quotes.
std::string_view XMLParser::JoinToken(const char*& place, bool is_value) {
  std::string token;
  while (!has(*place, blank | control | opens | closes)) {
    if (*place == '/' && is_tag_end(place)) break;
    if (*place == '=' && !is_value) break;
    if (*place == '"') {
      const char* const begin = place + 1;
      place = std::find(begin, end_, '"');
      token.append(begin, place);
      if (*place == '"') ++place;
    } else {
      if (*place != '=') token += *place;
      ++place;
    }
  }
  return Keep(decode_entities(token));
}

std::string_view XMLParser::Keep(std::string_view text) {
  char* const copy = static_cast<char*>(changed_texts_.allocate(text.size() + 1, 1));
  std::copy(text.begin(), text.end(), copy);
  return {copy, text.size()};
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
  const std::string_view name = ReadToken(place, false);
  while (true) {
    place = skip_blanks(place);
    if (*place == '>') break;
    if (*place == '/' && is_tag_end(place)) {
      place = skip_blanks(place + 1);
      closed_by_slash_ = name;
      break;
    }
    if (has(*place, control | opens)) return FailAtCharacter(place);
    XmlAttribute attribute{ReadToken(place, false), {}};
    const char* const after_name = skip_blanks(place);
    if (*after_name == '=') {
      place = skip_blanks(after_name + 1);
      attribute.value = ReadToken(place, true);
    }
    if (!attribute.name.empty()) add_attribute(element.attributes, attribute);
  }
  place_ = place + 1;
  open_elements_.push_back(name);
  element.kind = XmlElementKind::start;
  element.value = name;
  return true;
}

bool XMLParser::ReadEndTag(const char* place, ParsedXmlElement& element) {
  place = skip_blanks(place);
  const std::string_view name = ReadRun(place, '>');
  if (*place != '>') return FailAtCharacter(place);
  place_ = place + 1;
  return CloseElement(name, element);
}

bool XMLParser::CloseElement(std::string_view name, ParsedXmlElement& element) {
  if (open_elements_.empty()) return Fail(place_, "Unexpected End");
  const std::string_view innermost = open_elements_.back();
  if (name != innermost) {
    return Fail(place_,
                "End '" + std::string(name) + "' Doesn't Match Start '" + std::string(innermost) + "'");
  }
  open_elements_.pop_back();
  element.kind = XmlElementKind::end;
  element.value = name;
  return true;
}

}  // namespace Plim
