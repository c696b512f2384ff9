/*
 * Reads a file from memory piece by piece. OpenXmlFile sets place_ and end_; each ReadElement then
 * skips blanks and comments, chooses a reading method by the next characters and moves place_ past
 * what was read. Loops such as skip_blanks need no check for the end, because the zero at end_
 * stops them. Names of open elements are stacked, so that an end tag can be matched with its
 * start. The first error stays in error_ and stops further reading.
 */
#include "lib/xml/xml_parser.h"

#include <algorithm>
#include <utility>

#include "lib/math/pair_text.h"
#include "lib/pak.h"
#include "lib/xml/entities.h"
#include "lib/xml/file_text.h"

namespace Plim {
namespace {

bool is_blank(char c) {
  return c == ' ' || (c >= '\t' && c <= '\r');
}

// The zero at the end of the content, too.
bool is_control(char c) {
  // Without the cast, the bytes of UTF-8 above 127 would be negative where char is signed, and
  // count as controls.
  return static_cast<unsigned char>(c) < ' ' && !is_blank(c);
}

// Whether the character has no meaning of its own in a tag.
bool is_plain(char c) {
  const auto code = static_cast<unsigned char>(c);
  // The codes of '<', '=' and '>' are neighbours, 60 to 62, so the two ranges leave out all three.
  return code > '>' || (code > ' ' && code < '<' && c != '"' && c != '/');
}

const char* skip_blanks(const char* place) {
  while (is_blank(*place)) ++place;
  return place;
}

// Whether neither a name nor a value in a tag goes on here.
bool is_word_end(const char* place) {
  // A slash is part of a word unless '>' comes next, blanks aside: "a/b" goes on, "/ >" ends the
  // tag.
  if (*place == '/') return *skip_blanks(place + 1) == '>';
  return !is_plain(*place) && *place != '"' && *place != '=';
}

const char* find_or_end(std::string_view text, char wanted) {
  return text.data() + std::min(text.find(wanted), text.size());
}

// Ordered by name; of equal names the last one stays.
void add_attribute(std::vector<XmlAttribute>& attributes, std::string_view name, std::string_view value) {
  // Searches from the back, so names that come in order cost one comparison each. With a and c
  // present, b passes c, stops at a and goes between them.
  auto place = attributes.end();
  for (; place != attributes.begin(); --place) {
    const int order = name.compare(place[-1].name);
    if (order > 0) break;
    if (order == 0) {
      place[-1].value = value;
      return;
    }
  }
  attributes.emplace(place, name, value);
}

}  // namespace

int XmlAttribute::as_int() const {
  return zarno::leading_number<int>(value);
}

bool XMLParser::OpenXmlFile(std::string_view name) {
  name_ = name;
  std::optional<std::string> bytes = ReadPakFile(name);
  if (!bytes) return Fail("Unable to open file " + name_);
  FileText file = decode_file_text(std::move(*bytes));
  content_ = std::move(file.text);
  is_cut_ = file.is_cut;
  // Taken only now, since moving a string may put its characters elsewhere. The content must stay
  // unchanged from here on: place_, end_ and many of the views handed out point into it.
  place_ = content_.data();
  // Left in, the mark would be read as a text before the first element.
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

// The copy has no zero at its end, and its memory is given back only with the parser.
std::string_view XMLParser::Keep(std::string_view text) {
  char* const copy = std::pmr::polymorphic_allocator<char>(&memory_).allocate(text.size());
  std::ranges::copy(text, copy);
  return {copy, text.size()};
}

bool XMLParser::ReadElement(ParsedXmlElement& element) {
  element.kind = XmlElementKind::none;
  element.value = {};
  element.instruction = {};
  element.attributes.clear();
  if (!place_ || HasFailed()) return false;
  // The start tag was closed by "/>", so its end is given now, without moving place_.
  if (std::exchange(is_closed_by_slash_, false)) return CloseElement(element);

  while (true) {
    place_ = skip_blanks(place_);
    // When the text was cut, its end is the place of the first bad bytes and not the end of the
    // file.
    if (place_ == end_) return is_cut_ ? Fail("Illegal Character") : false;
    if (*place_ != '<') return ReadText(element);
    ++place_;
    place_ = skip_blanks(place_);
    if (*place_ == '/') return ReadEndTag(element);
    if (*place_ == '?') return ReadInstruction(element);
    const std::string_view rest(place_, end_);
    if (!rest.starts_with("!--")) return ReadStartTag(element);
    // The search begins behind the opening dashes, so that "<!-->" doesn't close itself.
    const std::size_t comment_end = rest.find("-->", 3);
    place_ = comment_end == rest.npos ? end_ : place_ + comment_end + 3;
    if (comment_end == rest.npos) return FailHere();
  }
}

bool XMLParser::Fail(std::string error) {
  error_ = std::move(error);
  return false;
}

// What stands here can't stand here.
bool XMLParser::FailHere() {
  if (place_ == end_) return Fail("Unexpected End of File");
  if (*place_ == '<' || *place_ == '>') return Fail(std::string("Unexpected '") + *place_ + "'");
  return Fail("Illegal Character");
}

// A name or value in a tag. Quotes may stand around any part of it and aren't kept.
const char* XMLParser::ReadWord(const char* place, bool is_value, std::string_view& read) {
  // A word of one part is a view into the content; only further parts make a copy. For ab"c d"e
  // the word grows from "ab" to "abc d" to "abc de".
  std::string_view word;
  while (true) {
    const char* begin = place;
    const char* end;
    if (*place == '"') {
      end = find_or_end({++begin, end_}, '"');
      place = end == end_ ? end : end + 1;
    } else {
      // An equals sign ends a name but belongs to a value: a=b=c gives a the value "b=c".
      while (is_plain(*place) || (*place == '=' && is_value) || (*place == '/' && !is_word_end(place)))
        ++place;
      end = place;
      if (begin == end) break;
    }
    word = word.empty() ? std::string_view(begin, end) : Keep(std::string(word).append(begin, end));
  }
  read = word;
  return place;
}

// Everything up to the next tag's begin or end, with one space between words. What stands in quotes stays as
// it is, the quotes too.
std::string XMLParser::ReadRun() {
  std::string run;
  bool in_quotes = false;
  for (; place_ != end_ && (in_quotes || (*place_ != '<' && *place_ != '>' && !is_control(*place_)));
       ++place_) {
    if (*place_ == '"') in_quotes = !in_quotes;
    if (in_quotes || !is_blank(*place_)) {
      run += *place_;
    } else if (!is_blank(place_[-1])) {
      // Only the first blank of several adds a space. Looking one character back is possible
      // because the callers have skipped leading blanks, so a run never begins with one.
      run += ' ';
    }
  }
  if (run.ends_with(' ')) run.pop_back();
  return run;
}

bool XMLParser::ReadText(ParsedXmlElement& element) {
  const std::string text = ReadRun();
  // A text has to end at a tag; a '>' or the end of the file behind it is an error.
  if (*place_ != '<') return FailHere();
  element.kind = XmlElementKind::text;
  // Entities are decoded after the run is cut, so a '<' that comes from one can't end the text.
  element.value = Keep(decode_entities(text));
  return true;
}

bool XMLParser::ReadInstruction(ParsedXmlElement& element) {
  const std::string_view rest(place_ + 1, end_);
  const std::size_t end = rest.find("?>");
  // The 3 stands for the first '?' and the closing "?>": in "?a?>" end is 1, and place_ moves by
  // 4.
  place_ = end == rest.npos ? end_ : place_ + end + 3;
  if (end == rest.npos) return FailHere();
  const std::string_view whole = rest.substr(0, end);
  const auto first_blank = std::ranges::find_if(whole, is_blank);
  element.kind = XmlElementKind::instruction;
  element.value = {whole.begin(), first_blank};
  element.instruction = {first_blank, whole.end()};
  return true;
}

bool XMLParser::ReadStartTag(ParsedXmlElement& element) {
  const char* place = ReadWord(place_, false, element.value);
  // Every turn moves on: what is no word end is either read as part of the name or is an '=',
  // which is stepped over. A name without '=' gets an empty value, a value without a name is
  // dropped.
  for (place = skip_blanks(place); !is_word_end(place); place = skip_blanks(place)) {
    std::string_view name;
    std::string_view value;
    place = skip_blanks(ReadWord(place, false, name));
    if (*place == '=') place = ReadWord(skip_blanks(place + 1), true, value);
    if (!name.empty()) add_attribute(element.attributes, name, value);
  }
  // A slash here surely has its '>', as is_word_end has looked ahead.
  is_closed_by_slash_ = *place == '/';
  if (is_closed_by_slash_) place = skip_blanks(place + 1);
  // From here on an error is reported at the place where the tag stopped, while begin still marks
  // its start for the search below.
  const char* const begin = std::exchange(place_, place);
  if (*place_ != '>') return FailHere();
  ++place_;
  if (std::string_view(begin, place_).find('&') != std::string_view::npos) {
    const auto decode = [this](std::string_view& text) { text = Keep(decode_entities(text)); };
    decode(element.value);
    for (auto& [name, value] : element.attributes) {
      decode(name);
      decode(value);
    }
  }
  open_elements_.push_back(element.value);
  element.kind = XmlElementKind::start;
  return true;
}

bool XMLParser::ReadEndTag(ParsedXmlElement& element) {
  ++place_;
  place_ = skip_blanks(place_);
  // The start tag's name was decoded, so this one must be, too, before they are compared.
  const std::string name = decode_entities(ReadRun());
  if (*place_ != '>') return FailHere();
  ++place_;
  if (open_elements_.empty()) return Fail("Unexpected End");
  const std::string innermost(open_elements_.back());
  if (name != innermost) return Fail("End '" + name + "' Doesn't Match Start '" + innermost + "'");
  return CloseElement(element);
}

bool XMLParser::CloseElement(ParsedXmlElement& element) {
  element.kind = XmlElementKind::end;
  element.value = open_elements_.back();
  open_elements_.pop_back();
  return true;
}

}  // namespace Plim
